/*
 * Drives the marking editor inside a running game and checks what it does to the level and to the
 * files on disk. play() starts the game, opens the attic level, loads the editor's library and
 * hands over to a script. The script sends keys and mouse actions, or sets a value in the dialog's
 * record and then calls the slot that applies it. The results are read from the level's marking
 * after a save, from its .dat file or from the running game. desktop_ and dialog_ are set anew by
 * play() and belong to that run.
 */
#include <gmock/gmock.h>

#include <cstdlib>

#include "gui/dialogs/game_pause_screen.h"
#include "gui/editor/drag.h"
#include "gui/level_end/level_complete_screen.h"
#include "gui/menu/main_menu_screen.h"
#include "gui/play_field/game_screen.h"
#include "gui/played_game.h"
#include "logic/objs/dynamic_obj.h"
#include "logic/objs/static_obj.h"
#include "logic/tasks/tasks_list.h"
#include "platform/system.h"
#include "platform/text.h"
#include "programs/editor_dialog.h"

namespace zarno::game::gui {
namespace {

using logic::Place;
using enum EditorSlot;

// A designer with a copy of the levels.
class MarkingEditorTest : public PlayedGameTest {
 protected:
  // The tests overwrite marking files, so data/logic is a real copy, while the rest of data
  // consists of links. fs::remove takes away a link and leaves its target alone, so the original
  // levels stay as they are.
  MarkingEditorTest() {
    namespace fs = std::filesystem;
    fs::remove(folder_ / "data");
    fs::create_directory(folder_ / "data");
    for (const auto& entry : fs::directory_iterator(old_folder_ / "data"))
      fs::create_symlink(entry.path(), fs::path(folder_ / "data") / entry.path().filename());
    fs::remove(folder_ / "data/logic");
    fs::copy(old_folder_ / "data/logic", folder_ / "data/logic", fs::copy_options::recursive);
    platform::replace_file(folder_ / "config/config.cfg.xml", R"(<root><debug skip_logo="true"
        fast_game_loading="true" fast_level_loading="true" cheating="true"/></root>)");
  }

  // A test can call this twice to look at what the first run has left on disk. The profile is
  // added only when there is none, so the second run can go on with the same player.
  void play(const std::function<void()>& script) {
    game_.emplace(screen_);
    core::Session& session = game_->screen_system()->session();
    if (session.profiles().empty()) session.profiles().add(std::make_shared<core::Profile>("Anna"));
    session.log_in(session.profiles().at(0));
    game_->play([&] {
      game_->wait_for<MainMenuScreen>();
      const auto screen = std::make_shared<GameScreen>(*game_->screen_system(), LevelInfo("attic"));
      game_->screen_system()->push_screen(screen);
      desktop_ = &screen->game_desktop();
      // The level has to be prepared before the script touches it. The library is loaded after
      // that and stays in scope while the script runs.
      game_->wait_until([&] { return desktop_->is_prepared(); }, "a level");
      game_->wait_for<GameScreen>();
      const platform::DynamicLibrary library(platform::program_folder() + "/editor.so");
      dialog_ = reinterpret_cast<TestDialog* (*)()>(library.find("test_dialog"))();
      script();
    });
    game_.reset();
  }
  EditorRecord& record() { return *dialog_->record; }
  void use(EditorSlot slot) { record().slot(slot)(); }
  // The editor takes an index and not a name, so the name is looked up first. One that isn't in
  // the list gives the list's size as index.
  void choose_object(const std::string& name) {
    const auto& objects = record().objects;
    record().object_index =
        static_cast<int>(std::ranges::find(objects, name, &EditorRecord::Object::name) - objects.begin());
    use(apply_object);
  }
  void go_to(const std::string& level) {
    record().level_index =
        static_cast<int>(std::ranges::find(record().levels, level) - record().levels.begin());
    use(go_to_level);
  }
  // What the editor hands over to the level.
  std::list<Place> places() {
    // The level takes over the edited places on saving, so a look at them through this method also
    // saves them.
    use(save_marking);
    return desktop_->game().marking().places();
  }
  std::string saved_marking() const { return *platform::read_file("data/logic/levels/attic.dat"); }

