/*
 * Keeps a map of open tracks and drives the stream of each. Starting and fading up both go through
 * Play, which sets the place and the loop flag and ends in Continue, where the stream runs. A fade
 * is only a step stored in the track: AdvanceFades has to be called in each update to move the
 * volume, and ApplyVolume hands the result to the stream. Halt resets a track's volume and step,
 * while Hold only marks it for ContinueAllTracks.
 */
#include "framework/sound/music_interface.h"

#include <algorithm>
#include <optional>

#include "framework/sound/sound_file.h"
#include "lib/log.h"
#include "lib/pak.h"

namespace Plim {

bool MusicInterface::OpenTrack(int id, const std::string& file_name) {
  if (!mixer_) return false;
  std::optional<std::string> content = ReadPakFile(file_name);
  if (!content) return false;
  std::string error;
  std::unique_ptr<platform::MusicStream> music = mixer_->open_music(std::move(*content), error);
  if (!music) {
    zarno::log_error("The music \"" + file_name + "\" can't be used: " + error);
    return false;
  }
  // When the id is taken, the new stream is destroyed and the result is still true.
  tracks_.try_emplace(id, Track{.music = std::move(music)});
  return true;
}

bool MusicInterface::OpenSampleTrack(int id, const std::string& name) {
  if (!mixer_) return false;
  const auto sound = LoadSoundFile(name, data_folder_);
  if (!sound) return false;
  tracks_.try_emplace(id, Track{.music = mixer_->open_music(sound)});
  return true;
}

bool MusicInterface::OpenJoinedTrack(int id, const std::string& intro, const std::string& loop) {
  if (!mixer_) return false;
  const auto first = LoadSoundFile(intro, data_folder_);
  const auto second = LoadSoundFile(loop, data_folder_);
  if (!first || !second || first->channels != second->channels || first->frequency != second->frequency)
    return false;
  // The loaded sound is shared and const, so the second one is appended to a copy.
  auto joined = std::make_shared<platform::SoundData>(*first);
  // Counted in samples per channel: 88200 samples in stereo put the loop's start at 44100.
  joined->loop_start = static_cast<std::int64_t>(first->samples.size()) / first->channels;
  joined->samples.insert(joined->samples.end(), second->samples.begin(), second->samples.end());
  tracks_.try_emplace(id, Track{.music = mixer_->open_music(std::move(joined))});
  return true;
}

void MusicInterface::StartTrack(int id, int offset, bool no_loop) {
  Track* track = FindTrack(id);
  if (!track) return;
  track->volume = track->ceiling;
  track->fade_step = 0;
  Play(*track, offset, no_loop);
}

void MusicInterface::HaltTrack(int id) {
  if (Track* track = FindTrack(id)) Halt(*track);
}

void MusicInterface::HaltAllTracks() {
  for (auto& [id, track] : tracks_) Halt(track);
}

void MusicInterface::HoldTrack(int id) {
  if (Track* track = FindTrack(id)) Hold(*track);
}

void MusicInterface::HoldAllTracks() {
  for (auto& [id, track] : tracks_) Hold(track);
}

void MusicInterface::ContinueTrack(int id) {
  if (Track* track = FindTrack(id)) Continue(*track);
}

void MusicInterface::ContinueAllTracks() {
  for (auto& [id, track] : tracks_) {
    // Tracks that were halted or had ended carry no mark from Hold and stay silent.
    if (track.held) Continue(track);
  }
}

bool MusicInterface::IsTrackRunning(int id) const {
  const auto track = tracks_.find(id);
  return track != tracks_.end() && track->second.music->playing();
}

// The volume isn't reset, so the fade sets out from the track's present level, which is 0 after
// Halt.
void MusicInterface::FadeTrackUp(int id, int offset, double step, bool no_loop) {
  Track* track = FindTrack(id);
  if (!track) return;
  track->fade_step = step;
  // Play cuts a module's offset to 16 bits, which would turn go_on into pattern 65535; the module
  // begins at pattern 0 instead.
  const bool from_start = offset == go_on && track->music->is_module();
  Play(*track, from_start ? 0 : offset, no_loop);
}

void MusicInterface::FadeTrackDown(int id, bool stop, double step) {
  Track* track = FindTrack(id);
  if (!track) return;
  // At volume 0 the step is left as it is and only the stop flag changes.
  if (track->volume != 0) track->fade_step = -step;
  track->stop_when_silent = stop;
}

void MusicInterface::FadeAllDown(bool stop, double step) {
  for (auto& [id, track] : tracks_) {
    track.fade_step = -step;
    track.stop_when_silent = stop;
  }
}

void MusicInterface::AdvanceFades() {
  for (auto& [id, track] : tracks_) {
    if (track.fade_step == 0) continue;
    track.volume += track.fade_step;
    // Both limits must be passed, not just reached, before a fade ends. From 0.5 with a step of
    // -0.25 the volume goes to 0.25, then to 0, and the third update ends the fade and halts the
    // track if asked to.
    if (track.volume > track.ceiling) {
      track.volume = track.ceiling;
      track.fade_step = 0;
    } else if (track.volume < 0) {
      track.volume = 0;
      track.fade_step = 0;
      if (track.stop_when_silent) Halt(track);
    }
    ApplyVolume(track);
  }
}

void MusicInterface::SetTrackLevel(int id, double volume) {
  Track* track = FindTrack(id);
  if (!track) return;
  // A fade that is under way isn't ended; it goes on from the new level.
  track->volume = volume;
  ApplyVolume(*track);
}

void MusicInterface::SetTrackCeiling(int id, double ceiling) {
  Track* track = FindTrack(id);
  if (!track) return;
  track->ceiling = ceiling;
  // A lower ceiling takes effect at once, but a higher one doesn't raise the volume by itself.
  track->volume = std::min(track->volume, ceiling);
  ApplyVolume(*track);
}

void MusicInterface::SetTrackAmplify(int id, double amplify) {
  Track* track = FindTrack(id);
  if (!track || !track->music->is_module()) return;
  track->amplify = amplify;
  ApplyVolume(*track);
}

void MusicInterface::SetMusicMasterLevel(double level) {
  master_level_ = level;
  for (auto& [id, track] : tracks_) ApplyVolume(track);
}

MusicInterface::Track* MusicInterface::FindTrack(int id) {
  const auto track = tracks_.find(id);
  return track == tracks_.end() ? nullptr : &track->second;
}

void MusicInterface::ApplyVolume(Track& track) {
  // Dividing by 0.5 makes the default amplification neutral: volume 0.5, master level 0.8 and
  // amplify 0.5 give 0.4, and amplify 1 would give 0.8.
  track.music->set_volume(track.volume * master_level_ * track.amplify / 0.5);
}

void MusicInterface::Play(Track& track, int offset, bool no_loop) {
  track.music->pause();
  track.stop_when_silent = no_loop;
  track.loop = !no_loop;
  ApplyVolume(track);
  // A module is placed by pattern at each start. Other streams keep their place for go_on, and
  // begin at 0 when they refuse the offset.
  if (track.music->is_module()) {
    track.music->seek_pattern(offset & 0xFFFF);
  } else if (offset != go_on && !track.music->seek(offset)) {
    track.music->seek(0);
  }
  Continue(track);
}

void MusicInterface::Halt(Track& track) {
  track.volume = 0;
  track.fade_step = 0;
  track.held = false;
  track.music->pause();
}

void MusicInterface::Hold(Track& track) {
  // Without this test a halted track would be marked as held, and ContinueAllTracks would start
  // it.
  if (!track.music->playing()) return;
  track.music->pause();
  track.held = true;
}

void MusicInterface::Continue(Track& track) {
  track.held = false;
  track.music->play(track.loop);
}

}  // namespace Plim
