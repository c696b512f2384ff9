#pragma once

// Picture files: PNG, JPEG, GIF, TGA and JPEG 2000. Safe to use from several threads.

#include <memory>
#include <string>

#include "framework/memory_image.h"

namespace ImageLib {

// None when there is no such file or it is damaged; the latter is logged. Without an extension
// ".tga", ".jpg", ".gif", ".png", ".j2k" and ".jp2" are tried in this order. Files in archives are found too.
std::unique_ptr<Plim::MemoryImage> LoadPicture(const std::string& name);

bool SavePng(const std::string& path, const Plim::Image& image);
// Without alpha.
bool SaveJpeg(const std::string& path, const Plim::Image& image);

}  // namespace ImageLib
