/*
 * Reads how many tasks a level has and how many are on show from XML, and keeps both numbers in a
 * binary form behind a zero byte. Reading XML changes neither number unless both attributes are
 * there.
 */
#include "logic/necessary/necessary_objects.h"

#include "lib/io/istream.h"
#include "lib/io/ostream.h"
#include "lib/log.h"
#include "lib/xml/xml_document.h"

namespace zarno::game::logic {

void NecessaryObjects::load_xml(const vantel::xml::Document& document, const std::string& path) {
  const auto* const node = document.find_node(path);
  if (!ZARNO_EXPECT(node)) return;
  const auto* const num = node->find_attribute("num");
  const auto* const output_group = node->find_attribute("output_group");
  if (!ZARNO_EXPECT(num && output_group)) return;
  num_ = num->as_int();
  output_group_ = output_group->as_int();
}

void NecessaryObjects::save(io::OStream& out) const {
  out.write_u8(0) << num_ << output_group_;
}

void NecessaryObjects::load(io::IStream& in) {
  in.read_u8();
  in >> num_ >> output_group_;
}

}  // namespace zarno::game::logic
