#pragma once

#include <memory>

#include "lib/math/geometry.h"

namespace zarno {
namespace io {
class IStream;
class OStream;
}  // namespace io

namespace game::logic {

class Game;
class MaterialObj;

// What a click does: it takes an object, or works one, such as a lamp or a drawer. Each judge is for one or
// more of the ways to play and answers false for a bad click.

// For levels that ask for single things.
bool judge_click(Game& game, math::Point2<float> point);

// For levels with two pictures. Their points belong together, so a click into one means both.
bool judge_differences_click(Game& game, math::Point2<float> point);

// For levels that ask for pairs: a first click selects a thing, a second one on its like takes both.
class PairsClickJudge {
 public:
  bool on_click(Game& game, math::Point2<float> point);

  // Null for none.
  std::shared_ptr<MaterialObj> selected() const { return selected_.lock(); }
  void deselect() { selected_.reset(); }

  void save(io::OStream& out) const;
  void load(io::IStream& in);

 private:
  std::weak_ptr<MaterialObj> selected_;
};

}  // namespace game::logic
}  // namespace zarno
