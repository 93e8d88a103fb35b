// Tests the helpers for lists, texts, times, colours and geometry.
#include <gtest/gtest.h>

#include <set>

#include "engine/log.h"
#include "foundation/texts.h"
#include "stock/foundation/bezier.h"
#include "stock/foundation/color_log.h"
#include "stock/foundation/colors.h"
#include "stock/foundation/dates.h"
#include "stock/foundation/dictionary.h"
#include "stock/foundation/digests.h"
#include "stock/foundation/lists.h"
#include "stock/foundation/polygons.h"
#include "stock/foundation/short_names.h"
#include "stock/foundation/text_edits.h"
#include "stock/foundation/weighted_chance.h"

namespace {

using Numbers = std::vector<int>;
using Texts = std::vector<std::string>;
namespace TimeUtils = QZCommon::TimeUtils;

}  // namespace

// ---- Lists

TEST(ShuffleTest, LastElementNeverStaysLast) {
  std::set<Numbers> orders;
  for (int i = 0; i < 200; i++) {
    Numbers three{1, 2, 3}, two{1, 2}, one{5}, untouched{1, 2, 3};
    orders.insert(Util::Shuffle(three));
    EXPECT_EQ(Util::Shuffle(two), (Numbers{2, 1}));
    EXPECT_EQ(Util::Shuffle(one), Numbers{5});
    EXPECT_EQ(Util::Shuffle(untouched, 0), (Numbers{1, 2, 3}));
  }
  // Of the six orders of three numbers, these are the four in which 3 isn't last. 200 rounds give
  // each of them ample chance to occur.
  EXPECT_EQ(orders, (std::set<Numbers>{{1, 3, 2}, {2, 3, 1}, {3, 1, 2}, {3, 2, 1}}));
  // The 7 is a seed: with the same one, the order must be the same.
  EXPECT_EQ(Arr::Shuffle(Numbers{1, 2, 3, 4, 5}, 7), Arr::Shuffle(Numbers{1, 2, 3, 4, 5}, 7));
}

TEST(ShuffleTest, NoElementStaysInPlaceIfPossible) {
  using QZCommon::FloatArrayExtensions::Shuffle;
  // Two different elements have just one order in which neither stays in place.
  EXPECT_EQ(Shuffle(Numbers{4, 7}, true), (Numbers{7, 4}));
  // With equal elements, a change can't be seen; the call must still end and return them.
  EXPECT_EQ(Shuffle(Numbers{4, 4, 4}, true), (Numbers{4, 4, 4}));
}

