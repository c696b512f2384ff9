/*
 * Tells the player about a crash in a small window and, if the player agrees, posts the report to
 * a server. Three pages follow one another: the report, the details with a field for a comment,
 * and the wait for the answer. Moving on means clearing the widgets and placing new ones, with the
 * button ids choosing the next step. The request runs on another thread while StepUntilUpdate
 * polls its future, and after a failure the same step can start it again.
 */
#include "framework/crash/crash_window.h"

#include <atomic>
#include <chrono>
#include <future>
#include <memory>
#include <utility>
#include <vector>

#include "framework/app/plim_app_base.h"
#include "framework/coded_text.h"
#include "framework/crash/report_form.h"
#include "framework/sys_font.h"
#include "framework/widgets/button_widget.h"
#include "framework/widgets/edit_area.h"
#include "framework/widgets/list_widget.h"
#include "platform/files.h"
#include "platform/text.h"

namespace Plim {

namespace {

constexpr Color ground{212, 208, 200};
constexpr int longest_comment = 8191;

// Words on the window's ground.
class TextBox final : public Widget {
 public:
  TextBox(std::string text, FontPtr font) : text_(platform::to_wide(text)), font_(std::move(font)) {}

 private:
  void Paint(Graphics& graphics) override {
    graphics.UseFont(font_);
    graphics.UseColorCodes(false);
    graphics.WrapText({0, 0, Width(), Height()}, text_);
  }

  std::u16string text_;
  FontPtr font_;
};

// Shows that something is still going on.
class WaitingText final : public Widget {
 public:
  WaitingText(std::u16string text, FontPtr font) : text_(std::move(text)), font_(std::move(font)) {}

 private:
  void Tick() override {
    if (++updates_ % updates_a_dot == 0) Invalidate();
  }
  void Paint(Graphics& graphics) override {
    std::u16string text = text_;
    // The dots start over after ten steps: 250 updates give two of them, 900 give nine, and 1000
    // none again.
    for (int dot = 0; dot < updates_ / updates_a_dot % 10; ++dot) text += u" .";
    graphics.UseFont(font_);
    graphics.WriteText(text, 0, font_->BaseLineIn(Height()));
  }

  static constexpr int updates_a_dot = 100;

  std::u16string text_;
  FontPtr font_;
  int updates_ = 0;
};

class Ground final : public Widget {
 private:
  void Paint(Graphics& graphics) override {
    graphics.UseColor(ground);
    graphics.FillBox({0, 0, Width(), Height()});
  }
};

class CrashWindow final : public PlimAppBase, private EditListener {
 public:
  // The attachment is read through AttachedFile, which looks into notes_, so notes_ must stay
  // declared before attachment_. A file that can't be read leaves the attachment empty, and the
  // window opens all the same.
  CrashWindow(const CrashNotes& notes, const std::string& report)
      : PlimAppBase({.product_name = notes.product + " has crashed",
                     .window_title = notes.strings.at("CRASH_TITLE"),
                     .width = 400,
                     .height = 300,
                     .sound = false,
                     .single_instance = false}),
        notes_(notes),
        report_(report),
        attachment_(platform::read_file(AttachedFile()).value_or("")) {}
  // Destroying a future from std::async waits for its task, and that task still uses cancel_. The
  // flag is therefore raised first to ask the request to stop, and answer_ is declared after
  // cancel_ so that it is destroyed, and the task over, before the flag goes.
  ~CrashWindow() override { cancel_ = true; }

  void SetUpApp() override {
    // The pages look their texts up with GetString, so the strings must be in place before
    // ShowReport builds the first one.
    for (const auto& [key, text] : notes_.strings) SetString(key, text);
    PlimAppBase::SetUpApp();
    platform::set_clipboard_text(report_);
    ShowReport();
  }

 private:
  // The ids by which OnButtonClick tells the buttons apart.
  enum Button { write_more, send, close };

  // A file named as the attachment goes before the demo; the result is empty when there is
  // neither.
  const std::string& AttachedFile() const {
    return notes_.attachment.empty() ? notes_.demo : notes_.attachment;
  }

  void StartPage() {
    Widgets().RemoveAllChildren();
    // The ground goes in first, so that the page's other widgets lie above it.
    Place(std::make_shared<Ground>(), {0, 0, 400, 300});
  }

  void Place(const std::shared_ptr<Widget>& widget, const Rect& bounds) {
    widget->SetBounds(bounds);
    Widgets().AddChild(widget);
  }

  void PlaceButton(int id, const char* label, const Rect& bounds) {
    const auto button = std::make_shared<ButtonWidget>(id, static_cast<ButtonListener&>(*this));
    button->SetLabel(platform::to_wide(GetString(label)));
    button->UseLabelFont(bold_);
    Place(button, bounds);
  }

