#pragma once

#include "framework/font.h"

namespace Plim {

// What widgets write with until they are given a font. All of one size share it.
FontPtr DefaultFont(int points);

}  // namespace Plim
