// Writes a brush's stroke, "STROKE.dat", from the points that it goes through, "STROKE.points":
//
//   draw_stroke data/Gui/Effects/BrushPushScreenEffect/stroke
//
// The first line has the size of the picture that the stroke is meant for, the second the brush: how large it
// is, its alpha and how much of it is rim. Every other line is a point. The brush goes from one to the next
// in smooth curves and at an even pace; how long it takes is up to those who play the stroke.
//
//   800 600
//   200 255 60
//   0 100
//   800 140
//   0 300

#include <cmath>
#include <fstream>
#include <iostream>

#include "gui/effects/brush_effect.h"

namespace {

using namespace zarno;

bool draw_stroke(const std::string& name) {
  std::ifstream points(name + ".points");
  int width = 0, height = 0;
  game::gui::BrushParams brush;
  math::Vector2<float> last, next;
  points >> width >> height >> brush.size >> brush.alpha_max >> brush.smooth_len >> last.x >> last.y;
  if (!points || width <= 0 || height <= 0) return false;

  game::gui::BrushEffect effect;
  effect.set_image(std::make_shared<Plim::MemoryImage>(width, height));
  effect.start_record(last, brush);
  constexpr float pace = 1000;  // pixels in a second
  while (points >> next.x >> next.y) {
    effect.record_step(std::hypot(next.x - last.x, next.y - last.y) / pace, next);
    last = next;
  }
  return points.eof() && effect.save(name + ".dat");
}

}  // namespace

int main(int argc, char** argv) {
  if (argc != 2) {
    std::cerr << "draw_stroke STROKE: writes STROKE.dat from STROKE.points\n";
    return 2;
  }
  if (draw_stroke(argv[1])) return 0;
  std::cerr << argv[1] << ".points can't be read, or " << argv[1] << ".dat can't be written\n";
  return 1;
}
