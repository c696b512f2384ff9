#include "gui/play_field/level_saving.h"

#include "core/saved_file.h"
#include "core/session/restart_point.h"
#include "gui/play_field/game_desktop.h"
#include "lib/io/file_streams.h"
#include "lib/log.h"
#include "platform/files.h"

namespace zarno::game::gui {
namespace {

void write_level_info(io::OStream& out, const LevelInfo& level) {
  out.write_u8(0) << level.id << level.path << level.name;
}

LevelInfo read_level_info(io::IStream& in) {
  LevelInfo level;
  in.read_u8();
  in >> level.id >> level.path >> level.name;
  return level;
}

}  // namespace

// What the player has belongs to the level: a key in his bag is no longer in the drawer. His own file is
// written right after, but a program can be killed in between, so the level's file has a copy of him. The
// time that he has played tells which of the two is newer.
void LevelSaving::save() {
  core::Session& session = desktop_.session();
  const auto write = [this](io::OStream& out) {
    out.write_u8(0);
    write_level_info(out, desktop_.level_info());
    desktop_.game().save(out);
    out << desktop_.player().progress().play_time();
    desktop_.player().save(out);
  };
  if (core::save_players_file(session.level_save_path(desktop_.level_info().id), write))
    session.profiles().save();
}

void LevelSaving::save_if_running() {
  if (desktop_.is_prepared() && desktop_.is_campaign_play() &&
      desktop_.game().mission().state() == logic::Mission::State::running)
    save();
}

bool LevelSaving::load_player(Entry entry, io::IStream& in) {
  float play_time = 0;
  in >> play_time;
  core::CampaignPlayer& player = desktop_.player();
  if (entry == Entry::way_back) {
    core::go_back(desktop_.session(), in);
  } else if (play_time > player.progress().play_time()) {
    player.load(in);
  } else {
    return core::follow_restart_point(desktop_.session(), desktop_.level_info().id, in);
  }
  return true;
}

bool LevelSaving::load(Entry entry) {
  const std::string file = desktop_.session().level_save_path(desktop_.level_info().id);
  try {
    io::IFStream in(file);
    in.read_u8();
    const LevelInfo saved = read_level_info(in);
    if (saved != desktop_.level_info()) throw_runtime_error(file + " belongs to the level " + saved.name);
    desktop_.creator().init_game(in);
    // A file may end here. Then the player goes on as he is.
    if (!in.at_end() && !load_player(entry, in)) return false;
  } catch (const std::exception& error) {
    log_error("The saved level can't go on: " + std::string(error.what()) + " It is kept as " +
              platform::set_aside(file));
    return false;
  }
  desktop_.ask_for_pause();
  return true;
}

void LevelSaving::save_restart_point() {
  core::save_restart_point(desktop_.session(), desktop_.level_info().id);
}

void LevelSaving::restore_restart_point() {
  core::Session& session = desktop_.session();
  const InternedString level = desktop_.level_info().id;
  core::restore_restart_point(session, level);
  session.delete_level_save(level);
}

}  // namespace zarno::game::gui
