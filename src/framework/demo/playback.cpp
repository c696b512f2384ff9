/*
 * Keeps how a watched run goes on and changes it by typed letters. A jump only sets `target_`, an
 * update to reach; IsFast stays true until the demo's time gets there, so a target that has
 * already passed has no effect. While a question is open, letters go into its answer instead, and
 * Enter turns that answer into a new target. Jump times are counted back from the end of the demo.
 */
#include "framework/demo/playback.h"

#include <algorithm>
#include <cstdio>
#include <utility>

#include "platform/keys.h"
#include "platform/text.h"

namespace Plim {

namespace {

// At Demo's 10 ticks for each update, a second is 1000 ticks.
constexpr int updates_a_second = 100;

// To so many seconds before the end.
constexpr struct {
  char16_t digit;
  int seconds;
} jumps[] = {{'0', 0}, {'4', 120}, {'5', 90}, {'6', 60}, {'7', 30}, {'8', 10}, {'9', 5}};

// "1:02:03", "2:03" and "3" all do.
int ParseClock(std::string_view text) {
  int seconds = 0;
  while (!text.empty()) {
    const std::size_t end = std::min(text.find(':'), text.size());
    const int part = platform::parse_number<int>(text.substr(0, end)).value_or(0);
    seconds = std::clamp(seconds, 0, 1'000'000) * 60 + std::clamp(part, 0, 1'000'000);
    text.remove_prefix(std::min(end + 1, text.size()));
  }
  return std::min(seconds, 10'000'000);
}

}  // namespace

std::string ClockText(int updates) {
  // For example, 372300 updates are 3723 seconds, "01:02:03"; a negative number shows as zero.
  const int seconds = std::max(updates, 0) / updates_a_second;
  char text[40];
  std::snprintf(text, sizeof text, "%02d:%02d:%02d", seconds / 3600, seconds / 60 % 60, seconds % 60);
  return text;
}

void Playback::TakeLetter(char16_t letter) {
  if (asking_ != Asking::nothing) {
    Write(letter);
    return;
  }
  for (const auto& [digit, seconds] : jumps) {
    // In a demo that ends at update 20000, '5' aims at 20000 - 90 * 100 = 11000.
    if (letter == digit) target_ = demo_.End() - seconds * updates_a_second;
  }
  switch (letter) {
    case '+':
      speed_ *= 1.5;
      break;
    case '-':
      speed_ /= 1.5;
      break;
    case '=':
      speed_ = 1;
      break;
    case 'J':
    case 'j':
      // Offers the time of the last jump, so that Enter alone repeats it.
      Ask(Asking::time, jump_time);
      break;
    case 'L':
    case 'l':
      Ask(Asking::marker, "");
      break;
    case 'M':
    case 'm':
      fast_forward_ = true;
      break;
    case 'N':
    case 'n':
      GoOnByOne();
      break;
    case 'P':
    case 'p':
      paused_ = !paused_;
      break;
    case 'S':
    case 's':
      silent_ = !silent_;
      break;
    default:
      break;
  }
}

bool Playback::IsFast() const {
  // At the end of a played demo nothing is left to hurry to, even with fast forward on.
  if (demo_.IsPlaying() && demo_.Time() >= demo_.End()) return false;
  return fast_forward_ || demo_.Time() < target_;
}

void Playback::Step() {
  paused_ = true;
  GoOnByOne();
}

void Playback::GoOnByOne() {
  // Both get the same value, by which IsStep tells a single step from a longer jump.
  target_ = step_end_ = demo_.Time() + 1;
}

void Playback::Write(char16_t letter) {
  namespace key = platform::key;
  // Has to run before `asking_` is cleared, as TakeAnswer looks there for what was asked. Escape
  // skips it and drops the answer.
  if (letter == key::enter) TakeAnswer();
  if (letter == key::enter || letter == key::escape) asking_ = Asking::nothing;
  if (letter == key::backspace && !answer_.empty()) answer_.pop_back();
  if (letter >= ' ' && letter < 127) answer_ += static_cast<char>(letter);
}

void Playback::Ask(Asking asking, std::string answer) {
  asking_ = asking;
  answer_ = std::move(answer);
}

// Question numbers its lines by this list and TakeAnswer looks the number up in it. It depends on
// the time: once a marker is passed, those behind it move up by one.
std::vector<DemoMarker> Playback::MarkersAhead() const {
  std::vector<DemoMarker> ahead;
  std::ranges::copy_if(demo_.Markers(), std::back_inserter(ahead),
                       [&](const DemoMarker& marker) { return marker.update > demo_.Time(); });
  return ahead;
}

void Playback::TakeAnswer() {
  if (asking_ == Asking::time) {
    jump_time = answer_;
    // Lands a second early: with an end of 20000, "1:30" gives 20000 - 91 * 100 = 10900.
    target_ = demo_.End() - (ParseClock(answer_) + 1) * updates_a_second;
    return;
  }
  const std::vector<DemoMarker> markers = MarkersAhead();
  const auto number = platform::parse_number<std::size_t>(answer_).value_or(0);
  // The list counts from 1. An answer that is no number became 0 above, and like one beyond the
  // list it leaves the target as it was.
  if (number >= 1 && number <= markers.size()) target_ = markers[number - 1].update;
}

std::vector<std::u16string> Playback::Question() const {
  std::vector<std::u16string> lines;
  const auto add = [&](const std::string& line) { lines.push_back(platform::to_wide(line)); };
  if (asking_ == Asking::nothing) return lines;
  add(asking_ == Asking::time ? "Jump To Time" : "Marker List");
  if (asking_ == Asking::marker) {
    int number = 0;
    // The time shown is what remains from the marker to the end, counted like the answer to a time
    // jump.
    for (const DemoMarker& marker : MarkersAhead())
      add(std::to_string(++number) + "  " + marker.name + " (" + ClockText(demo_.End() - marker.update) +
          ")");
  }
  add("> " + answer_ + "_");
  return lines;
}

}  // namespace Plim
