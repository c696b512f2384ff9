#pragma once

// The rest of what the machine gives: kept settings, one running copy, other programs, crashes.

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace platform {

// A few typed values that outlive the program, kept in one file that is replaced whole. Keys nest with '\'.
// Letter case of keys and names doesn't matter.
class SettingsStore {
 public:
  using Value = std::variant<std::uint32_t, std::string>;

  // An empty file name makes a store that keeps nothing. A damaged file is set aside and starts empty.
  explicit SettingsStore(std::string file);

  std::optional<std::uint32_t> number(std::string_view key, std::string_view name) const;
  std::optional<std::string> text(std::string_view key, std::string_view name) const;
  // False when the file can't be replaced; the old one then stands.
  bool set(std::string_view key, std::string_view name, Value value);
  bool erase(std::string_view key, std::string_view name);
  std::vector<std::string> names(std::string_view key) const;

 private:
  bool save() const;

  std::string file_;
  std::map<std::string, std::pair<std::string, Value>, std::less<>> values_;
};

// Lets one copy of the program run for each user. The first holds the name; a later one asks it to come
// forward.
class SingleInstance {
 public:
  explicit SingleInstance(const std::string& name);
  ~SingleInstance();
  SingleInstance(const SingleInstance&) = delete;
  SingleInstance& operator=(const SingleInstance&) = delete;

  bool is_first() const;
  // Asks the first copy to come forward; false when it doesn't answer.
  bool hand_over();
  // Whether a later copy has asked since the last call.
  bool was_asked();

 private:
  struct Link;
  std::unique_ptr<Link> link_;
};

class DynamicLibrary {
 public:
  explicit DynamicLibrary(const std::string& name);
  ~DynamicLibrary();
  DynamicLibrary(const DynamicLibrary&) = delete;
  DynamicLibrary& operator=(const DynamicLibrary&) = delete;

  bool loaded() const { return handle_ != nullptr; }
  void* find(const char* name) const;

 private:
  void* handle_ = nullptr;
};

// Opens an http or https address in the player's browser; anything else is refused.
bool open_address(const std::string& address);

bool debugger_attached();
// Text for an attached debugger: standard error.
void debug_output(std::string_view text);

std::string readable_type_name(const char* mangled);

// Writes the stack of a crash to `report_file` and ends the process by its signal. Covers every thread that
// calls `watch_this_thread`; the calling one is watched at once.
void install_crash_report(const std::string& report_file);
void watch_this_thread();

}  // namespace platform
