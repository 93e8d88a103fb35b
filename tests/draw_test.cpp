// The renderer, checked pixel by pixel; also image files and text layout.
#include <gtest/gtest.h>
#include <png.h>

#include <cmath>
#include <random>

#include "engine/assets/package.h"
#include "engine/draw/cut.h"
#include "engine/draw/line.h"
#include "engine/draw/words.h"

namespace engine::draw {

// GoogleTest finds this through the namespace of its argument and calls it when a comparison
// fails, so the message gives a picture's size instead of its raw content.
void PrintTo(const Picture& picture, std::ostream* out) { *out << picture.width << " x " << picture.height; }

namespace {

const Color kRed("#FF0000"), kGreen("#00FF00"), kBlue("#0000FF"), kWhite, kClear(0, 0, 0, 0);

// Compares each component by itself; the usual tolerance of 0.03 is about 7 steps of 255. Failures
// are reported at the line in here, so the text in where has to tell which check it was.
void ExpectNear(Color seen, Color right, const std::string& where, float tolerance = 0.03f) {
  bool isRight = std::abs(seen.r - right.r) <= tolerance && std::abs(seen.g - right.g) <= tolerance &&
                 std::abs(seen.b - right.b) <= tolerance && std::abs(seen.a - right.a) <= tolerance;
  EXPECT_TRUE(isRight) << where << ": " << seen.r << " " << seen.g << " " << seen.b << " " << seen.a;
}

// Goes counterclockwise from the lower left corner. The texture coordinate v is 1 at the bottom,
// since y grows upwards but the rows of a texture are counted from its top.
Shape Box(Rect area, Color color = {}) {
  float right = area.x + area.width, top = area.y + area.height;
  return {{{area.x, area.y}, 0, 1, color},
          {{right, area.y}, 1, 1, color},
          {{right, top}, 1, 0, color},
          {{area.x, top}, 0, 0, color}};
}

Picture Quarters() {  // red and green in the upper half, blue and white in the lower one
  Picture picture(16, 16);
  for (int y = 0; y < 16; y++)
    for (int x = 0; x < 16; x++) picture.Set(x, y, y < 8 ? x < 8 ? kBlue : kWhite : x < 8 ? kRed : kGreen);
  return picture;
}

// Renders 100 x 100 units to a hidden window of 100 x 100 pixels
class Drawing : public testing::Test {
 protected:
  void SetUp() override { Open(Display::Hidden, {100, 100}); }
  void TearDown() override { Close(); }
  // One unit is one pixel, so the tests can use the same numbers to place a shape and to look up
  // its pixels.
  void Start(Color ground = kClear) { Begin({}, View::Of({0, 0, 100, 100}), ground); }
};

TEST(PictureFiles, PngKeepsEveryPixel) {
  Picture picture(3, 2);
  picture.Set(0, 0, kRed);
  // These components are whole steps of 255 (51, 102, 153 and 102), so they survive as bytes and
  // can be compared exactly.
  picture.Set(2, 1, {0.2f, 0.4f, 0.6f, 0.4f});
  picture.Set(3, 0, kGreen);  // outside the picture, so ignored
  Picture again = FromPng(ToPng(picture));
  ASSERT_EQ(again.width, 3);
  EXPECT_EQ(again.pixels, picture.pixels);
  // Reading outside the picture gives the nearest pixel, whereas writing there does nothing.
  EXPECT_EQ(again.At(-5, -5), kRed);
}

TEST(PictureFiles, JpgKeepsTheColoursApproximately) {
  Picture again = FromJpg(ToJpg(Quarters()));
  ASSERT_EQ(again.height, 16);
  // JPEG can blur colours across the borders at 8, so the samples lie a few pixels inside their
  // quarters and have a wider tolerance.
  ExpectNear(again.At(3, 3), kBlue, "lower left", 0.15f);
  ExpectNear(again.At(12, 12), kGreen, "upper right", 0.15f);
}

TEST(PictureFiles, BrokenFilesGiveAnEmptyPicture) {
  std::vector<std::uint8_t> png = ToPng(Quarters()), jpg = ToJpg(Quarters());
  const Vec size(Quarters().width, Quarters().height);
  EXPECT_EQ(SizeInFile(png), size);
  EXPECT_EQ(SizeInFile(jpg), size);
  // The files end after nothing, one byte, part of the header, the first half, or 30 bytes early.
  // The end chunk of a PNG file has only 12 bytes, so the last cut also removes something before
  // it.
  for (auto* bytes : {&png, &jpg})
    for (size_t length : {size_t(0), size_t(1), size_t(20), bytes->size() / 2, bytes->size() - 30}) {
      std::vector<std::uint8_t> part(bytes->begin(), bytes->begin() + std::ptrdiff_t(length));
      EXPECT_FALSE(FromPng(part)) << length;
      EXPECT_FALSE(FromJpg(part)) << length;
    }
  EXPECT_FALSE(FromPng(jpg));
  EXPECT_FALSE(FromJpg(png));
}

// A white image of a few kilobytes can fill a phone's memory when it is decoded, so there is a size limit.
TEST(PictureFiles, TooLargeFilesGiveAnEmptyPicture) {
  png_image file{.version = PNG_IMAGE_VERSION, .width = 8192, .height = 4097, .format = PNG_FORMAT_GRAY};
  const std::vector<std::uint8_t> white(size_t(file.width) * file.height, 255);
  std::vector<std::uint8_t> bytes(1 << 20);
  png_alloc_size_t size = bytes.size();
  ASSERT_TRUE(png_image_write_to_memory(&file, bytes.data(), &size, 0, white.data(), 0, nullptr));
  bytes.resize(size);
  EXPECT_FALSE(FromPng(bytes));
}

TEST(PictureFiles, ShrinkingIgnoresTheColorOfTransparentPixels) {
  Picture picture(4, 3);
  for (int y = 0; y < 3; y++)
    for (int x = 0; x < 4; x++) picture.Set(x, y, x % 2 ? kRed : Color(0, 1, 0, 0));
  // Each new pixel covers three transparent green pixels and three opaque red ones. A plain mean
  // would mix in the green; weighted by alpha, the colour stays pure red and only alpha falls to
  // 0.5.
  Picture small = Shrunk(picture, 2, 1);
  ExpectNear(small.At(1, 0), {1, 0, 0, 0.5f}, "mean");
}

TEST_F(Drawing, TexturesAreUprightAndCanBeTinted) {
  Texture picture = MakeTexture(Quarters());
  Start(kWhite);
  Draw({picture}, Box({10, 10, 40, 40}));
  Draw({picture}, Box({60, 10, 20, 20}, {1, 0, 1, 0.5f}));
  Draw({picture, Material::Picture, {1, 1, 1, 0.5f}}, Box({60, 60, 20, 20}));
  Draw({}, Box({10, 60, 10, 10}, {2, -1, 0, 7}));
  Picture seen = Read();
  ExpectNear(seen.At(15, 45), kRed, "upper left");
  ExpectNear(seen.At(45, 45), kGreen, "upper right");
  ExpectNear(seen.At(15, 15), kBlue, "lower left");
  ExpectNear(seen.At(5, 5), kWhite, "beside it");
  // The red quarter times the vertex colour is red with alpha 0.5, and over white that gives 1,
  // 0.5, 0.5.
  ExpectNear(seen.At(63, 27), {1, 0.5f, 0.5f}, "half transparent vertices");
  ExpectNear(seen.At(63, 77), {1, 0.5f, 0.5f}, "half transparent paint");
  ExpectNear(seen.At(15, 65), kRed, "colour components outside 0 to 1");
}

// Draw calls with the same paint are merged where possible. That must not change the result.
TEST_F(Drawing, LaterDrawCallsCoverEarlierOnes) {
  std::vector<Texture> textures(4);
  for (size_t i = 1; i < textures.size(); i++)  // textures[0] stays empty: plain colour
    textures[i] = MakeTexture(1, 1, {255, 255, 255, 255});
  std::mt19937 random(5);
  Picture right(100, 100);
  Start();
  for (int i = 0; i < 600; i++) {
    // A rectangle covers pixel 89 + 9 = 98 at most, so it stays within the picture.
    int x = int(random() % 90), y = int(random() % 90), width = 1 + int(random() % 10), height = 1 + int(random() % 10);
    // Whole steps of 255 come back unchanged, which the exact comparison at the end relies on.
    Color color(float(random() % 256) / 255, float(random() % 256) / 255, float(random() % 256) / 255);
    // A call that is merged across an overlapping one with another paint would leave wrong pixels.
    Draw({textures[random() % textures.size()]}, Box({float(x), float(y), float(width), float(height)}, color));
    for (int v = y; v < y + height; v++)
      for (int u = x; u < x + width; u++) right.Set(u, v, color);
  }
  EXPECT_EQ(Read().pixels, right.pixels);
}

TEST_F(Drawing, MasksShowOnlyTheInsideOrTheOutside) {
  Picture half(2, 1);
  half.Set(0, 0, kWhite);
  // The left pixel is opaque and the right one transparent. Without smoothing, the mask has a
  // sharp edge at x = 30, between the samples at 25 and 35.
  Texture picture = MakeTexture(half, {.isSmooth = false});
  Mask shape{Box({20, 20, 20, 20})}, hole{Box({20, 20, 20, 20}), true}, second{Box({50, 20, 20, 20}), true};
  Mask alpha{Box({20, 20, 20, 20}), false, picture}, alphaHole{Box({20, 20, 20, 20}), true, picture};
  std::reverse(shape.shape.begin(), shape.shape.end());  // reversed, as for a mirrored node
  struct Case {
    const char* name;
    std::vector<Mask> masks;
    // Whether these areas are drawn: the left and right half of the first mask, the area beside it, and the second mask
    bool isLeft, isRight, isBeside, isInSecond;
  } cases[] = {{"inside", {shape}, true, true, false, false},
               {"outside", {hole}, false, false, true, true},
               {"outside two", {hole, second}, false, false, true, false},
               {"inside a picture", {alpha}, true, false, false, false},
               {"outside a picture", {alphaHole}, false, true, true, true},
               {"outside one, inside another", {alpha, second}, true, false, false, false}};
  // A pixel must pass all masks of a case. In the last one, x = 25 passes both, x = 35 meets the
  // transparent half of the picture, and x = 45 and 60 lie outside the first mask.
  for (const Case& test : cases) {
    for (bool isMesh : {false, true}) {
      Start();
      Shape all = Box({0, 0, 100, 100}, kRed);
      if (isMesh) Draw({}, Fan(all), test.masks);
      else Draw({}, all, test.masks);
      Picture seen = Read();
      auto expect = [&](int x, int y, bool isSeen) {
        ExpectNear(seen.At(x, y), isSeen ? kRed : kClear, std::string(test.name) + " at " + std::to_string(x));
      };
      expect(25, 27, test.isLeft);
      expect(35, 27, test.isRight);
      expect(45, 27, test.isBeside);
      expect(60, 27, test.isInSecond);
      expect(90, 90, test.isBeside);
    }
  }
}

TEST_F(Drawing, RoundMasksHaveNoCracks) {
  for (float angle = 0; angle < 3; angle += 0.37f) {
    Mask round{.isHole = true}, inside;
    // 24 steps of 0.2617994 make a full circle. The outer loop turns it, so the corners fall on
    // different pixels each time.
    for (int i = 0; i < 24; i++) {
      float around = angle + float(i) * 0.2617994f;
      round.shape.push_back({{50 + 20 * std::cos(around), 50 + 20 * std::sin(around)}});
    }
    inside.shape = round.shape;
    Start();
    Draw({}, Box({0, 0, 100, 100}, kRed), {{round}});
    Picture outer = Read();
    Start();
    Draw({}, Box({0, 0, 100, 100}, kRed), {{inside}});
    Picture inner = Read();
    for (int y = 0; y < 100; y++)
      for (int x = 0; x < 100; x++) {
        // Pixel centres lie at half units, so the middle of the circle at 50 is 49.5 in pixel
        // numbers.
        float distance = std::hypot(float(x) - 49.5f, float(y) - 49.5f);
        if (std::abs(distance - 20) < 1.5f) continue;  // skips the antialiased edge
        // The comparison gives 1 or 0, and alpha must match it exactly, so a single pixel showing
        // through a seam fails the test.
        ASSERT_EQ(outer.At(x, y).a, distance > 20) << x << " " << y;
        ASSERT_EQ(inner.At(x, y).a, distance < 20) << x << " " << y;
      }
  }
}

TEST_F(Drawing, RenderTargetsCanBeDrawnAsTextures) {
  Texture target = MakeTexture(40, 20), picture = MakeTexture(Quarters());
  Begin(target, View::Of({0, 0, 40, 20}), kClear);
  Draw({picture}, Box({0, 0, 20, 20}, {1, 1, 1, 0.5f}));
  Free(picture);  // the current frame must still draw it
  End();
  ExpectNear(Read(target).At(3, 17), {1, 0, 0, 0.5f}, "read back");
  Start(kWhite);
  // Drawn at twice its size, so the pixel at 5, 35 shows the target near 3, 18, in the red
  // quarter. The result 1, 0.5, 0.5 means that alpha was applied only once.
  Draw({target}, Box({0, 0, 80, 40}));
  Picture seen = Read();
  ExpectNear(seen.At(5, 35), {1, 0.5f, 0.5f}, "upper left");
  ExpectNear(seen.At(5, 5), {0.5f, 0.5f, 1}, "lower left");
  ExpectNear(seen.At(60, 20), kWhite, "transparent half");
}

TEST_F(Drawing, TextureUpdatesChangeOnlyTheirArea) {
  Texture early = MakeTexture(4, 4, {}, {.isSmooth = false});
  std::vector<std::uint8_t> white(2 * 2 * 4, 255);
  // The first update comes before the texture is first drawn, the second one after that
  Update(early, 0, 0, 2, 2, white);
  for (bool isSecond : {false, true}) {
    if (isSecond) Update(early, 2, 2, 2, 2, white);
    Start();
    // Each pixel of the texture becomes a square of 10 units. Row 0 is the uppermost, so the
    // update at 0, 0 appears at the upper left and the one at 2, 2 at the lower right.
    Draw({early}, Box({0, 0, 40, 40}));
    Picture seen = Read();
    ExpectNear(seen.At(5, 35), kWhite, "upper left");
    ExpectNear(seen.At(35, 35), kClear, "upper right");
    ExpectNear(seen.At(35, 5), isSecond ? kWhite : kClear, "lower right");
  }
}

TEST_F(Drawing, LinesHaveTheGivenWidth) {
  const Vec corner[] = {{10, 20}, {80, 20}, {80, 90}};
  LineEnd end{10, kRed};
  Start();
  Draw({}, Line(corner, {end, end}));
  Picture seen = Read();
  // A width of 10 covers y from 15 to 25 along the first stretch, and the start reaches 5 units
  // further, to x = 5. At the corner, 82, 18 is within 5 units of 80, 20, but 84, 15 is about 6.4
  // away, so a corner that isn't rounded fails.
  for (auto [x, y, isSeen] : {std::tuple(40, 23, true),
                              {40, 16, true},
                              {40, 26, false},
                              {40, 13, false},
                              {7, 20, true},
                              {4, 20, false},
                              {82, 18, true},
                              {84, 15, false},
                              {77, 50, true},
                              {73, 50, false}})
    ExpectNear(seen.At(x, y), isSeen ? kRed : kClear, std::to_string(x) + " " + std::to_string(y));
}

TEST_F(Drawing, DashesMoveAlongAClosedLine) {
  std::vector<Vec> ring = {{10, 10}, {90, 10}, {90, 90}, {10, 90}};
  for (float travelled : {0.f, 0.5f, 7.f}) {
    Start();
    // The ring is 320 units long, so 16 dashes repeat every 20 units: a dash from x = 10 to 20, a
    // gap from 20 to 30, and so on. Moving by 0.5 swaps them, and moving by 7 whole repeats
    // changes nothing.
    Draw({}, Line(ring, {{4, kRed}, {4, kRed}, true, 16, travelled}));
    Picture seen = Read();
    bool isMoved = travelled == 0.5f;
    for (int i = 0; i < 4; i++) {
      ExpectNear(seen.At(15 + i * 20, 10), isMoved ? kClear : kRed, "dash " + std::to_string(i));
      ExpectNear(seen.At(25 + i * 20, 10), isMoved ? kRed : kClear, "gap " + std::to_string(i));
    }
  }
}

TEST_F(Drawing, DegenerateLinesStayWithinBounds) {
  LineStyle style{{5, kRed}, {0, kRed}, true};
  // The lines below have no points, no length, repeated points or a way that turns back on itself,
  // where finding a direction could divide by zero. A position that isn't a number fails too, as
  // it is never less than 30.
  for (float dashes : {0.f, 0.4f, 30.f, 100000.f}) {
    style.dashes = dashes;
    for (const std::vector<Vec>& points : std::vector<std::vector<Vec>>{
             {}, {{1, 1}}, {{1, 1}, {1, 1}}, {{1, 1}, {9, 1}}, {{1, 1}, {9, 1}, {1, 1}, {9, 1}, {9, 1}}})
      for (const Vertex& vertex : Line(points, style, 1).vertices)
        ASSERT_LT(Length(vertex.position), 30) << dashes << ", " << points.size() << " points";
  }
}

TEST(Sheets, CutSheetAlsoSplitsTheTextureCoordinates) {
  Shape sheet = Box({0, 0, 10, 10});
  // The cut runs upwards at x = 4, beyond the sheet at both ends; the part to the left of it comes
  // first.
  auto parts = CutSheet(sheet, {4, -1}, {4, 11});
  ASSERT_TRUE(parts);
  for (const Vertex& corner : parts->first) {
    EXPECT_LE(corner.position.x, 4);
    EXPECT_FLOAT_EQ(corner.u, corner.position.x / 10);
  }
  EXPECT_EQ(parts->second.size(), 4u);
  EXPECT_FALSE(CutSheet(sheet, {10, 0}, {10, 1}));  // cut along an edge
  EXPECT_FALSE(CutSheet(sheet, {11, 0}, {11, 1}));
  EXPECT_EQ(CutSheet(sheet, {0, 0}, {1, 1})->first.size(), 3u);  // cut from corner to corner
}

class Writing : public testing::Test {
 protected:
  void SetUp() override {
    inside::OpenPackage("resources");
    Open(Display::None, {100, 100});
  }
};

TEST_F(Writing, TextIsMeasuredWithoutADisplay) {
  TextStyle style{.size = 10};
  auto width = [&](std::string_view text) { return SizeOf(text, style).x; };
  EXPECT_GT(width("Größe"), width("Größ"));
  EXPECT_GT(width("İğşı"), 0);
  EXPECT_NEAR(width("水水"), 20, 0.01f);
  EXPECT_GT(width("한국어"), 0);
  EXPECT_FLOAT_EQ(width("a\U0001F600b"), width("ab"));  // no font has this character
  // The byte ff never occurs in UTF-8, and e6 b0 begins a character of three bytes whose last one
  // is missing.
  EXPECT_FLOAT_EQ(width("a\xff\xe6\xb0"), width("a"));  // invalid UTF-8
  EXPECT_FLOAT_EQ(width("<color=#FF0000>a</color>b"), width("ab"));
  EXPECT_FLOAT_EQ(SizeOf("a\nb", style).y, 25);
}

TEST_F(Writing, BreaksLinesWhereItIsAllowed) {
  struct Case {
    const char* text;
    float width;
    float lines;
  } cases[] = {{"one two", 1000, 1}, {"one two", 25, 2},  {"one two ", 41, 1}, {"wonderful", 20, 3},
               {"水水水水", 25, 2},  {"水水、水", 20, 3}, {"", 10, 1},         {"a\n\nb", 0, 3}};
  // A word that is too wide is broken inside, as in the fourth case, and a space at the end needs
  // no room. The sign 、 may not start a line, so at width 20 the second 水 moves down with it,
  // which makes three lines instead of two.
  for (const Case& test : cases) {
    TextStyle style{.size = 10, .width = test.width, .lineHeight = 1};
    EXPECT_FLOAT_EQ(SizeOf(test.text, style).y, test.lines * 10) << test.text;
  }
}

TEST_F(Writing, OutlinesAreDrawnBehindAllLetters) {
  // Replaces the fixture's Display::None, because pixels have to be read. The fixture has no
  // TearDown, so the test closes the display itself.
  Open(Display::Hidden, {100, 100});
  Begin({}, View::Of({-50, -50, 100, 100}), kClear);
  // Later parts cover earlier ones, so the rims of both letters must come before the letters
  // themselves.
  for (const TextMesh::Part& part : Write("II", {.size = 100, .color = kRed, .rim = 9, .rimColor = kBlue}).parts)
    Draw(part.paint, part.mesh);
  Picture seen = Read();
  // Looks for the left edge of the first letter; the limit of 0.9 skips pixels blended with the
  // rim. As the rim is 9 wide, the pixel 4 to the left is blue and the one 12 to the left is past
  // it.
  int firstRed = 0;
  while (firstRed < 100 && seen.At(firstRed, 50).r < 0.9f) firstRed++;
  ASSERT_LT(firstRed, 50);
  ExpectNear(seen.At(firstRed - 4, 50), kBlue, "rim");
  ExpectNear(seen.At(firstRed - 12, 50), kClear, "beside it");
  ExpectNear(seen.At(firstRed + 3, 50 + 30), kRed, "upper part");
  ExpectNear(seen.At(firstRed + 3, 50 - 30), kRed, "lower part");
  Close();
}

TEST(WithoutDisplay, DrawingDoesNothingAndTexturesStayBlank) {
  Open(Display::None, {30, 20});
  Texture texture = MakeTexture(8, 4);
  Begin(texture, View(), kRed);
  Draw({texture}, Box({0, 0, 1, 1}));
  End();
  ShowFrame();
  EXPECT_EQ(Read(texture).pixels, Picture(8, 4).pixels);
  EXPECT_EQ(Read().width, 30);
  // The window counts y from the top and the result counts it from the bottom: 20 - 5 = 15.
  EXPECT_EQ(FromWindow({3, 5}), Vec(3, 15));
  Free(texture);
  EXPECT_EQ(SizeOf(texture), Vec());
  Close();
}

}  // namespace
}  // namespace engine::draw
