#pragma once

namespace zarno::io {
class IStream;
}

namespace zarno::game::gui {

class GameDesktop;

// Keeps a level that the player leaves, so that it goes on there, and how everything was when it began, so
// that it can begin again.
class LevelSaving {
 public:
  explicit LevelSaving(GameDesktop& desktop) : desktop_(desktop) {}

  // The level as it stands.
  void save();
  // Nothing when there is nothing to go on with: the level is over, or hasn't begun, or is being marked.
  void save_if_running();
  // The player comes to the saved level from elsewhere, or he plays it and takes back what he has done since.
  enum class Entry { arrival, way_back };
  // Goes on with the saved level. False when it can't be used; the game has to begin anew then.
  bool load(Entry entry);

  void save_restart_point();
  // The player is as he was when the level began, and it isn't saved any more.
  void restore_restart_point();

 private:
  // The player as he was when the level was saved. False when that was taken back since.
  bool load_player(Entry entry, io::IStream& in);

  GameDesktop& desktop_;
};

}  // namespace zarno::game::gui
