// The way to a place, function by function, with what each was called with. All of it comes from a dump and
// the program's debug information, which knows only a part of the values.

#include <dwarf.h>
#include <elfutils/libdwfl.h>

#include <algorithm>
#include <array>
#include <bit>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "platform/stack_dump.h"
#include "platform/system.h"
#include "platform/text.h"

namespace platform {
namespace {

constexpr std::size_t most_frames = 512;
constexpr std::size_t longest_text = 200;
constexpr std::size_t most_members = 4;

struct Free {
  void operator()(void* memory) const { std::free(memory); }
  void operator()(Dwfl* session) const { dwfl_end(session); }
  void operator()(std::FILE* file) const { std::fclose(file); }
};

// A register is empty where the unwinder couldn't work out what it held in that function.
struct Frame {
  Dwarf_Addr place = 0;
  std::array<std::optional<Dwarf_Word>, register_count> registers;
};

std::string hexadecimal(std::uint64_t number) {
  char text[20];
  std::snprintf(text, sizeof text, "0x%llx", static_cast<unsigned long long>(number));
  return text;
}

// The process as the dump has it.
class Process {
 public:
  // Leaves the frames empty when the dump is too short or its modules can't be reported. The stack
  // stays a view into the dump, so the dump must outlive this object.
  explicit Process(std::string_view dump) {
    if (dump.size() < sizeof registers_) return;
    std::memcpy(registers_, dump.data(), sizeof registers_);
    dump.remove_prefix(sizeof registers_);
    // fmemopen takes a writable buffer, hence the copy. Without a closing zero the list is all
    // that is left, and the minimum below makes the stack empty instead of passing the end.
    std::string modules(dump.substr(0, dump.find('\0')));
    stack_ = dump.substr(std::min(modules.size() + 1, dump.size()));
    const std::unique_ptr<std::FILE, Free> list(fmemopen(modules.data(), modules.size(), "r"));
    if (!session_ || !list || dwfl_linux_proc_maps_report(session_.get(), list.get()) != 0) return;
    dwfl_report_end(session_.get(), nullptr, nullptr);
    // The callbacks are given this object's address, so it must stay where it is. Frames taken
    // before a walk fails are kept, so its result isn't needed.
    if (dwfl_attach_state(session_.get(), nullptr, the_thread, &thread_callbacks, this))
      dwfl_getthread_frames(session_.get(), the_thread, take_frame, &frames_);
  }
  Process(const Process&) = delete;
  Process& operator=(const Process&) = delete;

  const std::vector<Frame>& frames() const { return frames_; }
  Dwfl_Module* module_at(Dwarf_Addr place) const { return dwfl_addrmodule(session_.get(), place); }

  // From the stack, or from what stands in the program's file. Fewer bytes than asked where it ends.
  std::string_view read(Dwarf_Addr address, std::size_t size) const {
    // An address below the stack pointer wraps round to a huge depth, so one comparison checks
    // both ends: with the stack at 0x7000, 0x6ff8 gives 2^64 - 8.
    const Dwarf_Addr depth = address - registers_[stack_register];
    if (depth < stack_.size()) return stack_.substr(depth, size);
    Dwfl_Module* const module = module_at(address);
    Dwarf_Addr bias = 0;
    Elf_Scn* const section = module ? dwfl_module_address_section(module, &address, &bias) : nullptr;
    const Elf_Data* const data = section ? elf_getdata(section, nullptr) : nullptr;
    if (!data || !data->d_buf || address >= data->d_size) return {};
    return std::string_view(static_cast<const char*>(data->d_buf), data->d_size).substr(address, size);
  }
  std::optional<Dwarf_Word> read_word(Dwarf_Addr address) const {
    Dwarf_Word word;
    const std::string_view bytes = read(address, sizeof word);
    if (bytes.size() != sizeof word) return std::nullopt;
    std::memcpy(&word, bytes.data(), sizeof word);
    return word;
  }

 private:
  static constexpr pid_t the_thread = 1;

