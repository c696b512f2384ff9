#pragma once

#include <memory>
#include <optional>

#include "framework/graphics.h"
#include "logic/objs/cursor_kind.h"
#include "vantel/events/event.h"

namespace zarno::game::gui {

class GameDesktop;

// What a level's designer has over the play field: a tool that answers him first.
class LevelEditor {
 public:
  virtual ~LevelEditor() = default;

  // True when it has answered the event.
  virtual bool on_event(const vantel::Event& event) = 0;
  // The play field has made a level ready, another one or the same from its start.
  virtual void on_level_prepared() = 0;
  // Once a step, between the game's own and that of the renderers.
  virtual void update() = 0;
  // While a level is being marked. None: the editor draws something at its place.
  virtual std::optional<logic::CursorKind> cursor_kind() const = 0;
  // Over the scene and the interface.
  virtual void draw(const Plim::Graphics& graphics) const = 0;
};

// None in a player's game. The play field must live longer.
std::unique_ptr<LevelEditor> make_level_editor(GameDesktop& desktop);

}  // namespace zarno::game::gui
