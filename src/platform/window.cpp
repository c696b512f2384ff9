/*
 * Runs the game's window on SDL. Opening it starts SDL's video part, fits a window to the screen
 * and hands back either the window or SDL's error text. From then on `poll` empties SDL's queue
 * through `take`, which turns raw events into the game's own kinds and queues them; the newest
 * motion waits apart and comes out last. Mouse positions pass through the letterbox of the current
 * size, so they arrive in design points. Held keys, and mouse buttons held when the focus went,
 * are remembered, because later releases are read by them.
 */
#include "platform/window.h"

#include <SDL.h>

#include <algorithm>
#include <array>
#include <deque>
#include <string_view>
#include <utility>

#include "platform/key_codes.h"
#include "platform/keys.h"
#include "platform/message_box.h"
#include "platform/sdl_window.h"
#include "platform/text.h"
#include "platform/window_geometry.h"
#include "platform/x_desktop.h"
#include "platform/x_errors.h"

namespace platform {

namespace {

struct Release {
  void operator()(SDL_Window* window) const { SDL_DestroyWindow(window); }
  void operator()(SDL_Cursor* cursor) const { SDL_FreeCursor(cursor); }
  void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};

using SurfacePointer = std::unique_ptr<SDL_Surface, Release>;
using CursorPointer = std::unique_ptr<SDL_Cursor, Release>;
using WindowPointer = std::unique_ptr<SDL_Window, Release>;

// SDL's video part, on while a window lives.
class VideoSession {
 public:
  VideoSession() {
    // Set before the start, as SDL reads some hints only then. Without the first, closing the last
    // window would also bring an SDL_QUIT, and a click on the close button would look like the end
    // of the session. The second lets the click that gives the window its focus arrive as a button
    // event too.
    SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    SDL_SetHint(SDL_HINT_MOUSE_DOUBLE_CLICK_RADIUS, "4");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    // SDL sets a handler of its own, which shrinks the window, and at its end brings back the one before.
    survive_x_errors();
    started_ = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0 && is_seen();
    survive_x_errors();
  }
  ~VideoSession() {
    if (started_) SDL_QuitSubSystem(SDL_INIT_VIDEO);
  }
  VideoSession(const VideoSession&) = delete;
  VideoSession& operator=(const VideoSession&) = delete;

  bool started() const { return started_; }

 private:
  // Without a desktop SDL would draw where nobody looks.
  static bool is_seen() {
    if (std::string_view(SDL_GetCurrentVideoDriver()) != "offscreen") return true;
    // Undone here, because started_ becomes false and the destructor then leaves SDL alone. The
    // error text is set last, to be what the constructor of SdlWindow picks up.
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    SDL_SetError("there is no desktop");
    return false;
  }

