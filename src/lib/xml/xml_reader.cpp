#include "lib/xml/xml_reader.h"

#include <algorithm>
#include <map>
#include <memory_resource>
#include <string>
#include <unordered_map>
#include <vector>

#include "lib/log.h"
#include "lib/xml/xml_parser.h"

namespace zarno::vantel {

struct XmlReader::Content {
  Plim::XMLParser parser;  // holds the values' texts
  std::pmr::monotonic_buffer_resource keys;
  std::pmr::unordered_map<std::string_view, std::string_view> values{&keys};

  void add(const std::string& path, const Plim::XmlAttribute& attribute) {
    const std::string_view separator = "/@";
    const std::size_t size = path.size() + separator.size() + attribute.name.size();
    char* const key = static_cast<char*>(keys.allocate(size, 1));
    char* end = std::ranges::copy(path, key).out;
    end = std::ranges::copy(separator, end).out;
    std::ranges::copy(attribute.name, end);
    values.insert_or_assign({key, size}, attribute.value);
  }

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
        for (const Plim::XmlAttribute& attribute : element.attributes) add(path, attribute);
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
  const auto found = content_->values.find(key);
  return found == content_->values.end() ? std::nullopt : std::optional(found->second);
}

}  // namespace zarno::vantel
