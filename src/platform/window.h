#pragma once

// The game's window and everything the player does to it. All of it belongs to the main thread.

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace platform {

enum class EventKind {
  key_down,   // key; repeat
  key_up,     // key
  character,  // unit: one UTF-16 unit, control characters of Ctrl+letter, Backspace, Tab, Enter, Esc included
  mouse_move,   // x, y: the newest position only, however many moves there were
  mouse_down,   // x, y, button; double_click, but for the middle button
  mouse_up,     // x, y, button
  mouse_wheel,  // x, y, notches: positive away from the player
  mouse_left_window,
  focus_gained,
  focus_lost,
  minimised,
  maximised,
  restored,
  moved,
  resized,
  exposed,  // something else covered the window: show the frame again
  display_changed,
  close_request,  // the window's close button
  quit_request,   // the desktop's end of session, SIGTERM or SIGINT: nobody is there to be asked
};

enum class MouseButton { left, right, middle };

// Positions are design points: 1024x768 whatever the window's size, also outside the window or in its bars.
struct Event {
  EventKind kind;
  int key = 0;  // see keys.h
  bool repeat = false;
  char16_t unit = 0;
  int x = 0, y = 0;
  MouseButton button = MouseButton::left;
  bool double_click = false;
  int notches = 0;
};

struct Point {
  int x, y;
};

struct Box {
  int x, y, width, height;
};

struct WindowOptions {
  std::string title;  // UTF-8
  int design_width = 1024;
  int design_height = 768;
  bool full_screen = false;
  // Kept inside the work area; when none, centred across with 38 % of the free height above.
  std::optional<Point> position = {};
  bool resizable = false;  // also gives the frame its maximise button
  bool hidden = false;
};

// The pointer the system draws.
enum class SystemCursor {
  none,
  arrow,
  hand,
  text,
  forbidden,
  size_all,
  size_diagonal_down,
  size_diagonal_up,
  size_vertical,
  size_horizontal,
  wait
};

class Window {
 public:
  static std::unique_ptr<Window> open(const WindowOptions& options, std::string& error);
  virtual ~Window() = default;

  // The next event, or none. Motion is handed out only when nothing else waits, so it can't starve drawing.
  // Shows the message boxes of other threads.
  virtual std::optional<Event> poll() = 0;
  // Returns at the next event or after the time, whichever comes first.
  virtual void wait(std::uint32_t milliseconds) = 0;

  virtual void set_title(const std::string& title) = 0;
  // Rows of ARGB words.
  virtual void set_icon(const std::uint32_t* pixels, int width, int height) = 0;
  // False when the desktop refuses.
  virtual bool set_full_screen(bool on) = 0;
  virtual bool full_screen() const = 0;
  virtual void show(bool on) = 0;
  virtual void raise() = 0;
  virtual void minimise() = 0;
  virtual bool minimised() const = 0;
  virtual bool focused() const = 0;
  // False while the desktop's screen saver hides everything.
  virtual bool can_be_seen() const = 0;
  // The corner of the frame that the desktop draws round the window.
  virtual Point position() const = 0;
  virtual void set_position(Point position) = 0;
  virtual void set_size(int width, int height) = 0;
  virtual Point size() const = 0;
  // How many pixels a design point is wide.
  virtual double scale() const = 0;
  virtual Box work_area() const = 0;

  // Where the pointer is now, in design points.
  virtual Point cursor_position() const = 0;
  virtual void set_cursor_position(Point position) = 0;
  // The pointer shows while the count of shows less hides is 0 or more and its cursor isn't `none`.
  virtual int show_cursor(bool on) = 0;
  virtual void set_cursor(SystemCursor cursor) = 0;
  // A pointer of ARGB words with its hot spot.
  virtual void set_cursor(const std::uint32_t* pixels, int width, int height, Point hot_spot) = 0;
  // Moves and releases reach the window from outside it too.
  virtual void capture_mouse(bool on) = 0;

  virtual bool key_is_down(int key) const = 0;
  virtual bool button_is_down(MouseButton button) const = 0;
  // Where text is being typed, for input methods.
  virtual void set_text_area(const Box& area) = 0;
};

std::string clipboard_text();
bool set_clipboard_text(const std::string& text);

enum class MessageButtons { ok, ok_cancel, yes_no, yes_no_cancel, retry_cancel, abort_retry_ignore };
enum class MessageAnswer { ok = 1, cancel = 2, abort = 3, retry = 4, ignore = 5, yes = 6, no = 7 };

// Return answers with the first button, or with "Retry" where that is "Abort". Without a display the text
// goes to standard error and the same answer comes back. The same happens to the box of another thread that
// the main thread, at its next `poll`, doesn't come to within seconds.
MessageAnswer show_message(const std::string& title, const std::string& text,
                           MessageButtons buttons = MessageButtons::ok, bool error = false);
// They are English at first. For the main thread.
void name_message_button(MessageAnswer button, std::string text);
// From now on nobody is there to answer: each message becomes a line of this file, and the answer is `ok`.
void write_messages_to(std::string file);

}  // namespace platform
