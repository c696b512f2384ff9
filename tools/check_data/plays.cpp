/*
 * Plays one campaign from its first open level until none is left, with the seed deciding both the
 * way through it and the chance in each level. Every game level gets a fresh level and game, is
 * first searched for things that are too well hidden, and is then played by the headless player.
 * Progress is kept in the session's player, so what one level gives is there in the next.
 */
#include "check_data/plays.h"

#include "core/session/session.h"
#include "drawn_level.h"
#include "headless_player.h"
#include "lib/random.h"
#include "logic/objs_data/presentation_data.h"
#include "logic/tasks/tasks_list_groups.h"
#include "vantel/skin/skin.h"

namespace zarno::game {
namespace {

// Plays a level for the campaign's player.
class PlayersLevel : public DrawnLevel {
 public:
  PlayersLevel(core::Session& session, const std::string& name)
      : DrawnLevel(session.objs_data_reader(), "data/logic/levels/" + name), player_(*session.player()) {}
  // Takes the place of the test campaign in HeadlessCreator. The constructor dereferences the
  // session's player, so somebody must have logged in before.
  logic::CampaignProgressData* campaign_data() override { return &player_; }

 private:
  core::CampaignPlayer& player_;
};

// How much of the object isn't hidden by others, by the edge of the view or by the list of what is to be
// found.
float seen_part(logic::Game& game, PlayersLevel& level, const logic::MaterialObj& obj) {
  static constexpr float step = 4, list_width = 200;
  const logic::Shape& shape = *obj.shape();
  game.scroll_planes(shape.visible_rect().left - 512);
  level.look(game);
  // Read again after the scroll, because scrolling moves the object on the screen; the first
  // rectangle only served to choose where to scroll.
  const math::Rect2<float> box = shape.visible_rect();
  int seen = 0, all = 0;
  for (float y = box.top + step / 2; y < box.bottom; y += step) {
    for (float x = box.left + step / 2; x < box.right; x += step) {
      if (!shape.contains({x, y})) continue;
      ++all;
      // Points under the list or outside the view still count in `all`, so they lower the part.
      // With 100 points of the shape and 30 that answer to this object, the result is 0.3, which
      // is less than fair_part and gets reported.
      seen += x >= list_width && game.click_zones().obj_at(game, {x, y}) == &obj;
    }
  }
  return all ? static_cast<float>(seen) / static_cast<float>(all) : 0;
}

void check_tasks(logic::Game& game, PlayersLevel& level, const std::string& name, Problems& problems) {
  static constexpr float fair_part = 0.35f;
  level.look(game);
  game.update(0);
  for (const auto& obj : game.objs()) {
    const auto* const thing = dynamic_cast<const logic::MaterialObj*>(obj.get());
    if (!thing || !thing->placement().dyn_obj_id.empty()) continue;
    if (!thing->is_item() && game.tasks_list()->index_of(*thing) < 0) continue;
    if (seen_part(game, level, *thing) >= fair_part) continue;
    const auto [x, y] = thing->position().position;
    problems.add(name + ": too little is seen of the " + thing->name() + " at " +
                 std::to_string(static_cast<int>(x)) + " " + std::to_string(static_cast<int>(y)));
  }
  if (const auto* groups = dynamic_cast<const logic::TasksListGroups*>(game.tasks_list().get())) {
    for (int i = 0; i < groups->size(); ++i) {
      const std::string key = "menu/groups/" + groups->group_at(i).title_key;
      problems.expect(vantel::skin().text_exist(key), "There is no text " + key);
    }
  }
}

}  // namespace

void play_campaign(core::Session& session, std::uint32_t seed, Problems& problems) {
  session.start_new_campaign();
  core::CampaignProgressBase& progress = session.player()->progress();
  for (auto open = progress.available_levels(); !open.empty(); open = progress.available_levels()) {
    // With the seed 5 and three open levels this takes index 2, so different seeds go through the
    // levels in different orders.
    const InternedString id = open[seed % open.size()];
    const std::vector<core::LevelAction>& actions = session.campaign().level(id).actions;
    progress.set_level_id_curr(id);
    progress.refill_fouls();
    for (int i = 0; i < static_cast<int>(actions.size()); ++i) {
      if (const auto* level =
              std::get_if<core::LevelActionData_Game>(&actions[static_cast<std::size_t>(i)])) {
        PlayersLevel creator(session, level->fname);
        logic::Game game;
        // Seeded anew right before init, so that a level is filled the same way whatever was
        // played before it.
        game_random().seed(seed);
        game.init(creator);
        check_tasks(game, creator, level->fname, problems);
        if (!logic::HeadlessPlayer(game, creator).play()) {
          problems.add(level->fname + " can't be won with the seed " + std::to_string(seed));
          // The campaign can't go on without this level, so later ones aren't looked at with this
          // seed.
          return;
        }
      }
      // Dialogs, scenes and mini games of the campaign are just marked as done here.
      progress.level_action_done(id, i);
    }
    progress.level_complete(id);
  }
  problems.expect(!progress.unfinished_chapter(), "The campaign has no end");
}

}  // namespace zarno::game
