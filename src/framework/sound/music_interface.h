#pragma once

#include <map>
#include <memory>
#include <string>
#include <utility>

#include "platform/sound.h"

namespace Plim {

// The music: numbered tracks, each read from a file, that are started, held and faded on their own under one
// master level. Fades advance with the program's updates. What is asked of a track that isn't open does
// nothing, and without a mixer no track opens.
class MusicInterface {
 public:
  // Where a track starts: a place in its decoded samples in bytes, or a module's pattern.
  static constexpr int go_on = -1;  // where it was halted

  // The mixer must live longer. Decoded sounds are kept below `data_folder`; empty: the current folder.
  explicit MusicInterface(platform::Mixer* mixer, std::string data_folder = "")
      : mixer_(mixer), data_folder_(std::move(data_folder)) {}

  // A track that is open under the id already stays.
  bool OpenTrack(int id, const std::string& file_name);
  // A sound as a track; its name has no extension.
  bool OpenSampleTrack(int id, const std::string& name);
  // A beginning that is heard once, and the sound that follows it and is repeated. They must be of one
  // frequency and have as many channels.
  bool OpenJoinedTrack(int id, const std::string& intro, const std::string& loop);
  void CloseTrack(int id) { tracks_.erase(id); }
  void CloseAllTracks() { tracks_.clear(); }

  void StartTrack(int id, int offset, bool no_loop);
  void HaltTrack(int id);
  void HaltAllTracks();
  void HoldTrack(int id);
  void HoldAllTracks();
  void ContinueTrack(int id);
  void ContinueAllTracks();  // those that were held
  bool IsTrackRunning(int id) const;

  // `step` is the change of volume in one update.
  void FadeTrackUp(int id, int offset, double step, bool no_loop);
  void FadeTrackDown(int id, bool stop, double step);
  void FadeAllDown(bool stop, double step);
  void AdvanceFades();

  // Volumes go from 0 to 1. Starts and fades go up to the ceiling.
  void SetTrackLevel(int id, double volume);
  void SetTrackCeiling(int id, double ceiling);
  void SetTrackAmplify(int id, double amplify);  // modules alone; 0.5 leaves them as they are
  void SetMusicMasterLevel(double level);

 private:
  struct Track {
    std::unique_ptr<platform::MusicStream> music;
    double volume = 0;
    double fade_step = 0;
    double ceiling = 1;
    double amplify = 0.5;
    bool stop_when_silent = false;
    bool loop = false;
    bool held = false;
  };

  Track* FindTrack(int id);
  void ApplyVolume(Track& track);
  void Play(Track& track, int offset, bool no_loop);
  static void Halt(Track& track);
  static void Hold(Track& track);
  static void Continue(Track& track);

  platform::Mixer* mixer_;
  std::string data_folder_;
  std::map<int, Track> tracks_;
  double master_level_ = 1;
};

}  // namespace Plim