  std::optional<PlayedGame> game_;
  GameDesktop* desktop_ = nullptr;
  TestDialog* dialog_ = nullptr;
};

// The screen's middle doesn't scroll.
constexpr math::Point2<int> wall{640, 200}, beside_it{700, 260};

math::Point2<int> rounded(math::Point2<float> point) {
  return {static_cast<int>(std::lround(point.x)), static_cast<int>(std::lround(point.y))};
}

TEST_F(MarkingEditorTest, APlaceIsMarkedAsByTheToolThenShapedSavedAndPlayed) {
  Place marked;
  play([&] {
    const std::string old_marking = saved_marking();
    game_->key("F4");
    EXPECT_TRUE(dialog_->shown);
    // Saving an untouched marking must give the same bytes again.
    use(save_marking);
    EXPECT_EQ(saved_marking(), old_marking);

    game_->click(wall);
    choose_object("cover_hat_box");
    use(save_marking);
    // The tool marks the level from this list. With the same object added at the same position it
    // must produce the very file that the editor wrote, so the editor's file is read before the
    // tool overwrites it.
    const std::string list = "data/logic/levels/attic.places";
    const auto [x, y] = record().position;
    platform::replace_file(list, *platform::read_file(list) + "\ncover_hat_box saturation 0 at " +
                                     platform::number_text(x) + " " + platform::number_text(y) + "\n");
    const std::string by_editor = saved_marking();
    ASSERT_EQ(
        std::system((platform::program_folder() + "/../tools/mark_level data/logic/levels/attic").c_str()),
        0);
    EXPECT_TRUE(saved_marking() == by_editor);

    record().shadow_index = 1;
    use(apply_shadow);
    game_->drag(wall, beside_it);
    const Place moved = places().back();
    // The way from wall to beside_it is 60 pixels in both directions.
    EXPECT_EQ(moved.positions[0].position, (math::Point2<float>{x + 60, y + 60}));

    // From here on a drag pulls a single corner instead of the whole place, and one with 3 as its
    // last argument moves the shadow.
    use(edit_texture);
    const auto corners = corners_on_screen(desktop_->game(), moved.positions[0]);
    const auto corner = rounded(corners[0]);
    game_->drag(corner, {corner.x - 20, corner.y});
    EXPECT_EQ(places().back().positions[0].image.corners[0].x, moved.positions[0].image.corners[0].x - 20);
    game_->drag(beside_it, {beside_it.x + 30, beside_it.y + 10}, 3);
    marked = places().back();
    EXPECT_EQ(marked.shadow_offset, (math::Vector2<float>{30, 10}));

    // Each of the three drags is a step of its own, so three undos bring the place back to where
    // it was put, and three redos restore its shape.
    game_->key("z z z");
    EXPECT_EQ(places().back().positions[0].position, (math::Point2<float>{x, y}));
    game_->key("x x x");
    EXPECT_EQ(places().back().positions, marked.positions);
    game_->CloseApp();
  });
  play([&] {
    EXPECT_EQ(desktop_->game().marking().places().back().positions, marked.positions);
    // The editor is opened and closed again, which leaves a level with its things in place. The
    // marked object must be among them, under its name and with the saved position.
    game_->key("F4 F4");
    const auto is_meant = [&](const auto& obj) {
      const auto* const thing = dynamic_cast<const logic::StaticObj*>(obj.get());
      return thing && thing->name() == "cover_hat_box" && thing->position() == marked.positions[0];
    };
    EXPECT_TRUE(std::ranges::any_of(desktop_->game().objs(), is_meant));
    game_->CloseApp();
  });
}

TEST_F(MarkingEditorTest, TheDialogChangesEverythingThatAPlaceHas) {
  play([&] {
    // The type of wanted comes from the field alone and not from the argument, so {300, 200} or a
    // literal converts to what the field holds.
    const auto change = [&](auto& value, const std::remove_reference_t<decltype(value)>& wanted,
                            EditorSlot slot) {
      value = wanted;
      use(slot);
    };
    const auto change_all = [&] {
      EditorRecord& values = record();
      change(values.position, {300, 200}, apply_position);
      change(values.position_name, "shelf", apply_position_name);
      change(values.visible, false, apply_visible);
      change(values.light, true, apply_light);
      change(values.contour_dump, false, apply_contour_dump);
      change(values.everpresent, false, apply_everpresent);
      change(values.score_group, 2, apply_score_group);
      change(values.mirror_x, true, apply_mirror_x);
      change(values.mirror_y, true, apply_mirror_y);
      change(values.hue, 0.5f, apply_hue);
      change(values.tint, true, apply_tint);
      change(values.brightness, 0.1f, apply_brightness);
      change(values.contrast, 0.2f, apply_contrast);
      change(values.saturation, 0.3f, apply_saturation);
      change(values.alpha, -0.4f, apply_alpha);
      change(values.angle, 1.0f, apply_angle);
      change(values.scale, 0.5f, apply_scale);
      change(values.shadow_alpha, -0.6f, apply_shadow_alpha);
      change(values.shadow_angle, 0.7f, apply_shadow_angle);
      change(values.shadow_scale, 0.8f, apply_shadow_scale);
      change(values.shadow_index, 1, apply_shadow);
      change(values.dyn_obj_id, "trunk", apply_dyn_obj_link);
    };
    // The same changes are made with the editor still closed, then open but before a click, and
    // last after a click on the wall. The values below are read after the third round.
    change_all();
    game_->key("F4");
    change_all();
    game_->click(wall);
    change_all();

    const Place place = places().back();
    EXPECT_EQ(place.dyn_obj_id, "trunk");
    // A place linked to a dynamic object has one position for each state of that object.
    EXPECT_EQ(place.positions.size(), desktop_->game().dyn_obj_by_id("trunk")->states().size());
    EXPECT_EQ(place.shadow_name, record().shadows[1]);
    EXPECT_EQ(std::tuple(place.light, place.contour_dump, place.everpresent, place.score_group),
              std::tuple(true, false, false, 2));
    const logic::PlacePosition& position = place.positions[0];
    EXPECT_EQ(std::tuple(position.position, position.name, position.visible),
              std::tuple(math::Point2<float>{300, 200}, "shelf", false));
    const logic::PlaceQuad& image = position.image;
    EXPECT_EQ(std::tuple(image.mirror_x, image.mirror_y, image.tint, image.hue, image.brightness,
                         image.contrast, image.saturation, image.alpha, image.angle, image.scale),
              std::tuple(true, true, true, 0.5f, 0.1f, 0.2f, 0.3f, -0.4f, 1.0f, 0.5f));
    EXPECT_EQ(image.tint_color, (std::array{127, 0, 255}));
    EXPECT_EQ(std::tuple(position.shadow.alpha, position.shadow.angle, position.shadow.scale),
              std::tuple(-0.6f, 0.7f, 0.8f));

    // A scale of zero is refused, and the record shows the former 0.5 again.
    change(record().scale, 0.0f, apply_scale);
    EXPECT_EQ(record().scale, 0.5f);
    // An unknown id leaves the link as it was, while an empty one cuts it and leaves a single
    // position.
    change(record().dyn_obj_id, "nobody", apply_dyn_obj_link);
    EXPECT_EQ(places().back().dyn_obj_id, "trunk");
    change(record().dyn_obj_id, "", apply_dyn_obj_link);
    EXPECT_EQ(places().back().positions.size(), 1u);

    // Whatever else it may ask for, in any order, with a place and without one.
    record().dyn_obj_chosen = "trunk";
    record().level_index = -1;
    for (int i = 0; i < 2; ++i) {
      // One of the slots deletes the place, so the click gives the second pass something to work
      // on again.
      for (std::size_t slot = 0; slot < record().slots.size(); ++slot) record().slots[slot]();
      game_->click(wall);
    }
    EXPECT_GT(dialog_->updates, 0);
    game_->CloseApp();
  });
}

TEST_F(MarkingEditorTest, AMaskIsPaintedAndErased) {
  play([&] {
    game_->key("F4");
    game_->click(wall);
    choose_object("bear");
    game_->click(beside_it);
    // The click that follows picks the source, the bear at the wall, and the last place then
    // carries the name of the mask.
    use(pick_mask_source);
    game_->click(wall);
    const auto mask = desktop_->session().objs_data_reader().mask("mask_bear.png_0");
    ASSERT_TRUE(mask);
    EXPECT_EQ(places().back().obj_name, mask->name());

    const auto painted = [&] {
      const Plim::MemoryImage& image = *mask->image();
      return std::count_if(image.PixelBits(), image.PixelBits() + image.PixelWidth() * image.PixelHeight(),
                           [](std::uint32_t pixel) { return pixel >> 24 == 255; });
    };
    use(paint_mask);
    record().brush_size = 20;
    game_->drag({wall.x - 30, wall.y - 40}, {wall.x + 30, wall.y - 40});
    EXPECT_EQ(game_->screen_system()->cursor_manager().current_cursor().picture->PixelWidth(), 1)
        << "the pointer covers the brush";
    const auto stroke = painted();
    // The stroke is 60 pixels long and the brush 20 wide, about 1200 pixels together. Half of that
    // is enough, which leaves room for a rim that isn't fully opaque.
    EXPECT_GT(stroke, 60 * 10);
    // With 3 as its last argument the drag erases. It crosses the stroke from 20 pixels above to
    // 20 below, so about 20 x 20 pixels can go, and more than 100 must.
    game_->drag({wall.x, wall.y - 60}, {wall.x, wall.y - 20}, 3);
    EXPECT_LT(painted(), stroke - 10 * 10);
    game_->CloseApp();
  });
}

TEST_F(MarkingEditorTest, NothingIsLostOrMixedUpWhenSomethingComesBetween) {
  play([&] {
    const std::string old_marking = saved_marking();
    // There is nothing to save while the level is played.
    game_->key("F5");
    use(save_marking);
    EXPECT_EQ(saved_marking(), old_marking);

    game_->key("F4");
    const std::size_t count = places().size();
    game_->click(wall);
    // The place is deleted in the middle of a drag. Letting go must not bring it back.
    game_->hold(wall);
    use(delete_place);
    game_->let_go(beside_it);
    EXPECT_EQ(places().size(), count);

    // This undoes the deletion, so there is one place more than at first. The second undo comes
    // while the button is held and must not take that place away.
    game_->key("z");
    game_->hold(wall);
    game_->key("z");
    game_->let_go(beside_it);
    EXPECT_EQ(places().size(), count + 1);

    game_->click(wall);
    // The level changes in the middle of a drag. Neither letting go nor the undo after it may
    // carry a step from the attic over into the hall, so the hall's file must stay the same.
    game_->hold(wall);
    go_to("hall");
    game_->let_go(beside_it);
    EXPECT_EQ(desktop_->level_info().name, "hall");
    game_->wait_for<GameScreen>();
    const auto hall = platform::read_file("data/logic/levels/hall.dat");
    game_->key("z");
    use(save_marking);
    EXPECT_EQ(platform::read_file("data/logic/levels/hall.dat"), hall);

    // Where nothing can be written the designer is told so, and what he has marked is still there.
    std::filesystem::rename("data/logic/levels", "data/logic/away");
    platform::replace_file("data/logic/levels", "");
    platform::write_messages_to("messages");
    game_->click(wall);
    use(save_marking);
    platform::write_messages_to({});
    EXPECT_THAT(*platform::read_file("messages"), ::testing::HasSubstr("Not a directory"));
    EXPECT_NE(desktop_->game().marking().places().size(), 0u);
    game_->CloseApp();
  });
}

TEST_F(MarkingEditorTest, ALevelThatHeGoesToIsPlayedTakenBackAndWon) {
  play([&] {
    core::Session& session = desktop_->session();
    session.player()->progress().set_level_id_curr(session.campaign().level_ids().front());
    teach_everything(*session.player());
    // The first F4 opens the editor and the one after the change of level closes it, so that the
    // shed is played and gets its list of tasks.
    game_->key("F4");
    go_to("shed");
    game_->wait_for<GameScreen>();
    game_->key("F4");
    game_->wait_until([&] { return desktop_->interface().elements_count() > 0; }, "a list of tasks");

    const auto find_something = [&] {
      const auto found = desktop_->game().tasks_list()->tip_objs(desktop_->game().objs());
      desktop_->game().take_obj(*found.at(0));
    };
    const auto left = [&] { return desktop_->game().tasks_list()->num_left(); };
    const int all = left();
    find_something();
    // F2 saves after the first find. The second find and the key come later, so they must be gone
    // once F3 has brought the saved state back: all - 2 becomes all - 1.
    game_->key("F2");
    find_something();
    session.player()->add_to_inventory("key");
    EXPECT_EQ(left(), all - 2);
    game_->key("F3");
    game_->wait_for<GamePauseScreen>();
    EXPECT_EQ(left(), all - 1);
    EXPECT_FALSE(desktop_->game().inventory().has_item("key"));
    // Away and back from beneath the pause, which then ends as any other.
    go_to("attic");
    go_to("shed");
    game_->wait_for<GamePauseScreen>();
    game_->key("space");
    game_->wait_for<GameScreen>();
    EXPECT_FALSE(desktop_->game().is_paused());
    game_->key("space");
    game_->wait_for<GamePauseScreen>();
    EXPECT_TRUE(desktop_->game().is_paused());
    game_->key("space");
    game_->wait_for<GameScreen>();

    const std::string saved = session.level_save_path(desktop_->level_info().id);
    // Half a file doesn't make a saved game. F3 then leads to no pause but starts the level again
    // with all its tasks.
    std::filesystem::resize_file(saved, std::filesystem::file_size(saved) / 2);
    game_->key("F3");
    game_->wait_for<GameScreen>();
    EXPECT_EQ(left(), all) << "it begins anew";

    desktop_->game().mission().complete(desktop_->game());
    game_->wait_for<LevelCompleteScreen>();
    game_->CloseApp();
  });
}

}  // namespace
}  // namespace zarno::game::gui
