/*
 * Turns a document into a hash map from keys to attribute values, so that reading a setting takes
 * one lookup. The map's values are views into the document, so both stand in one Content and are
 * replaced together by load.
 */
#include "lib/xml/xml_reader.h"

#include <map>
#include <string>
#include <unordered_map>
#include <utility>
#include <vector>

#include "lib/log.h"
#include "lib/xml/xml_document.h"

namespace zarno::vantel {

struct XmlReader::Content {
  std::string file_name;
  xml::Document document;  // holds the texts
  std::unordered_map<std::string, std::string_view> values;

  void flatten() {
    // A damaged file can nest elements deeper than calls could follow.
    struct Open {
      const xml::Node::Children* siblings;
      xml::Node::Children::const_iterator next;
      std::string path;  // to their parent, without the top element
    };
    std::vector<Open> open = {{&document.roots(), document.roots().begin(), {}}};
    std::map<std::string, int> numbers;
    while (!open.empty()) {
      Open& level = open.back();
      if (level.next == level.siblings->end()) {
        open.pop_back();
        continue;
      }
      // The step to the next sibling must come before the push below, which can move the levels
      // and leave this reference dangling.
      const xml::Node& node = *level.next++;
      std::string path =
          level.path.empty() ? std::string(node.name()) : (level.path + "/").append(node.name());
      // Counts per path with its dot: the second "item." finds 1, makes it 2 and becomes "item.2".
      // Under "list.1" and "list.2" the count starts anew.
      if (path.ends_with('.')) path += std::to_string(++numbers[path]);
      for (const auto& [name, value] : node.attributes())
        values.insert_or_assign((path + "/@").append(name), value);
      // The top element's name serves its own attributes only; the keys below start without it.
      if (open.size() == 1) path.clear();
      open.push_back({&node.children(), node.children().begin(), std::move(path)});
    }
  }
};

XmlReader::XmlReader() : content_(std::make_unique<Content>()) {}
XmlReader::~XmlReader() = default;
XmlReader::XmlReader(XmlReader&& other) noexcept = default;
XmlReader& XmlReader::operator=(XmlReader&& other) noexcept = default;

bool XmlReader::load(std::string_view file_name) {
  content_ = std::make_unique<Content>();
  if (!content_->document.load(file_name)) return false;
  if (content_->document.is_whole()) {
    content_->file_name = file_name;
    content_->flatten();
    return true;
  }
  // The document keeps what it read before the error, so a new Content is needed to drop it.
  content_ = std::make_unique<Content>();
  return false;
}

const xml::Document& XmlReader::document() const {
  return content_->document;
}

std::optional<std::string_view> XmlReader::find(std::string_view key) const {
  const auto found = content_->values.find(std::string(key));
  return found == content_->values.end() ? std::nullopt : std::optional(found->second);
}

void XmlReader::report_wrong(std::string_view key, std::string_view text) const {
  log_error(content_->file_name + " has a wrong value, \"" + std::string(text) + "\", at " +
            std::string(key));
}

}  // namespace zarno::vantel