  // What lies outside of the file isn't looked for; that could take the player to the network.
  static int find_nothing(Dwfl_Module*, void**, const char*, Dwarf_Addr, const char*, const char*, GElf_Word,
                          char**) {
    return -1;
  }
  static pid_t next_thread(Dwfl*, void*, void**) { return 0; }
  static bool get_thread(Dwfl*, pid_t, void* process, void** thread) {
    *thread = process;
    return true;
  }
  static bool read_memory(Dwfl*, Dwarf_Addr address, Dwarf_Word* result, void* process) {
    const auto word = static_cast<const Process*>(process)->read_word(address);
    *result = word.value_or(0);
    return word.has_value();
  }
  static bool set_registers(Dwfl_Thread* thread, void* process) {
    return dwfl_thread_state_registers(thread, 0, register_count,
                                       static_cast<const Process*>(process)->registers_);
  }
  static int take_frame(Dwfl_Frame* state, void* pointer) {
    auto& frames = *static_cast<std::vector<Frame>*>(pointer);
    Frame frame;
    bool is_innermost = false;
    if (frames.size() == most_frames || !dwfl_frame_pc(state, &frame.place, &is_innermost))
      return DWARF_CB_ABORT;
    // A call that doesn't return can be the last instruction of its function, and the address
    // after it then belongs to the next function. The innermost frame already stands at its own
    // instruction.
    if (!is_innermost) --frame.place;  // from the instruction after the call to the call
    for (unsigned i = 0; i < register_count; ++i) {
      Dwarf_Word value;
      if (dwfl_frame_reg(state, i, &value) == 0) frame.registers[i] = value;
    }
    frames.push_back(frame);
    return DWARF_CB_OK;
  }
  static constexpr Dwfl_Callbacks callbacks{dwfl_linux_proc_find_elf, find_nothing, nullptr, nullptr};
  static constexpr Dwfl_Thread_Callbacks thread_callbacks{next_thread,   get_thread, read_memory,
                                                          set_registers, nullptr,    nullptr};

  Registers registers_{};
  std::string_view stack_;
  std::unique_ptr<Dwfl, Free> session_{dwfl_begin(&callbacks)};
  std::vector<Frame> frames_;
};

// Where something is kept: in memory, or in a register, whose content then is the number.
struct Value {
  Dwarf_Word number;
  bool is_address;
};

// Integrating follows an inlined or separately declared entry to the one that has the type. Having
// no type is how void looks.
std::optional<Dwarf_Die> type_of(Dwarf_Die die) {
  Dwarf_Attribute attribute;
  Dwarf_Die type;
  if (!dwarf_formref_die(dwarf_attr_integrate(&die, DW_AT_type, &attribute), &type)) return std::nullopt;
  return type;
}

// A type without its pointers and other names.
struct Type {
  // Goes down the chain until something is neither a pointer nor another name. For const char* the
  // pointer gives the mark, const passes without a name, and char gives the name, the tag and the
  // final type.
  explicit Type(const Dwarf_Die& owner) {
    for (auto next = type_of(owner); next; next = type_of(*next)) {
      final = *next;
      tag = dwarf_tag(&final);
      const bool is_reference = tag == DW_TAG_reference_type || tag == DW_TAG_rvalue_reference_type;
      const bool is_pointer = tag == DW_TAG_pointer_type || is_reference;
      const bool is_other_name = tag == DW_TAG_typedef || tag == DW_TAG_const_type ||
                                 tag == DW_TAG_volatile_type || tag == DW_TAG_restrict_type;
      const char* const own_name = is_pointer ? nullptr : dwarf_diename(&final);
      if (is_pointer) ++pointers;
      // Once a typedef has given the name, pointers beneath it are counted for reading but not
      // shown: with typedef int* Handle the text is Handle and pointers is 1.
      if (is_pointer && name.empty()) marks += is_reference ? '&' : '*';
      if (own_name && name.empty()) name = own_name;
      if (!is_pointer && !is_other_name) return;
      tag = DW_TAG_unspecified_type;
    }
  }

  std::string name;
  std::string marks;
  int pointers = 0;
  Dwarf_Die final{};
  int tag = DW_TAG_unspecified_type;
};

class Parameters {
 public:
  // `stack_end` is where the stack stood before the call.
  Parameters(const Process& process, const Frame& frame, std::optional<Dwarf_Word> stack_end, Dwarf_Addr bias)
      : process_(process), frame_(frame), stack_end_(stack_end), bias_(bias) {}