TEST(ArrTest, SlicesAndModifiesLists) {
  const Numbers five{1, 2, 3, 4, 5};
  // A negative start counts from the end: -2 of five elements is index 3.
  EXPECT_EQ(Arr::Slice(five, -2), (Numbers{4, 5}));
  // A negative length leaves out that many elements at the end, so this takes the indices 1 to 3.
  EXPECT_EQ(Arr::Slice(five, 1, -1), (Numbers{2, 3, 4}));
  EXPECT_EQ(Arr::Slice(five, 9), Numbers());
  EXPECT_EQ(Arr::Reverse(five, 1, 3), (Numbers{4, 3, 2}));
  EXPECT_EQ(Arr::Chunk(five, 2), (std::vector<Numbers>{{1, 2}, {3, 4}, {5}}));
  // The sevens are inserted at index 1 rather than written over the list. In both calls, the
  // result has start + count + list size places, here 1 + 2 + 3 = 6, and those not filled are 0.
  EXPECT_EQ(Arr::Fill(1, 2, 7, Numbers{1, 2, 3}), (Numbers{1, 7, 7, 2, 3, 0}));
  EXPECT_EQ(Arr::Fill(2, 2, 7), (Numbers{0, 0, 7, 7}));
  EXPECT_EQ(Arr::IndexOf(Numbers{1, 2, 3, 2, 3}, {2, 3}), 1);
  // The 5 at the end matches only the first half of the pattern, which isn't enough.
  EXPECT_EQ(Arr::IndexOf(five, {5, 6}), -1);
  EXPECT_EQ(Arr::Filter(five, [](int one) { return one % 2 == 0; }), (Numbers{2, 4}));
  // Asks for more elements than there are; the remaining places get default values.
  EXPECT_EQ(Arr::Rand(Numbers{8}, 3), (Numbers{8, 0, 0}));
  EXPECT_EQ(Arr::Reduce(five, [](std::string all, int one) { return all + std::to_string(one); }, "n"), "n12345");

  Numbers list = five;
  // Returns the removed elements 2 and 3, while the 9 takes their place in the list.
  EXPECT_EQ(Arr::Splice(list, 1, 2, {9}), (Numbers{2, 3}));
  EXPECT_EQ(list, (Numbers{1, 9, 4, 5}));
  // The two calls may run in either order. That doesn't matter here, as one takes the 5 at the end
  // and the other the 1 at the start.
  EXPECT_EQ(Arr::Pop(list) + Arr::Shift(list), 6);
  EXPECT_EQ(Arr::Unshift(list, {0}), 3);
  EXPECT_EQ(list, (Numbers{0, 9, 4}));
  Numbers none;
  EXPECT_THROW(Arr::Pop(none), std::logic_error);
  EXPECT_THROW(Guard::CountGreaterZero(none, "list"), std::invalid_argument);
  EXPECT_THROW(Guard::ElementNotEmptyOrNull({"a", ""}, "names"), std::invalid_argument);
}

TEST(RandomTest, RandomIndexFollowsTheWeights) {
  using namespace QZCommon::FloatArrayExtensions;
  int counts[3] = {};
  for (int i = 0; i < 1000; i++) counts[RandomIndex("1,0,3", ',')]++;
  EXPECT_EQ(counts[1], 0);
  // Index 2 has 3 of 4 parts of the weight, so 750 of 1000 draws are expected. The standard
  // deviation is about 14, so chance practically never exceeds the tolerance of 100.
  EXPECT_NEAR(counts[2], 750, 100);
  // Without any weight, the first index is returned instead of an error.
  EXPECT_EQ(RandomIndex({0, 0}), 0);
  EXPECT_THROW(RandomIndex("1,x", ','), std::invalid_argument);
  // Despite its name, this divides by the sum: 1 / 4 and 3 / 4.
  EXPECT_EQ(Clamp01({1, 3}), (std::vector<float>{0.25, 0.75}));
  // An index past the end gives the last element.
  EXPECT_EQ(SafeGet(Texts{"a", "b"}, 7), "b");
  const Texts drawn = CustomExtensions::RandomSelectDistinctNumbers({"1", "2", "3"}, 9);
  // Nine texts are requested but three exist, and each of them must be drawn.
  EXPECT_EQ(std::set(drawn.begin(), drawn.end()).size(), 3);
}

TEST(DictionaryTest, KeepsTheInsertionOrder) {
  GenericDictionary<std::string, int> ages;
  ages.Add("a", 1);
  ages.Add("b", 2);
  ages["c"] = 3;
  EXPECT_TRUE(ages.Remove("a"));
  // Removing "a" moved "c" from position 2 to 1. The index must know this, or the wrong place
  // would be written.
  ages["c"] = 4;
  EXPECT_EQ(ToJson(ages).ToText(), R"([{"Key":"b","Value":2},{"Key":"c","Value":4}])");
  // The key exists, but with the value 2, so the pair doesn't match and stays.
  EXPECT_FALSE(ages.Remove(decltype(ages)::KeyValuePair{"b", 7}));
  EXPECT_THROW(ages.Add("b", 1), std::invalid_argument);

  std::string message;
  auto twice = Json::Parse(R"([{"Key":"a","Value":1},{"Key":"a","Value":2}])", "test", message);
  // Replaces the earlier contents. Both pairs stay in the list, but the key leads to the first.
  EXPECT_TRUE(FromJson(*twice, ages));
  EXPECT_TRUE(ages.HasKeyCollision());
  EXPECT_EQ(ages["a"], 1);
  EXPECT_EQ(ages.Pairs().size(), 2);
}

