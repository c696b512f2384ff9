#pragma once

#include <filesystem>

#include "platform/files.h"
#include "temporary_folder.h"

// A folder of its own that the test stands in, with the tones beside the tests as its sounds.
class SoundFolder {
 public:
  SoundFolder() {
    std::filesystem::copy("tests/sounds", folder_ / "sounds");
    platform::set_current_folder(folder_.path());
  }
  ~SoundFolder() { std::filesystem::current_path(before_); }
  SoundFolder(const SoundFolder&) = delete;
  SoundFolder& operator=(const SoundFolder&) = delete;

 private:
  std::filesystem::path before_ = std::filesystem::current_path();
  TemporaryFolder folder_;
};
