#pragma once

#include <string>

#include "framework/shared_images.h"

namespace zarno::game::logic {

// Where the pictures of objects come from: the game takes them from its skin, a program without one from
// their files. It is asked from several threads.
class ImageSource {
 public:
  virtual ~ImageSource() = default;

  // None when there is no such picture. The path may lack the extension. A picture that isn't cached belongs
  // to the caller alone.
  virtual Plim::SharedImageRef image_ptr(const std::string& path, bool no_cache) = 0;
  // The player sees pixels from this alpha on.
  virtual float visible_pixel_alpha() = 0;
};

// The files themselves, for programs without a skin.
class ImageFiles : public ImageSource {
 public:
  Plim::SharedImageRef image_ptr(const std::string& path, bool no_cache) override;
  float visible_pixel_alpha() override { return 1; }

 private:
  Plim::SharedImages images_;
};

}  // namespace zarno::game::logic