TEST(DictionaryTest, GetValueReturnsADefaultForMissingKeys) {
  std::map<std::string, int> ages{{"a", 1}};
  CommonExtendtion::SetValue(ages, "a", 2);
  CommonExtendtion::SetValue(ages, "b", 3);
  EXPECT_EQ(CommonExtendtion::GetValue(ages, "a"), 2);
  EXPECT_EQ(CommonExtendtion::GetValue(ages, "c"), 0);
  // Erases from the original during the loop. Without the copy that Foreach makes, this would
  // invalidate the iterator in use.
  CommonExtendtion::Foreach(ages, [&](const std::string& name, int) { ages.erase(name); });
  EXPECT_EQ(CommonExtendtion::GetValues(ages), Numbers());
}

// ---- Texts

TEST(StrTest, SearchesSplitsAndTruncatesText) {
  EXPECT_TRUE(Str::Is("a*c", "abc"));
  EXPECT_FALSE(Str::Is("a*c", "ab"));
  // The dot stands for itself, not for any character as in a regular expression.
  EXPECT_FALSE(Str::Is("a.c*", "abc"));
  EXPECT_EQ(Str::Split("abcde", 2), (Texts{"ab", "cd", "e"}));
  // Matches don't overlap: they are at 0 and 2, and the one at 1 isn't counted.
  EXPECT_EQ(Str::SubstringCount("aaaa", "aa"), 2);
  EXPECT_EQ(Str::After("key=value=x", "="), "value=x");
  EXPECT_EQ(Str::Repeat("ab", 0) + Str::Repeat("ab", 3), "abababab");
  // The two results are "baa" and "aab".
  EXPECT_EQ(Str::ReplaceFirst("a", "b", "aaa") + Str::ReplaceLast("a", "b", "aaa"), "baaaab");
  EXPECT_EQ(Str::Random(20, 3), Str::Random(20, 3));

  // The length includes the three dots: 8 leaves five letters, 5 leaves two and 3 leaves none. A
  // text that fits isn't cut.
  const struct {
    std::string text;
    int length;
    std::string separator, cut;
  } cases[] = {
      {"hello world", 8, " ", "hello..."},
      {"hello", 5, "", "he..."},
      {"hello", 3, "", "..."},
      {"hello", 6, "", "hello"},
  };
  for (const auto& [text, length, separator, cut] : cases) EXPECT_EQ(Str::Truncate(text, length, separator), cut);
  // Ten characters remain beside the dots, "one, two, ", and the text is then cut before the last
  // separator among them.
  EXPECT_EQ(Str::Truncate("one, two, three", 13, std::regex("\\W+")), "one, two...");
}

TEST(TextsTest, FixesPathsAndFormatsFileSizes) {
  // The ä has two bytes in UTF-8, but becomes a single question mark.
  EXPECT_EQ(QZCommon::MD5Extensions::CalculateMD5Hash("Bär"), Md5("B?r"));

  // 1536 bytes are 1.5 KB and 2560 are 2.5 KB. Both give 2KB, as halves are rounded to the even
  // number.
  const std::pair<double, std::string> sizes[] = {{1023, "1023B"}, {1536, "2KB"}, {2560, "2KB"}, {1 << 20, "1MB"}};
  for (const auto& [size, text] : sizes) EXPECT_EQ(UtilSet::FormatByteSize(size), text);
  const std::pair<std::string, std::string> paths[] = {{"", ""}, {"a", "a/"}, {"a/", "a/"}};
  for (const auto& [path, fixed] : paths) EXPECT_EQ(UtilSet::FixPathEndWithSlash(path), fixed);
  EXPECT_EQ(UtilSet::ReplacePathSlash(R"(a\b\c)"), "a/b/c");
  EXPECT_THROW(UtilSet::MD5File("/nowhere"), std::runtime_error);
  // Unlike CalculateMD5Hash, this hashes the ä as it is.
  EXPECT_EQ(UtilSet::MD5String("") + UtilSet::MD5String("Bär"), Md5("Bär"));
  EXPECT_EQ(QZCommon::VectorExtensions::Parse("1,2.5,-3"), Vec(1, 2.5, -3));
  EXPECT_EQ(QZCommon::VectorExtensions::ToDotString({1, 2.5, -3}), "1,2.5,-3");
}