  // A parameter whose place isn't known still gets its type and name. Of the values the first two
  // are shown, so an int* to 5 reads "int* size = 0x7ffc10 (5)", and an int** shows two addresses.
  std::string describe(Dwarf_Die function) const {
    std::string list;
    for_each_child(function, DW_TAG_formal_parameter, [&](Dwarf_Die parameter) {
      const Type type(parameter);
      if (!list.empty()) list += ", ";
      list += (type.name.empty() ? "void" : type.name) + type.marks;
      if (const char* const name = dwarf_diename(&parameter)) list += std::string(" ") + name;
      const std::optional<Value> place = find(parameter);
      const std::vector<std::string> values =
          place ? read(*place, type, type.pointers) : std::vector<std::string>();
      if (!values.empty()) list += " = " + values[0];
      if (values.size() > 1) list += " (" + values[1] + ")";
    });
    return list;
  }

 private:
  template <class Action>
  static void for_each_child(Dwarf_Die parent, int tag, Action action) {
    Dwarf_Die child;
    for (int left = dwarf_child(&parent, &child); left == 0; left = dwarf_siblingof(&child, &child))
      if (dwarf_tag(&child) == tag) action(child);
  }

  // Follows the few ways in which compilers tell where parameters are.
  std::optional<Value> find(Dwarf_Die parameter) const {
    Dwarf_Attribute attribute;
    Dwarf_Op* steps = nullptr;
    std::size_t count = 0;
    // Debug information has addresses as the file does, before loading, so the bias comes off
    // first. A parameter that was optimized away has no location here, or an empty one, and gives
    // nothing.
    if (!dwarf_attr_integrate(&parameter, DW_AT_location, &attribute) ||
        dwarf_getlocation_addr(&attribute, frame_.place - bias_, &steps, &count, 1) != 1 || count == 0)
      return std::nullopt;
    // Holds the one value that the steps build up. There is no stack of values, and a step that
    // isn't handled gives up, since going on would show a wrong number.
    std::optional<Value> value;
    for (const Dwarf_Op& step : std::span(steps, count)) {
      if (step.atom >= DW_OP_reg0 && step.atom < DW_OP_reg0 + register_count) {
        value = from_register(step.atom - DW_OP_reg0, 0, false);
      } else if (step.atom >= DW_OP_breg0 && step.atom < DW_OP_breg0 + register_count) {
        // The register plus the offset is an address. Offsets are unsigned and negative ones wrap,
        // so one addition does for both: 0x7000 with -24 gives 0x6fe8.
        value = from_register(step.atom - DW_OP_breg0, step.number, true);
      } else if (step.atom == DW_OP_fbreg && stack_end_) {
        // Counted from where the stack stood before the call. That isn't known for the outermost
        // frame, where this step then ends the search.
        value = Value{*stack_end_ + step.number, true};
      } else if (step.atom >= DW_OP_lit0 && step.atom <= DW_OP_lit31) {
        // Constants count as addresses until DW_OP_stack_value makes the number the content: lit3
        // alone means the memory at 3, lit3 followed by stack_value means 3 itself.
        value = Value{static_cast<Dwarf_Word>(step.atom - DW_OP_lit0), true};
      } else if (step.atom >= DW_OP_const1u && step.atom <= DW_OP_consts) {
        value = Value{step.number, true};
      } else if (step.atom == DW_OP_addr) {
        value = Value{step.number + bias_, true};
      } else if (step.atom == DW_OP_plus_uconst && value) {
        value->number += step.number;
      } else if (step.atom == DW_OP_stack_value && value) {
        value->is_address = false;
      } else {
        return std::nullopt;
      }
      if (!value) return std::nullopt;
    }
    return value;
  }

  std::optional<Value> from_register(int index, Dwarf_Word offset, bool is_address) const {
    const std::optional<Dwarf_Word>& content = frame_.registers[static_cast<std::size_t>(index)];
    return content ? std::optional(Value{*content + offset, is_address}) : std::nullopt;
  }

  // For a register the view points into the value itself and lasts no longer than it. The low
  // bytes come first on x86-64, so an int is the first four of the eight.
  std::string_view bytes_of(const Value& value, std::size_t size) const {
    if (value.is_address) return process_.read(value.number, size);
    return std::string_view(reinterpret_cast<const char*>(&value.number), sizeof value.number)
        .substr(0, size);
  }

