#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "gui/play_field/basic_renderer.h"
#include "logic/places/place_position.h"

namespace zarno::game::logic {
class Game;
}

namespace zarno::game::gui {

class GameDesktop;
class ObjRenderer;

// What the player sees when something happens in a level. Each of these is handed to
// GameDesktop::add_renderer and goes by itself. Null when there is nothing to be seen.

// The taken object fades among stars.
std::shared_ptr<BasicGameRenderer> make_take_obj_renderer(const logic::Game& game, const ObjRenderer& taken);
// Stars fly off an object that is being unlocked. At their end `on_opened` is called, unless the level ends
// before.
std::shared_ptr<BasicGameRenderer> make_open_obj_renderer(const logic::Game& game, const ObjRenderer& opened,
                                                          std::function<void()> on_opened);
// An animation of the catalogue, once, for so many seconds.
std::shared_ptr<BasicGameRenderer> make_animation_renderer(GameDesktop& desktop, const std::string& animation,
                                                           const logic::PlacePosition& position, float time);
// A purse whose coins fly to the score; the player gets them as they arrive.
std::shared_ptr<BasicGameRenderer> make_purse_renderer(GameDesktop& desktop, int coins);
// Words that rise and fade. The last line stands on the point, the others above it, all centred.
std::shared_ptr<BasicGameRenderer> make_text_renderer(std::vector<std::u16string> lines,
                                                      math::Point2<float> point, const Plim::FontPtr& font,
                                                      const Plim::Color& color);
std::shared_ptr<BasicGameRenderer> make_pop_up_score(int score, math::Point2<int> point);

}  // namespace zarno::game::gui
