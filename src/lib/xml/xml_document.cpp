#include "lib/xml/xml_document.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "lib/log.h"
#include "lib/xml/arena.h"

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
  Plim::XMLParser parser;
  Plim::Arena& memory = parser.Memory();
  Node top;  // the top-level elements are its children

  Node& append(Node& parent, std::string_view name) {
    Node* const node = new (memory.allocate<Node>(1)) Node;
    node->name_ = name;
    (parent.last_child_ ? parent.last_child_->next_ : parent.first_child_) = node;
    parent.last_child_ = node;
    return *node;
  }

  void read() {
    std::vector<Node*> open = {&top};
    Plim::ParsedXmlElement element;
    while (parser.ReadElement(element)) {
      switch (element.kind) {
        case Plim::XmlElementKind::start: {
          Node& node = append(*open.back(), element.value);
          node.attributes_ = element.attributes;
          open.push_back(&node);
          break;
        }
        case Plim::XmlElementKind::end:
          open.pop_back();
          break;
        case Plim::XmlElementKind::text:
          open.back()->text_ = element.value;
          break;
        default:
          break;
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
Document::Document(Document&& other) noexcept = default;
Document& Document::operator=(Document&& other) noexcept = default;

bool Document::load(std::string_view file_name) {
  content_ = std::make_unique<Content>();
  if (!content_->parser.OpenXmlFile(file_name)) return false;
  content_->read();
  if (content_->parser.HasFailed()) log_error(content_->parser.ErrorMessage());
  return true;
}

Node::Siblings<const Node> Document::roots() const {
  return std::as_const(content_->top).children();
}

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
    path.remove_prefix(std::min(end + 1, path.size()));
    if (name.empty()) continue;
    Node* const child = const_cast<Node*>(child_named(*node, name));
    node = child ? child : &append_child(*node, name);
  }
  return node == &content_->top ? nullptr : node;
}

Node& Document::append_child(Node& parent, std::string_view name) {
  return content_->append(parent, content_->memory.keep(name));
}

void Document::set_attribute(Node& node, std::string_view name, std::string_view value) {
  if (node.find_attribute(name)) return;
  const std::span<const Attribute> before = node.attributes();
  Attribute* const attributes = content_->memory.allocate<Attribute>(before.size() + 1);
  const auto place = std::ranges::lower_bound(before, name, {}, &Attribute::name);
  Attribute* const added = std::uninitialized_copy(before.begin(), place, attributes);
  new (added) Attribute{content_->memory.keep(name), content_->memory.keep(value)};
  std::uninitialized_copy(place, before.end(), added + 1);
  node.attributes_ = {attributes, before.size() + 1};
}

Node* Document::set_attribute(std::string_view path, std::string_view name, std::string_view value) {
  Node* const node = find_or_create_node(path);
  if (node) set_attribute(*node, name, value);
  return node;
}

}  // namespace zarno::vantel::xml