  bool started_;
};

Box usable_area(int screen) {
  // A negative screen, SDL's answer when it can't tell a window's display, counts as the first
  // one. Where the usable area isn't known, the whole display serves.
  SDL_Rect area{};
  if (SDL_GetDisplayUsableBounds(std::max(0, screen), &area) != 0)
    SDL_GetDisplayBounds(std::max(0, screen), &area);
  return {area.x, area.y, area.w, area.h};
}

// Wraps the caller's pixels without copying them, so they must outlive the surface; both callers
// drop it before they return. Rows follow one another without gaps, four bytes a pixel.
SurfacePointer surface_of(const std::uint32_t* pixels, int width, int height) {
  return SurfacePointer(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint32_t*>(pixels), width, height,
                                                           32, width * 4, SDL_PIXELFORMAT_ARGB8888));
}

// In the order of SystemCursor; SDL has none for "none".
constexpr SDL_SystemCursor sdl_cursors[] = {
    SDL_SYSTEM_CURSOR_ARROW,    SDL_SYSTEM_CURSOR_ARROW,    SDL_SYSTEM_CURSOR_HAND,
    SDL_SYSTEM_CURSOR_IBEAM,    SDL_SYSTEM_CURSOR_NO,       SDL_SYSTEM_CURSOR_SIZEALL,
    SDL_SYSTEM_CURSOR_SIZENWSE, SDL_SYSTEM_CURSOR_SIZENESW, SDL_SYSTEM_CURSOR_SIZENS,
    SDL_SYSTEM_CURSOR_SIZEWE,   SDL_SYSTEM_CURSOR_WAIT};

struct ButtonNumber {
  int number;
  MouseButton button;
};
constexpr ButtonNumber buttons[] = {{SDL_BUTTON_LEFT, MouseButton::left},
                                    {SDL_BUTTON_RIGHT, MouseButton::right},
                                    {SDL_BUTTON_MIDDLE, MouseButton::middle}};

struct WindowEvent {
  int number;
  EventKind kind;
};
constexpr WindowEvent window_events[] = {{SDL_WINDOWEVENT_LEAVE, EventKind::mouse_left_window},
                                         {SDL_WINDOWEVENT_FOCUS_GAINED, EventKind::focus_gained},
                                         {SDL_WINDOWEVENT_FOCUS_LOST, EventKind::focus_lost},
                                         {SDL_WINDOWEVENT_MINIMIZED, EventKind::minimised},
                                         {SDL_WINDOWEVENT_MAXIMIZED, EventKind::maximised},
                                         {SDL_WINDOWEVENT_RESTORED, EventKind::restored},
                                         {SDL_WINDOWEVENT_MOVED, EventKind::moved},
                                         {SDL_WINDOWEVENT_SIZE_CHANGED, EventKind::resized},
                                         {SDL_WINDOWEVENT_EXPOSED, EventKind::exposed},
                                         {SDL_WINDOWEVENT_CLOSE, EventKind::close_request}};

// The control character that a key types, or 0.
char16_t control_character(int key, int modifiers) {
  // Only the left Alt silences the key, since on many layouts the right one is AltGr and takes
  // part in typing. Further down, Ctrl+A gives 1 and Ctrl+Z gives 26.
  if (modifiers & KMOD_LALT) return 0;
  if (key == key::backspace || key == key::tab || key == key::enter || key == key::escape)
    return static_cast<char16_t>(key);
  return modifiers & KMOD_CTRL && key >= 'A' && key <= 'Z' ? static_cast<char16_t>(key - 'A' + 1) : 0;
}

class SdlWindow final : public Window {
 public:
  SdlWindow(const WindowOptions& options, std::string& error)
      : design_{options.design_width, options.design_height} {
    if (video_.started()) create(options);
    if (!window_) error = SDL_GetError();
  }

  bool is_open() const { return window_ != nullptr; }
  SDL_Window* native() const { return window_.get(); }

  // SDL is asked only when the queue of earlier events is used up, and is then emptied in one go.
  // A motion made before a click is thus handed out after it; the click carries its own position
  // and doesn't depend on the motion.
  std::optional<Event> poll() override {
    show_waiting_messages();
    if (events_.empty()) {
      SDL_Event event;
      while (SDL_PollEvent(&event)) take(event);
    }
    if (!events_.empty()) {
      const Event event = events_.front();
      events_.pop_front();
      return event;
    }
    return std::exchange(motion_, std::nullopt);
  }

  void wait(std::uint32_t milliseconds) override {
    // Given null, SDL leaves the event it woke for in its queue, where the next `poll` finds it.
    // What was already taken from SDL wouldn't wake it, hence the look at our own store first.
    if (events_.empty() && !motion_) SDL_WaitEventTimeout(nullptr, static_cast<int>(milliseconds));
  }

  void set_title(const std::string& title) override { SDL_SetWindowTitle(native(), title.c_str()); }

  void set_icon(const std::uint32_t* pixels, int width, int height) override {
    if (const auto icon = surface_of(pixels, width, height)) SDL_SetWindowIcon(native(), icon.get());
  }