  void ShowReport() {
    StartPage();
    Place(std::make_shared<TextBox>(GetString("CRASH_TOP"), bold_), {8, 8, 384, 84});
    const auto list = std::make_shared<ListWidget>(0, plain_);
    const auto bar = std::make_shared<ScrollbarWidget>(0, *list);
    Place(list, {8, 92, 368, 168});
    Place(bar, {376, 92, 16, 168});
    list->SetScrollbar(bar);
    const std::u16string text = platform::to_wide(report_);
    // Lines are broken at 360, a little less than the list's width of 368.
    for (const std::u16string_view line : BreakLines(*plain_, text, 360, false))
      list->AddLine(std::u16string(line));
    // A request without fields is built just to learn whether the server's name will do. If it
    // won't, there is no way to the sending pages, and the close button takes the whole row.
    const bool can_send = ReportRequest(notes_.server, {}).has_value();
    if (can_send) PlaceButton(write_more, "CRASH_SEND", {8, 268, 188, 24});
    PlaceButton(close, "CRASH_CLOSE", can_send ? Rect{204, 268, 188, 24} : Rect{8, 268, 384, 24});
  }

  // Nothing has been sent yet; the player learns here what will be.
  void ShowDetails() {
    StartPage();
    std::string text = GetString("CRASH_DETAILS") + " " + notes_.server + "\n";
    if (!notes_.attachment.empty())
      text += GetString("CRASH_WITH_FILE") + " " + notes_.attachment;
    else if (!notes_.demo.empty())
      text += GetString("CRASH_WITH_DEMO");
    Place(std::make_shared<TextBox>(text, plain_), {8, 8, 384, 84});
    comment_ = std::make_shared<EditArea>(0, static_cast<EditListener&>(*this));
    comment_->SetEditFont(plain_);
    comment_->max_chars = longest_comment;
    Place(comment_, {8, 92, 384, 168});
    Widgets().SetFocusWidget(comment_.get());
    PlaceButton(send, "CRASH_CONTINUE", {8, 268, 188, 24});
    PlaceButton(close, "CRASH_ABORT", {204, 268, 188, 24});
  }

  void Send() {
    std::vector<FormField> fields{{"prod", notes_.product},
                                  {"version", notes_.version},
                                  {"usertext", platform::to_narrow(comment_->GetEditText())},
                                  {"errortitle", report_.substr(0, report_.find('\n'))},
                                  {"errortext", report_}};
    for (const auto& [name, value] : notes_.fields) fields.push_back({name, value});
    if (!AttachedFile().empty()) fields.push_back({"demofile", attachment_, "vantel.dmo"});
    // The request is built here and moved into the task as a copy of its own, so the thread shares
    // nothing but cancel_ with the window. It can be dereferenced because ReportRequest refuses
    // nothing but a bad server name, and ShowReport has already tried this one.
    answer_ = std::async(std::launch::async, [this, request = ReportRequest(notes_.server, fields)] {
      return platform::send_request(*request, &cancel_);
    });
    StartPage();
    Place(std::make_shared<WaitingText>(platform::to_wide(GetString("CRASH_WAIT")), bold_),
          {24, 100, 352, 24});
    PlaceButton(close, "CRASH_ABORT", {152, 140, 96, 24});
  }

  void StepUntilUpdate() override {
    PlimAppBase::StepUntilUpdate();
    // The wait of zero seconds makes this a mere look, so the window keeps running. Before the
    // first Send the future isn't valid.
    if (!answer_.valid() || answer_.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
    // Taking the answer leaves the future invalid, so one answer is handled once and a retry can
    // store a new future.
    const std::string failure = DescribeFailure(answer_.get(), Strings());
    // Success closes the window without a word; after a failure, any answer but retry closes it
    // too.
    if (failure.empty() ||
        ShowMessageBox(GetString("CRASH_NOT_SENT") + "\n" + failure, GetString("CRASH_NOT_SENT_TITLE"),
                       platform::MessageButtons::retry_cancel) != platform::MessageAnswer::retry)
      return CloseApp();
    Send();
  }

  void OnButtonClick(int id) override {
    if (id == write_more) ShowDetails();
    if (id == send) Send();
    // This also serves as the abort button during sending; the destructor then calls the request
    // off.
    if (id == close) CloseApp();
  }

  CrashNotes notes_;
  std::string report_;
  std::string attachment_;  // as it was at the crash; the next run may write a new one
  FontPtr plain_ = std::make_shared<SysFont>("Tahoma", 8);
  FontPtr bold_ = std::make_shared<SysFont>("Arial", 9, FontStyle{.bold = true});
  // Kept beyond its page, since a retry reads the comment again after StartPage has removed the
  // widget.
  std::shared_ptr<EditArea> comment_;
  // Set by the window's thread and handed to the sending one, hence atomic.
  std::atomic<bool> cancel_ = false;
  std::future<platform::HttpAnswer> answer_;
};

}  // namespace

void ShowCrashWindow(const CrashNotes& notes, const std::string& report) {
  CrashWindow window(notes, report);
  window.SetUpApp();
  window.RunApp();
}

}  // namespace Plim
