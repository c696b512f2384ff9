#pragma once

#include <string>
#include <vector>

#include "framework/sound/music_interface.h"

namespace zarno::vantel {

// Plays the tracks of a playlist one after the other, again and again. A playlist is a text file with the
// name of a music file in every line.
class MusicPlayer {
 public:
  // The music must live longer.
  explicit MusicPlayer(Plim::MusicInterface& music) : music_(music) {}
  MusicPlayer(const MusicPlayer&) = delete;
  MusicPlayer& operator=(const MusicPlayer&) = delete;
  ~MusicPlayer();

  // The change of volume in an update of the program, 0 to 1.
  void set_fade_in(double speed) { fade_in_ = speed; }
  void set_fade_out(double speed) { fade_out_ = speed; }

  // A list that is playing already goes on.
  void set_playlist(const std::string& file_name, bool random);
  const std::string& playlist() const { return file_name_; }

  // The place of what plays in the list; -1 when nothing does.
  int track() const { return current_ == 0 ? -1 : static_cast<int>(track_); }
  // Goes on with this one, or the next that can be played.
  void set_track(int index);

  // Until a playlist or a track is set again, it is silent.
  void stop_current();
  // Goes on with the next track when one has ended. Called in every round of the main loop.
  void update();

 private:
  void play_next();
  bool play(std::size_t track);
  std::size_t choose_track();

  Plim::MusicInterface& music_;
  double fade_in_ = 0.01;
  double fade_out_ = 0.01;
  std::string file_name_;
  bool random_ = false;
  std::vector<std::string> tracks_;
  std::vector<std::size_t> unplayed_;  // of the current round
  std::size_t track_ = 0;
  int current_ = 0;  // the id under which the track plays; 0 when none does
  int last_id_ = 0;
  std::vector<int> fading_;
};

}  // namespace zarno::vantel
