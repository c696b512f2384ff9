/*
 * Shows message boxes and returns the answer, also to threads other than the main one. On the main
 * thread show_message opens the box directly; another thread queues a pointer to its own Message
 * and sleeps until the main thread has handled it in show_waiting_messages. The mutex guards the
 * queue and the state of queued messages, which goes from waiting to shown to answered. Once a
 * message file is set, texts go there and no box appears.
 */
#include "platform/message_box.h"

#include <SDL.h>

#include <chrono>
#include <condition_variable>
#include <cstdio>
#include <ctime>
#include <deque>
#include <map>
#include <mutex>
#include <thread>
#include <vector>

#include "platform/box_process.h"
#include "platform/clock.h"
#include "platform/files.h"
#include "platform/window.h"

namespace platform {

namespace {

std::map<MessageAnswer, std::string>& button_names() {
  static std::map<MessageAnswer, std::string> names{
      {MessageAnswer::ok, "OK"},       {MessageAnswer::cancel, "Cancel"}, {MessageAnswer::abort, "Abort"},
      {MessageAnswer::retry, "Retry"}, {MessageAnswer::ignore, "Ignore"}, {MessageAnswer::yes, "Yes"},
      {MessageAnswer::no, "No"}};
  return names;
}

// The order has a meaning beyond the layout: the first answer is the default for Return, except
// after abort, and the last one is what Escape or closing the box gives. For yes_no that is no.
std::vector<MessageAnswer> answers_of(MessageButtons buttons) {
  using enum MessageAnswer;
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

// Lives on the stack of show_message while the queue and the main thread point to it, so that
// function may not return before they are done with it.
struct Message {
  std::string title;
  std::string text;
  std::vector<MessageAnswer> answers;
  bool error;
  enum { waiting, shown, answered } state = waiting;
  MessageAnswer answer = MessageAnswer::ok;
};

// The first one, but no press of Return ends the program.
std::size_t default_button(const Message& message) {
  // For abort, retry, ignore this is 1, so Return means retry.
  return message.answers.front() == MessageAnswer::abort ? 1 : 0;
}

// Stands in where no box can be shown: the text goes to the error stream and the default button
// counts as pressed.
MessageAnswer print(const Message& message) {
  std::fprintf(stderr, "%s: %s\n", message.title.c_str(), message.text.c_str());
  return message.answers[default_button(message)];
}

MessageAnswer show(const Message& message) {
  std::vector<SDL_MessageBoxButtonData> buttons;
  // The button's number is the answer itself, so SDL's result can be cast back. The names are
  // pointers into the map and must not change while the box is open.
  for (const MessageAnswer answer : message.answers)
    buttons.push_back({0, static_cast<int>(answer), button_names()[answer].c_str()});
  // The flags are combined because a lone OK button gets both.
  buttons[default_button(message)].flags |= SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT;
  buttons.back().flags |= SDL_MESSAGEBOX_BUTTON_ESCAPEKEY_DEFAULT;

  SDL_MessageBoxData data{};
  data.flags = SDL_MESSAGEBOX_BUTTONS_LEFT_TO_RIGHT |
               (message.error ? SDL_MESSAGEBOX_ERROR : SDL_MESSAGEBOX_INFORMATION);
  data.window = SDL_GetKeyboardFocus();
  data.title = message.title.c_str();
  data.message = message.text.c_str();
  data.numbuttons = static_cast<int>(buttons.size());
  data.buttons = buttons.data();
  // Remains negative unless a button was pressed. A call that fails because the box was ended also
  // counts as closed; other failures are printed.
  int answer = -1;
  const BoxProcess box;
  if (SDL_ShowMessageBox(&data, &answer) != 0 && !box.was_ended()) return print(message);
  // Closed without a button: the answer of the Escape key.
  return answer < 0 ? message.answers.back() : static_cast<MessageAnswer>(answer);
}

// Taken while the program's statics are set up, which happens on the thread that goes on to run
// main.
const std::thread::id main_thread = std::this_thread::get_id();
std::mutex mutex;
std::condition_variable changed;
std::deque<Message*> waiting;
std::string message_file;

// Keeps all lines so far and replaces the whole file with them each time. The lock keeps lines
// from several threads apart.
void write_message(const std::string& text) {
  const std::time_t now = std::time(nullptr);
  char clock[10];
  std::strftime(clock, sizeof clock, "%H:%M:%S", std::localtime(&now));
  const std::string line = text + " " + clock + " " + std::to_string(machine_ticks()) + "\n";
  const std::scoped_lock lock(mutex);
  static std::string lines;
  lines += line;
  replace_file(message_file, lines);
}

}  // namespace

// The map has no lock and show reads it on the main thread, so the names are to be set there too.
void name_message_button(MessageAnswer button, std::string text) {
  button_names()[button] = std::move(text);
}

void write_messages_to(std::string file) {
  message_file = std::move(file);
}

void show_waiting_messages() {
  std::unique_lock lock(mutex);
  while (!waiting.empty()) {
    Message& message = *waiting.front();
    waiting.pop_front();
    // Tells the asking thread to stop counting its patience. The lock is then let go while the box
    // is open, so that others can queue; the loop picks those up afterwards.
    message.state = Message::shown;
    lock.unlock();
    const MessageAnswer answer = show(message);
    lock.lock();
    message.answer = answer;
    // From here on the asking thread may return as soon as the lock is free, so the message must
    // not be touched again.
    message.state = Message::answered;
    changed.notify_all();
  }
}

MessageAnswer show_message(const std::string& title, const std::string& text, MessageButtons buttons,
                           bool error) {
  // The answer is ok here whatever buttons were asked for.
  if (!message_file.empty()) {
    write_message(text);
    return MessageAnswer::ok;
  }
  Message message{title, text, answers_of(buttons), error};
  // Queueing here would make the main thread wait for itself.
  if (std::this_thread::get_id() == main_thread) return show(message);

  // The main thread may itself be waiting for this one; then nobody would ever answer.
  constexpr std::chrono::seconds patience{3};
  std::unique_lock lock(mutex);
  waiting.push_back(&message);
  if (!changed.wait_for(lock, patience, [&] { return message.state != Message::waiting; })) {
    // The lock is held again and the state is still waiting, so the pointer is still queued. It
    // has to go before the message leaves the stack.
    std::erase(waiting, &message);
    return print(message);
  }
  // No time limit any more: the box is open, and the main thread will write its answer into this
  // message.
  changed.wait(lock, [&] { return message.state == Message::answered; });
  return message.answer;
}

}  // namespace platform
