/*
 * Supplies the English texts that the program starts out with, and passes new captions for the
 * system's message boxes on to the platform. One table ties the key of each message button to its
 * answer and its default caption, and both functions walk it, so a row added there gets a default
 * text and can be renamed. All other texts stand directly in the map. No state is kept: each call
 * of DefaultTexts builds a new map that belongs to the caller.
 */
#include "framework/app/program_texts.h"

#include "platform/window.h"

namespace Plim {

namespace {

using platform::MessageAnswer;

// The caption in a row only fills the map of defaults. The platform is told of a caption by
// NameMessageButton, which takes it from its argument and not from here.
constexpr struct {
  const char* key;
  MessageAnswer answer;
  const char* text;
} message_buttons[] = {
    {"MESSAGE_BUTTON_OK", MessageAnswer::ok, "OK"},
    {"MESSAGE_BUTTON_CANCEL", MessageAnswer::cancel, "Cancel"},
    {"MESSAGE_BUTTON_ABORT", MessageAnswer::abort, "Abort"},
    {"MESSAGE_BUTTON_RETRY", MessageAnswer::retry, "Retry"},
    {"MESSAGE_BUTTON_IGNORE", MessageAnswer::ignore, "Ignore"},
    {"MESSAGE_BUTTON_YES", MessageAnswer::yes, "Yes"},
    {"MESSAGE_BUTTON_NO", MessageAnswer::no, "No"},
};

}  // namespace

// Keys in the list must differ, because a map built from a list keeps just one entry per key and
// drops the other silently. HARDWARE_ACCEL_CONFIRMATION is the end of a title:
// AskAboutAcceleration puts the product name and a space before it.
std::map<std::string, std::string> DefaultTexts() {
  std::map<std::string, std::string> texts{
      {"DIALOG_BUTTON_OK", "OK"},
      {"DIALOG_BUTTON_CANCEL", "CANCEL"},
      {"UPDATE_CHECK_TITLE", "Update Check"},
      {"UPDATE_CHECK_BODY", "Checking if there are any updates available for this product ..."},
      {"UP_TO_DATE_TITLE", "Up to Date"},
      {"UP_TO_DATE_BODY", "There are no updates available for this product at this time."},
      {"NEW_VERSION_TITLE", "New Version"},
      {"NEW_VERSION_BODY",
       "There is an update available for this product.  Would you like to visit the web site to download "
       "it?"},
      {"INVALID_COMMANDLINE_PARAM", "Invalid command line parameter: "},
      {"HARDWARE_ACCEL_CONFIRMATION", "Hardware Acceleration Confirmation"},
      {"HARDWARE_ACCEL_SWITCHED_ON",
       "Hardware Acceleration was switched on during this session.\n"
       "If this resulted in slower performance, it should be switched off.\n"
       "Would you like to keep Hardware Acceleration switched on?"},
      {"HARDWARE_ACCEL_NOT_WORKING",
       "Hardware Acceleration may not have been working correctly during this session.\n"
       "If you noticed graphics problems, you may want to turn off Hardware Acceleration.\n"
       "Would you like to keep Hardware Acceleration switched on?"},
      {"CRASH_TITLE", "Fatal Error!"},
      {"CRASH_TOP", "An unexpected error has occurred!"},
      {"CRASH_SEND", "Send Report"},
      {"CRASH_CLOSE", "Close Now"},
      {"CRASH_DETAILS",
       "Please help out by providing as much information as you can about this crash.\n"
       "The report that you have seen and what you write here go to this server:"},
      {"CRASH_WITH_FILE", "This file goes with them:"},
      {"CRASH_WITH_DEMO",
       "So does the recording of this run: all that you did and typed in the game, and your saved games."},
      {"CRASH_CONTINUE", "Continue"},
      {"CRASH_ABORT", "Abort"},
      {"CRASH_WAIT", "Please Wait"},
      {"CRASH_NOT_SENT", "Failed to connect to server."},
      {"CRASH_NOT_SENT_TITLE", "Connection Failed"},
      {"CRASH_NO_SERVER", "There is no such server."},
      {"CRASH_NOT_REACHED", "The server can't be reached."},
      {"CRASH_TOO_SLOW", "The server took too long."},
      {"CRASH_BROKEN_OFF", "The connection broke off."},
      {"CRASH_NO_PLACE", "The server has no place for reports."},
      {"CRASH_SERVER_ERROR", "The server answered with the error"},
  };
  // Assigns, so a button's caption would replace a text of the same key in the list above.
  for (const auto& button : message_buttons) texts[button.key] = button.text;
  return texts;
}

void NameMessageButton(const std::string& key, const std::string& text) {
  for (const auto& button : message_buttons) {
    // Compares the characters, not the pointers. MESSAGE_BUTTON_YES renames the button behind the
    // answer yes; DIALOG_BUTTON_OK matches no row and changes nothing.
    if (key == button.key) platform::name_message_button(button.answer, text);
  }
}

}  // namespace Plim
