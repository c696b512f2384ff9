#pragma once

#include <string>

namespace Plim {

// Decides what may be typed into edit widgets, which it knows by their ids.
class EditListener {
 public:
  virtual ~EditListener() = default;

  virtual void OnEditEnter([[maybe_unused]] int id, [[maybe_unused]] const std::u16string& text) {}
  // Asked for every key but the letters.
  virtual bool AllowEditKey([[maybe_unused]] int id, [[maybe_unused]] int key) { return true; }
  virtual bool AllowEditChar([[maybe_unused]] int id, [[maybe_unused]] char16_t unit) { return true; }
  // The text is there already; when it isn't accepted, the one before returns.
  virtual bool AcceptEditText([[maybe_unused]] int id, [[maybe_unused]] const std::u16string& text) {
    return true;
  }
};

}  // namespace Plim
