#include <elfutils/libdwfl.h>

#include <algorithm>
#include <map>
#include <memory>

#include "platform/system.h"
#include "platform/text.h"

namespace platform {
namespace {

// The functions of a program or library and their source, by places in it.
class Module {
 public:
  explicit Module(const std::string& file) {
    if (!session_) return;
    module_ = dwfl_report_offline(session_.get(), file.c_str(), file.c_str(), -1);
    dwfl_report_end(session_.get(), nullptr, nullptr);
    if (module_) dwfl_module_getelf(module_, &start_);
  }

  // "function()+0x12", and in a line of its own where that is in the source; empty when the place lies in no
  // function that has a name.
  std::string describe(std::uint64_t place) const {
    if (!module_) return "";
    const Dwarf_Addr address = start_ + place;
    GElf_Off distance = 0;
    GElf_Sym symbol;
    const char* const function =
        dwfl_module_addrinfo(module_, address, &distance, &symbol, nullptr, nullptr, nullptr);
    if (!function || (symbol.st_size > 0 && distance >= symbol.st_size)) return "";
    std::string name = readable_type_name(function);
    constexpr std::string_view text =
        "std::__cxx11::basic_string<char, std::char_traits<char>, std::allocator<char> >";
    for (std::size_t at = 0; (at = name.find(text)) != name.npos;)
      name.replace(at, text.size(), "std::string");
    name += "+" + hexadecimal(distance);

    int line = 0;
    Dwfl_Line* const source = dwfl_module_getsrc(module_, address);
    const char* const file =
        source ? dwfl_lineinfo(source, nullptr, &line, nullptr, nullptr, nullptr) : nullptr;
    return file ? name + "\n    " + file + " line " + std::to_string(line) : name;
  }

 private:
  struct End {
    void operator()(Dwfl* session) const { dwfl_end(session); }
  };
  // What lies outside of the file isn't looked for; that could take the player to the network.
  static int find_nothing(Dwfl_Module*, void**, const char*, Dwarf_Addr, const char*, const char*, GElf_Word,
                          char**) {
    return -1;
  }
  static constexpr Dwfl_Callbacks callbacks{nullptr, find_nothing, dwfl_offline_section_address, nullptr};

  static std::string hexadecimal(std::uint64_t number) {
    char digits[16];
    return "0x" + std::string(digits, std::to_chars(digits, digits + sizeof digits, number, 16).ptr);
  }

  std::unique_ptr<Dwfl, End> session_{dwfl_begin(&callbacks)};
  Dwfl_Module* module_ = nullptr;
  Dwarf_Addr start_ = 0;
};

}  // namespace

std::string with_function_names(std::string_view report) {
  std::map<std::string, Module> modules;
  std::string result;
  while (!report.empty()) {
    const std::size_t end = std::min(report.find('\n'), report.size());
    const std::string_view line = report.substr(0, end);
    report.remove_prefix(std::min(end + 1, report.size()));
    result += line;
    const std::size_t plus = line.rfind("+0x");
    std::uint64_t place = 0;
    if (line.starts_with('/') && plus != line.npos &&
        std::from_chars(line.data() + plus + 3, line.data() + line.size(), place, 16).ec == std::errc{}) {
      const std::string module(line.substr(0, plus));
      const std::string name = modules.try_emplace(module, module).first->second.describe(place);
      if (!name.empty()) result += "  " + name;
    }
    result += '\n';
  }
  return result;
}

}  // namespace platform
