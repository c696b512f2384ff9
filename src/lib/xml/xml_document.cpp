/*
 * Builds a tree of nodes from what the parser reads, then finds, adds and changes nodes by path.
 * One Content owns the parser, which holds the characters, and the memory of the nodes. Nodes
 * store mere views, so names and values from a caller go through the parser's Keep first. Each
 * load starts a new Content, which ends the nodes and texts handed out before.
 */
#include "lib/xml/xml_document.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "lib/log.h"

namespace zarno::vantel::xml {
namespace {

const Node* child_named(const Node& parent, std::string_view name) {
  for (const Node& child : parent.children()) {
    if (child.name() == name) return &child;
  }
  return nullptr;
}

}  // namespace

struct Document::Content {
  Plim::XMLParser parser;  // holds the texts
  std::pmr::monotonic_buffer_resource memory;
  // The top-level elements are its children. No node is ever destroyed, only the memory is given back: a
  // damaged file can nest them deeper than destructors could follow.
  Node& top = *Node::allocator_type(&memory).new_object<Node>("");

  void read() {
    // The way from the top to the innermost open element. The pointers stay good as siblings are
    // added, since a list never moves its elements. The top node is never popped, because the
    // parser gives an end only for an element that it has opened.
    std::vector<Node*> open = {&top};
    Plim::ParsedXmlElement element;
    while (parser.ReadElement(element)) {
      if (element.kind == Plim::XmlElementKind::start) {
        // The list's allocator adds itself as the constructor's last argument, so the node's own
        // attributes and children come from the same memory.
        Node& node = open.back()->children_.emplace_back(element.value);
        node.attributes_.assign(element.attributes.begin(), element.attributes.end());
        open.push_back(&node);
      } else if (element.kind == Plim::XmlElementKind::end) {
        open.pop_back();
      } else if (element.kind == Plim::XmlElementKind::text) {
        open.back()->text_ = element.value;
      }
    }
  }
};

const Attribute* Node::find_attribute(std::string_view name) const {
  const auto found = std::ranges::find(attributes(), name, &Attribute::name);
  return found == attributes().end() ? nullptr : &*found;
}

Document::Document() : content_(std::make_unique<Content>()) {}
Document::Document(std::string_view file_name) : Document() {
  load(file_name);
}
Document::~Document() = default;
// A document that was moved from has no content; load it or assign to it before asking it
// anything.
Document::Document(Document&& other) noexcept = default;
Document& Document::operator=(Document&& other) noexcept = default;

// A damaged file gives true as well, so a caller that needs all of it must also ask is_whole.
bool Document::load(std::string_view file_name) {
  content_ = std::make_unique<Content>();
  if (!content_->parser.OpenXmlFile(file_name)) return false;
  content_->read();
  if (content_->parser.HasFailed()) log_error(content_->parser.ErrorMessage());
  return true;
}

bool Document::is_whole() const {
  return !content_->parser.HasFailed();
}

const Node::Children& Document::roots() const {
  return content_->top.children();
}

// Goes down one name at a time and never turns back: if the first "a" has no "b", "a/b" is null
// even when a second "a" has one. An empty part, as in "a//b", is looked for as a name here, while
// find_or_create_node skips it.
const Node* Document::find_node(std::string_view path) const {
  const Node* node = &content_->top;
  while (node) {
    const std::size_t end = path.find_first_of("/\\");
    node = child_named(*node, path.substr(0, end));
    if (end == path.npos) break;
    path.remove_prefix(end + 1);
  }
  return node;
}

Node* Document::find_node(std::string_view path) {
  return const_cast<Node*>(std::as_const(*this).find_node(path));
}

std::optional<std::string_view> Document::get_attribute(std::string_view path, std::string_view name) const {
  const Node* const node = find_node(path);
  const Attribute* const attribute = node ? node->find_attribute(name) : nullptr;
  return attribute ? std::optional(attribute->value) : std::nullopt;
}

Node* Document::find_or_create_node(std::string_view path) {
  Node* node = &content_->top;
  while (!path.empty()) {
    const std::size_t end = std::min(path.find_first_of("/\\"), path.size());
    const std::string_view name = path.substr(0, end);
    // The last name has no separator behind it: for "b", end is 1, and min(2, 1) keeps
    // remove_prefix within the text.
    path.remove_prefix(std::min(end + 1, path.size()));
    if (name.empty()) continue;
    Node* const child = const_cast<Node*>(child_named(*node, name));
    node = child ? child : &append_child(*node, name);
  }
  return node == &content_->top ? nullptr : node;
}

Node& Document::append_child(Node& parent, std::string_view name) {
  return parent.children_.emplace_back(content_->parser.Keep(name));
}

void Document::write_attribute(Node& node, std::string_view name, std::string_view value) {
  // The old attribute has to go first, since set_attribute leaves an existing one alone.
  std::erase_if(node.attributes_, [&](const Attribute& attribute) { return attribute.name == name; });
  set_attribute(node, name, value);
}

void Document::set_attribute(Node& node, std::string_view name, std::string_view value) {
  if (node.find_attribute(name)) return;
  const auto place = std::ranges::lower_bound(node.attributes_, name, {}, &Attribute::name);
  node.attributes_.insert(place, {content_->parser.Keep(name), content_->parser.Keep(value)});
}

Node* Document::set_attribute(std::string_view path, std::string_view name, std::string_view value) {
  Node* const node = find_or_create_node(path);
  if (node) set_attribute(*node, name, value);
  return node;
}

}  // namespace zarno::vantel::xml
