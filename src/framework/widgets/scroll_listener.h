#pragma once

namespace Plim {

// Hears where a scroll bar stands.
class ScrollListener {
 public:
  virtual ~ScrollListener() = default;

  virtual void OnScrolled(int id, double value) = 0;
};

}  // namespace Plim