// ---- Times

TEST(TimeUtilsTest, FormatsDurations) {
  using namespace TimeUtils;
  EXPECT_EQ(FormatSecondHHMMSS(3599), "59:59");
  EXPECT_EQ(FormatSecondHHMMSS(3725), "01:02:05");
  // Only the largest unit is shown: 90000 seconds are 25 hours, which gives one day.
  EXPECT_EQ(FormatShowTime(59) + FormatShowTime(7200) + FormatShowTime(90000), "1分钟2小时1天");
  // 90061 is 86400 + 3600 + 60 + 1, so each unit is 1.
  EXPECT_EQ(GetTimeStringV2("%dd %hh:%mm:%ss", 90061), "01 01:01:01");
  EXPECT_EQ(GetTimeString("%m:%ss", 3725), "62:05");
  EXPECT_EQ(GetTimeString("%hh:%mm:%ss", 3725), "01:02:05");
  EXPECT_EQ(GetTimeArea(9, 9) + GetTimeArea(10, 9), "12");
}

TEST(TimeUtilsTest, FormatsHowLongAgoADateWas) {
  constexpr std::int64_t day = 86400;
  const std::pair<std::int64_t, const char*> cases[] = {{30, "刚才"},          {3 * 60, "3分钟前"},
                                                        {7 * day, "7天前"},    {8 * day, "1周前"},
                                                        {65 * day, "2个月前"}, {800 * day, "2年前"}};
  // Holds the clock still, so that the expected texts don't depend on when the test runs.
  SetWallClock([] { return std::int64_t(1'700'000'000'999); });
  for (auto [passed, text] : cases) EXPECT_EQ(TimeUtils::DateStringFromNow(LocalTime(1'700'000'000 - passed)), text);
  EXPECT_EQ(TimeUtils::GetSecondsStamp(), 1'700'000'000);
  // 1700000000 % 60 is 20, and the milliseconds are 999. Hours and minutes depend on the time
  // zone, so they aren't compared.
  EXPECT_TRUE(TimeUtils::GetCurTime().ends_with(":20:999"));
  const DateTime now = Now();
  // A DateTime has whole seconds, so the 999 milliseconds are lost.
  EXPECT_EQ(TimeUtils::GetUnixTime(now), 1'700'000'000'000);
  EXPECT_EQ(TimeUtils::GetMMDDHMSDate(1'700'000'000'999),
            TextFormatter::Format("{0:D2}月{1:D2}日{2:D2}:{3:D2}", now.month, now.day, now.hour, now.minute));
  std::int64_t before = TimeUtils::GetTimeSinceStartup();
  SetWallClock([] { return std::int64_t(1'700'000'060'999); });
  // The difference is compared, as the count itself depends on the time zone.
  EXPECT_EQ(TimeUtils::GetTimeSinceStartup() - before, 60);
  // Gives up the fixed clock, which would otherwise stay in place for later tests.
  SetWallClock({});
}

TEST(DatesTest, ComparesDatesByDayAndWeek) {
  EXPECT_EQ(Util::DateDiff("2024-01-01", "2024-01-31"), 30);
  EXPECT_EQ(Util::DateDiff("2024-01-31", "2024-01-01"), -30);
  EXPECT_EQ(Util::DateDiff("yesterday", "2024-01-01"), 0);
  const DateTime wednesday{2024, 5, 15, 12};
  EXPECT_TRUE(Util::IsInSameWeek({2024, 5, 13, 0}, wednesday));
  EXPECT_FALSE(Util::IsInSameWeek({2024, 5, 12, 12}, wednesday));
  EXPECT_EQ(Util::GetMonthName("2") + Util::GetMonthName("13"), "February13");
}

// ---- Colours

TEST(ColorTest, ParsesAndFormatsColours) {
  EXPECT_EQ(ColorUtil::HexToColor("#ff000080"), Color(1, 0, 0, 128 / 255.f));
  EXPECT_EQ(Extend::ToColor("ff0000"), Color(1, 0, 0));
  // 0.5 * 255 is 127.5, rounded to 128 or 80 in hex. The -1 is limited to 0, and alpha is left
  // out.
  EXPECT_EQ(ColorUtil::ColorToHex({1, 0.5, -1, 0.2}), "#FF8000");
  // Colour names aren't understood here, and give black.
  EXPECT_EQ(CustomExtensions::ParseToColor("red"), Color(0, 0, 0));
  EXPECT_FLOAT_EQ(ColorUtil::GetFitGray({0, 0, 0}).g, 70 / 255.f);
  EXPECT_FLOAT_EQ(ColorUtil::GetFitGray({1, 1, 1}).b, 224 / 255.f);
  Color paper(1, 1, 1), ink(0, 0, 1, 0.25);
  // Lays ink over paper with alpha 0.25, and stores the result in paper: red is 1 * 0.75 + 0 *
  // 0.25, blue 0.75 + 0.25.
  ColorUtil::AddColor(paper, ink);
  EXPECT_EQ(paper, Color(0.75, 0.75, 1));
  Color adjusted = ColorUtil::AdjustHSV({0.8, 0.6, 0.4});  // saturation 0.5 becomes 0.53, value 0.8 becomes 0.6
  // Red is the largest part and equals the value, 0.6. Blue is 0.6 * (1 - 0.53) = 0.282. Green
  // stays halfway between them, as the hue is kept: 0.441.
  EXPECT_NEAR(adjusted.r, 0.6, 1e-5);
  EXPECT_NEAR(adjusted.g, 0.441, 1e-5);
  EXPECT_NEAR(adjusted.b, 0.282, 1e-5);
}

TEST(ColorTest, LogLinesHaveColourTags) {
  // Static, because the listener below captures nothing.
  static std::string lines;
  ListenToLog([](LogLevel, const std::string& text) { return lines += text + "\n", false; });
  DebugUtil::Debug::Log("stop", "red");
  DebugUtil::Debug::Log("go", Color(0, 1, 0));
  ListenToLog({});
  EXPECT_EQ(lines, "<color=red>stop</color>\n<color=#00FF00>go</color>\n");
}

TEST(PictureTest, InterpolatesBetweenPixels) {
  draw::Picture picture(2, 1);
  picture.Set(1, 0, {1, 1, 1});
  // 0.25 of a width of 2 is 0.5, halfway between the black pixel 0 and the white pixel 1.
  EXPECT_NEAR(ColorUtil::GetPixelBilinear(0.25, 0, picture).r, 0.5, 0.01);
  draw::Picture wide = Util::ScaleTexture(picture, 4, 1);
  // Pixel 1 of 4 is at 0.25 of the width, which gives the same mixture. Pixel 2 is at 0.5, exactly
  // on the white one.
  EXPECT_NEAR(wide.At(1, 0).r, 0.5, 0.01);
  EXPECT_EQ(wide.At(2, 0).r, 1);
  std::vector<Color> colors;
  EXPECT_NEAR(ColorUtil::GetGrayTex(wide, colors).At(3, 0).a, 0.5, 0.01);
  EXPECT_EQ(colors.size(), 3);
  EXPECT_EQ(ColorUtil::CreatePureColorTexture2D(2, 1, {1, 0, 0}).At(1, 0), Color(1, 0, 0));
  // Four bytes for each colour, with alpha last; it is 255 unless the colour sets it.
  EXPECT_EQ(ColorUtil::ConvertColor32ArrayToByteArray({{1, 0, 0}, {0, 1, 0, 0}}),
            (std::vector<std::uint8_t>{255, 0, 0, 255, 0, 255, 0, 0}));
}

// ---- Geometry

TEST(PlaneTest, DetectsPointsInPolygons) {
  // The same square in both directions. A point on the edge, like (2, 1), is outside the first but
  // inside the second.
  const Util::Polygon square{{0, 0}, {2, 0}, {2, 2}, {0, 2}}, clockwise{{0, 0}, {0, 2}, {2, 2}, {2, 0}};
  EXPECT_TRUE(Util::IsPointInConvexPolygon({1, 1}, square));
  EXPECT_FALSE(Util::IsPointInConvexPolygon({2, 1}, square));
  EXPECT_TRUE(Util::IsPointInConvexPolygon({2, 1}, clockwise));
  EXPECT_FALSE(Util::IsPointInConvexPolygon({3, 1}, clockwise));
  // A polygon without edges has none that could exclude the point.
  EXPECT_TRUE(Util::IsPointInConvexPolygon({3, 1}, {}));
  EXPECT_TRUE(Util::IsPointOnConvexPolygonBoundary({0, 1}, square));
  EXPECT_TRUE(Util::IsPointOnLine({2, 2}, {0, 0}, {2, 2}));
  // (3, 3) is on the same straight line, but beyond the end of the segment.
  EXPECT_FALSE(Util::IsPointOnLine({3, 3}, {0, 0}, {2, 2}));
  EXPECT_TRUE(Util::IsPointInTriangle({0.5, 0.5}, {{0, 0}, {0, 2}, {2, 0}}));
  // (1, 1) lies on the long side, which counts as outside.
  EXPECT_FALSE(Util::IsPointInTriangle({1, 1}, {{0, 0}, {0, 2}, {2, 0}}));
  int edge = -1;
  // The right side is 0.1 away. It starts at corner 1, (2, 0), hence the edge index 1.
  EXPECT_EQ(Util::CalculateNearestConvexPolygonBoundaryPoint({1.9, 1}, square, edge), Vec(2, 1));
  EXPECT_EQ(edge, 1);
}

TEST(PlaneTest, IntersectsLines) {
  EXPECT_TRUE(Util::IsLineIntersection({{0, 0}, {2, 2}}, {{0, 2}, {2, 0}}));
  // The segments share the end point (2, 2), which doesn't count as an intersection.
  EXPECT_FALSE(Util::IsLineIntersection({{0, 0}, {2, 2}}, {{2, 2}, {3, 0}}));
  // The lines are extended beyond their points: y = 0 and x = 3 meet outside both pairs.
  EXPECT_EQ(Util::CalculateStraightLineIntersectPoint({{0, 0}, {1, 0}}, {{3, 1}, {3, 2}}), Vec(3, 0));
  std::vector<Vec> points{{-1, 0}, {0, -1}, {1, 0}, {0, 1}};
  Util::SortPointsByClockwise(points);
  // The order starts at the top and goes on to the right, with y pointing up.
  EXPECT_EQ(points, (std::vector<Vec>{{0, 1}, {1, 0}, {0, -1}, {-1, 0}}));
}

TEST(PlaneTest, EvaluatesBezierCurves) {
  const Bezier curve{{0, 0}, {1, 2}, {-1, 2}, {4, 0}};
  // The third point is an offset from the end: (4, 0) + (-1, 2) = (3, 2). At 0.5 the weights are
  // 1, 3, 3 and 1 eighths, so x is (3 * 1 + 3 * 3 + 4) / 8 = 2 and y is (3 * 2 + 3 * 2) / 8 = 1.5.
  EXPECT_EQ(curve.GetPointAtTime(0.5), Vec(2, 1.5));
  // Here the points are absolute, with weights of 1/4, 1/2 and 1/4: x is 0.5 + 0.5 and y is 2 / 2.
  EXPECT_EQ(Bezier::BezierCurve({0, 0}, {1, 2}, {2, 0}, 0.5), Vec(1, 1));
}
