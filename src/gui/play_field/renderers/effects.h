#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "gui/play_field/basic_renderer.h"
#include "logic/places/place_position.h"

namespace zarno::game::gui {

class GameDesktop;
class ObjRenderer;

// What the player sees when something happens in a level. Each of these is handed to
// GameDesktop::add_renderer and goes by itself.

// The taken object fades among stars.
std::shared_ptr<BasicGameRenderer> make_take_obj_renderer(GameDesktop& desktop, const ObjRenderer& taken);
// Stars run around an object that is being unlocked. At their end `on_opened` is called, unless the level
// ends before.
std::shared_ptr<BasicGameRenderer> make_open_obj_renderer(GameDesktop& desktop, const ObjRenderer& opened,
                                                          std::function<void()> on_opened);
// An animation of the catalogue, once, for so many seconds. Null when the catalogue doesn't have it.
std::shared_ptr<BasicGameRenderer> make_animation_renderer(GameDesktop& desktop, const std::string& animation,
                                                           const logic::PlacePosition& position, float time);
// A purse whose coins fly to the score; the player gets them as they arrive.
std::shared_ptr<BasicGameRenderer> make_purse_renderer(GameDesktop& desktop, int coins);
// Words that rise and fade. They stand on the point, centred; the node in the common skin has their "font"
// and "color".
std::shared_ptr<BasicGameRenderer> make_text_renderer(std::vector<std::u16string> lines,
                                                      math::Point2<float> point, const Plim::FontPtr& font,
                                                      const Plim::Color& color);
std::shared_ptr<BasicGameRenderer> make_pop_up_score(int score, math::Point2<int> point);

}  // namespace zarno::game::gui
