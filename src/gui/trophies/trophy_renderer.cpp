/*
 * Draws one trophy in the room and settles with the others of its group, by packets, which of them
 * stays. A newcomer announces itself from its constructor; a renderer that already stands there
 * either drops its picture or raises the packet's number, which makes the newcomer drop its own.
 * Without a picture a renderer is expired, and TrophyScreen erases it in its next step.
 */
#include "gui/trophies/trophy_renderer.h"

#include <algorithm>
#include <utility>

#include "lib/log.h"

namespace zarno::game::gui {
namespace {

using logic::GameActionId;

constexpr float fade_in_speed = 255;  // a second
// Stars don't follow shadows and the shine of lamps.
constexpr float solid_alpha = 200;

Stars arrival_stars(const Plim::Image& picture, math::Point2<int> corner) {
  return make_taken_stars(picture, solid_alpha, {static_cast<float>(corner.x), static_cast<float>(corner.y)});
}

}  // namespace

// The stars are made from the members, because the parameters have been moved from by then;
// trophy_ and picture_ must therefore stay declared before stars_.
TrophyRenderer::TrophyRenderer(logic::GamePacketSender& sender, Trophy trophy, Plim::SharedImageRef picture,
                               Arrival arrival)
    : BasicRenderer(trophy.depth),
      trophy_(std::move(trophy)),
      picture_(std::move(picture)),
      stars_(arrival == Arrival::among_stars ? arrival_stars(*picture_, trophy_.pos) : Stars(nullptr)),
      alpha_(arrival == Arrival::among_stars ? 0 : 255) {
  packets_.set_sender(&sender);
  packets_.subscribe<GameActionId::trophy_appeared>(
      [this](GameActionData_Trophy& newcomer) { on_appeared(newcomer); });
  packets_.subscribe<GameActionId::trophy_preview>(
      [this](const GameActionData_Trophy& tried) { on_preview(tried); });
  GameActionData_Trophy self{trophy_, trophy_.id.item};
  packets_.send<GameActionId::trophy_appeared>(self);
  // The answers are in self by now. If item 1 comes while item 2 stands there, max_number goes
  // from 1 to 2, and 1 < 2 drops the newcomer's picture.
  if (trophy_.id.item < self.max_number) picture_ = nullptr;
}

bool TrophyRenderer::shares_place_with(const Trophy& other) const {
  if (trophy_.group.empty() || trophy_.group != other.group) return false;
  ZARNO_EXPECT(trophy_.id.slot == other.id.slot);
  return true;
}

void TrophyRenderer::on_appeared(GameActionData_Trophy& newcomer) {
  if (!picture_ || !shares_place_with(newcomer.trophy)) return;
  if (trophy_.id.item < newcomer.trophy.id.item) {
    picture_ = nullptr;
  } else {
    newcomer.max_number = std::max(newcomer.max_number, trophy_.id.item);
  }
}

void TrophyRenderer::on_preview(const GameActionData_Trophy& tried) {
  if (shares_place_with(tried.trophy) && trophy_.id.item < tried.trophy.id.item) aside_ = true;
}

void TrophyRenderer::update(float dt) {
  // Holds for one step only, so the preview has to be sent again after each update.
  aside_ = false;
  stars_.update(dt);
  alpha_ = std::min(alpha_ + fade_in_speed * dt, 255.0f);
}

void TrophyRenderer::draw(const Plim::Graphics& graphics) {
  stars_.draw(graphics);
  if (aside_ || !picture_) return;
  // The tint is set on a copy, as graphics is const.
  Plim::Graphics pen = graphics;
  pen.UseImageTint(true);
  pen.UseColor({255, 255, 255, static_cast<int>(alpha_)});
  pen.PasteImage(*picture_, trophy_.pos.x, trophy_.pos.y);
}

}  // namespace zarno::game::gui
