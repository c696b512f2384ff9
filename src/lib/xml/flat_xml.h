#pragma once

#include <string>
#include <string_view>

namespace Plim {

// Writes an XML file in which every element has attributes alone, as those of settings are. An element's path
// leads through the ones around it, without the top one: "screen" or "screen/window".
class FlatXml {
 public:
  explicit FlatXml(std::string_view top);

  void BeginElement(std::string_view path);
  void AddAttribute(std::string_view name, std::string_view value);
  void EndElement();

  // Whether the file was written; the old one stands otherwise.
  bool Save(std::string_view file_name);

 private:
  std::string top_;
  std::string path_;
  std::string xml_;
};

}  // namespace Plim
