/*
 * Builds the whole file as one string in memory; nothing reaches the disk before Save. For each
 * element call BeginElement, then AddAttribute, then EndElement.
 */
#include "lib/xml/flat_xml.h"

#include "lib/xml/entities.h"
#include "platform/files.h"

namespace Plim {

FlatXml::FlatXml(std::string_view top) : top_(top) {
  xml_ = "<?xml version=\"1.0\" encoding=\"utf-8\"?>\n<" + top_ + ">\n";
}

void FlatXml::BeginElement(std::string_view path) {
  path_ = path;
  xml_ += "  <";
  for (const char c : path) {
    if (c == '/') {
      xml_ += "><";
    } else {
      xml_ += c;
    }
  }
}

void FlatXml::AddAttribute(std::string_view name, std::string_view value) {
  xml_ += "\n    ";
  xml_ += name;
  xml_ += "=\"";
  append_escaped(xml_, value);
  xml_ += '"';
}

void FlatXml::EndElement() {
  xml_ += "/>";
  // Closes the outer elements from the inside out: for "a/b/c", "/>" has closed c, then "</b>" and
  // "</a>" follow.
  for (std::size_t end; (end = path_.rfind('/')) != path_.npos;) {
    path_.resize(end);
    xml_ += "</" + path_.substr(path_.rfind('/') + 1) + ">";
  }
  xml_ += '\n';
}

bool FlatXml::Save(std::string_view file_name) {
  return platform::replace_file(file_name, xml_ + "</" + top_ + ">\n");
}

}  // namespace Plim
