#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "core/saved_classes.h"
#include "core/session/session.h"
#include "lib/config/config_store.h"
#include "platform/files.h"
#include "temporary_folder.h"
#include "vantel/skin/skin.h"

namespace zarno::game::core {

// Two chapters: two levels of which the second waits for the first, and one that has nothing in it; then two
// that wait for nothing.
inline const std::string small_chapters = R"(
    <chapter0 background="attic">
      <level0 level_button_id="trunk"><action0 type="dialog" id="hello"/><action1 type="game" fname="trunk"/></level0>
      <level1 level_button_id="desk" level_for_activation_0="0"><action0 type="game" fname="desk"/></level1>
      <level2 level_button_id="empty"/>
    </chapter0>
    <chapter1 background="cellar">
      <level0 level_button_id="shelf"><action0 type="game" fname="shelf"/></level0>
      <level1 level_button_id="barrel"><action0 type="comics" images_folder="end" fragments_skin_path="end"/></level1>
    </chapter1>)";

// The data of a small game and the folder of its player's files, both gone at the end of the test.
class SmallCampaign {
 public:
  explicit SmallCampaign(const std::string& type = "graph") {
    register_saved_classes();
    write_campaign(type, small_chapters);
    write("common_skin.xml",
          R"(<menu><game score_initial="50"><fouls type="score" value="30"/></game></menu>)");
    write("skin.xml", R"(<menu><best-results><default>
        <player1 score="300"/><player2 score="100"/>
      </default></best-results></menu>)");
    write("en.xml", R"(<menu><best-results><default>
        <player1 text="Zoë"/><player2 text="Bob"/>
      </default></best-results></menu>)");
    vantel::app_config().set("levels/@dir", folder.path());
    vantel::app_config().read_values();
    vantel::create_common_skin(resources_, {.values = folder / "common_skin.xml"});
    vantel::create_app_skin(resources_, {.values = folder / "skin.xml", .texts = folder / "en.xml"});
  }
  ~SmallCampaign() { vantel::release_skins(); }

  void write(const std::string& name, const std::string& text) const {
    platform::replace_file(folder / name, text);
  }
  void write_campaign(const std::string& type, const std::string& chapters) const {
    write("campaign.xml", "<root><campaign type=\"" + type +
                              "\" num_fouls_for_level=\"3\" score_group_0=\"30;10\">" + chapters +
                              "</campaign></root>");
  }

  TemporaryFolder folder;
  const std::string user_folder = folder / "user/";
  const std::string profiles_file = user_folder + "saves/profiles.dat";

 private:
  Plim::ResourceManager resources_{[](const Plim::SoundResource&) { return 0; }};
};

// The program from its start to its end, with a player who logs in.
struct GameRun {
  explicit GameRun(const SmallCampaign& game, const std::string& name = "Ann")
      : profiles(game.profiles_file), session(profiles, game.user_folder) {
    profiles.add(std::make_shared<Profile>(name));
    session.log_in(profiles.find(name));
  }

  CampaignProgressBase& progress() { return session.player()->progress(); }

  // The names of the levels that can be played now: "0;1 0;2".
  std::string offered() {
    std::string names;
    for (const InternedString id : progress().available_levels())
      names += (names.empty() ? "" : " ") + id.text();
    return names;
  }

  // All that is left to do in the level.
  void play(InternedString level) {
    progress().set_level_id_curr(level);
    progress().refill_fouls();
    const int count = static_cast<int>(session.campaign().level(level).actions.size());
    for (int i = progress().level_action_index(level); i < count; ++i) progress().level_action_done(level, i);
    progress().level_complete(level);
  }
  void play(const std::string& level) { play(InternedString(level)); }

  ProfilesList profiles;
  Session session;
};

}  // namespace zarno::game::core
