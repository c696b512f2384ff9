/*
 * Looks texts up in one shared set under a lock; a set's elements don't move, so pointers to them
 * stay good.
 */
#include "lib/interned_string.h"

#include <mutex>
#include <set>

namespace zarno {

constinit const std::string InternedString::empty_text;

InternedString::InternedString(std::string_view text) {
  // The empty text must keep the default pointer, since equality compares pointers only.
  if (text.empty()) return;
  static std::mutex mutex;
  static std::set<std::string, std::less<>> texts;
  const std::lock_guard lock(mutex);
  auto found = texts.find(text);
  if (found == texts.end()) found = texts.emplace(text).first;
  text_ = &*found;
}

}  // namespace zarno
