#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <optional>
#include <string>

#include "framework/demo/demo_file.h"
#include "framework/demo/demo_input.h"
#include "platform/files.h"
#include "platform/system.h"

namespace Plim {

// A run of the program that is written down, or one that is repeated from its file. Whatever comes from
// outside and can make one run differ from another goes through here: what the player does, what the machine
// answers, and the time, which then goes on with the updates. Without a demo everything just passes.
class Demo {
 public:
  using Setting = std::optional<platform::SettingsStore::Value>;

  Demo() = default;
  Demo(const Demo&) = delete;
  Demo& operator=(const Demo&) = delete;
  ~Demo();

  // Both throw when the file isn't to be had. At any moment the file holds the whole run so far.
  void Record(const std::string& name, const std::string& version);
  void Play(const std::string& name, const std::string& version);
  bool IsRecording() const { return file_.is_open(); }
  bool IsPlaying() const { return playing_; }
  // The program has closed: nothing more is written, and a played demo has no more answers.
  void Finish();

  // In updates since the start.
  int Time() const { return time_; }
  int End() const { return end_; }
  const std::vector<DemoMarker>& Markers() const { return markers_; }

  // False at the end of a played demo. Throws when the program has left something out that the demo tells.
  bool IsUpdateNext();
  void BeginUpdate();

  // What the program hears next, when this is what the player did.
  std::optional<platform::Event> NextEvent(const std::optional<platform::Event>& live);
  // The same for work on another thread: whether the program hears now that it is done.
  bool IsLoadingDone(bool live);

  // Each calls `ask` for the machine's answer, unless the demo knows it.
  std::string Answer(const std::function<std::string()>& ask);
  Setting ReadSetting(const std::function<Setting()>& ask);
  bool WriteSetting(const std::function<bool()>& ask);
  // Whether the program stands in a window.
  bool ReadDisplay(bool windowed, int refresh_rate);

 private:
  struct Happening {
    int time;
    DemoCommand command;
  };

  void SetTime(int time);
  void BeginWriting(DemoCommand command);
  void WriteTime();
  void Flush();
  // None when the program needs nothing more from outside.
  const std::optional<Happening>& Next();
  bool IsNext(DemoCommand command);
  [[noreturn]] void ThrowApart() const;
  template <class Value, class Ask, class Write, class Read>
  Value Exchange(DemoCommand command, const Ask& ask, const Write& write, const Read& read);

  bool playing_ = false;
  bool finished_ = false;
  std::uint32_t seed_ = 0;
  int time_ = 0;
  int end_ = 0;
  std::vector<DemoMarker> markers_;

  Buffer events_;  // still to be played, or not in the file yet
  DemoInput input_;
  int last_time_ = 0;  // of what was written or read last
  std::optional<Happening> next_;
  std::deque<platform::Event> waiting_;

  platform::OpenFile file_;
  std::int64_t end_position_ = 0;
  std::int64_t events_position_ = 0;
};

}  // namespace Plim
