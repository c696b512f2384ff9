#pragma once

namespace Plim {

// Hears what happens to buttons, which it knows by their ids.
class ButtonListener {
 public:
  virtual ~ButtonListener() = default;

  virtual void OnButtonDown([[maybe_unused]] int id, [[maybe_unused]] int clicks) {}
  // Pressed and released over it.
  virtual void OnButtonClick([[maybe_unused]] int id) {}
  // In every update while it is held.
  virtual void OnButtonHeldTick([[maybe_unused]] int id) {}
  virtual void OnButtonEnter([[maybe_unused]] int id) {}
  virtual void OnButtonLeave([[maybe_unused]] int id) {}
  virtual void OnButtonMove([[maybe_unused]] int id, [[maybe_unused]] int x, [[maybe_unused]] int y) {}
};

}  // namespace Plim
