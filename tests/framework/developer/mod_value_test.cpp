#include "framework/developer/mod_value.h"

#include <gmock/gmock.h>

#include <chrono>
#include <filesystem>

#include "platform/files.h"

namespace Plim {
namespace {

using ::testing::HasSubstr;

TEST(ModValue, NumbersAndTextsFollowTheSource) {
  SourceReader reader(
      "// M(1)\n"
      "/* M(2) */ RAM(3) M0(5) \"M(4) \\\" \" '\"' 1'000 M2(0x1F) + M(-2)\n"
      "M(1.5f) M(\"a \\\"b\\\"\\n\") M(x)");
  const auto next = [&] {
    SourceValue value;
    EXPECT_TRUE(reader.FindModValue() && reader.ReadValue(value)) << "line " << reader.Line();
    return value;
  };
  EXPECT_EQ(next().integer, 31);
  EXPECT_EQ(reader.Line(), 2);
  EXPECT_EQ(next().number, -2);
  EXPECT_EQ(next().number, 1.5);
  EXPECT_EQ(next().text, "a \"b\"\n");
  SourceValue value;
  EXPECT_TRUE(reader.FindModValue());
  EXPECT_FALSE(reader.ReadValue(value));
  EXPECT_FALSE(reader.FindModValue());
  EXPECT_EQ(reader.Error(), "");

  SourceReader damaged("M(1) \"");
  EXPECT_TRUE(damaged.FindModValue());
  EXPECT_FALSE(damaged.FindModValue());
  EXPECT_EQ(damaged.Error(), "Error parsing quotes");
}

#line 3 "tuned_values.cpp"
double Speed() {
  return M(0.5) + M(0.25);
}
const char* Greeting() {
  return M("Hello");
}
#line 50 "mod_value_test.cpp"

TEST(ModValue, TheProgramUsesWhatIsWrittenNow) {
  EXPECT_EQ(Speed(), 0.75);
  const std::string source = platform::program_folder() + "/tuned_values.cpp";
  const auto write = [&](const std::string& speeds, int age) {
    platform::replace_file(source, "// M(9)\n\n\nreturn " + speeds + ";\n\n\nreturn M(\"Good evening\");\n");
    std::filesystem::last_write_time(source,
                                     std::filesystem::file_time_type::clock::now() + std::chrono::hours(age));
  };
  write("M(2) + M(0.125f)", 1);
  EXPECT_FALSE(ReparseModValues());
  EXPECT_EQ(Speed(), 2.125);
  EXPECT_STREQ(Greeting(), "Good evening");
  EXPECT_THAT(ReparseModValues().value().text, HasSubstr("No file changes detected"));
  ModValueConstants()["much"] = 70;
  write("M(2) + M(much)", 2);
  EXPECT_FALSE(ReparseModValues());
  EXPECT_EQ(Speed(), 72);
  ModValueConstants().clear();
  EXPECT_THAT(ReparseModValues().value().text, HasSubstr("tuned_values.cpp on line 4.  Parsing Error."));
  platform::delete_file(source);
  EXPECT_THAT(ReparseModValues().value().text, HasSubstr("Unable to open"));
}

}  // namespace
}  // namespace Plim
