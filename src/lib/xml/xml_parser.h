#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "lib/xml/arena.h"

namespace Plim {

struct XmlAttribute {
  std::string_view name;
  std::string_view value;

  // The number that the value begins with; 0 when there is none.
  int as_int() const;
};

enum class XmlElementKind { none, start, end, text, instruction };

// What one read gives: a start tag, an end tag, a run of text or an instruction like "<?xml ...?>". An
// element closed by "/>" gives a start tag and then its end tag. Everything here is UTF-8 and lives as long
// as the parser.
struct ParsedXmlElement {
  XmlElementKind kind = XmlElementKind::none;
  // The tag's name, the text, or the instruction's first word.
  std::string_view value;
  // The rest of an instruction with the blank before it.
  std::string_view instruction;
  // Ordered by name, each name once.
  std::span<const XmlAttribute> attributes;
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
  // The names of the elements that are open, outermost first, joined by "/". A start tag opens its element,
  // an end tag has closed it.
  std::string Section() const;

  // For what is built from the texts and lives as long as they.
  Arena& Memory() { return memory_; }

 private:
  bool Fail(const char* place, std::string error);
  bool FailAtCharacter(const char* place);
  std::string_view ReadRun(const char*& place, char stop);
  const char* ReadAttribute(const char* place, XmlAttribute& attribute);
  const char* ReadOddAttribute(const char* place, XmlAttribute& attribute);
  std::string_view ReadWord(const char*& place, bool is_value);
  std::string_view Decode(std::string_view text);
  bool ReadText(const char* place, ParsedXmlElement& element);
  bool ReadInstruction(const char* place, ParsedXmlElement& element);
  bool ReadStartTag(const char* place, ParsedXmlElement& element);
  bool ReadEndTag(const char* place, ParsedXmlElement& element);
  bool CloseElement(ParsedXmlElement& element);

  std::string name_;
  std::string error_;
  std::string content_;
  const char* place_ = nullptr;
  const char* end_ = nullptr;
  bool is_cut_ = false;
  std::vector<std::string_view> open_elements_;
  bool is_closed_by_slash_ = false;  // the element that was opened last
  Arena memory_;                     // for what doesn't stand in the file as it is given
  std::span<XmlAttribute> free_attributes_;
};

}  // namespace Plim
