#pragma once

#include <cstddef>
#include <string>

#include "framework/dd_image.h"
#include "framework/memory_image.h"

namespace Plim {

// Under the next free number in the folder.
bool SaveScreenshot(const MemoryImage& screen, const std::string& folder);

// A web page with every picture that the program holds, the largest first, and what the screen's device has
// of them.
void DumpPictures(const std::string& folder, const DDImage& screen);

struct PictureUsage {
  int count = 0;
  std::size_t bytes = 0;
};
PictureUsage MeasurePictures();

// 1234567 -> "1,234,567"
std::string FormatWithCommas(std::size_t number);

}  // namespace Plim
