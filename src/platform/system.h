#pragma once

// The rest of what the machine gives: kept settings, one running copy, other programs, crashes.

#include <cstdint>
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

  // An empty file name makes a store that keeps nothing. A damaged file is set aside and the store starts
  // empty.
  explicit SettingsStore(std::string file);

  std::optional<std::uint32_t> number(std::string_view key, std::string_view name) const;
  std::optional<std::string> text(std::string_view key, std::string_view name) const;
  // False when the file can't be replaced; the old values then stand.
  bool set(std::string_view key, std::string_view name, Value value);
  bool erase(std::string_view key, std::string_view name);

 private:
  using Values = std::map<std::string, Value>;  // by key and name in lower case

  static std::optional<Values> parse(std::string_view content);
  const Value* find(std::string_view key, std::string_view name) const;
  bool keep(Values values);

  std::string file_;
  Values values_;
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
  // Asks the first copy to come forward; false when it doesn't answer within a few seconds.
  bool hand_over();
  // Whether a later copy has asked since the last call. The first copy answers by this call alone.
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
// Stops here for an attached debugger; without one nothing happens.
void break_into_debugger();
// Text for an attached debugger: standard error.
void debug_output(std::string_view text);

// What the machine runs on, for reports.
std::string system_name();

std::string readable_type_name(const char* mangled);

// From now on a crash writes its cause, the registers and the stack to the first of the files that can be
// written, and the process still ends by its signal. A line of the stack is a module and an offset, as
// addr2line takes them. Beside the report stands a dump for describe_stack, named after the program with
// ".dmp"; the one before is kept as ".prev.dmp". Called again for other files.
void install_crash_report(const std::vector<std::string>& report_files);
// After the report this program is started anew with these arguments and the name of the file. Nobody waits
// for it.
void start_after_crash(std::vector<std::string> arguments);
// The way to the place that a dump was made at, the innermost function first, each with its parameters and
// what they were, as far as that can be told: "draw(int count = 3, string& name = 0x7ffc10 ("lamp"));".
std::string describe_stack(std::string_view dump);
// The same for the way to this call. Slow.
std::string call_stack();
// The report with the names of the functions behind their places.
std::string with_function_names(std::string_view report);
// Has a crash reported even when this thread's stack has run over. The installing thread is watched already.
void watch_this_thread();

}  // namespace platform
