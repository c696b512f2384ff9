/*
 * Pins down how platform text behaves at its edges: conversion between UTF-8 and UTF-16, case
 * folding, and numbers as text. The conversions are checked in both directions, and number_text is
 * checked against parse_number. The tests are independent, but the one that changes the global
 * locale must put it back for the rest.
 */
#include "platform/text.h"

#include <gmock/gmock.h>

#include <clocale>
#include <cstdint>
#include <limits>
#include <locale>

namespace platform {
namespace {

TEST(Text, GoesToWideAndBackWithoutLoss) {
  const struct {
    std::string narrow;
    std::u16string wide;
  } cases[] = {
      {"", u""},
      {"Найди ключ", u"Найди ключ"},
      {"\u07FF\u0800\uFFFF", u"\u07FF\u0800\uFFFF"},
      {"a\U0001F511z\U0010FFFF", u"a\U0001F511z\U0010FFFF"},
      {std::string("a\0b", 3), std::u16string(u"a\0b", 3)},
  };
  for (const auto& [narrow, wide] : cases) {
    EXPECT_EQ(to_wide(narrow), wide);
    EXPECT_EQ(to_narrow(wide), narrow);
  }
}

TEST(Text, TypedHalvesOfACharacterComeTogether) {
  const std::u16string key = u"\U0001F511";
  // The key is the pair D83D DD11. Each half passes through to_narrow alone, so a half without its
  // partner must survive in the bytes, and to_wide must join the two again.
  EXPECT_EQ(to_wide(to_narrow(key.substr(0, 1)) + to_narrow(key.substr(1))), key);
}

TEST(Text, BrokenBytesStandForOneCharacterEach) {
  EXPECT_EQ(to_wide("caf\xE9"), u"caf\u00E9");
  EXPECT_EQ(to_wide("\xE9t\xE9"), u"\u00E9t\u00E9");
  EXPECT_EQ(to_wide("\xC0\x80"), u"\u00C0\u0080");            // overlong
  // These bytes would encode 0x110000, one past U+10FFFF, so each of the four becomes a unit of
  // its own.
  EXPECT_EQ(to_wide("\xF4\x90\x80\x80").size(), 4u);          // beyond the last character
  EXPECT_EQ(to_wide("\xF0\x9F\x94"), u"\u00F0\u009F\u0094");  // cut off
}

TEST(Text, LetterCaseFoldsInEveryAlphabet) {
  EXPECT_EQ(fold_case("DATA/Ключ_Ä.PNG"), "data/ключ_ä.png");
  EXPECT_EQ(fold_case("\xC9"), "\xC9");
}

TEST(Text, NumbersIgnoreTheDesktopsLocale) {
  struct Commas : std::numpunct<char> {
    char do_decimal_point() const override { return ','; }
    char do_thousands_sep() const override { return '.'; }
    std::string do_grouping() const override { return "\3"; }
  };
  // The locale owns the new facet. A locale with a replaced facet has no name, so the C library's
  // locale has to be set separately.
  const std::locale before = std::locale::global(std::locale(std::locale::classic(), new Commas));
  // Few machines have a locale for the C library too.
  for (const char* name : {"de_DE.UTF-8", "ru_RU.UTF-8", "fr_FR.UTF-8"}) {
    if (std::setlocale(LC_ALL, name)) break;
  }
  EXPECT_EQ(number_text(0.1), "0.1");
  EXPECT_EQ(number_text(-1234567.25), "-1234567.25");
  EXPECT_EQ(parse_number<double>("2.5"), 2.5);
  EXPECT_EQ(parse_number<double>("2,5"), std::nullopt);
  EXPECT_EQ(number_text(1234567), "1234567");
  std::setlocale(LC_ALL, "C");
  std::locale::global(before);
}

TEST(Text, NumbersReadBackTheSame) {
  for (const double value : {0.0, -0.0, 100000.0, 1e15, 1e300, 0.1 + 0.2, 5e-324, 1.0 / 3}) {
    EXPECT_EQ(parse_number<double>(number_text(value)), value) << number_text(value);
  }
  EXPECT_EQ(number_text(100000.0), "100000");
  // Widened to double, 0.1f would print as 0.10000000149011612, so the text must be made from the
  // float itself.
  EXPECT_EQ(number_text(0.1f), "0.1");
  EXPECT_EQ(parse_number<std::int64_t>(number_text(std::numeric_limits<std::int64_t>::min())),
            std::numeric_limits<std::int64_t>::min());
}

TEST(Text, OnlyAWholeNumberIsRead) {
  EXPECT_EQ(parse_number<int>("+7"), 7);
  for (const char* text : {"", " 1", "1 ", "1x", "+-1", "++1", "0x10", "2147483648", "1.0"}) {
    EXPECT_EQ(parse_number<int>(text), std::nullopt) << text;
  }
  for (const char* text : {"", "1e999", "nan", "inf", "1.5f"}) {
    EXPECT_EQ(parse_number<double>(text), std::nullopt) << text;
  }
  EXPECT_EQ(parse_number<unsigned>("-1"), std::nullopt);
}

}  // namespace
}  // namespace platform
