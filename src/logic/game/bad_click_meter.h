#pragma once

namespace zarno {
namespace io {
class IStream;
class OStream;
}  // namespace io

namespace game::logic {

// Counts bad clicks and forgets them with time. Too many at once are a foul.
class BadClickMeter {
 public:
  // Whether the click makes a foul. Unless the count then starts anew, the next bad click is another foul.
  bool add(bool reset_on_foul);
  void fall(float dt);

  float value() const { return value_; }

  void save(io::OStream& out) const;
  void load(io::IStream& in);

 private:
  float value_ = 0;
};

}  // namespace game::logic
}  // namespace zarno
