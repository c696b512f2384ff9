/*
 * Picks the effect with which a screen comes in by the type name in the common skin, and builds
 * it. The screen's own node is asked first; if it names no type, the node of its dialog type is
 * asked instead.
 */
#include "gui/effects/create_push_screen_effect.h"

#include "gui/effects/brush_push_screen_effect.h"
#include "gui/effects/wave_push_screen_effect.h"
#include "lib/log.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {

std::unique_ptr<vantel::PushScreenEffect> create_push_screen_effect(vantel::BasicScreen& screen,
                                                                    const std::string& skin_path) {
  const vantel::Skin& common = vantel::common_skin();
  std::string path = skin_path;
  std::string effect_type = common.string(path, "push_screen_effect_type");
  if (const std::string dialog = vantel::skin().string(path, "type");
      effect_type.empty() && !dialog.empty()) {
    // path changes along with the type, so that the brush settings below are looked up in the node
    // that named the effect.
    path = "menu/dialogs/" + dialog;
    effect_type = common.string(path, "push_screen_effect_type");
  }

  if (effect_type == "WavePushScreenEffect") return std::make_unique<WavePushScreenEffect>(screen);
  if (effect_type == "BrushPushScreenEffect") {
    const std::string settings = common.string(path, "BrushPushScreenEffect_skin_path");
    return std::make_unique<BrushPushScreenEffect>(
        screen, settings.empty() ? "menu/BrushPushScreenEffect" : settings);
  }
  // An unknown name fails this check and, like an empty one, yields no effect.
  ZARNO_EXPECT(effect_type.empty());
  return nullptr;
}

}  // namespace zarno::game::gui
