/*
 * Gives the effects of a level an empty form: nothing is drawn, and what comes back has already
 * expired. The animation is the exception and gives null. Unlocking an object still reports its
 * end, so what waits for that can go on.
 */
#include "gui/play_field/renderers/effects.h"

namespace zarno::game::gui {

namespace {
// Expired from the start, so it asks for no time on the field.
struct Nothing : BasicGameRenderer {
  Nothing() : BasicGameRenderer(0) {}
  bool expired() const override { return true; }
  void update(float) override {}
  void draw(const Plim::Graphics&) override {}
};
}  // namespace

std::shared_ptr<BasicGameRenderer> make_take_obj_renderer(GameDesktop&, const ObjRenderer&) {
  return std::make_shared<Nothing>();
}
std::shared_ptr<BasicGameRenderer> make_open_obj_renderer(GameDesktop&, const ObjRenderer&,
                                                          std::function<void()> on_opened) {
  // Called before the renderer is even returned, so the caller must be ready for it by then. An
  // empty function would throw if called, hence the check.
  if (on_opened) on_opened();
  return std::make_shared<Nothing>();
}
std::shared_ptr<BasicGameRenderer> make_animation_renderer(GameDesktop&, const std::string&,
                                                           const logic::PlacePosition&, float) {
  return nullptr;
}
std::shared_ptr<BasicGameRenderer> make_purse_renderer(GameDesktop&, int) {
  return std::make_shared<Nothing>();
}
std::shared_ptr<BasicGameRenderer> make_text_renderer(std::vector<std::u16string>, math::Point2<float>,
                                                      const Plim::FontPtr&, const Plim::Color&) {
  return std::make_shared<Nothing>();
}
std::shared_ptr<BasicGameRenderer> make_pop_up_score(int, math::Point2<int>) {
  return std::make_shared<Nothing>();
}

}  // namespace zarno::game::gui
