/*
 * Writes a run into a file as a row of entries, each made of the updates since the entry before, a
 * command and its value, or plays such a file back in place of the outside world. While recording,
 * entries gather in `events_` and Flush carries them to the file. While playing, Next takes the
 * time and command of one entry, and the method that the command is meant for reads the value
 * behind them. The ticks are worked out from the seed and the update in both cases, so both runs
 * see the same clock.
 */
#include "framework/demo/demo.h"

#include <utility>

#include "lib/exception.h"
#include "lib/log.h"
#include "platform/clock.h"

namespace Plim {

namespace {

// In ticks: with a seed of 5000 the clock stands at 5000 before the first update and at 5030
// during the third.
constexpr std::uint32_t update_length = 10;
// The updates between two entries are written in four bits, so 15 is the most that fits; 16 would
// come back as 0.
constexpr int longest_gap = 15;
// The least that anything takes in the file.
constexpr std::size_t shortest_happening = 10;

// As the settings' kinds are numbered in a demo.
constexpr std::uint32_t text_kind = 1;
constexpr std::uint32_t number_kind = 4;

void WriteSettingValue(Buffer& buffer, const Demo::Setting& value) {
  buffer.WriteNumBits(value.has_value(), 1);
  if (!value) return;
  if (const auto* text = std::get_if<std::string>(&*value)) {
    buffer.WriteLong(text_kind);
    buffer.WriteBlock(*text);
  } else {
    buffer.WriteLong(number_kind);
    // A number has a length like a text, so ReadSettingValue can take the block out the same way
    // for both kinds.
    buffer.WriteLong(4);
    buffer.WriteLong(std::get<std::uint32_t>(*value));
  }
}

Demo::Setting ReadSettingValue(Buffer& buffer) {
  if (buffer.ReadNumBits(1) == 0) return std::nullopt;
  const std::uint32_t kind = buffer.ReadLong();
  std::string value = buffer.ReadBlock();
  if (kind == text_kind) return value;
  // Any kind but text counts as a number. If the block has fewer than four bytes, the missing bits
  // are 0.
  return Buffer(std::move(value)).ReadLong();
}

}  // namespace

// Finish by itself leaves the ticks held at the last update, so the hold has to end here.
Demo::~Demo() {
  platform::hold_ticks(std::nullopt);
}

void Demo::Record(const std::string& name, const std::string& version) {
  if (!file_.open(name, platform::Access::create))
    zarno::throw_runtime_error("The demo can't be written: " + name);
  seed_ = platform::machine_ticks();
  const std::string header = DemoFile{.seed = seed_, .version = version}.Header();
  file_.write(header.data(), header.size());
  // With a version of three characters the header takes 4 + 4 + 4 + 5 + 8 + 4 = 29 bytes: the
  // events begin at 29 and the end, which Flush rewrites, stands at 25.
  events_position_ = static_cast<std::int64_t>(header.size());
  end_position_ = events_position_ - 4;
  SetTime(0);
  // DemoFile::Load refuses a file without events. This puts the first closing entry there, so even
  // a run that stops before its first update can be loaded.
  Flush();
}

void Demo::Play(const std::string& name, const std::string& version) {
  DemoFile demo = DemoFile::Load(name, version);
  // Has to come before SetTime, which holds the ticks only for a run that is recorded or played.
  playing_ = true;
  seed_ = demo.seed;
  end_ = demo.end;
  markers_ = std::move(demo.markers);
  events_ = Buffer(std::move(demo.events));
  SetTime(0);
}

// Closing the file is what ends a recording, as IsRecording asks whether it is open. For a played
// demo, `finished_` makes Exchange return empty values instead of throwing.
void Demo::Finish() {
  if (IsRecording()) file_.close();
  finished_ = true;
}

void Demo::SetTime(int time) {
  time_ = time;
  if (IsRecording() || playing_)
    platform::hold_ticks(seed_ + static_cast<std::uint32_t>(time) * update_length);
}

bool Demo::IsUpdateNext() {
  if (!playing_) return true;
  // Whatever was due up to now should have been taken during the update. If an entry is still
  // there, the program didn't ask for something it asked for while recording.
  if (Next() && Next()->time <= time_) ThrowApart();
  return time_ < end_;
}

void Demo::BeginUpdate() {
  SetTime(time_ + 1);
  if (!IsRecording()) return;
  // Keeps the gap within its four bits. If nothing happens until update 20, an empty entry is
  // written at 15 and the next one carries 5; Next adds them up to 20 again.
  if (time_ - last_time_ == longest_gap) BeginWriting(DemoCommand::nothing);
  Flush();
}

std::optional<platform::Event> Demo::NextEvent(const std::optional<platform::Event>& live) {
  if (playing_) {
    if (!Next() || Next()->time > time_) return std::nullopt;
    // For a command that is no event of the player's, Read gives nothing and takes no bits. The
    // entry then stays in `next_` for IsLoadingDone or Exchange.
    const auto event = input_.Read(events_, Next()->command);
    if (event) next_.reset();
    return event;
  }
  if (!IsRecording()) return live;
  if (live) {
    const auto events = input_.Simplify(*live);
    // Kinds that a demo doesn't tell still reach the program, unwritten. A mouse move without
    // events is one that changed nothing, and it is dropped.
    if (events.empty() && live->kind != platform::EventKind::mouse_move) return live;
    waiting_.insert(waiting_.end(), events.begin(), events.end());
  }
  if (waiting_.empty()) return std::nullopt;
  // One live event can become two, such as a move and a click. Each call hands out one, so the
  // click comes with a later call, even one without a live event.
  const platform::Event event = waiting_.front();
  waiting_.pop_front();
  WriteTime();
  input_.Write(events_, event);
  Flush();
  return event;
}

bool Demo::IsLoadingDone(bool live) {
  // The thread's real state doesn't count here: the answer is true at the update at which the
  // recording heard it.
  if (playing_) {
    const bool done = IsNext(DemoCommand::loading_done);
    if (done) next_.reset();
    return done;
  }
  if (live && IsRecording()) {
    BeginWriting(DemoCommand::loading_done);
    Flush();
  }
  return live;
}

// `write` puts a value into the demo, `read` takes one out.
template <class Value, class Ask, class Write, class Read>
Value Demo::Exchange(DemoCommand command, const Ask& ask, const Write& write, const Read& read) {
  // The machine isn't asked in a played run. The entry must be the next one and belong to this
  // very update, and `read` must take exactly the bits that `write` put there, or the entries
  // behind it are read from the wrong place.
  if (playing_) {
    if (finished_) return {};
    if (!IsNext(command)) ThrowApart();
    next_.reset();
    return read(events_);
  }
  Value value = ask();
  if (IsRecording()) {
    BeginWriting(command);
    write(events_, value);
    Flush();
  }
  return value;
}

std::string Demo::Answer(const std::function<std::string()>& ask) {
  return Exchange<std::string>(
      DemoCommand::block, ask, [](Buffer& buffer, const std::string& value) { buffer.WriteBlock(value); },
      [](Buffer& buffer) { return buffer.ReadBlock(); });
}

Demo::Setting Demo::ReadSetting(const std::function<Setting()>& ask) {
  return Exchange<Setting>(DemoCommand::setting_read, ask, WriteSettingValue, ReadSettingValue);
}

bool Demo::WriteSetting(const std::function<bool()>& ask) {
  return Exchange<bool>(
      DemoCommand::setting_written, ask, [](Buffer& buffer, bool value) { buffer.WriteNumBits(value, 1); },
      [](Buffer& buffer) { return buffer.ReadNumBits(1) != 0; });
}

bool Demo::ReadDisplay(bool windowed, int refresh_rate) {
  return Exchange<bool>(
      DemoCommand::display, [&] { return windowed; },
      [&](Buffer& buffer, bool value) {
        buffer.WriteByte(value);
        buffer.WriteByte(refresh_rate);
      },
      [](Buffer& buffer) {
        const bool value = buffer.ReadByte() != 0;
        buffer.ReadByte();  // updates don't wait for the display
        return value;
      });
}

const std::optional<Demo::Happening>& Demo::Next() {
  // Empty entries only move the time on. Fewer than ten bits can't be an entry, so the zeros that
  // fill up the last byte aren't taken for one.
  while (!next_ && events_.BitsLeft() >= shortest_happening) {
    last_time_ += static_cast<int>(events_.ReadNumBits(4));
    const DemoCommand command = ReadCommand(events_);
    const bool matters = command != DemoCommand::nothing && command != DemoCommand::mouse_entered;
    if (matters) next_ = {last_time_, command};
  }
  return next_;
}

bool Demo::IsNext(DemoCommand command) {
  return Next() && Next()->time == time_ && Next()->command == command;
}

void Demo::ThrowApart() const {
  zarno::throw_runtime_error("The demo and the program have gone apart after " + std::to_string(time_) +
                             " updates.");
}

void Demo::WriteTime() {
  events_.WriteNumBits(static_cast<std::uint32_t>(time_ - last_time_), 4);
  last_time_ = time_;
}

void Demo::BeginWriting(DemoCommand command) {
  WriteTime();
  WriteCommand(events_, command);
}

// A last event that does nothing stands at the time reached, for programs that play no further than the
// events go.
void Demo::Flush() {
  // A copy, because the closing entry must not stay in `events_`: the next real entry is to take
  // its place.
  Buffer rest = events_;
  rest.WriteNumBits(static_cast<std::uint32_t>(time_ - last_time_), 4);
  WriteCommand(rest, DemoCommand::nothing);
  Buffer end;
  end.WriteLong(static_cast<std::uint32_t>(time_));
  const auto put = [&](std::int64_t position, const std::string& bytes) {
    return file_.seek(position) == position && file_.write(bytes.data(), bytes.size()) == bytes.size();
  };
  // The end is written only once the events are, so when they fail it doesn't move past them.
  if (put(events_position_, rest.GetData()) && put(end_position_, end.GetData())) {
    // Bits of a byte that isn't full stay behind and are written again. With 18 bits in `events_`,
    // the position moves on by two bytes and two bits wait for the next Flush, which writes over
    // the closing entry.
    events_position_ += static_cast<std::int64_t>(events_.TakeFullBytes().size());
  } else {
    zarno::log_error("The demo can't be written any further: " + platform::error_text(file_.error()));
    Finish();
    // With the file closed, SetTime no longer moves the ticks. Without this they would stand still
    // for the rest of the run.
    platform::hold_ticks(std::nullopt);
  }
}

}  // namespace Plim
