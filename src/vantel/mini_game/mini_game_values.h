#pragma once

#include <string>
#include <string_view>

#include "lib/math/geometry.h"
#include "lib/math/pair_text.h"
#include "lib/xml/xml_reader.h"

namespace zarno::vantel {

// What a file says about one mini game: the values of an element and of all inside it. Keys begin at the
// element: "/board/@pos".
class MiniGameValues {
 public:
  // The file must live longer.
  MiniGameValues(const XmlReader& file, std::string element) : file_(file), element_(std::move(element)) {}

  // Another element of the same file.
  MiniGameValues element(std::string path) const { return {file_, std::move(path)}; }
  MiniGameValues inside(std::string_view path) const { return {file_, element_ + std::string(path)}; }

  bool exists(std::string_view key) const { return file_.exists(full(key)); }
  // Empty or 0 when it is missing.
  std::string text(std::string_view key) const { return std::string(file_.text(full(key))); }
  template <class Value>
  Value get(std::string_view key) const {
    return file_.get<Value>(full(key), {});
  }
  // Two numbers: "100;20".
  template <class Pair>
  Pair pair(std::string_view key) const {
    return pair_from_text<Pair>(file_.text(full(key)));
  }

 private:
  std::string full(std::string_view key) const { return element_ + std::string(key); }

  const XmlReader& file_;
  std::string element_;
};

// Refuses a game that can't be played. Whoever reads the file adds its name and the game's.
void demand(bool fulfilled, const std::string& problem);

}  // namespace zarno::vantel