  bool set_full_screen(bool on) override {
    // SDL would carry the pointer away with the window's corner.
    Point pointer{};
    SDL_GetGlobalMouseState(&pointer.x, &pointer.y);
    // A maximised window would fill the screen again when it comes back.
    if (on && has_flag(SDL_WINDOW_MAXIMIZED)) SDL_RestoreWindow(native());
    if (SDL_SetWindowFullscreen(native(), on ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0) != 0) return false;
    place_without_window_manager(native());
    SDL_WarpMouseGlobal(pointer.x, pointer.y);
    if (on)
      SDL_DisableScreenSaver();
    else
      SDL_EnableScreenSaver();
    return true;
  }

  bool full_screen() const override { return has_flag(SDL_WINDOW_FULLSCREEN); }

  void show(bool on) override {
    if (!on) return SDL_HideWindow(native());
    SDL_ShowWindow(native());
    // A hidden window fills the screen only now.
    if (full_screen()) place_without_window_manager(native());
  }

  void raise() override {
    if (minimised()) SDL_RestoreWindow(native());
    SDL_RaiseWindow(native());
  }

  void minimise() override { SDL_MinimizeWindow(native()); }
  bool minimised() const override { return has_flag(SDL_WINDOW_MINIMIZED); }
  bool focused() const override { return has_flag(SDL_WINDOW_INPUT_FOCUS); }

  bool can_be_seen() const override { return !screen_saver_runs(native()); }

  Point position() const override {
    // SDL counts from the picture, the callers from the frame. With a frame 1 wide at the left and
    // 28 high at the top, a picture at (101, 128) gives (100, 100); set_position adds the same
    // offset back.
    const Point picture = picture_corner(), frame = frame_offset();
    return {picture.x - frame.x, picture.y - frame.y};
  }

  void set_position(Point position) override {
    const Point frame = frame_offset();
    SDL_SetWindowPosition(native(), position.x + frame.x, position.y + frame.y);
  }

  void set_size(int width, int height) override { SDL_SetWindowSize(native(), width, height); }

  Point size() const override {
    Point size{};
    SDL_GetWindowSize(native(), &size.x, &size.y);
    return size;
  }

  // A 1280x1024 window with a 1024x768 design holds a 1280x960 picture, so the scale is 1.25; the
  // bars don't count.
  double scale() const override { return static_cast<double>(letterbox(size(), design_).width) / design_.x; }

  Box work_area() const override { return usable_area(SDL_GetWindowDisplayIndex(native())); }

  Point cursor_position() const override {
    Point pointer{};
    SDL_GetGlobalMouseState(&pointer.x, &pointer.y);
    const Point corner = picture_corner();
    return design_point(pointer.x - corner.x, pointer.y - corner.y);
  }

  void set_cursor_position(Point position) override {
    const Point point = to_window(position, letterbox(size(), design_), design_);
    SDL_WarpMouseInWindow(native(), point.x, point.y);
  }

  int show_cursor(bool on) override {
    shown_count_ += on ? 1 : -1;
    apply_visibility();
    return shown_count_;
  }

  void set_cursor(SystemCursor cursor) override {
    if (system_cursor_ == cursor) return;
    system_cursor_ = cursor;
    // `none` has no SDL cursor to make: the earlier one stays set and apply_visibility hides it.
    if (cursor != SystemCursor::none)
      use_cursor(SDL_CreateSystemCursor(sdl_cursors[static_cast<int>(cursor)]));
    apply_visibility();
  }

  void set_cursor(const std::uint32_t* pixels, int width, int height, Point hot_spot) override {
    if (const auto picture = surface_of(pixels, width, height))
      use_cursor(SDL_CreateColorCursor(picture.get(), hot_spot.x, hot_spot.y));
    // Emptied, so that going back to the system cursor used before isn't skipped as no change. An
    // empty value also counts as unequal to `none`, so the picture can show.
    system_cursor_.reset();
    apply_visibility();
  }

  void capture_mouse(bool on) override { SDL_CaptureMouse(on ? SDL_TRUE : SDL_FALSE); }

  bool key_is_down(int key) const override {
    return key != 0 && std::find(held_keys_.begin(), held_keys_.end(), key) != held_keys_.end();
  }

