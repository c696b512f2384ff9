/*
 * Checks the small language of the log filter by reading a text and looking at the thresholds it
 * leaves for a name. Rules apply in the order they stand, so a later one replaces an earlier one.
 */
#include "lib/log_filter.h"

#include <gtest/gtest.h>

#include "lib/exception.h"

namespace zarno {
namespace {

constexpr int all = LogFilterEntry::unlimited, none = -1;

TEST(LogFilter, ReadsThresholds) {
  // A plus lifts the limit, a lone minus silences, and a minus with a number gives one less: i-5
  // becomes 4. A word beginning with e, w or i narrows the rule to that level.
  const struct {
    const char* text;
    const char* name;
    std::array<int, 3> thresholds;  // error, warning, info
  } cases[] = {
      {"", "any", {all, all, all}},
      {"[*]\n-", "any", {none, none, none}},
      {"[*] - [Core.Profiles] +", "Core.Profiles", {all, all, all}},
      {"[Core.Profiles] + [*] -", "Core.Profiles", {none, none, none}},
      {"[*] - [Core.Profiles] +", "late", {none, none, none}},
      {"[zarno.io] warn -1 info = 4", "zarno.io", {all, 0, all}},
      {"[zarno.io] i-5", "zarno.io", {all, all, 4}},
      {"[x] = 0", "x", {0, 0, 0}},
      {"[x] - error + 3 w*", "x", {3, all, none}},
      {"[x] e ; note\n -", "x", {none, all, all}},
      {"[x] e // note\n -", "x", {none, all, all}},
      {"[x] e ? -", "x", {none, none, none}},
      {"[x] e # note\n -", "x", {none, none, none}},
      {"[ 'a b' ] - [\"c\\]\"] - 3", "a b", {none, none, none}},
      {"[c\\]] -3", "c]", {2, 2, 2}},
      {"[x] -99999999999 5 [", "x", {none, none, none}},
      {"- [x", "x", {all, all, all}},
  };
  for (const auto& [text, name, thresholds] : cases) {
    LogFilter filter;
    // This name exists before the text is read, while "late" is made afterwards and still gets
    // what [*] said.
    filter.find_or_create("Core.Profiles");
    filter.read(text);
    EXPECT_EQ(filter.find_or_create(name).thresholds, thresholds) << text;
  }
}

TEST(LogFilter, SilencesTheWholeLog) {
  LogFilter filter;
  // [!] stands above the single names, so the plus for x does not help.
  filter.read("[!] - [x] +");
  EXPECT_FALSE(filter.passes("x", LogLevel::error, 0));
}

TEST(LogFilter, KeepsWhatStandsBeforeAReservedSign) {
  LogFilter filter;
  EXPECT_THROW(filter.read("[x] - [y] += 3 -"), Exception);
  // The rule for x was already in force when the reserved sign stopped the reading, and y was
  // never changed.
  EXPECT_FALSE(filter.passes("x", LogLevel::error, 0));
  EXPECT_TRUE(filter.passes("y", LogLevel::error, 0));
}

}  // namespace
}  // namespace zarno
