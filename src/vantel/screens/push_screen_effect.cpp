/*
 * Darkens a whole drawing target with black, its alpha the screen's fade value times the share:
 * 0.5 and 0.5 give 64.
 */
#include "vantel/screens/push_screen_effect.h"

#include "vantel/screens/basic_screen.h"

namespace zarno::vantel {

void PushScreenEffect::darken(const Plim::Graphics& graphics, float share) const {
  Plim::Graphics pen = graphics;
  pen.UseColor({0, 0, 0, static_cast<int>(screen_.fade_value() * share * 255 + 0.5f)});
  pen.FillBox(pen.Destination().Bounds());
}

}  // namespace zarno::vantel
