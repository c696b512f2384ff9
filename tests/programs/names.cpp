/*
 * Runs a list of names as a complete program that tests drive through its window and watch through
 * its standard output and exit status. The list is read from names.txt on set-up and written back
 * on closing. After each presented frame the app repaints its widgets, checks the picture and
 * prints a line if its state has changed. Failed checks are collected by the test library, and
 * main turns them into the exit status.
 */
#include <gtest/gtest.h>

#include <cstdio>
#include <optional>
#include <sstream>

#include "framework/app/app_data_folder.h"
#include "framework/app/plim_app_base.h"
#include "framework/crash/crash_reporter.h"
#include "framework/widget_window.h"
#include "framework/widgets/names_program.h"
#include "platform/files.h"

namespace Plim {
namespace {

// The list of names as a program of its own, for tests that play it from outside. It keeps its list in a file
// and prints how it stands whenever that has changed on the screen.
class NamesApp final : public PlimAppBase {
 public:
  NamesApp()
      : PlimAppBase({.company_name = "Tests",
                     .product_name = "Names",
                     .product_version = "1.0",
                     .window_title = "Names",
                     .registry_key = "Tests\\Names",
                     .width = 400,
                     .height = 300,
                     .sound = false}) {}

  void SetUpApp() override {
    PlimAppBase::SetUpApp();
    names_.emplace(Widgets());
    // Without a file, whatever lines NamesProgram starts with stay; with one they are replaced.
    if (const auto kept = platform::read_file(File())) {
      names_->list->RemoveAllLines();
      std::istringstream lines(*kept);
      for (std::string line; std::getline(lines, line);) names_->list->AddLine(platform::to_wide(line));
    }
  }

  void CloseApp() override {
    // If set-up stopped before the list existed, the kept file is left as it is.
    if (names_) platform::replace_file(File(), Lines());
    PlimAppBase::CloseApp();
  }

 protected:
  bool ApplyCommandLineParam(std::string_view name, std::string_view value) override {
    if (name == "-server")
      report_server_ = value;
    else if (name == "-attach")
      attachment_ = value;
    else
      return PlimAppBase::ApplyCommandLineParam(name, value);
    return true;
  }

  // A crash can come before the list exists; it then counts as 0 names.
  std::string DescribeStateForCrash() const override {
    return PlimAppBase::DescribeStateForCrash() +
           "Names: " + std::to_string(names_ ? names_->list->CountLines() : 0) + "\n";
  }
  void AddCrashReportFields(std::map<std::string, std::string>& fields) const override {
    fields["place"] = "the attic";
  }
  std::string GetCrashAttachmentPath() const override { return attachment_; }

  void PresentFrame() override {
    PlimAppBase::PresentFrame();
    if (!names_) return;
    const bool quick_stretch = !UsesDirect3D();
    Widgets().PaintDirty(Window().ScreenImage(), quick_stretch);  // the frame may be shown early
    ExpectFullyDrawn(Widgets(), Window().ScreenImage(), quick_stretch);
    const std::string state = State();
    if (state != printed_) std::puts(state.c_str());
    // Output to a pipe is held back in a buffer, so without the flush a test waiting for the line
    // would not get it.
    std::fflush(stdout);
    printed_ = state;
  }

 private:
  static std::string File() { return GetAppDataFolder() + "names.txt"; }

  std::string Lines() const {
    std::string lines;
    for (int i = 0; i < names_->list->CountLines(); ++i)
      lines += platform::to_narrow(names_->list->GetLineText(i)) + "\n";
    return lines;
  }

  std::string State() {
    std::ostringstream state;
    state << "lines " << names_->list->CountLines() << ", selected " << names_->list->SelectedLine()
          << ", height " << names_->list->Height() << ", field '"
          << platform::to_narrow(names_->edit->GetEditText()) << "'";
    if (names_->dialog) state << ", question " << names_->dialog->Id();
    if (!Window().IsWindowed()) state << ", full screen";
    if (Window().Native().focused()) state << ", in front";
    return state.str();
  }

  std::optional<NamesProgram> names_;
  std::string printed_;
  std::string attachment_;
};

}  // namespace
}  // namespace Plim

int main(int count, char** words) {
  Plim::WatchForCrashes(count, words);
  // The folder must be named before SetUpApp, which reads the list from it.
  Plim::SetAppDataFolderName("Tests/Names");
  Plim::NamesApp app;
  app.ReadCommandLine({words + 1, words + count});
  app.SetUpApp();
  app.RunApp();
  // No TEST runs here, so failed expectations land in the ad hoc result; a single one makes the
  // exit status 1.
  return ::testing::UnitTest::GetInstance()->ad_hoc_test_result().Failed();
}
