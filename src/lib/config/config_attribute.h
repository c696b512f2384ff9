#pragma once

#include <string>
#include <string_view>

namespace zarno::vantel {

// The text of one setting and the values it stands for. Reading throws "Cannot convert value to ..." unless
// the whole text is such a value; flags are "true", "1", "false" and "0".
class ConfigAttribute {
 public:
  explicit ConfigAttribute(std::string_view text) : text_(text) {}
  explicit ConfigAttribute(const char* text) : text_(text) {}
  explicit ConfigAttribute(bool value);
  explicit ConfigAttribute(int value);
  explicit ConfigAttribute(unsigned int value);
  explicit ConfigAttribute(float value);

  const std::string& text() const { return text_; }
  explicit operator bool() const;
  explicit operator int() const;
  explicit operator unsigned int() const;
  explicit operator float() const;

 private:
  std::string text_;
};

}  // namespace zarno::vantel
