#pragma once

#include <string>
#include <vector>

#include "framework/graphics.h"
#include "lib/math/geometry.h"
#include "vantel/spots/animation_spot.h"

namespace zarno::game::gui {

// Shows how far the loading is: pictures that come, move and go by a timetable in the skin, and a text with
// the percentage. It stays for a least time, and the percentage never runs ahead of that.
class LorvaneLoading {
 public:
  // Its time begins now.
  explicit LorvaneLoading(const std::string& skin_root);

  // In seconds, in place of the skin's.
  void set_min_time(float seconds) { loading_time_min_ = seconds; }
  bool min_time_elapsed() const { return elapsed() >= loading_time_min_; }
  // Of the work, 0 to 1.
  void set_progress(float progress) { progress_ = progress; }
  void update(float dt);
  void draw(const Plim::Graphics& graphics) const;

 private:
  enum class AppearType { none, by_alpha, left_to_right };

  // A picture with its times in seconds: it appears, plays and fades out.
  struct Layer {
    vantel::AnimationSpot spot;
    int level;
    AppearType appear_type;
    float start_time;
    float appear_time;
    float play_time;
    float alpha_dec_time;
    bool looped;
    bool hide_at_end;
    bool started = false;
  };

  static AppearType read_appear_type(const std::string& node);
  void add_layer(const std::string& number);
  float elapsed() const;
  // How much of the time from `start` to the least one has passed.
  float time_fraction(float start) const;
  void draw_layer(const Plim::Graphics& graphics, const Layer& layer) const;
  // Up to where the layer and the text are uncovered while it appears from the left.
  int uncovered_end(const Layer& layer) const;
  void draw_text(const Plim::Graphics& graphics) const;

  std::string skin_root_;
  std::uint32_t start_;
  float loading_time_min_;
  float progress_ = 0;
  std::vector<Layer> layers_;  // the upper ones last
};

}  // namespace zarno::game::gui
