#include "lib/xml/xml_reader.h"

#include <map>
#include <string>
#include <unordered_map>
#include <vector>

#include "lib/log.h"
#include "lib/xml/xml_parser.h"

namespace zarno::vantel {

struct XmlReader::Content {
  Plim::XMLParser parser;  // holds the texts
  std::unordered_map<std::string, std::string_view> values;

  void read() {
    std::string path;                  // to the innermost open element, without the top one
    std::vector<std::size_t> lengths;  // of the path around each open element
    std::map<std::string, int> numbers;
    Plim::ParsedXmlElement element;
    while (parser.ReadElement(element)) {
      if (element.kind == Plim::XmlElementKind::end) {
        path.resize(lengths.back());
        lengths.pop_back();
      } else if (element.kind == Plim::XmlElementKind::start) {
        lengths.push_back(path.size());
        if (!path.empty()) path += '/';
        path += element.value;
        if (path.ends_with('.')) path += std::to_string(++numbers[path]);
        for (const auto& [name, value] : element.attributes) {
          values.insert_or_assign((path + "/@").append(name), value);
        }
        if (lengths.size() == 1) path.clear();
      }
    }
  }
};

XmlReader::XmlReader() : content_(std::make_unique<Content>()) {}
XmlReader::~XmlReader() = default;
XmlReader::XmlReader(XmlReader&& other) noexcept = default;
XmlReader& XmlReader::operator=(XmlReader&& other) noexcept = default;

bool XmlReader::load(std::string_view file_name) {
  content_ = std::make_unique<Content>();
  if (!content_->parser.OpenXmlFile(file_name)) return false;
  content_->read();
  if (!content_->parser.HasFailed()) return true;
  log_error(content_->parser.ErrorMessage());
  content_ = std::make_unique<Content>();
  return false;
}

std::optional<std::string_view> XmlReader::find(std::string_view key) const {
  const auto found = content_->values.find(std::string(key));
  return found == content_->values.end() ? std::nullopt : std::optional(found->second);
}

}  // namespace zarno::vantel
