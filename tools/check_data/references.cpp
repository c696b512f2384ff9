/*
 * Follows the names in the game's data and reports what can't be found or doesn't fit. The
 * catalogue of objects comes first, then the dialogs are loaded, and then the campaign is walked
 * from chapters through levels to their actions, which lead on to dialogs, level files and mini
 * games. A fault is noted in the shared Problems and the walk goes on, so one run can tell of
 * many. Mini games are not only looked up but played.
 */
#include "check_data/references.h"

#include <sstream>

#include "core/quests/quests.h"
#include "core/session/session.h"
#include "framework/image_lib.h"
#include "gui/mini_games/mini_games_file.h"
#include "lib/pak.h"
#include "lib/random.h"
#include "logic/level_files/level_marking.h"
#include "logic/objs_data/presentation_data.h"
#include "mini_game_player.h"
#include "vantel/skin/skin.h"

namespace zarno::game {
namespace {

// Loads the picture instead of just looking for a file, so one that can't be loaded counts as
// missing too.
bool picture_exists(const std::string& name) {
  return ImageLib::LoadPicture(name) != nullptr;
}

// Serves one run for one language. The session and the problems are only referred to and must
// outlive it.
class References {
 public:
  References(core::Session& session, const std::string& language, Problems& problems)
      : session_(session), language_(language), problems_(problems) {}

  void check() {
    for (const auto& [name, presentation] : objs_data().data().presentations)
      check_picture(name, *presentation);
    for (const auto& [name, obj] : objs_data().data().objs) check_sizes(*obj);
    for (const auto& [name, shadow] : objs_data().data().shadows) {
      problems_.expect(objs_data().load_shadow_image(name) != nullptr,
                       "There is no picture of the shadow " + name);
    }
    // Loaded before the campaign is walked, since check_dialog looks the ids up in quests_. For a
    // language other than English, such as "de", the texts of data/de.xml are then loaded into the
    // same quests, which therefore have to be there first.
    quests_.load("data/logic/levels/dialogs.xml");
    if (language_ != "en")
      vantel::quests::load_quest_texts("data/" + language_ + ".xml", "menu/dialogs", quests_);
    for (const core::ChapterDescriptor& chapter : session_.campaign().chapters()) {
      problems_.expect(picture_exists("data/gui/backgrounds/" + chapter.background),
                       "There is no map " + chapter.background);
      for (const core::LevelDescriptor& level : chapter.levels) {
        for (const core::LevelAction& action : level.actions) check_action(action);
      }
    }
  }

 private:
  logic::ObjsDataReader& objs_data() { return session_.objs_data_reader(); }

  void check_text(const std::string& key) {
    problems_.expect(vantel::skin().text_exist(key), "There is no text " + key + " in " + language_);
  }

  void check_picture(const std::string& name, const logic::PresentationData& presentation) {
    const auto picture = objs_data().load_image(name);
    // The size is needed below, so without a picture the rest of this entry is left out.
    if (!problems_.expect(picture != nullptr, "There is no picture " + name)) return;
    const auto [x, y] = presentation.junction_point;
    // A point on the edge itself is accepted: in a picture 64 pixels wide, x = 64 passes and x =
    // 65 doesn't.
    problems_.expect(
        x <= static_cast<float>(picture->PixelWidth()) && y <= static_cast<float>(picture->PixelHeight()),
        "The junction point of " + name + " lies outside");
    if (!presentation.title_key.empty()) {
      check_text("menu/objs/" + presentation.title_key);
      check_text("menu/objs/" + presentation.title_key + "/pair");
    }
    if (presentation.light_source) {
      const auto& light = *presentation.light_source;
      // The flame is an entry of the catalogue, while the light is a picture file of its own.
      problems_.expect(objs_data().data().presentations.contains(light.fire_presentation),
                       "There is no flame for " + name);
      problems_.expect(picture_exists("data/gui/" + light.lighting_image), "There is no light for " + name);
    }
  }

  // A place is made for one picture; what is larger or smaller would be stretched. Dynamic objects have a
  // place for every picture.
  void check_sizes(const logic::ObjData& obj) {
    if (obj.kind() == logic::ObjKind::dynamic_obj) return;
    const auto size_of = [this](const std::string& name) {
      const auto picture = objs_data().load_image(name);
      const auto presentation = objs_data().data().presentation_data(name);
      // A missing picture has the size 0 by 0, so it differs from one that exists, while two
      // missing ones count as equal.
      if (!picture || !presentation) return std::pair(0, 0);
      // The rows of a picture lie one below the other, so only the height is divided: 300 pixels
      // in 3 rows make a size of 100.
      return std::pair(picture->PixelWidth(),
                       picture->PixelHeight() / static_cast<int>(presentation->num_rows));
    };
    for (const std::string& name : obj.presentation_names()) {
      problems_.expect(size_of(name) == size_of(obj.presentation_name()),
                       "The pictures of " + obj.name + " aren't equally large");
    }
  }

