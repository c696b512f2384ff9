/*
 * Reads the bonuses from a level's XML and moves them to and from binary streams. Each binary
 * record begins with a byte that is written as 0 and skipped on loading. The fields follow without
 * names, so `save` and `load` must keep the same order.
 */
#include "logic/level_files/bonus_params.h"

#include "lib/io/istream.h"
#include "lib/io/ostream.h"
#include "lib/xml/xml_reader.h"

namespace zarno::game::logic {

void BonusGroupParams::load_xml(const vantel::XmlReader& reader, const std::string& path) {
  *this = {};
  // All three attributes are needed; if one is missing, the bonus stays off with the zeros from
  // the reset above.
  enabled = reader.exists(path + "/@group_size") && reader.exists(path + "/@groups_num") &&
            reader.exists(path + "/@score_prize");
  if (!enabled) return;
  group_size = reader.get(path + "/@group_size", 0u);
  groups_num = reader.get(path + "/@groups_num", 0u);
  score_prize = reader.get(path + "/@score_prize", 0);
}

void BonusGroupParams::save(io::OStream& out) const {
  out.write_u8(0) << enabled << group_size << groups_num << score_prize;
}

void BonusGroupParams::load(io::IStream& in) {
  in.read_u8();
  in >> enabled >> group_size >> groups_num >> score_prize;
}

void BonusGoodClicksParams::load_xml(const vantel::XmlReader& reader, const std::string& path) {
  prizes.clear();
  // Numbering starts at `prize0` and ends at the first entry that lacks an attribute: with
  // `prize0` and `prize2`, only `prize0` is read. Of two entries with the same `bad_clicks_max`,
  // the later one wins.
  for (int i = 0;; ++i) {
    const std::string prize = path + "/prize" + std::to_string(i);
    if (!reader.exists(prize + "/@bad_clicks_max") || !reader.exists(prize + "/@score_prize")) break;
    prizes[reader.get(prize + "/@bad_clicks_max", 0u)] = reader.get(prize + "/@score_prize", 0);
  }
  enabled = !prizes.empty();
}

void BonusGoodClicksParams::save(io::OStream& out) const {
  out.write_u8(0) << enabled << prizes;
}

void BonusGoodClicksParams::load(io::IStream& in) {
  in.read_u8();
  in >> enabled >> prizes;
}

void BonusWithoutTipsParams::load_xml(const vantel::XmlReader& reader, const std::string& path) {
  // The attribute's presence decides, not its amount, so a prize of 0 still enables the bonus.
  enabled = reader.exists(path + "/@score_prize");
  score_prize = reader.get(path + "/@score_prize", 0);
}

void BonusWithoutTipsParams::save(io::OStream& out) const {
  out.write_u8(0) << enabled << score_prize;
}

void BonusWithoutTipsParams::load(io::IStream& in) {
  in.read_u8();
  in >> enabled >> score_prize;
}

}  // namespace zarno::game::logic