  bool button_is_down(MouseButton button) const override {
    // Each MouseButton has a row in the table, so the find succeeds and its result may be used
    // unchecked.
    const auto* const known = std::ranges::find(buttons, button, &ButtonNumber::button);
    return SDL_GetMouseState(nullptr, nullptr) & SDL_BUTTON(known->number);
  }

  void set_text_area(const Box& area) override {
    const Box picture = letterbox(size(), design_);
    const Point corner = to_window({area.x, area.y}, picture, design_);
    // The corner is moved and scaled, the size only scaled: in a 1280x1024 window with a 1024x768
    // design, a box at (512, 384) that is 100 wide goes to (640, 512) and is 125 wide.
    const SDL_Rect place{corner.x, corner.y, area.width * picture.width / design_.x,
                         area.height * picture.height / design_.y};
    SDL_SetTextInputRect(&place);
  }

 private:
  void create(const WindowOptions& options) {
    const Box area = usable_area(0);
    const Point size = fitting_size(area, design_);
    const Point corner = place_window(area, size, options.position);
    Uint32 flags = options.hidden ? SDL_WINDOW_HIDDEN : SDL_WINDOW_SHOWN;
    if (options.resizable) flags |= SDL_WINDOW_RESIZABLE;
    if (options.full_screen) flags |= SDL_WINDOW_FULLSCREEN_DESKTOP;
    // The accelerated display can then start without replacing the window.
    for (const Uint32 device : {Uint32{SDL_WINDOW_OPENGL}, Uint32{0}}) {
      window_.reset(
          SDL_CreateWindow(options.title.c_str(), corner.x, corner.y, size.x, size.y, flags | device));
      if (window_) return;
    }
  }

  bool has_flag(Uint32 flag) const { return SDL_GetWindowFlags(native()) & flag; }

  Point picture_corner() const {
    Point corner{};
    SDL_GetWindowPosition(native(), &corner.x, &corner.y);
    return corner;
  }

  Point frame_offset() const {
    Point offset{};
    // SDL gives the top before the left, so y is filled first. A full-screen window has no frame
    // and keeps 0, 0.
    if (!full_screen()) SDL_GetWindowBordersSize(native(), &offset.y, &offset.x, nullptr, nullptr);
    return offset;
  }

  Point design_point(int x, int y) const { return to_design({x, y}, letterbox(size(), design_), design_); }

  void apply_visibility() {
    SDL_ShowCursor(shown_count_ >= 0 && system_cursor_ != SystemCursor::none ? SDL_ENABLE : SDL_DISABLE);
  }

  void use_cursor(SDL_Cursor* cursor) {
    // When SDL could make no cursor, the old one stays. Otherwise the new one is set before the
    // old one is freed, because SDL falls back to its default pointer when the current cursor is
    // freed.
    if (!cursor) return;
    SDL_SetCursor(cursor);
    cursor_.reset(cursor);
  }

  Event mouse_event(EventKind kind, int x, int y) const {
    const Point point = design_point(x, y);
    return {.kind = kind, .x = point.x, .y = point.y};
  }

  void take(const SDL_Event& event) {
    switch (event.type) {
      case SDL_KEYDOWN:
      case SDL_KEYUP:
        take_key(event.key);
        break;
      case SDL_TEXTINPUT:
        // Letters typed with Ctrl or Alt are commands, not text.
        if (key_is_down(key::control) || held_keys_[SDL_SCANCODE_LALT] != 0) break;
        for (const char16_t unit : to_wide(event.text.text))
          events_.push_back({.kind = EventKind::character, .unit = unit});
        break;
      case SDL_MOUSEMOTION:
        motion_ = mouse_event(EventKind::mouse_move, event.motion.x, event.motion.y);
        break;
      case SDL_MOUSEBUTTONDOWN:
      case SDL_MOUSEBUTTONUP:
        take_button(event.button);
        break;
      case SDL_MOUSEWHEEL:
        if (event.wheel.y == 0) break;
        events_.push_back(mouse_event(EventKind::mouse_wheel, event.wheel.mouseX, event.wheel.mouseY));
        events_.back().notches = event.wheel.y;
        break;
      case SDL_WINDOWEVENT:
        for (const WindowEvent& known : window_events) {
          if (known.number == event.window.event) events_.push_back({.kind = known.kind});
        }
        // A bit mask of the buttons that are down at this moment, for take_button to complete
        // their next click.
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) untold_ = SDL_GetMouseState(nullptr, nullptr);
        break;
      case SDL_DISPLAYEVENT:
        events_.push_back({.kind = EventKind::display_changed});
        break;
      case SDL_QUIT:
        events_.push_back({.kind = EventKind::quit_request});
        break;
      default:
        break;
    }
  }

