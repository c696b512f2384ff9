/*
 * Loads pictures by name with the decoder that fits the extension, and saves them through the PNG
 * and JPEG encoders. The table of kinds serves both to look up a given extension and to try them
 * in turn when there is none. The decoders and encoders throw a std::runtime_error; Load and Save
 * turn it into a log line and an empty result or false, so callers only check what they get.
 */
#include "framework/image_lib.h"

#include <algorithm>
#include <array>
#include <stdexcept>

#include "framework/image_files/decoders.h"
#include "framework/image_files/encoders.h"
#include "lib/log.h"
#include "lib/pak.h"
#include "platform/files.h"

namespace ImageLib {

namespace {

struct Kind {
  std::string_view extension;
  Decoded (*decode)(std::string_view file);
};

// In the order in which they are tried for a name without an extension.
constexpr std::array kinds = {Kind{".tga", DecodeTga},  Kind{".jpg", DecodeJpeg}, Kind{".gif", DecodeGif},
                              Kind{".png", DecodePng},  Kind{".j2k", DecodeJ2k},  Kind{".jp2", DecodeJ2k},
                              Kind{".jpeg", DecodeJpeg}};

std::string Extension(const std::string& name) {
  // Searching for separators too keeps a dot in a folder's name from counting: "pics.v2/title" has
  // no extension.
  const std::size_t dot = name.find_last_of("./\\");
  if (dot == name.npos || name[dot] != '.') return {};
  std::string extension = name.substr(dot);
  // Lower case serves the comparison only; the file is opened under the name as given.
  for (char& letter : extension) {
    if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
  }
  return extension;
}

// None without a log line when there is no such file.
std::unique_ptr<Plim::MemoryImage> Load(const std::string& name, const Kind& kind) {
  const std::optional<std::string> file = Plim::ReadPakFile(name);
  if (!file) return nullptr;
  try {
    Decoded decoded = kind.decode(*file);
    auto picture =
        std::make_unique<Plim::MemoryImage>(std::move(decoded.pixels), decoded.width, decoded.height);
    picture->SetFilePath(name);
    return picture;
  } catch (const std::runtime_error& error) {
    zarno::log_error("Picture '" + name + "' can't be read: " + error.what());
    return nullptr;
  }
}

bool Save(const std::string& path, const Plim::Image& image,
          std::string (*encode)(const std::uint32_t* pixels, int width, int height)) {
  try {
    // Encoding is finished before replace_file is called, so a picture that can't be encoded
    // leaves the old file alone.
    return platform::replace_file(path, encode(image.PixelBits(), image.PixelWidth(), image.PixelHeight()));
  } catch (const std::runtime_error& error) {
    zarno::log_error("Picture '" + path + "' can't be written: " + error.what());
    return false;
  }
}

}  // namespace

std::unique_ptr<Plim::MemoryImage> LoadPicture(const std::string& name) {
  const std::string extension = Extension(name);
  for (const Kind& kind : kinds) {
    // A known extension gets a single attempt. An unknown one, as in "title.v2", matches no kind,
    // and nothing is loaded.
    if (extension == kind.extension) return Load(name, kind);
    if (!extension.empty()) continue;
    // A damaged file doesn't end the search: if "title.tga" can't be decoded, "title.jpg" is tried
    // next.
    if (auto picture = Load(name + std::string(kind.extension), kind)) return picture;
  }
  return nullptr;
}

bool SavePng(const std::string& path, const Plim::Image& image) {
  return Save(path, image, EncodePng);
}

bool SaveJpeg(const std::string& path, const Plim::Image& image) {
  return Save(path, image, EncodeJpeg);
}

}  // namespace ImageLib
