// Tests splitting, padding and formatting of texts, and the formatting of durations.
#include "foundation/texts.h"

#include <gtest/gtest.h>

#include "foundation/time_utils.h"

TEST(TextsTest, SplitsAndPadsText) {
  EXPECT_EQ(Str::SplitAt("a,,b", ','), (std::vector<std::string>{"a", "", "b"}));
  // Three characters are missing: one goes to the left and two to the right, and each side starts
  // the fill "xy" anew.
  EXPECT_EQ(Str::Pad("ab", 5, "xy"), "xabxy");
  EXPECT_EQ(Str::Pad("ab", 1), "ab");
}

TEST(TextsTest, FillsInPlaceholders) {
  EXPECT_EQ(TextFormatter::Format("{1}_{0} {{0}} {2}", 3, "Level", 0.5f), "Level_3 {0} 0.5");
  EXPECT_EQ(TextFormatter::Format("{0,4}|{0,-4}|{1:D3}|{1:F1}", "ab", 7), "  ab|ab  |007|7.0");
  EXPECT_EQ(QZCommon::StringExtensions::WrapLines("a\\nb"), "a\nb");
}

TEST(TextsTest, FormatsSecondsAsClockTime) {
  // 3725 s are 62 minutes and 5 s; 62 % 60 leaves 2.
  EXPECT_EQ(QZCommon::TimeUtils::FormatSecondMMSS(3725), "02:05");
  // The fraction is cut off, not rounded.
  EXPECT_EQ(Util::GetHMSTime(59.9), "00:00:59");
}
