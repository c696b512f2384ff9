#include "check_data/plays.h"

#include "core/session/session.h"
#include "lib/random.h"
#include "logic/headless_player.h"
#include "logic/objs_data/presentation_data.h"
#include "logic/tasks/tasks_list_groups.h"
#include "vantel/skin/skin.h"

namespace zarno::game {
namespace {

// Plays a level for the campaign's player, who sees pictures.
class SeenLevel : public logic::HeadlessCreator {
 public:
  SeenLevel(core::Session& session, const std::string& name, SeenAreas& areas)
      : HeadlessCreator(session.objs_data_reader()), player_(*session.player()), areas_(areas) {
    level = "data/logic/levels/" + name;
  }
  logic::CampaignProgressData* campaign_data() override { return &player_; }
  std::shared_ptr<logic::Shape> obj_shape(const logic::MaterialObj& obj) override {
    return std::make_shared<SeenShape>(obj, areas_);
  }

 private:
  core::CampaignPlayer& player_;
  SeenAreas& areas_;
};

// How much of the object isn't hidden by others, or by the edge of the view.
float seen_part(logic::Game& game, const logic::MaterialObj& obj, SeenAreas& areas) {
  const auto* const shape = dynamic_cast<const SeenShape*>(obj.shape().get());
  if (!shape) return 0;
  game.scroll_planes(shape->origin().x - 512);
  const math::Point2<float> origin = shape->origin();
  int seen = 0, all = 0;
  for (const auto& square : areas.of(obj).squares()) {
    const math::Point2<float> middle = SeenArea::middle(square);
    const auto objs = game.click_zones().objs_at(game, {origin.x + middle.x, origin.y + middle.y});
    seen += !objs.empty() && objs.front() == &obj;
    ++all;
  }
  return all ? static_cast<float>(seen) / static_cast<float>(all) : 0;
}

void check_tasks(logic::Game& game, const std::string& name, SeenAreas& areas, Problems& problems) {
  static constexpr float fair_part = 0.35f;
  game.update(0);
  for (const auto& obj : game.objs()) {
    const auto* const thing = dynamic_cast<const logic::MaterialObj*>(obj.get());
    if (!thing || !thing->placement().dyn_obj_id.empty()) continue;
    if (!thing->is_item() && game.tasks_list()->index_of(*thing) < 0) continue;
    if (seen_part(game, *thing, areas) >= fair_part) continue;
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

void play_campaign(core::Session& session, std::uint32_t seed, SeenAreas& areas, Problems& problems) {
  session.start_new_campaign();
  core::CampaignProgressBase& progress = session.player()->progress();
  for (auto open = progress.available_levels(); !open.empty(); open = progress.available_levels()) {
    const InternedString id = open[seed % open.size()];
    const std::vector<core::LevelAction>& actions = session.campaign().level(id).actions;
    progress.set_level_id_curr(id);
    progress.refill_fouls();
    for (int i = 0; i < static_cast<int>(actions.size()); ++i) {
      if (const auto* level =
              std::get_if<core::LevelActionData_Game>(&actions[static_cast<std::size_t>(i)])) {
        SeenLevel creator(session, level->fname, areas);
        logic::Game game;
        game_random().seed(seed);
        game.init(creator);
        check_tasks(game, level->fname, areas, problems);
        if (!logic::HeadlessPlayer(game, creator).play()) {
          problems.add(level->fname + " can't be won with the seed " + std::to_string(seed));
          return;
        }
      }
      progress.level_action_done(id, i);
    }
    progress.level_complete(id);
  }
  problems.expect(!progress.unfinished_chapter(), "The campaign has no end");
}

}  // namespace zarno::game
