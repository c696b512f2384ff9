#pragma once

#include <memory_resource>
#include <string>
#include <string_view>
#include <vector>

namespace Plim {

struct XmlAttribute {
  std::string_view name;
  std::string_view value;

  // The number that the value begins with; 0 when there is none.
  int as_int() const;
};

enum class XmlElementKind { none, start, end, text, instruction };

// What one read gives: a start tag, an end tag, a run of text or an instruction like "<?xml ...?>". An
// element closed by "/>" gives a start tag and then its end tag. All texts are UTF-8 and live as long as the
// parser.
struct ParsedXmlElement {
  XmlElementKind kind = XmlElementKind::none;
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
  // The names of the elements that are open, outermost first, joined by "/". A start tag opens its element,
  // an end tag has closed it.
  std::string Section() const;

  // The text as long as the parser lives.
  std::string_view Keep(std::string_view text);

 private:
  bool Fail(std::string error);
  bool FailHere();
  const char* ReadWord(const char* place, bool is_value, std::string_view& word);
  std::string ReadRun();
  bool ReadText(ParsedXmlElement& element);
  bool ReadInstruction(ParsedXmlElement& element);
  bool ReadStartTag(ParsedXmlElement& element);
  bool ReadEndTag(ParsedXmlElement& element);
  bool CloseElement(ParsedXmlElement& element);

  std::string name_;
  std::string error_;
  std::string content_;
  const char* place_ = nullptr;  // in the content
  const char* end_ = nullptr;    // where a zero stands
  bool is_cut_ = false;
  std::vector<std::string_view> open_elements_;
  bool is_closed_by_slash_ = false;             // the element that was opened last
  std::pmr::monotonic_buffer_resource memory_;  // for texts that don't stand in the file as they are given
};

}  // namespace Plim
