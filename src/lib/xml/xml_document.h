#pragma once

#include <list>
#include <memory>
#include <memory_resource>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "lib/xml/xml_parser.h"

namespace zarno::vantel::xml {

using Attribute = Plim::XmlAttribute;

// One element of a document: its name, its attributes ordered by name, its last run of text and the elements
// inside it in their order. It belongs to its document and lives as long.
class Node {
 public:
  using allocator_type = std::pmr::polymorphic_allocator<>;
  using Children = std::pmr::list<Node>;

  Node(std::string_view name, allocator_type memory) : name_(name), attributes_(memory), children_(memory) {}

  std::string_view name() const { return name_; }
  std::string_view text() const { return text_; }
  std::span<const Attribute> attributes() const { return attributes_; }
  // Null when there is none of that name.
  const Attribute* find_attribute(std::string_view name) const;
  const Children& children() const { return children_; }
  Children& children() { return children_; }

 private:
  friend class Document;

  std::string_view name_;
  std::string_view text_;
  std::pmr::vector<Attribute> attributes_;
  Children children_;
};

// An XML file as a tree, read or built in memory. Elements are found by their names from the top one down,
// joined by "/": "root/level/play_params". Of several with one name the first counts.
class Document {
 public:
  Document();
  // An unreadable file gives an empty document.
  explicit Document(std::string_view file_name);
  ~Document();
  Document(Document&& other) noexcept;
  Document& operator=(Document&& other) noexcept;

  // False when the file can't be opened. What stands before an error in it is kept, the error is logged.
  bool load(std::string_view file_name);
  // False when the file had an error.
  bool is_whole() const;

  const Node::Children& roots() const;

  // Null when there is no such element.
  const Node* find_node(std::string_view path) const;
  Node* find_node(std::string_view path);
  // Nothing when the element or its attribute is missing.
  std::optional<std::string_view> get_attribute(std::string_view path, std::string_view name) const;

  // Creates what is missing on the way; null for a path without a name.
  Node* find_or_create_node(std::string_view path);
  Node& append_child(Node& parent, std::string_view name);
  void write_attribute(Node& node, std::string_view name, std::string_view value);
  // An attribute that exists keeps its value.
  void set_attribute(Node& node, std::string_view name, std::string_view value);
  Node* set_attribute(std::string_view path, std::string_view name, std::string_view value);

 private:
  struct Content;
  std::unique_ptr<Content> content_;
};

}  // namespace zarno::vantel::xml
