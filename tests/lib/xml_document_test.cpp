/*
 * Checks a tree of XML elements and a reader that gives typed values by key. A Document keeps what
 * it parsed before an error and can grow in memory, while XmlReader turns a damaged file down. The
 * fixture's file function writes to the same name each time, so a text has to be loaded before the
 * next call replaces it.
 */
#include "lib/xml/xml_document.h"

#include <gmock/gmock.h>

#include "lib/exception.h"
#include "lib/xml/xml_reader.h"
#include "platform/files.h"
#include "temporary_folder.h"

namespace zarno::vantel {
namespace {

using testing::ElementsAre;

class XmlFile : public testing::Test {
 protected:
  std::string file(std::string_view content) {
    const std::string name = folder_ / "file.xml";
    EXPECT_TRUE(platform::replace_file(name, content));
    return name;
  }

  TemporaryFolder folder_;
};

std::vector<std::string> child_names(const xml::Node& node) {
  std::vector<std::string> names;
  for (const xml::Node& child : node.children()) names.emplace_back(child.name());
  return names;
}

TEST_F(XmlFile, ElementsAreFoundByTheirPath) {
  const xml::Document document(file(R"(<root><level prize=" 12 coins" name="x">first<obj id="1"/>
      <obj id="2"/><place/>last</level></root>)"));
  const xml::Node* const level = document.find_node("root\\level");
  ASSERT_TRUE(level);
  EXPECT_THAT(child_names(*level), ElementsAre("obj", "obj", "place"));
  // The element has two pieces of text, "first" and "last"; the later one is kept.
  EXPECT_EQ(level->text(), "last");
  EXPECT_EQ(level->find_attribute("prize")->as_int(), 12);
  // as_int gives 0 for text without a number, where XmlReader::get throws.
  EXPECT_EQ(level->find_attribute("name")->as_int(), 0);
  EXPECT_EQ(level->find_attribute("nam"), nullptr);
  EXPECT_EQ(document.get_attribute("root/level/obj", "id"), "1");
  EXPECT_EQ(document.get_attribute("root/level/obj", "ID"), std::nullopt);
  // find_node takes a path strictly: empty parts or another case find nothing. find_or_create_node
  // below passes over empty parts.
  for (const char* missing : {"", "/root", "root/", "root//level", "Root", "root/level/obj/x"}) {
    EXPECT_EQ(document.find_node(missing), nullptr) << missing;
  }
}

TEST_F(XmlFile, WhatStandsBeforeAnErrorIsKept) {
  xml::Document document;
  ASSERT_TRUE(document.load(file("<root><a><b/><c></a><d/></root>")));
  // </a> comes while c is still open. Loading succeeds all the same, and d, behind the error,
  // isn't among the children of a.
  EXPECT_THAT(child_names(*document.find_node("root/a")), ElementsAre("b", "c"));
  EXPECT_FALSE(document.load(folder_ / "missing.xml"));
  EXPECT_TRUE(document.roots().empty());
}

TEST_F(XmlFile, ADocumentGrowsInMemory) {
  xml::Document document(file("<root><level b=\"old\"/></root>"));
  EXPECT_EQ(document.find_or_create_node("/"), nullptr);
  xml::Node* const level = document.find_or_create_node("/root//level/");
  ASSERT_EQ(level, document.find_node("root/level"));
  // set_attribute leaves an existing value alone, so b stays old until write_attribute replaces
  // it. The list is in the order of names, not of setting.
  for (const std::string name : {"c", "a", "b"}) document.set_attribute(*level, name, "new");
  std::vector<std::string> attributes;
  for (const auto& [name, value] : level->attributes())
    attributes.push_back(std::string(name) + "=" += value);
  EXPECT_THAT(attributes, ElementsAre("a=new", "b=old", "c=new"));
  document.write_attribute(*level, "b", "new");
  EXPECT_EQ(document.get_attribute("root/level", "b"), "new");

  document.append_child(*level, "obj");
  document.set_attribute("root/level/obj/title", "key", "lamp");
  const xml::Document moved = std::move(document);
  EXPECT_EQ(moved.get_attribute("root/level/obj/title", "key"), "lamp");
}

TEST_F(XmlFile, AReaderGivesValuesByKey) {
  XmlReader reader;
  ASSERT_TRUE(reader.load(file(R"(<root version="3"><app dt="0.5" full="1"><window lx="10"/></app>
      <item. n="a"><part. n="b"/></item.><item. n="c"><part. n="d"/><part. n="e"/></item.>
      <app dt="0.25"/></root>)")));
  EXPECT_EQ(reader.get<unsigned int>("root/@version", 0), 3u);
  // Two app elements share their keys: the later one wins for dt, while full and window of the
  // first remain.
  EXPECT_EQ(reader.get<float>("app/@dt", 0), 0.25f);
  EXPECT_TRUE(reader.get<bool>("app/@full", false));
  EXPECT_EQ(reader.get<int>("app/window/@lx", 0), 10);
  EXPECT_EQ(reader.get<int>("app/window/@ly", 7), 7);
  // Elements whose name ends in a dot are numbered from 1 within their parent, so part. starts
  // anew in the second item.
  EXPECT_EQ(reader.text("item.1/part.1/@n"), "b");
  EXPECT_EQ(reader.text("item.2/part.2/@n"), "e");
  EXPECT_FALSE(reader.exists("item.2/part.3/@n"));
  EXPECT_THROW(reader.get<int>("item.1/@n", 0), Exception);

  EXPECT_FALSE(reader.load(file("<root><a x=\"1\"/></b>")));
  // a is complete and stands before the error, yet the reader keeps nothing of it.
  EXPECT_FALSE(reader.exists("a/@x"));
}

}  // namespace
}  // namespace zarno::vantel
