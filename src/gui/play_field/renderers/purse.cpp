/*
 * Pays out score prizes through a purse that follows the mouse while it empties. Its fullness
 * falls from 1 to 0 and drives the rest: the time in the animation, the moments at which coins
 * leave and the end of the effect. Later prizes arrive through the packet subscription and fill
 * the same purse again, and what is still inside is then shared out anew.
 */
#include <algorithm>
#include <vector>

#include "core/skin_vectors.h"
#include "gui/play_field/game_desktop.h"
#include "gui/play_field/renderers/coin.h"
#include "gui/play_field/renderers/earnings.h"
#include "gui/play_field/renderers/effects.h"
#include "gui/play_field/renderers/floating_text.h"
#include "lib/random.h"
#include "vantel/skin/skin.h"
#include "vantel/spots/animation_spot.h"

namespace zarno::game::gui {
namespace {

using vantel::common_skin;

const std::string node = "menu/game/PurseRenderer";

// The effect ends only when fullness_ reaches 0, which a speed of 0 would never bring about. At
// 0.2 a full purse takes 5 seconds.
constexpr float slowest_emptying = 0.2f;

// Opens at the mouse with the prize in it, and lets it fly out coin by coin. As long as it is open it takes
// further prizes.
class Purse final : public Effect {
 public:
  Purse(GameDesktop& desktop, int prize)
      : Effect(6200, -20000), desktop_(desktop), prize_(desktop.session(), 0) {
    purse_.set_animation(desktop.image_cache().animation("data/gui/images/purse",
                                                         common_skin().int_value(node, "purse_num_rows")));
    purse_.set_duration(1);
    hold_level_end(desktop.game());
    packets_.connect(desktop.game());
    packets_.subscribe<logic::GameActionId::take_obj_score_prize>(
        [this](logic::GameActionData_TakeObjScorePrize& prize) { on_prize(prize); });
    add(prize);
  }

  bool visible_in_pause() const override { return true; }
  void draw(const Plim::Graphics& graphics) override { purse_.draw(graphics); }

 private:
  void on_prize(logic::GameActionData_TakeObjScorePrize& prize) {
    prize.show = false;
    // The prize that opened the purse came through the constructor and isn't counted. So the count
    // is 1 for its partner, which is skipped, 2 for the first of the next pair, which is paid, and
    // 3 for the second.
    ++prizes_seen_;
    // A pair is paid once, for the first of its two.
    const bool second_of_pair =
        desktop_.game().play_params().play_mode == logic::PlayMode::search_pairs && prizes_seen_ % 2 == 1;
    if (!second_of_pair) add(prize.score);
  }

  void add(int prize) {
    live_on();
    prize_.add(prize);
    fullness_ = 1;
    const int count = std::max(common_skin().int_value(node, "coins_all"), 1);
    leaving_.clear();
    // The random part stays in the middle half of each coin's share, so the list rises without
    // sorting. With 4 coins the last entry lies between 0.8125 and 0.9375, and that coin leaves
    // first.
    for (int i = 0; i < count; ++i)
      leaving_.push_back((random_between(0.25f, 0.75f) + static_cast<float>(i)) / static_cast<float>(count));
    desktop_.add_renderer(make_score_text(prize, desktop_.mouse_position()));
  }

  void play(float dt) override {
    const float speed = std::max(common_skin().float_value(node, "unfilling_speed"), slowest_emptying);
    fullness_ = std::max(fullness_ - speed * dt, 0.0f);
    purse_.set_time(1 - fullness_);
    purse_.set_position(desktop_.mouse_position() +
                        core::read_skin_vector2i(node, "image_from_cursor_shift"));
    if (leaving_.empty() || fullness_ > leaving_.back()) return;
    // Divided before the pop, while the leaving coin still counts, so the divisor is at least 1. A
    // prize of 10 in 4 coins makes 2, 2, 3 and 3: the last one takes the rest.
    const int worth = prize_.coins() / static_cast<int>(leaving_.size());
    leaving_.pop_back();
    desktop_.add_renderer(std::make_shared<Coin>(desktop_, prize_.take(worth)));
  }
  bool is_over() const override { return fullness_ <= 0; }

  GameDesktop& desktop_;
  Earnings prize_;
  logic::GamePacketClient packets_;
  vantel::AnimationSpot purse_;
  float fullness_ = 1;
  std::vector<float> leaving_;  // how full the purse is when each coin leaves; the next one last
  int prizes_seen_ = 0;         // since it opened
};

}  // namespace

std::shared_ptr<BasicGameRenderer> make_purse_renderer(GameDesktop& desktop, int coins) {
  return std::make_shared<Purse>(desktop, coins);
}

}  // namespace zarno::game::gui