  void take_key(const SDL_KeyboardEvent& event) {
    // One place for each physical key, holding the code that was told at its press, or 0 while it
    // is up or has no code. key_is_down searches these codes.
    int& held = held_keys_[event.keysym.scancode];
    if (event.state == SDL_RELEASED) {
      // Told with the code of the press, whatever the key means by now. The release of a key that
      // had no code stays silent.
      if (held != 0) events_.push_back({.kind = EventKind::key_up, .key = held});
      held = 0;
      return;
    }
    // A held key keeps its code when the layout or Num Lock changes, so that its release matches.
    if (event.repeat == 0 || held == 0) held = key_code(event.keysym);
    if (held == 0) return;
    events_.push_back({.kind = EventKind::key_down, .key = held, .repeat = event.repeat != 0});
    if (const char16_t unit = control_character(held, event.keysym.mod))
      events_.push_back({.kind = EventKind::character, .unit = unit});
  }

  void take_button(const SDL_MouseButtonEvent& event) {
    const auto* const known = std::ranges::find(buttons, event.button, &ButtonNumber::number);
    if (known == std::end(buttons)) return;
    const bool pressed = event.state == SDL_PRESSED;
    const auto tell = [&](EventKind kind) {
      events_.push_back(mouse_event(kind, event.x, event.y));
      events_.back().button = known->button;
    };
    // SDL passes on a press only when it changes the button's state. If it still takes the button
    // for held, the next press is swallowed and just the release arrives; a mouse_down is then put
    // before it, so that the click is whole. A press that does arrive clears the mark below and
    // needs no help.
    if (!pressed && untold_ & SDL_BUTTON(event.button) && focused()) tell(EventKind::mouse_down);
    untold_ &= ~SDL_BUTTON(event.button);
    tell(pressed ? EventKind::mouse_down : EventKind::mouse_up);
    // `tell` has just put the event at the back. SDL counts quick clicks on, so the 2nd and 4th
    // are double clicks while the 1st and 3rd aren't; releases are never marked.
    events_.back().double_click = pressed && event.clicks % 2 == 0 && known->button != MouseButton::middle;
  }

  // Declared first, so destroyed last: the window and the cursor must be gone before SDL's video
  // part is shut down.
  VideoSession video_;
  Point design_;
  CursorPointer cursor_;
  WindowPointer window_;
  std::deque<Event> events_;
  std::optional<Event> motion_;
  std::array<int, SDL_NUM_SCANCODES> held_keys_{};
  // Buttons that were held when the player left. Their release is never told, nor is the press after it.
  Uint32 untold_ = 0;
  std::optional<SystemCursor> system_cursor_ = SystemCursor::arrow;
  int shown_count_ = 0;
};

}  // namespace

std::unique_ptr<Window> Window::open(const WindowOptions& options, std::string& error) {
  auto window = std::make_unique<SdlWindow>(options, error);
  if (!window->is_open()) return nullptr;
  return window;
}

SDL_Window* sdl_window(Window& window) {
  // The cast holds only for a Window that is an SdlWindow, which is what `open` makes. The pointer
  // still belongs to the window.
  return static_cast<SdlWindow&>(window).native();
}

}  // namespace platform
