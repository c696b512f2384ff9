#include <elf.h>

#include <algorithm>
#include <cstring>
#include <map>
#include <span>
#include <vector>

#include "platform/files.h"
#include "platform/system.h"
#include "platform/text.h"

namespace platform {
namespace {

// The functions of a program or library, by their places in it.
class Functions {
 public:
  explicit Functions(const std::string& module) : content_(read_file(module).value_or("")) {
    const auto header = structs<Elf64_Ehdr>(0, 1);
    if (header.empty() || std::memcmp(header[0].e_ident, ELFMAG, SELFMAG) != 0 ||
        header[0].e_ident[EI_CLASS] != ELFCLASS64)
      return;
    const auto sections = structs<Elf64_Shdr>(header[0].e_shoff, header[0].e_shnum);
    for (const Elf64_Shdr& section : sections) {
      const bool has_symbols = section.sh_type == SHT_SYMTAB || section.sh_type == SHT_DYNSYM;
      if (!has_symbols || section.sh_link >= sections.size()) continue;
      const Elf64_Shdr& names = sections[section.sh_link];
      for (const auto& symbol : structs<Elf64_Sym>(section.sh_offset, section.sh_size / sizeof(Elf64_Sym))) {
        if (ELF64_ST_TYPE(symbol.st_info) == STT_FUNC && symbol.st_shndx != SHN_UNDEF)
          places_[symbol.st_value] = {symbol.st_size, names.sh_offset + symbol.st_name};
      }
    }
  }

  // "function()+0x12"; empty when the place lies in none that has a name.
  std::string name_of(std::uint64_t place) const {
    auto found = places_.upper_bound(place);
    if (found == places_.begin()) return "";
    --found;
    const std::uint64_t distance = place - found->first;
    if (distance >= found->second.size || found->second.name >= content_.size()) return "";
    std::string name = readable_type_name(content_.c_str() + found->second.name);
    constexpr std::string_view text =
        "std::__cxx11::basic_string<char, std::char_traits<char>, std::allocator<char> >";
    for (std::size_t at = 0; (at = name.find(text)) != name.npos;)
      name.replace(at, text.size(), "std::string");
    return name + "+" + hexadecimal(distance);
  }

 private:
  struct Function {
    std::uint64_t size;
    std::uint64_t name;  // where it stands in the file
  };

  // Copies, since nothing in the text need lie as the machine wants it.
  template <class Struct>
  std::vector<Struct> structs(std::uint64_t position, std::uint64_t count) const {
    if (position > content_.size() || count > (content_.size() - position) / sizeof(Struct)) return {};
    std::vector<Struct> copies(count);
    if (count > 0) std::memcpy(copies.data(), content_.data() + position, count * sizeof(Struct));
    return copies;
  }

  static std::string hexadecimal(std::uint64_t number) {
    char digits[16];
    return "0x" + std::string(digits, std::to_chars(digits, digits + sizeof digits, number, 16).ptr);
  }

  std::string content_;
  std::map<std::uint64_t, Function> places_;
};

}  // namespace

std::string with_function_names(std::string_view report) {
  std::map<std::string, Functions> modules;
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
      const std::string name = modules.try_emplace(module, module).first->second.name_of(place);
      if (!name.empty()) result += "  " + name;
    }
    result += '\n';
  }
  return result;
}

}  // namespace platform
