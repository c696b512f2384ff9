/*
 * Plays a playlist with one current track, while earlier ones may still fade out beside it.
 * update() drives it: it closes faded tracks once they stop running and starts another when the
 * current one has ended. The next track is drawn from unplayed_, which is filled again only when
 * it is empty, so no draw repeats within a round.
 */
#include "vantel/sound/music_player.h"

#include <algorithm>
#include <numeric>
#include <utility>

#include "framework/random.h"
#include "lib/log.h"
#include "lib/pak.h"
#include "platform/files.h"
#include "platform/text.h"

namespace zarno::vantel {
namespace {

std::vector<std::string> read_lines(const std::string& file_name) {
  const std::optional<std::string> content = Plim::ReadPakFile(file_name);
  if (!content) log_error("The playlist \"" + file_name + "\" can't be read");
  std::vector<std::string> lines;
  // An unreadable file gives no lines. The last line counts without a line break too, and lines
  // with nothing but spaces are dropped.
  for (std::string_view rest = content ? *content : std::string_view(); !rest.empty();) {
    const std::size_t end = std::min(rest.find('\n'), rest.size());
    std::string_view line = rest.substr(0, end);
    while (line.ends_with('\r') || line.ends_with(' ')) line.remove_suffix(1);
    if (!line.empty()) lines.emplace_back(line);
    rest.remove_prefix(std::min(end + 1, rest.size()));
  }
  return lines;
}

bool is_same_file(const std::string& name, const std::string& other) {
  return platform::fold_case(platform::clean_name(name)) == platform::fold_case(platform::clean_name(other));
}

}  // namespace

MusicPlayer::~MusicPlayer() {
  for (const int track : fading_) music_.CloseTrack(track);
  music_.CloseTrack(current_);
}

void MusicPlayer::set_playlist(const std::string& file_name, bool random) {
  // Taken over before the early return, so the same playlist can change its order while its track
  // goes on.
  random_ = random;
  if (current_ != 0 && is_same_file(file_name, file_name_)) return;
  stop_current();
  file_name_ = file_name;
  tracks_ = read_lines(file_name);
  // These are places in the old list and could lie beyond the end of the new one.
  unplayed_.clear();
  play_next();
}

void MusicPlayer::stop_current() {
  if (current_ == 0) return;
  music_.FadeTrackDown(current_, true, fade_out_);
  // The id moves to fading_, where update() finds it and closes it after the fade.
  fading_.push_back(std::exchange(current_, 0));
}

void MusicPlayer::update() {
  std::erase_if(fading_, [&](int track) {
    if (music_.IsTrackRunning(track)) return false;
    music_.CloseTrack(track);
    return true;
  });
  if (current_ == 0 || music_.IsTrackRunning(current_)) return;
  // Set to 0 first, so track() gives -1 if nothing else can be opened.
  music_.CloseTrack(std::exchange(current_, 0));
  play_next();
}

void MusicPlayer::set_track(int index) {
  if (index < 0 || static_cast<std::size_t>(index) >= tracks_.size()) return;
  stop_current();
  const auto track = static_cast<std::size_t>(index);
  // Otherwise the same track could be drawn again in this round.
  std::erase(unplayed_, track);
  if (!play(track)) play_next();
}

void MusicPlayer::play_next() {
  // One try for each track at most, so a list without any playable file ends in silence. An empty
  // list never gets to choose_track(), which needs at least one track.
  for (std::size_t tries = tracks_.size(); tries > 0; --tries) {
    if (play(choose_track())) return;
  }
}

bool MusicPlayer::play(std::size_t track) {
  // The id counts up even when opening fails; track_ and current_ change only on success.
  if (!music_.OpenTrack(++last_id_, tracks_[track])) return false;
  track_ = track;
  current_ = last_id_;
  // A track without any volume couldn't be faded out again.
  music_.SetTrackLevel(current_, fade_in_);
  music_.FadeTrackUp(current_, 0, fade_in_, true);
  return true;
}

std::size_t MusicPlayer::choose_track() {
  if (unplayed_.empty()) {
    unplayed_.resize(tracks_.size());
    std::iota(unplayed_.begin(), unplayed_.end(), std::size_t{0});
  }
  std::size_t place = 0;
  if (random_) place = std::uniform_int_distribution<std::size_t>(0, unplayed_.size() - 1)(Plim::Random());
  const std::size_t track = unplayed_[place];
  unplayed_.erase(unplayed_.begin() + static_cast<std::ptrdiff_t>(place));
  return track;
}

}  // namespace zarno::vantel
