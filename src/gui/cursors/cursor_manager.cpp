/*
 * Maps the game's cursor kinds to pictures and puts these into the slots of the framework's
 * cursor. The slot of the arrow carries the selected kind, while the slots that controls ask for
 * keep a fixed one. Turning custom cursors on reads the pictures, and from then on a change of
 * kind or alpha sets them again through apply(). While they are off, select_cursor() picks a
 * system pointer from the looks table instead.
 */
#include "gui/cursors/cursor_manager.h"

#include <array>
#include <string>

#include "lib/config/config_value.h"
#include "vantel/skin/skin.h"

namespace zarno::game::gui {
namespace {

using logic::CursorKind;
using Plim::CursorNumber;

const vantel::ConfigValueReadOnly<bool> mark_hot_spot("debug/@cursor_pos", false);

// The name serves both as the picture's file name and as the node in the skin. The system pointer
// stands in while custom cursors are off.
struct KindLook {
  const char* name;
  CursorNumber system;
};
// In the order of the kinds.
constexpr std::array<KindLook, 13> looks{{{"pointer", CursorNumber::arrow},
                                          {"candle", CursorNumber::hand},
                                          {"match", CursorNumber::hand},
                                          {"lock_open", CursorNumber::hand},
                                          {"lock", CursorNumber::hand},
                                          {"magnify", CursorNumber::hand},
                                          {"attach", CursorNumber::hand},
                                          {"turn_on", CursorNumber::hand},
                                          {"turn_off", CursorNumber::hand},
                                          {"ghost_inside", CursorNumber::hand},
                                          {"ghost_outside", CursorNumber::arrow},
                                          {"hand", CursorNumber::hand},
                                          {"dragging", CursorNumber::dragging}}};

// Those that controls ask for.
constexpr std::array control_cursors{CursorNumber::hand, CursorNumber::dragging, CursorNumber::text,
                                     CursorNumber::forbidden};

constexpr int cross_arm = 5;

void draw_cross(Plim::MemoryImage& picture, math::Point2<int> middle) {
  const Plim::Graphics pen(picture);
  pen.Line(middle.x - cross_arm, middle.y, middle.x + cross_arm, middle.y);
  pen.Line(middle.x, middle.y - cross_arm, middle.x, middle.y + cross_arm);
}

}  // namespace

std::optional<CursorKind> cursor_kind_of(CursorNumber number) {
  switch (number) {
    case CursorNumber::hand:
      return CursorKind::hand;
    case CursorNumber::dragging:
      return CursorKind::dragging;
    case CursorNumber::none:
      return std::nullopt;
    default:
      return CursorKind::pointer;
  }
}

void CursorManager::set_custom_cursors(bool on) {
  if (on == custom_) return;
  custom_ = on;
  if (on) {
    // The pictures are read and set before custom cursors are enabled below. custom_ must already
    // be true here, as current_cursor() gives an empty one while it is false.
    load_cursors();
    apply();
  }
  app_.GetCursor().SetCustomCursorsEnabled(on);
}

void CursorManager::load_cursors() {
  for (std::size_t i = 0; i < looks.size(); ++i) {
    const std::string name = looks[i].name;
    // The index is taken as the kind, so the looks must match CursorKind in order and number.
    CursorData& cursor = cursors_[static_cast<CursorKind>(i)];
    cursor = {.picture = vantel::skin().image_ptr("data/gui/cursors/" + name, true)};
    if (!cursor.picture) continue;
    const std::string path = "menu/cursors/" + name;
    // Without an offset in the skin the middle of the picture points, (16, 16) for one of 32 by
    // 32.
    cursor.offset =
        vantel::skin().value_exist(path, "offset")
            ? vantel::skin().offset(path)
            : math::Point2<int>{cursor.picture->CellWidth() / 2, cursor.picture->CellHeight() / 2};
  }
}

void CursorManager::select_cursor(std::optional<CursorKind> kind) {
  if (!custom_) {
    return app_.GetCursor().SetCursorNumber(kind ? looks[static_cast<std::size_t>(*kind)].system
                                                 : CursorNumber::none);
  }
  if (kind == kind_) return;
  kind_ = kind;
  // No other slot depends on the selected kind, so the arrow's is enough.
  apply(CursorNumber::arrow, current_cursor());
}

const CursorManager::CursorData& CursorManager::current_cursor() const {
  static const CursorData none;
  // An empty picture would bring the system's pointer back, so showing nothing takes a picture of
  // its own, one pixel in size.
  static const CursorData invisible{.picture = std::make_shared<Plim::MemoryImage>(1, 1)};
  if (!custom_) return none;
  return kind_ ? cursors_.at(*kind_) : invisible;
}

void CursorManager::set_alpha(int alpha) {
  if (alpha == alpha_) return;
  // It is kept while custom cursors are off too; the apply() that comes with turning them on uses
  // it.
  alpha_ = alpha;
  if (custom_) apply();
}

void CursorManager::apply() {
  apply(CursorNumber::arrow, current_cursor());
  // cursor_kind_of() is empty for CursorNumber::none alone, which isn't in this list, so it can be
  // dereferenced. Text and forbidden get the pointer's picture.
  for (const CursorNumber number : control_cursors) apply(number, cursors_.at(*cursor_kind_of(number)));
}

void CursorManager::apply(CursorNumber number, const CursorData& cursor) {
  auto picture = cursor.picture;
  if (picture && (alpha_ != 255 || mark_hot_spot.value())) {
    // The loaded picture is shared and const, so alpha and the cross go onto a copy. Each copy
    // starts from the loaded one, so alpha 200 followed by 128 gives 128 and not a product of
    // both.
    auto changed = std::make_shared<Plim::MemoryImage>(picture->PixelWidth(), picture->PixelHeight());
    changed->CopyAt(*picture, 0, 0, picture->Bounds(), {255, 255, 255, alpha_});
    if (mark_hot_spot.value()) draw_cross(*changed, cursor.offset);
    picture = std::move(changed);
  }
  app_.GetCursor().SetPicture(number, picture, {cursor.offset.x, cursor.offset.y});
}

void CursorManager::show_system_cursor(bool shown) {
  if (shown == shown_) return;
  shown_ = shown;
  app_.Window().Native().show_cursor(shown);
}

}  // namespace zarno::game::gui
