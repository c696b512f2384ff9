#include "framework/app/program_texts.h"

#include "platform/window.h"

namespace Plim {

namespace {

using platform::MessageAnswer;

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
  };
  for (const auto& button : message_buttons) texts[button.key] = button.text;
  return texts;
}

void NameMessageButton(const std::string& key, const std::string& text) {
  for (const auto& button : message_buttons) {
    if (key == button.key) platform::name_message_button(button.answer, text);
  }
}

}  // namespace Plim