  void check_action(const core::LevelAction& action) {
    if (const auto* dialog = std::get_if<core::LevelActionData_Dialog>(&action)) {
      check_dialog(dialog->id);
    }
    if (const auto* scene = std::get_if<core::LevelActionData_ScenarioAction>(&action)) {
      check_dialog(scene->id);
      problems_.expect(picture_exists(scene->image), "There is no scene " + scene->image);
    }
    if (const auto* game = std::get_if<core::LevelActionData_Game>(&action)) check_level(game->fname);
    if (const auto* mini_game = std::get_if<core::LevelActionData_MiniGame>(&action))
      check_mini_game(mini_game->mini_game_type, mini_game->id);
  }

  void check_dialog(const std::string& id) {
    // Null both when the quest "q" is missing and when it has no such dialog; either way the
    // problem names the id.
    auto* const sub_quest = quests_.quest("q") ? quests_.quest("q")->sub_quest(id) : nullptr;
    // expect hands back the condition, so the dialog is only touched when it exists.
    if (problems_.expect(sub_quest && sub_quest->dialog.size(), "There is no dialog " + id))
      check_dialog(sub_quest->dialog);
  }

  // Calls itself for the dialog behind each answer, and ends where no more questions follow.
  // Unlike a dialog named by id, one behind an answer may be empty.
  void check_dialog(const vantel::quests::QuestDialog& dialog) {
    for (const auto& item : dialog.items) {
      const auto* const question = std::get_if<vantel::quests::QuestQuestion>(&item);
      // A question is a phrase as well, so its text and talker go through the same checks.
      const vantel::quests::QuestPhrase& phrase =
          question ? *question : std::get<vantel::quests::QuestPhrase>(item);
      problems_.expect(!phrase.text.empty(), phrase.talker + " says nothing in " + language_);
      problems_.expect(vantel::skin().node_image("root/quests/talkers/" + phrase.talker) != nullptr,
                       "There is no picture of " + phrase.talker);
      if (!question) continue;
      for (const auto& answer : question->answers) check_dialog(answer.dialog);
    }
  }

  void check_mini_game(const std::string& type, const std::string& id) {
    problems_.expect(picture_exists(vantel::skin().string(mini_games_.skin_path(id), "background")),
                     "There is no background for " + id);
    // What is thrown while a game is created or played becomes a problem, so the remaining data is
    // still checked.
    try {
      MiniGamePlayer player;
      // Seeded before the game is created, so that each run of the tool meets the same game.
      game_random().seed(1);
      problems_.expect(player.win(*mini_games_.create_game(type, id, player.table())),
                       mini_games_.name() + ", " + id + ": can't be won");
    } catch (const std::exception& error) {
      problems_.add(error.what());
    }
  }

  void check_level(const std::string& name) {
    const logic::LevelMarking marking(objs_data(), "data/logic/levels/" + name);
    const logic::LevelDescription& level = marking.description();
    problems_.expect(!marking.places().empty(), name + " has no places");
    problems_.expect(marking.check_marking(objs_data().data()), name + " can't always be filled");
    for (const logic::PlayParams& params : level.play_params) {
      // The title of an action is a key below "menu/actions/", while the title of the tasks list
      // is already a whole key. Either may be empty, and then no text is needed.
      if (!params.necessary_action.title_key.empty())
        check_text("menu/actions/" + params.necessary_action.title_key);
      if (!params.tasks_list_title_key.empty()) check_text(params.tasks_list_title_key);
    }
    for (const logic::DynObjInfo& obj : level.dyn_objs) {
      if (obj.has_mini_game()) check_mini_game(obj.mini_game_type, obj.mini_game_id);
    }
    const auto playlist = Plim::ReadPakFile(level.music_playlist);
    problems_.expect(playlist.has_value(), name + " has no music");
    // Each line is taken whole as the path of a track. A missing playlist is read as an empty
    // text, so it gives one problem and no tracks.
    std::istringstream tracks(playlist.value_or(""));
    for (std::string track; std::getline(tracks, track);)
      problems_.expect(Plim::PakFileExists(track), "There is no music " + track);
  }

  core::Session& session_;
  std::string language_;
  Problems& problems_;
  vantel::quests::Quests quests_;
  gui::MiniGamesFile mini_games_;
};

}  // namespace

void check_references(core::Session& session, const std::string& language, Problems& problems) {
  References(session, language, problems).check();
}

}  // namespace zarno::game
