#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <type_traits>

#include "framework/developer/source_reader.h"

namespace Plim {

// Where a constant stands in the source.
struct ModSite {
  const char* file;
  int line;
};

// The value that has been written there since the program was built; none while there is no other.
using ModRecord = std::optional<SourceValue>;

// The constants of one line are told apart by their order.
ModRecord& RegisterModValue(const ModSite& site, int order);

template <int order, auto locate>
class ModValue {
 public:
  template <class Value>
  static Value Get(Value built_in) {
    if (!record_) return built_in;
    if constexpr (std::is_floating_point_v<Value>) {
      return static_cast<Value>(record_->number);
    } else if constexpr (std::is_arithmetic_v<Value>) {
      return static_cast<Value>(record_->integer);
    } else {
      return record_->text.c_str();
    }
  }

 private:
  static inline ModRecord& record_ = RegisterModValue(locate(), order);
};

// Reads the sources again. Returns what the developer should know, as a title and a text; nothing when all
// went well.
struct ModTrouble {
  std::string title;
  std::string text;
};
std::optional<ModTrouble> ReparseModValues();

// Names that may be written in place of a number; the program fills it.
std::map<std::string, int, std::less<>>& ModValueConstants();

}  // namespace Plim

// A constant to be tuned while the program runs: `speed = M(0.25)`. Edit it in the source, then press Alt+R
// in the game with the developer's keys on. Not for headers. M1 to M9 do the same, for constants that are to
// be told apart.
#define M(value) ::Plim::ModValue<__COUNTER__, [] { return ::Plim::ModSite{__FILE__, __LINE__}; }>::Get(value)
#define M1(value) M(value)
#define M2(value) M(value)
#define M3(value) M(value)
#define M4(value) M(value)
#define M5(value) M(value)
#define M6(value) M(value)
#define M7(value) M(value)
#define M8(value) M(value)
#define M9(value) M(value)
