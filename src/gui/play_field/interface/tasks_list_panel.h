#pragma once

#include <list>
#include <memory>
#include <string>

#include "framework/font.h"
#include "gui/play_field/interface/element_disappearance.h"
#include "vantel/spots/text_spot.h"

namespace zarno::game::logic {
class TasksList;
}

namespace zarno::game::gui {

class GameDesktop;

// The list of what is still to be found: a line or a picture for each task on show. One that is done
// vanishes, those below it glide up, and only when all stand still does the next one come.
class TasksListPanel {
 public:
  explicit TasksListPanel(GameDesktop& desktop);

  void update(float dt);
  void draw(const Plim::Graphics& graphics) const;
  // The level has begun anew.
  void clear();

  // Without the title.
  math::Rect2<int> rect() const { return rect_; }
  int elements_count() const { return static_cast<int>(elements_.size()); }
  int element_alpha(int index) const;
  TaskPicture picture(const logic::TasksListImages::Image& task) const;

  // For developers: a click on an element takes what it asks for.
  void on_click(math::Point2<int> point) const;

 private:
  struct Element {
    int task = 0;
    std::u16string text;  // empty for a picture
    TaskPicture picture;
    math::Dimensions2<int> box;  // in the list
    // Of what is drawn, about the middle of the box; letters may reach out of it.
    math::Dimensions2<int> canvas;
    float top = 0;    // on the screen
    float speed = 0;  // upwards
    float alpha = 0;
    bool leaving = false;
    std::unique_ptr<ElementDisappearance> disappearance;
  };
  struct Lettering {
    Plim::FontPtr font;
    Plim::Color color;
  };

  logic::TasksList& tasks() const;
  bool is_done(const Element& element) const;
  bool is_stable() const;
  bool has_element(int task) const;

  void reset_rect();
  void update_title();
  void add_missing_elements();
  bool add_element(int task);
  void fill(Element& element) const;
  // False when it has gone.
  bool update_element(Element& element, float target, float dt);
  void glide(Element& element, float target, float dt) const;

  vantel::TextSpot lettered(const std::u16string& text, const Lettering& lettering) const;
  // Where something of this size lies in the middle of the element's box.
  math::Point2<float> place(const Element& element, math::Dimensions2<int> size) const;
  void draw_element(const Plim::Graphics& graphics, const Element& element) const;

  GameDesktop& desktop_;
  math::Rect2<int> rect_;
  Lettering title_lettering_;
  Lettering lettering_;
  logic::ContourStyle contour_;
  int interval_;
  int image_height_;
  float appear_speed_;
  float acceleration_;
  float max_speed_;
  float deceleration_;

  std::string title_key_;
  vantel::TextSpot title_;  // empty when the list has no title, or not yet
  std::list<Element> elements_;
  bool overflow_reported_ = false;
};

}  // namespace zarno::game::gui
