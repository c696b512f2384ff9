/*
 * Writes small documents to a temporary folder, lets XMLParser read them and compares everything
 * it reports with an expected string. read() flattens one file into a single line of text, and
 * check() runs it over a table of contents and results, so a new grammar case is one more pair in
 * a table. Errors are part of that text, which lets the same tables cover good and broken input.
 * The last test needs no table: it cuts one document at every byte and compares each result with
 * that of the whole.
 */
#include "lib/xml/xml_parser.h"

#include <gmock/gmock.h>

#include "platform/files.h"
#include "temporary_folder.h"

namespace Plim {
namespace {

using namespace std::string_literals;

// What the parser gives for a file, in one line: "<tag name=[value]>", "</tag>", "{text}", "?target[rest]",
// and at last the error with its line.
std::string read(const std::string& content) {
  // Declared before the parser, so it is destroyed after it and the file exists for as long as the
  // parser does.
  const TemporaryFolder folder;
  const std::string name = folder / "file.xml";
  EXPECT_TRUE(platform::replace_file(name, content));
  XMLParser parser;
  EXPECT_TRUE(parser.OpenXmlFile(name));
  std::string result;
  ParsedXmlElement element;
  while (parser.ReadElement(element)) {
    const std::string value(element.value);
    switch (element.kind) {
      case XmlElementKind::start:
        result += "<" + value;
        for (const auto& [key, text] : element.attributes) {
          result += " " + std::string(key) + "=[" + std::string(text) + "]";
        }
        result += ">";
        break;
      case XmlElementKind::end:
        result += "</" + value + ">";
        break;
      case XmlElementKind::text:
        result += "{" + value + "}";
        break;
      default:
        result += "?" + value + "[" + std::string(element.instruction) + "]";
    }
  }
  // Once reading has ended, by the end of the file or by an error, a further call has to return
  // false again.
  EXPECT_FALSE(parser.ReadElement(element));
  if (parser.HasFailed()) result += " " + std::to_string(parser.CurrentLine()) + ": " + parser.ErrorText();
  return result;
}

struct Case {
  std::string content;
  std::string result;
};

void check(const std::vector<Case>& cases) {
  for (const auto& [content, result] : cases) EXPECT_EQ(read(content), result) << "in " << content;
}

TEST(XmlParser, ReadsTheGamesGrammar) {
  // The second pair shows that attributes come out sorted by key, not in the order of the file,
  // and that the last of two equal keys wins. A run of blanks in text shrinks to one, except
  // between quotes.
  check({
      {"", ""},
      {"<?xml version=\"1.0\"?>\n<a><b/></a> \n", "?xml[ version=\"1.0\"]<a><b></b></a>"},
      {"<a y=\"2\" x = \"1\" z=3 none/><b x=\"old\" x=\"new\" / >",
       "<a none=[] x=[1] y=[2] z=[3]></a><b x=[new]></b>"},
      {"<a p=\"Data/\"><b p=\"Data/\"/><b p=Data//></a>",
       "<a p=[Data/]><b p=[Data/]></b><b p=[Data/]></b></a>"},
      {"<a x=\"1=2 > <b/>\"></a >", "<a x=[1=2 > <b/>]></a>"},
      {"<a x='1'/>", "<a x=['1']></a>"},
      {"<a>\n one \n\t two<b/>three </a>", "<a>{one two}<b></b>{three}</a>"},
      {"<a>say \"a <b>  c\"  now</a>", "<a>{say \"a <b>  c\" now}</a>"},
      {"<!--x--><a><!-- <b> > \" --><!----></a>", "<a></a>"},
      {"<!DOCTYPE a><a/>", "<!DOCTYPE a=[]><a></a>"},
  });
}

TEST(XmlParser, EntitiesStandForTheirCharactersOnce) {
  // What an entity gives isn't scanned again: "&amp;lt;" ends as "&lt;" and not as "<". An
  // ampersand that starts no entity, as in "R&D", stays as it is.
  check({
      {"<a x=\"&lt;&amp;&gt;&quot;&apos;&nbsp;&cr;&#65;\"/>", "<a x=[<&>\"' \n&]></a>"},
      {"<a x=\"&amp;lt;\"/>", "<a x=[&lt;]></a>"},
      {"<a>Tom & Jerry; &amp; R&D &lt;b&gt;</a>", "<a>{Tom & Jerry; & R&D <b>}</a>"},
  });
}

TEST(XmlParser, EveryEncodingGivesTheSameText) {
  const std::string text = "<a x=[\u017bo\u00eb \u043a\u043d\u0438\u0433\u0430 \U0001F23C]></a>";
  const std::string content = "<a x=\"\u017bo\u00eb \u043a\u043d\u0438\u0433\u0430 \U0001F23C\"/>";
  std::string little;
  std::string big;
  // The s suffix makes this a string object. A plain literal would be an array, and the loop would
  // also visit its closing zero.
  for (const char16_t unit : u"\uFEFF<a x=\"\u017bo\u00eb \u043a\u043d\u0438\u0433\u0430 \U0001F23C\"/>"s) {
    // U+FEFF becomes the bytes FF FE here and FE FF in big, which is how the parser can tell the
    // two orders apart.
    little += {static_cast<char>(unit & 0xFF), static_cast<char>(unit >> 8)};
    big += {static_cast<char>(unit >> 8), static_cast<char>(unit & 0xFF)};
  }
  // The odd byte after the last full unit is ignored. Without a mark at the start, a lone E9 is
  // taken as a Latin-1 letter, even next to a proper UTF-8 one.
  check({
      {content, text},
      {"\xEF\xBB\xBF" + content, text},
      {little, text},
      {big, text},
      {little + "<", text},
      {"<a x=\"caf\xE9 \u00e9\"/>", "<a x=[caf\u00e9 \u00e9]></a>"},
  });
}

TEST(XmlParser, ErrorsTellWhatAndWhere) {
  // What was read before the error still counts, so it stands in front of the message. The case
  // with a zero byte needs the s suffix, or the string would end there.
  check({
      {"<a>\n<b x=\"1\" <c/>", "<a> 2: Unexpected '<'"},
      {"<a>\n>", "<a> 2: Unexpected '>'"},
      {"<a>text ></a>", "<a> 1: Unexpected '>'"},
      {"<a>\n</a>\n</a>", "<a></a> 3: Unexpected End"},
      {"<a>\n\n<b></a>", "<a><b> 3: End 'a' Doesn't Match Start 'b'"},
      {"<a>\x01</a>", "<a> 1: Illegal Character"},
      {"<a>\0</a>"s, "<a> 1: Illegal Character"},
      {"\xEF\xBB\xBF<a>\n\xC0\xAF</a>", "<a> 2: Illegal Character"},
      {"\xEF\xBB\xBF<a>text\xED\xA0\x80</a>", "<a> 1: Unexpected End of File"},
      {"<a>\n<b x=\"1\n", "<a> 3: Unexpected End of File"},
      {"<a/>\nrest", "<a></a> 2: Unexpected End of File"},
      {"<a><!-- ", "<a> 1: Unexpected End of File"},
      {"<?xml", " 1: Unexpected End of File"},
      {"<", " 1: Unexpected End of File"},
  });

  XMLParser parser;
  EXPECT_FALSE(parser.OpenXmlFile("no/such.xml"));
  EXPECT_EQ(parser.ErrorMessage(), "Unable to open file no/such.xml in File 'no/such.xml'");
  ParsedXmlElement element;
  EXPECT_FALSE(parser.ReadElement(element));
}

TEST(XmlParser, AnyCutOfAFileIsReadOrRefused) {
  const std::string content =
      "\xEF\xBB\xBF<?xml v=\"1\"?><a x=\"\u0416&lt;\" y=1/><!-- c --><b>text \"q\" &amp;</b>";
  const std::string whole = read(content);
  for (std::size_t size = 0; size < content.size(); ++size) {
    const std::string result = read(content.substr(0, size));
    // The content has no line break, so an error always begins with " 1: ". Without an error
    // find() gives npos, and substr() keeps the whole result.
    const std::string before_error = result.substr(0, result.find(" 1: "));
    // A piece that was cut short must not be reported at all: "{te}" would be no beginning of a
    // result that has the full text there.
    EXPECT_TRUE(whole.starts_with(before_error)) << result;
  }
}

}  // namespace
}  // namespace Plim