  // Each pointer on the way and what it leads to; nothing that can't be read.
  std::vector<std::string> read(const Value& value, const Type& type, int pointers) const {
    Dwarf_Die final = type.final;
    // Each level reads one pointer and puts it before what the deeper levels found: an int** gives
    // the outer address, the inner one, then the number.
    if (pointers > 0) {
      Dwarf_Word pointer;
      const std::string_view bytes = bytes_of(value, sizeof pointer);
      if (bytes.size() != sizeof pointer) return {};
      std::memcpy(&pointer, bytes.data(), sizeof pointer);
      const bool is_text =
          pointers == 1 && type.tag == DW_TAG_base_type && encoding_of(final) == DW_ATE_signed_char;
      if (is_text && !process_.read(pointer, 1).empty())
        return {quoted(process_.read(pointer, longest_text))};
      std::vector<std::string> values = read({pointer, true}, type, pointers - 1);
      values.insert(values.begin(), hexadecimal(pointer));
      return values;
    }
    // dwarf_bytesize is -1 for a type without a known size. Zero bytes then make the text empty,
    // and no value is shown.
    const std::string_view bytes =
        bytes_of(value, static_cast<std::size_t>(std::max(dwarf_bytesize(&final), 0)));
    const bool is_number = type.tag == DW_TAG_base_type || type.tag == DW_TAG_enumeration_type;
    const std::string text = is_number ? number_in(bytes, final) : object_in(bytes, final);
    return text.empty() ? std::vector<std::string>() : std::vector{text};
  }

  static std::string quoted(std::string_view text) {
    return '"' + std::string(text.substr(0, text.find('\0'))) + '"';
  }

  static Dwarf_Word encoding_of(Dwarf_Die type) {
    Dwarf_Attribute attribute;
    // Stays for a type that has no encoding, as an enumeration may, which then prints as a signed
    // number.
    Dwarf_Word encoding = DW_ATE_signed;
    dwarf_formudata(dwarf_attr_integrate(&type, DW_AT_encoding, &attribute), &encoding);
    return encoding;
  }

  // Empty when the bytes aren't all there.
  static std::string number_in(std::string_view bytes, Dwarf_Die type) {
    const std::size_t size = bytes.size();
    std::int64_t number = 0;
    // The size must match the type's and fit into eight bytes, so a value cut off by the end of
    // the stack, or a long double of 16 bytes, gives nothing.
    if (size == 0 || size > sizeof number || static_cast<int>(size) != dwarf_bytesize(&type)) return "";
    std::memcpy(&number, bytes.data(), size);
    const int unused = 64 - 8 * static_cast<int>(size);
    switch (encoding_of(type)) {
      case DW_ATE_boolean:
        return number != 0 ? "true" : "false";
      case DW_ATE_signed_char:
        return std::string("'") + bytes[0] + "'";
      case DW_ATE_float:
        return size == 4 ? number_text(std::bit_cast<float>(static_cast<std::int32_t>(number)))
                         : number_text(std::bit_cast<double>(number));
      case DW_ATE_signed:
        // Shifting up and back spreads the sign: the four bytes fe ff ff ff stand in number as
        // 4294967294, and 32 bits left and right make it -2.
        return std::to_string(number << unused >> unused);
      default:
        return std::to_string(static_cast<std::uint64_t>(number));
    }
  }

