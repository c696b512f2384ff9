#pragma once

// Letters from the faces installed on this machine.

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace platform {

struct FaceStyle {
  bool bold = false;
  bool italic = false;
};

struct Glyph {
  int left = 0;  // from the pen to the coverage's left edge
  int top = 0;   // from the base line up to the coverage's first row
  int width = 0;
  int height = 0;
  std::vector<std::uint8_t> coverage;  // width x height, 0 to 255
};

// One face at one size. Safe to use from several threads.
class FontFace {
 public:
  // The named face, or the nearest installed one with Latin and Cyrillic letters. None only when the machine
  // has no font at all. `pixels` is the height of the em.
  static std::shared_ptr<FontFace> open(const std::string& name, int pixels, FaceStyle style);
  virtual ~FontFace() = default;

  virtual int ascent() const = 0;   // pixels above the base line
  virtual int descent() const = 0;  // pixels below it
  virtual int line_advance() const = 0;
  virtual bool has(char32_t character) const = 0;
  virtual int advance(char32_t character) const = 0;
  virtual int kerning(char32_t left, char32_t right) const = 0;
  virtual const Glyph& glyph(char32_t character) = 0;
  virtual std::string family() const = 0;  // of the face really used
};

}  // namespace platform
