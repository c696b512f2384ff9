#pragma once

#include <exception>
#include <memory>
#include <optional>
#include <string_view>

#include "lib/config/config_attribute.h"

namespace zarno::vantel {
namespace xml {
class Document;
}

// An XML file as a flat list of values. A value's key is the way to its element below the top one, "/@" and
// the attribute's name: "app/@ProdName"; the top element's own attributes stand under its name. Elements
// whose name ends in "." are numbered from 1: "item." gives "item.1", "item.2". Of equal keys the last one
// counts.
class XmlReader {
 public:
  XmlReader();
  ~XmlReader();
  XmlReader(XmlReader&& other) noexcept;
  XmlReader& operator=(XmlReader&& other) noexcept;

  // False, and nothing is kept, when the file can't be opened or has an error, which is logged.
  bool load(std::string_view file_name);

  // The same file as a tree, which lives as long as the reader.
  const xml::Document& document() const;

  bool exists(std::string_view key) const { return find(key).has_value(); }
  // The text lives as long as the reader.
  std::string_view text(std::string_view key, std::string_view fallback = {}) const {
    return find(key).value_or(fallback);
  }

  // The value of a key as bool, int, unsigned int or float; throws when its text is none, and the log says
  // where it stands.
  template <class Value>
  Value get(std::string_view key, Value fallback) const {
    const std::optional<std::string_view> text = find(key);
    if (!text) return fallback;
    try {
      return static_cast<Value>(ConfigAttribute(*text));
    } catch (const std::exception&) {
      report_wrong(key, *text);
      throw;
    }
  }

 private:
  std::optional<std::string_view> find(std::string_view key) const;
  void report_wrong(std::string_view key, std::string_view text) const;

  struct Content;
  std::unique_ptr<Content> content_;
};

}  // namespace zarno::vantel