  // A text, or a few numbers such as those of a point; empty for anything else.
  std::string object_in(std::string_view bytes, Dwarf_Die type) const {
    const char* const name = dwarf_diename(&type);
    // libstdc++ begins a string with its pointer and length. Up to 15 characters lie within the
    // object and are found when it is on the stack; longer ones usually lie on the heap, which the
    // dump doesn't have.
    if (name && std::string_view(name).starts_with("basic_string<char,")) {
      std::array<Dwarf_Word, 2> text;  // where it is and its length
      if (bytes.size() < sizeof text) return "";
      std::memcpy(text.data(), bytes.data(), sizeof text);
      const std::string_view found = process_.read(text[0], std::min<Dwarf_Word>(text[1], longest_text));
      return found.empty() && text[1] > 0 ? "" : quoted(found);
    }
    std::vector<std::string> members;
    for_each_child(type, DW_TAG_member, [&](Dwarf_Die member) {
      Dwarf_Attribute attribute;
      Dwarf_Word offset = 0;
      dwarf_formudata(dwarf_attr(&member, DW_AT_data_member_location, &attribute), &offset);
      Type own(member);
      // The offset is checked before substr, which throws when it starts beyond the end. A member
      // that isn't a plain number becomes an empty text and so rules out the whole object below.
      const bool is_number = own.pointers == 0 && own.tag == DW_TAG_base_type && offset < bytes.size();
      members.push_back(
          is_number ? number_in(bytes.substr(offset, static_cast<std::size_t>(dwarf_bytesize(&own.final))),
                                own.final)
                    : "");
    });
    // All or nothing: two floats of 1.5 and -2 become {1.5, -2}, while a fifth member, or one that
    // can't be read, leaves no text.
    if (members.empty() || members.size() > most_members || std::ranges::count(members, "") > 0) return "";
    std::string text;
    for (const std::string& member : members) text += (text.empty() ? "{" : ", ") + member;
    return text + "}";
  }

  const Process& process_;
  const Frame& frame_;
  std::optional<Dwarf_Word> stack_end_;
  Dwarf_Addr bias_;
};

// "a::b(int) const" -> "a::b".
std::string without_parameters(std::string name) {
  // Walks back from the last ")" to the "(" that matches it, so "operator()(int)" keeps its own
  // pair and becomes "operator()". Without a ")" begin is npos and the name stays whole; so it
  // does when nothing matches, as begin wraps past zero.
  std::size_t begin = name.rfind(')');
  for (int depth = 0; begin < name.size(); --begin) {
    depth += (name[begin] == ')') - (name[begin] == '(');
    if (depth == 0) break;
  }
  if (begin < name.size() && begin > 0) name.resize(begin);
  return name;
}

std::string name_of(Dwarf_Die function) {
  Dwarf_Attribute attribute;
  // The linkage name tells the namespaces and classes too; the plain name is the last part alone
  // and serves functions that have no other.
  const char* const full = dwarf_formstring(dwarf_attr_integrate(&function, DW_AT_linkage_name, &attribute));
  if (full) return without_parameters(readable_type_name(full));
  const char* const name = dwarf_diename(&function);
  return name ? name : "";
}

}  // namespace

std::string describe_stack(std::string_view dump) {
  const Process process(dump);
  const std::vector<Frame>& frames = process.frames();
  std::string lines;
  for (std::size_t i = 0; i < frames.size(); ++i) {
    const Frame& frame = frames[i];
    Dwfl_Module* const module = process.module_at(frame.place);
    Dwarf_Addr bias = 0;
    Dwarf_Die* const unit = module ? dwfl_module_addrdie(module, frame.place, &bias) : nullptr;
    Dwarf_Die* found = nullptr;
    const int count = unit ? dwarf_getscopes(unit, frame.place - bias, &found) : 0;
    const std::unique_ptr<Dwarf_Die[], Free> scopes(found);
    const Parameters parameters(
        process, frame, i + 1 < frames.size() ? frames[i + 1].registers[stack_register] : std::nullopt, bias);
    const char* const symbol = module ? dwfl_module_addrname(module, frame.place) : nullptr;
    const std::string name =
        symbol ? without_parameters(readable_type_name(symbol)) : hexadecimal(frame.place);
    int scope = 0;
    // Functions inlined at this place lie deeper than the one that holds them, so their lines come
    // first: g inlined into f gives a line for g, then one for f. Other blocks are passed over.
    for (; scope < count && dwarf_tag(&scopes[scope]) != DW_TAG_subprogram; ++scope) {
      if (dwarf_tag(&scopes[scope]) == DW_TAG_inlined_subroutine)
        lines += name_of(scopes[scope]) + "(" + parameters.describe(scopes[scope]) + ");\n";
    }
    // Without debug information no function scope is found, and the parentheses stay empty.
    lines += name + "(" + (scope < count ? parameters.describe(scopes[scope]) : "") + ");\n";
  }
  return lines;
}

}  // namespace platform
