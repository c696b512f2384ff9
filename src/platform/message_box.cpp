#include "platform/message_box.h"

#include <SDL.h>

#include <chrono>
#include <condition_variable>
#include <cstdio>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

#include "platform/window.h"

namespace platform {

namespace {

struct Button {
  MessageAnswer answer;
  const char* text;
};

std::vector<Button> buttons_of(MessageButtons buttons) {
  const Button ok{MessageAnswer::ok, "OK"}, cancel{MessageAnswer::cancel, "Cancel"},
      abort{MessageAnswer::abort, "Abort"}, retry{MessageAnswer::retry, "Retry"},
      ignore{MessageAnswer::ignore, "Ignore"}, yes{MessageAnswer::yes, "Yes"}, no{MessageAnswer::no, "No"};
  switch (buttons) {
    case MessageButtons::ok_cancel:
      return {ok, cancel};
    case MessageButtons::yes_no:
      return {yes, no};
    case MessageButtons::yes_no_cancel:
      return {yes, no, cancel};
    case MessageButtons::retry_cancel:
      return {retry, cancel};
    case MessageButtons::abort_retry_ignore:
      return {abort, retry, ignore};
    case MessageButtons::ok:
      break;
  }
  return {ok};
}

struct Message {
  std::string title;
  std::string text;
  std::vector<Button> buttons;
  bool error;
  enum { waiting, shown, answered } state = waiting;
  MessageAnswer answer = MessageAnswer::ok;
};

MessageAnswer print(const Message& message) {
  std::fprintf(stderr, "%s: %s\n", message.title.c_str(), message.text.c_str());
  return message.buttons.front().answer;
}

MessageAnswer show(const Message& message) {
  std::vector<SDL_MessageBoxButtonData> buttons;
  for (const Button& button : message.buttons)
    buttons.push_back({0, static_cast<int>(button.answer), button.text});
  buttons.front().flags |= SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT;
  buttons.back().flags |= SDL_MESSAGEBOX_BUTTON_ESCAPEKEY_DEFAULT;

  SDL_MessageBoxData data{};
  data.flags = SDL_MESSAGEBOX_BUTTONS_LEFT_TO_RIGHT |
               (message.error ? SDL_MESSAGEBOX_ERROR : SDL_MESSAGEBOX_INFORMATION);
  data.window = SDL_GetKeyboardFocus();
  data.title = message.title.c_str();
  data.message = message.text.c_str();
  data.numbuttons = static_cast<int>(buttons.size());
  data.buttons = buttons.data();
  int answer = -1;
  if (SDL_ShowMessageBox(&data, &answer) != 0) return print(message);
  // Closed without a button: the answer of the Escape key.
  return answer < 0 ? message.buttons.back().answer : static_cast<MessageAnswer>(answer);
}

const std::thread::id main_thread = std::this_thread::get_id();
std::mutex mutex;
std::condition_variable changed;
std::deque<Message*> waiting;

}  // namespace

void show_waiting_messages() {
  std::unique_lock lock(mutex);
  while (!waiting.empty()) {
    Message& message = *waiting.front();
    waiting.pop_front();
    message.state = Message::shown;
    lock.unlock();
    const MessageAnswer answer = show(message);
    lock.lock();
    message.answer = answer;
    message.state = Message::answered;
    changed.notify_all();
  }
}

MessageAnswer show_message(const std::string& title, const std::string& text, MessageButtons buttons,
                           bool error) {
  Message message{title, text, buttons_of(buttons), error};
  if (std::this_thread::get_id() == main_thread) return show(message);

  // The main thread may itself be waiting for this one; then nobody would ever answer.
  constexpr std::chrono::seconds patience{3};
  std::unique_lock lock(mutex);
  waiting.push_back(&message);
  if (!changed.wait_for(lock, patience, [&] { return message.state != Message::waiting; })) {
    std::erase(waiting, &message);
    return print(message);
  }
  changed.wait(lock, [&] { return message.state == Message::answered; });
  return message.answer;
}

}  // namespace platform
