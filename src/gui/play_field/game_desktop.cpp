/*
 * Runs one level on the screen: it prepares the game, moves it on, paints it and hands it over to
 * the next. prepare_game clears what is left of the last level, loads a save or starts afresh, and
 * for a campaign level disables the desktop until the loading screen is through. From then on
 * calculate moves the game first and then the parts that follow it, such as renderers, tutor and
 * interface, while draw only paints. Leaving a level settles and saves it before anything is
 * reset.
 */
#include "gui/play_field/game_desktop.h"

#include <algorithm>
#include <limits>
#include <set>

#include "gui/config.h"
#include "gui/editor/dumps.h"
#include "gui/play_field/objs/obj_renderer.h"
#include "gui/start/level_loading_screen.h"
#include "gui/tutor/lessons.h"
#include "lib/config/config_value.h"
#include "lib/profiler.h"
#include "logic/config.h"
#include "logic/objs/dynamic_obj.h"
#include "platform/text.h"
#include "vantel/skin/skin.h"
#include "vantel/sound/sounds.h"

namespace zarno::game::gui {
namespace {

const vantel::ConfigValueReadOnly<bool> draws_stats("debug/@draw_stats", false);
const vantel::ConfigValueReadOnly<bool> draws_level_name("debug/@draw_level_name", false);
const vantel::ConfigValueReadOnly<bool> draws_shapes("debug/@draw_shapes", false);
const vantel::ConfigValueReadOnly<bool> draws_shapes_rects("debug/@draw_shapes_rects", false);

const vantel::ConfigValueReadOnly<bool> dumps_contours("debug/@create_task_list_contours", false);

constexpr int default_results = 10;

// The object itself, or else the nearest thing around it that is to be seen. Null when there is none.
const logic::MaterialObj* seen_holder(const logic::MaterialObj& obj) {
  std::set<const logic::MaterialObj*> passed;
  const logic::MaterialObj* seen = &obj;
  // Goes from holder to holder until one is visible. Objects that hold each other would keep this
  // going for ever, so meeting one a second time ends the search with null.
  while (seen && !seen->position().visible) {
    const bool lie_in_each_other = !passed.insert(seen).second;
    seen = lie_in_each_other ? nullptr : seen->holder().lock().get();
  }
  return seen;
}

}  // namespace

// The parts are given *this while the desktop is still being built, so their constructors may keep
// the reference but must not use members that aren't initialised yet.
GameDesktop::GameDesktop(BasicScreen& screen, const LevelInfo& level)
    : Control(screen.control()),
      screen_(screen),
      level_(level),
      images_(&session().objs_data_reader()),
      creator_(*this),
      ghosts_(*this),
      interface_(*this),
      cursor_(*this),
      differences_cursor_(*this),
      camera_(*this),
      reactions_(*this),
      input_(*this),
      saving_(*this),
      level_end_(*this),
      hover_hint_(*this),
      sounds_(game_),
      fairies_(*this),
      editor_(make_level_editor(*this)) {
  set_dimensions(screen.dimensions());
  lighting_.set_level(level_.path);
}

GameDesktop::~GameDesktop() {
  // Has to come before the reset, as it saves the game that is still running.
  leave_level();
  game_.reset();
  renderers_.clear();
}

void GameDesktop::leave_level() {
  // Effects go first, so that what they hand over when they are destroyed is in before the level
  // is settled and saved.
  renderers_.clear_effects();
  if (!is_campaign_play()) return;
  level_end_.settle();
  saving_.save_if_running();
}

void GameDesktop::go_to(const LevelInfo& level) {
  // The old level must be left while level_ still names it; leave_level asks for its id.
  leave_level();
  level_ = level;
  lighting_.set_level(level_.path);
  prepare_game();
}

void GameDesktop::start() {
  prepare_game();
}

// Doesn't go through leave_level, so the try that is given up is neither settled nor saved here.
void GameDesktop::restart() {
  // Coins that are still in the air pay what they are worth when they go; the restart point takes that back.
  game_.reset();
  renderers_.clear();
  level_end_.take_back();
  saving_.restore_restart_point();
  prepare_game();
}

void GameDesktop::go_back() {
  if (is_campaign_play() && session().level_save_exists(level_.id))
    prepare_game(LevelSaving::Entry::way_back);
}

void GameDesktop::prepare_game(LevelSaving::Entry entry) {
  const ProfileTimeMeasure section("GameDesktop::prepare_game()");
  renderers_.clear();
  ghosts_.clear();
  interface_.reset();
  hover_hint_.hide();
  camera_.stop();
  cursor_.reset();
  level_end_.reset();
  tutor_.emplace(*this, play_field_lessons(*this));

  // A designer goes on marking; the new level may not be fit to be played yet.
  const logic::Game::EditorMode mode = game_.editor_mode();
  const bool in_campaign = !level_.id.empty();
  // The load is tried only for a level with an id and an existing save. If it fails, the block
  // below treats the level as new.
  const bool goes_on = in_campaign && session().level_save_exists(level_.id) && saving_.load(entry);
  if (!goes_on) {
    // A save that couldn't be loaded is removed too, so it isn't tried again at the next entry.
    if (in_campaign) session().delete_level_save(level_.id);
    game_.reset();
    // The mode was read before the load and the reset, and is put back after both.
    game_.set_editor_mode(mode);
    renderers_.clear();
    if (in_campaign) {
      // Taken before the fouls are refilled and the level is started, so a restart goes back to
      // the player as he came in.
      saving_.save_restart_point();
      player().progress().refill_fouls();
    }
    creator_.start_game();
  }
  prepared_ = true;
  if (editor_) editor_->on_level_prepared();
  // Brings the renderers in line with the new game before the loading screen is given its list of
  // them.
  renderers_.update(game_);
  if (dumps_contours.value() && game_.play_params().play_mode == logic::PlayMode::by_image) dump_contours();
  if (!in_campaign) return on_level_loading_complete();

  add_default_results();
  // While disabled, calculate leaves the game alone and draw paints nothing.
  // on_level_loading_complete enables the desktop again, so it has to be called in the end.
  set_enabled(false);
  interface_.hide_buttons();
  screen_system().push_modal_screen(std::make_shared<LevelLoadingScreen>(
      screen_system(), renderers_.obj_renderers(), [this] { on_level_loading_complete(); }));
}

void GameDesktop::dump_contours() {
  dump_object_contours(
      game_.marking(), session().objs_data_reader(),
      [this](const logic::TasksListImages::Image& task) { return interface_.element_picture(task); });
}

// Nobody should have to play against an empty table.
void GameDesktop::add_default_results() {
  core::ResultsManager& results = session().results_manager();
  // One stored result is enough to leave the table as it is.
  if (!results.level_scores(level_.id, 1).empty()) return;
  const logic::LevelDescription& level = game_.marking().description();
  for (int i = 0; i < default_results; ++i) {
    const std::string name =
        platform::to_narrow(vantel::skin().text("menu/best-results/default/player" + std::to_string(i + 1)));
    // A default of 1000 with a delta of 50 gives ten results from 1000 to 1450.
    const int score = level.result_default + level.result_default_delta * i;
    results.add(std::make_shared<core::ScoreLevelResult>(InternedString(name), level_.id, score));
  }
}

void GameDesktop::on_level_loading_complete() {
  set_enabled(true);
  if (level_.id.empty()) {
    interface_.hide_buttons();
  } else {
    vantel::play_sound("data/sound/game/start_level");
  }
  sounds_.start(level_.path + ".xml", game_.marking().description().ambience);
}

void GameDesktop::calculate(float dt) {
  const ProfileTimeMeasure section("GameDesktop::calculate()");
  if (enabled()) {
    // The interface gets both the play time that has passed, which is 0 during a pause, and the
    // plain dt, which runs on.
    const float before = game_.play_time();
    if (game_.is_paused()) {
      camera_.release_keys();
    } else {
      play(dt);
    }
    if (editor_) editor_->update();
    renderers_.update(game_);
    // The tutor points at things where they are seen now.
    if (!game_.is_paused() && is_campaign_play() && game_.mission().state() == logic::Mission::State::running)
      tutor_->update();
    interface_.update(game_.play_time() - before, dt);
    hover_hint_.update();
    sounds_.update();
    fairies_.update();
  }
  // Stands outside the condition, so the cursor goes on even while the level is loading.
  cursor_.update();
}

void GameDesktop::play(float dt) {
  game_.update(dt);
  camera_.update(dt);
  // A level without an id has no campaign behind it: no play time is booked and no end is looked
  // for.
  if (level_.id.empty()) return;
  // The state is read after the game's update, so the step that ends the mission isn't counted.
  if (game_.mission().state() == logic::Mission::State::running) player().progress().add_play_time(dt);
  level_end_.update();
}

void GameDesktop::draw(Plim::Graphics& graphics) {
  const ProfileTimeMeasure section("GameDesktop::draw()");
  if (!enabled()) return;
  if (game_.editor_mode() == logic::Game::EditorMode::marking) {
    Plim::Graphics pen = graphics;
    pen.UseColor({200, 200, 200});
    pen.FillBox({0, 0, dimensions().width, dimensions().height});
  }
  // The interface is passed as a callback because it belongs in the middle: scene planes lie
  // behind it, planes below 0 in front.
  renderers_.draw(graphics, game_, lighting_, [&] { interface_.draw(graphics); });
  if (editor_) editor_->draw(graphics);
  differences_cursor_.draw(graphics);
  draw_developer_notes(graphics);
}

// Paints the renderers into an image of the desktop's size. No callback is given, so the interface
// is missing, and so are the editor, the second pointer and the developer notes.
std::shared_ptr<Plim::MemoryImage> GameDesktop::snapshot() {
  auto image = std::make_shared<Plim::MemoryImage>(dimensions().width, dimensions().height);
  renderers_.draw(Plim::Graphics(*image), game_, lighting_);
  return image;
}

void GameDesktop::draw_developer_notes(const Plim::Graphics& graphics) {
  Plim::Graphics pen = graphics;
  const auto write = [&](const std::string& text, int x, int y) {
    pen.UseColor(Plim::white);
    pen.UseFont(vantel::skin().text_font("DebugFont"));
    pen.WriteText(platform::to_wide(text), x, y);
  };
  if (draws_stats.value()) {
    write("Lifes: " + std::to_string(game_.lives()), 30, 100);
    write("Points: " + std::to_string(game_.score()), 30, 120);
  }
  if (draws_level_name.value()) write(level_.id.text(), 0, 20);
  if (!draws_shapes.value() && !draws_shapes_rects.value()) return;
  pen.UseColor({0, 0, 0});
  for (const auto& obj : game_.objs()) {
    const auto* const thing = dynamic_cast<const logic::MaterialObj*>(obj.get());
    const auto shape = thing ? thing->shape() : nullptr;
    const auto presentation = thing ? thing->presentation_data() : nullptr;
    if (!shape || !shape->ready() || !presentation) continue;
    const auto [left, top, right, bottom] = shape->bounding_rect();
    const Plim::Rect box{static_cast<int>(left), static_cast<int>(top), static_cast<int>(right - left),
                         static_cast<int>(bottom - top)};
    if (draws_shapes_rects.value()) pen.OutlineBox(box);
    if (!draws_shapes.value() || !presentation->takeable) continue;
    // Tests the shape pixel by pixel within its box, which is slow for large objects; it runs only
    // with the debug setting on.
    for (int y = box.y; y < box.y + box.height; ++y) {
      for (int x = box.x; x < box.x + box.width; ++x) {
        if (shape->contains({static_cast<float>(x), static_cast<float>(y)})) pen.FillBox({x, y, 1, 1});
      }
    }
  }
}

void GameDesktop::ask_for_menu() const {
  if (on_menu_) on_menu_();
}

void GameDesktop::ask_for_pause() const {
  if (on_pause_) on_pause_();
}

bool GameDesktop::is_campaign_play() const {
  return !level_.id.empty() && game_.editor_mode() == logic::Game::EditorMode::play;
}

math::Point2<int> GameDesktop::mouse_position() const {
  return screen_system().input_router().cursor_position();
}

ObjRenderer* GameDesktop::renderer_of(const logic::Obj& obj) const {
  // Null both when the object has no renderer and when its renderer is of another kind, so callers
  // have to check.
  return dynamic_cast<ObjRenderer*>(renderers_.find(obj));
}

bool GameDesktop::can_listen() const {
  return !ghosts_.present() && !game_.dyn_obj_in_separate_window();
}

void GameDesktop::show_tip(const std::vector<logic::MaterialObj*>& objs) {
  if (objs.empty()) return;
  // How far the farthest lie out of sight, on either side. The panel hides things, too.
  const math::Rect2<int> area = camera_.play_area();
  const auto left = static_cast<float>(area.left), right = static_cast<float>(area.right);
  float beyond_left = 0, beyond_right = 0;
  float way_left = 0, way_right = 0;
  for (const logic::MaterialObj* const hidden : objs) {
    // An object inside something closed is shown by its holder: that gets the lights and decides
    // the way.
    const logic::MaterialObj* const obj = seen_holder(*hidden);
    if (!obj) continue;
    if (ObjRenderer* const renderer = renderer_of(*obj)) renderer->start_tip_lights(renderers_, area);
    // Without a shape there is no place to scroll to, though the lights have been started.
    if (!obj->shape()) continue;
    const math::Rect2<float> rect = obj->shape()->visible_rect();
    if (left - rect.right > beyond_left) beyond_left = left - rect.right, way_left = rect.left - left;
    // With the right edge at 1000, an object from 1200 to 1260 lies 200 beyond it, and the way is
    // 260, which brings all of it into view. One that is partly visible doesn't count as beyond.
    // On the left the way is negative.
    if (rect.left - right > beyond_right) beyond_right = rect.left - right, way_right = rect.right - right;
  }
  vantel::play_sound("data/sound/game/tip");
  // The side with the farther object wins. When both are equal, as when nothing is out of sight,
  // the camera stays where it is.
  if (beyond_left > beyond_right) camera_.glide(way_left);
  if (beyond_right > beyond_left) camera_.glide(way_right);
}

}  // namespace zarno::game::gui
