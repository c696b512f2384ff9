#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "lib/io/object.h"

namespace zarno::vantel {
class XmlReader;
}

namespace zarno::game::logic {

// What a level pays for playing it well. A bonus that the level doesn't describe is not enabled.

// For finding groups of things in their order, with nothing else between.
struct BonusGroupParams {
  bool enabled = false;
  std::uint32_t group_size = 0;
  std::uint32_t groups_num = 0;
  std::int32_t score_prize = 0;  // for each group

  void load_xml(const vantel::XmlReader& reader, const std::string& path);
  void save(io::OStream& out) const;
  void load(io::IStream& in);
};

// For clicking beside the things only rarely.
struct BonusGoodClicksParams {
  bool enabled = false;
  std::map<std::uint32_t, std::int32_t> prizes;  // by the most bad clicks that it is paid for

  void load_xml(const vantel::XmlReader& reader, const std::string& path);
  void save(io::OStream& out) const;
  void load(io::IStream& in);
};

// For using no tip.
struct BonusWithoutTipsParams {
  bool enabled = false;
  std::int32_t score_prize = 0;

  void load_xml(const vantel::XmlReader& reader, const std::string& path);
  void save(io::OStream& out) const;
  void load(io::IStream& in);
};

}  // namespace zarno::game::logic
