/*
 * Shares one font for each size through weak pointers, so a font goes when its last user lets go.
 */
#include "framework/widgets/default_font.h"

#include <map>
#include <memory>

#include "framework/sys_font.h"

namespace Plim {

FontPtr DefaultFont(int points) {
  static std::map<int, std::weak_ptr<const Font>> fonts;
  FontPtr font = fonts[points].lock();
  if (!font) {
    font = std::make_shared<SysFont>("Arial Unicode MS", points);
    fonts[points] = font;
  }
  return font;
}

}  // namespace Plim
