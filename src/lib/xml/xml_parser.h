#pragma once

#include <cstddef>
#include <memory_resource>
#include <string>
#include <string_view>
#include <vector>

namespace Plim {

struct XmlAttribute {
  std::string_view name;
  std::string_view value;
};

enum class XmlElementKind { none, start, end, text, instruction };

// What one read gives: a start tag, an end tag, a run of text or an instruction like "<?xml ...?>". An
// element closed by "/>" gives a start tag and then its end tag. All texts are UTF-8 and live as long as the
// parser; only `section` ends with the next read.
struct ParsedXmlElement {
  XmlElementKind kind = XmlElementKind::none;
  // The names of the elements around it joined by "/"; an end tag's own name is the last of them.
  std::string_view section;
  // The tag's name, the text, or the instruction's first word.
  std::string_view value;
  // The rest of an instruction with the blank before it.
  std::string_view instruction;
  // Ordered by name, each name once.
  std::vector<XmlAttribute> attributes;
};

// Reads an XML file of the game element by element. It knows the small grammar that the game's files are
// written in: no document types, no CDATA, values in double quotes. Quotes inside a text keep blanks and "<"
// as they stand.
class XMLParser {
 public:
  XMLParser() = default;
  XMLParser(const XMLParser&) = delete;
  XMLParser& operator=(const XMLParser&) = delete;

  bool OpenXmlFile(std::string_view name);

  // False at the end of the file and at an error.
  bool ReadElement(ParsedXmlElement& element);

  bool HasFailed() const { return !error_.empty(); }
  const std::string& ErrorText() const { return error_; }
  // The error with its line and file.
  std::string ErrorMessage() const;
  // Starts with 1; 0 when no file is open.
  int CurrentLine() const;
  const std::string& FileName() const { return name_; }
  // The names of the elements that are open, joined by "/".
  std::string_view Section() const;

 private:
  std::string name_;
  std::string content_;
  std::string error_;
  std::string section_;
  std::pmr::monotonic_buffer_resource changed_texts_;
};

}  // namespace Plim
