/*
 * Runs a screen's widgets: its controls, the shade beneath them and, during a push effect, a cover
 * on which the effect draws. Attaching adds them to the window, and enabling and disabling show or
 * hide the shade. A push effect hides shade and controls when it starts; on_calculate steps it
 * until it is done, then brings them back and calls on_push_effect_finished.
 */
#include "vantel/screens/basic_screen.h"

#include <utility>

#include "framework/app/machine.h"
#include "framework/widgets/widget_manager.h"
#include "lib/profiler.h"
#include "vantel/skin/skin.h"

namespace zarno::vantel {

namespace {

// Covers the window.
class WindowCover : public Control {
 public:
  explicit WindowCover(const Plim::WidgetManager& window) {
    set_dimensions({window.Width(), window.Height()});
  }
};

}  // namespace

// The dark between a modal screen and those beneath.
class BasicScreen::Shade final : public WindowCover {
 public:
  explicit Shade(const Plim::WidgetManager& window) : WindowCover(window) { set_visible(false); }

  void set_alpha(float alpha) {
    // Rounds to the nearest step: 0.5 gives 127.5 + 0.5 = 128.
    alpha_ = static_cast<int>(alpha * 255 + 0.5f);
    update_widget();
  }

 protected:
  void draw(Plim::Graphics& graphics) override {
    graphics.UseColor({0, 0, 0, alpha_});
    graphics.FillBox({0, 0, dimensions().width, dimensions().height});
  }

 private:
  int alpha_ = 0;
};

// Lets the effect draw over the whole window and notes that it did, which on_calculate waits for.
// It only refers to the effect, which must outlive it.
class BasicScreen::EffectControl final : public WindowCover {
 public:
  EffectControl(const Plim::WidgetManager& window, PushScreenEffect& effect)
      : WindowCover(window), effect_(effect) {}

  bool seen = false;

 protected:
  void draw(Plim::Graphics& graphics) override {
    effect_.on_draw(graphics);
    seen = true;
  }

 private:
  PushScreenEffect& effect_;
};

BasicScreen::BasicScreen(ScreenSystem& screens, const std::string& skin_path)
    : screens_(screens), control_(*this, skin_path), shade_(std::make_unique<Shade>(screens.widgets())) {
  if (!skin_path.empty()) fade_value_ = skin().number_or(skin_path, "fade", fade_value_);
  set_shade_alpha(fade_value_);
}

BasicScreen::~BasicScreen() = default;

void BasicScreen::set_enabled(bool enabled) {
  // Setting the same state again does nothing, so the hooks run once for each change.
  if (enabled == enabled_) return;
  enabled_ = enabled;
  enabled ? on_enabled() : on_disabled();
}

void BasicScreen::set_active(bool active) {
  if (active == active_) return;
  active_ = active;
  active ? on_activated() : on_deactivated();
}

void BasicScreen::set_controls_visible(bool visible) {
  if (modal()) shade_->set_visible(visible);
  control_.set_visible(visible);
}

void BasicScreen::set_shade_alpha(float alpha) {
  shade_->set_alpha(alpha);
}

void BasicScreen::on_enabled() {
  // During a push effect the shade stays hidden; end_push_effect shows it later.
  if (modal() && !push_effect_runs()) shade_->set_visible(true);
  control_.set_enabled(true);
}

void BasicScreen::on_disabled() {
  // This has to come first: ending the effect makes the shade visible again, and the next line
  // hides it. on_push_effect_finished isn't called on this way out.
  if (push_effect_runs()) end_push_effect();
  shade_->set_visible(false);
  control_.set_enabled(false);
}

void BasicScreen::on_activated() {
  screens_.set_cursor_mode(Plim::CursorNumber::arrow);
}

void BasicScreen::on_calculate(float dt) {
  if (!push_effect_runs()) return control_.update_widget();
  // Reading the mark clears it, so the effect must be drawn again before its next step. An empty
  // answer means that it wasn't drawn.
  const auto ask_whether_seen = [&] { return std::exchange(effect_control_->seen, false) ? "seen" : ""; };
  // The effect's time moves on only after it was drawn, so a step without a drawing takes nothing
  // from it. Once update returns false it is over.
  if (!Plim::AskMachine(ask_whether_seen).empty() && !push_effect_->update(dt)) {
    // Ended before the hook is called, so that the hook finds the controls visible.
    end_push_effect();
    on_push_effect_finished();
  } else {
    effect_control_->update_widget();
  }
}

void BasicScreen::attach_widget() {
  // A modal screen shows what is beneath, any other only where it doesn't reach.
  control_.widget().opaque = !modal();
  Plim::WidgetManager& window = screens_.widgets();
  // The shade goes in before the controls, so that it lies beneath them.
  window.AddChild(shade_->widget().shared_from_this());
  window.AddChild(control_.widget().shared_from_this());
  window.PushModalLayer(shade_->widget());
}

void BasicScreen::detach_widget() {
  control_.detach();
  shade_->detach();
}

void BasicScreen::start_push_effect() {
  if (!push_effect_) return;
  effect_control_ = std::make_unique<EffectControl>(screens_.widgets(), *push_effect_);
  screens_.widgets().AddChild(effect_control_->widget().shared_from_this());
  set_controls_visible(false);
  push_effect_->start();
}

void BasicScreen::end_push_effect() {
  // Only the cover goes; push_effect_ is kept, so the effect can be started again.
  effect_control_.reset();
  set_controls_visible(true);
}

std::unique_ptr<Plim::MemoryImage> BasicScreen::create_screen_image() {
  const ProfileTimeMeasure section("create_screen_image");
  auto image = std::make_unique<Plim::MemoryImage>(dimensions().width, dimensions().height);
  Plim::Graphics graphics(*image);
  // Moves the control's upper left corner to that of the image: a control at (100, 50) is drawn
  // 100 further left and 50 further up.
  graphics.Offset(-control_.position().x, -control_.position().y);
  const bool visible = control_.visible();
  // The controls may be hidden, as they are during a push effect, so they are shown just for the
  // painting and then put back as they were. The shade isn't part of their tree and stays out of
  // the image.
  control_.set_visible(true);
  Plim::WidgetManager::PaintTree(control_.widget(), graphics);
  control_.set_visible(visible);
  return image;
}

}  // namespace zarno::vantel
