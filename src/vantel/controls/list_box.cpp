/*
 * Joins the framework's list widget and a scroll bar with the skin's pictures into one control.
 * The list widget holds the lines and the selection, and the box forwards to it. A click comes
 * back through the listener and selects its line by the same select_line that the program calls. A
 * double click is noticed in on_event, which then calls the selection callback.
 */
#include "vantel/controls/list_box.h"

#include <array>
#include <utility>

#include "framework/widgets/list_widget.h"
#include "vantel/controls/widget_colors.h"
#include "vantel/skin/skin.h"

namespace zarno::vantel {
namespace {

using Plim::ListWidget;

constexpr std::array list_colors{
    WidgetColor{ListWidget::background, "/background", invisible},
    WidgetColor{ListWidget::outline, "/outline", invisible},
    WidgetColor{ListWidget::line_text, "/font", {}},
    WidgetColor{ListWidget::hilited_text, "/hilited-text", {60, 90, 160}},
    WidgetColor{ListWidget::selection, "/selection", {60, 90, 160}},
    WidgetColor{ListWidget::selected_text, "/selected-text", {255, 255, 255}},
};

// A scroll bar that looks as the skin has it, and plain where it has nothing.
class SkinnedScrollbar final : public Plim::ScrollbarWidget {
 public:
  SkinnedScrollbar(Plim::ScrollListener& listener, const std::string& path)
      : ScrollbarWidget(0, listener),
        track_(skin().node_image(path + "/track")),
        thumb_(skin().node_image(path + "/thumb")) {
    SetInvisibleWhenUnneeded(true);
    for (const auto& [button, part] : {std::pair{&UpButton(), "/up"}, {&DownButton(), "/down"}}) {
      // An arrow button without a picture keeps the framework's look.
      if (auto image = skin().node_image(path + part)) button->SetFaces({.normal = {std::move(image)}});
    }
  }

 protected:
  void PaintTrack(const Plim::Graphics& graphics, const Plim::Rect& area, bool pressed) const override {
    if (!track_) return ScrollbarWidget::PaintTrack(graphics, area, pressed);
    // The thumb lies on it, so that it seems to go on beneath.
    Plim::Graphics pen = graphics;
    // The picture is laid over the whole bar and cut to the area, so separately painted pieces fit
    // together. The clip is narrowed on a copy and leaves the caller's graphics alone.
    pen.NarrowClip(area);
    pen.PasteBoxImage(*track_, {0, 0, Width(), Height()});
  }
  void PaintThumb(const Plim::Graphics& graphics, const Plim::Rect& area) const override {
    if (!thumb_) return ScrollbarWidget::PaintThumb(graphics, area);
    // The track goes first, so that it shows through where the thumb's picture is transparent.
    if (track_) PaintTrack(graphics, area, false);
    graphics.PasteBoxImage(*thumb_, area);
  }

 private:
  std::shared_ptr<const Plim::Image> track_;
  std::shared_ptr<const Plim::Image> thumb_;
};

}  // namespace

class ListBox::Listener final : public Plim::ListListener {
 public:
  explicit Listener(ListBox& box) : box_(box) {}

 private:
  void OnListClicked(int /*id*/, int line, int /*clicks*/) override { box_.select_line(line); }

  ListBox& box_;
};

ListBox::ListBox(Control& parent, const std::string& skin_path)
    : WidgetControl(parent, skin_path),
      listener_(std::make_unique<Listener>(*this)),
      list_(std::make_shared<ListWidget>(0, skin().text_font(skin_path + "/font"), listener_.get())),
      scrollbar_(std::make_shared<SkinnedScrollbar>(*list_, skin_path + "/scrollbar")),
      scrollbar_width_(skin().int_number_or(skin_path + "/scrollbar", "width", 16)) {
  list_->SetLineHeight(skin().text_font(skin_path + "/font")->LineAdvance());
  take_colors(*list_, skin_path, list_colors);
  list_->wants_focus = true;
  list_->hand_cursor_over_lines = false;  // buttons have none either
  widget().AddChild(list_);
  // Added after the list, because the two overlap at the right edge.
  widget().AddChild(scrollbar_);
  list_->SetScrollbar(scrollbar_);
  // A change of size during the base's construction can't reach this override, so both widgets get
  // their bounds here.
  ListBox::on_resized();
}

ListBox::~ListBox() {
  // Both widgets leave the tree before the members go, as the list still points to the listener
  // and the bar to the list.
  widget().RemoveChild(*scrollbar_);
  widget().RemoveChild(*list_);
}

void ListBox::clear() {
  list_->RemoveAllLines();
}

void ListBox::add_line(const std::u16string& text) {
  list_->AddLine(text);
}

int ListBox::line_count() const {
  return list_->CountLines();
}

int ListBox::find_line(const std::u16string& text) const {
  return list_->FindLine(text);
}

void ListBox::show_line(int index) {
  list_->ShowLine(index);
}

int ListBox::selected_index() const {
  return list_->SelectedLine();
}

void ListBox::select_line(int index) {
  list_->SelectLine(index);
}

bool ListBox::on_event(const Event& event) {
  if (!WidgetControl::on_event(event)) return false;
  // A single click, or a double click while no line is hilited, is answered but doesn't call back.
  if (event.clicks < 2 || list_->HilitedLine() < 0) return true;
  // The callback may destroy the box or replace itself, so a copy is called and no member is used
  // afterwards.
  if (const auto callback = on_select_) callback(selected_index());
  return true;
}

void ListBox::on_resized() {
  const auto [width, height] = dimensions();
  list_->SetBounds({0, 0, width, height});
  // The list keeps the full width and the bar covers its right edge. In a box 200 wide, a bar of
  // the default 16 starts at 184.
  scrollbar_->SetBounds({width - scrollbar_width_, 0, scrollbar_width_, height});
}

}  // namespace zarno::vantel
