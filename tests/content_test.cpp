// The content build: from SVG pictures to the files that the game loads.
#include "content/build.h"
#include "content/even_out.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <cmath>
#include <fstream>
#include <sstream>

#include "engine/assets/drawing.h"
#include "engine/assets/package.h"
#include "foundation/res_manager.h"
#include "game/game_controller.h"

namespace {

namespace fs = std::filesystem;
using namespace engine;

std::string Svg(const std::string& shapes) {
  return R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1125 2436" data-camera="12.18">)" + shapes +
         "\n</svg>";
}

// Reads the whole file first, as Unpack works on bytes in memory. A file that can't be opened
// gives no bytes, which Unpack refuses. The check must be an EXPECT because ASSERT can't be used
// in a function that returns a value, so the test goes on with whatever Unpack left in the result.
template <class T> T Load(const fs::path& file) {
  std::ifstream stream(file, std::ios::binary);
  std::vector<std::uint8_t> bytes{std::istreambuf_iterator<char>(stream), {}};
  T loaded;
  EXPECT_TRUE(Unpack(bytes, loaded)) << file;
  return loaded;
}

// A folder of sources, and the package built from it.
class Content : public testing::Test {
 protected:
  // GoogleTest creates a new fixture for each test, so each test starts with empty sources and no
  // package, and the destructor deletes both.
  Content() { fs::create_directories(sources); }
  ~Content() override { fs::remove_all(folder); }

  // The name can contain folders, and even "../" to write beside the sources instead of inside
  // them.
  void Put(const std::string& name, const std::string& text) { cache::Write(sources / name, text); }

  // Returns the build's output, with "wrong" in front if there were errors.
  std::string Build(const cache::Cache& cache = cache::Cache()) {
    // A build that succeeds and has nothing to do returns an empty string, which the tests about
    // rebuilding rely on.
    std::ostringstream told;
    bool isRight = content::Build(package, {sources}, told, cache);
    return (isRight ? "" : "wrong\n") + told.str();
  }

  // The result refers into the drawing, so the drawing must outlive it. An unknown name throws,
  // which fails the running test without a null check in each caller.
  const DrawnNode& NodeNamed(const Drawing& drawing, const std::string& name) {
    for (const DrawnNode& node : drawing.nodes) {
      if (node.name == name) return node;
    }
    throw std::runtime_error("no thing " + name);
  }

  // The red, green, blue and alpha values at a node's position.
  std::vector<int> ColourAt(const Drawing& drawing, const DrawnNode& node) {
    // Only works for drawings built from Level.svg, because the page's file name is fixed here.
    const DrawnSprite& sprite = drawing.sprites.at(node.sprite);
    Page page = Load<Page>(package / ("Level." + std::to_string(sprite.page) + ".page"));
    // The pivot counts up from the sprite's bottom, but page rows count down from the top. That is
    // why y starts at the sprite's lower edge and subtracts: with a height of 202 and a pivot of
    // 101, the row is 101 below the sprite's top.
    int x = int(sprite.pixels.x + sprite.pivot.x), y = int(sprite.pixels.y + sprite.pixels.height - sprite.pivot.y);
    auto pixel = page.pixels.begin() + (y * page.width + x) * 4;
    return {pixel, pixel + 4};
  }

  // The process id keeps test programs that run at the same time out of each other's files. The
  // folder must be declared before the two paths below, because members are initialised in this
  // order.
  fs::path folder = fs::temp_directory_path() / ("calmo-content-" + std::to_string(getpid()));
  fs::path sources = folder / "sources", package = folder / "package";
};

TEST_F(Content, NamedGroupsBecomeNodes) {
  // This picture and Level.svg both define an id "fill", blue here and red there. Right must stay
  // blue when Level includes it, so each picture has to look up its own ids.
  Put("marks.svg", Svg(R"svg(
    <defs><linearGradient id="fill"><stop stop-color="#00f"/></linearGradient></defs>
    <g id="Right" display="none"><circle cx="562.5" cy="1218" r="50" fill="url(#fill)"/></g>)svg"));
  Put("Level.svg", Svg(R"svg(
    <defs><linearGradient id="fill"><stop stop-color="#f00"/></linearGradient></defs>
    <g id="Room"><rect x="-900" y="-900" width="3000" height="5000" fill="#fff"/></g>
    <g transform="translate(100 0)" opacity=".5">
      <g id="Body" data-pivot="200.25 1218" transform="translate(62 0) scale(2 1)">
        <rect x="150" y="1118" width="100" height="200" fill="url(#fill)"/>
        <g id="Eye" data-pivot="200.25 1118" display="none"><rect x="190" y="1108" width="20" height="20" fill="#0f0"/></g>
        <rect x="190" y="1128" width="20" height="20"/>
        <g id="Happy" data-sprite=""><rect x="150" y="1118" width="50" height="50"/></g>
      </g>
    </g>
    <g id="Marks" data-like="marks" transform="translate(300 -100)"/>)svg"));
  EXPECT_EQ(Build().find("wrong"), std::string::npos);

  // The numbers in the tree are parent indices, with -1 for none. The rectangle drawn after Eye
  // becomes a nameless child of Body, hence the lone "1". Happy has data-sprite, so it adds a
  // sprite but no node.
  auto drawing = Load<Drawing>(package / "Level.scene");
  EXPECT_FLOAT_EQ(drawing.pixelsPerUnit, 100);
  std::string tree;
  for (const DrawnNode& node : drawing.nodes) tree += node.name + std::to_string(node.parent) + " ";
  EXPECT_EQ(tree, "Room-1 Body-1 Eye1 1 Marks-1 Right4 ");

  // Body's pivot passes through scale and both translations: 200.25 * 2 + 62 + 100 = 562.5, the
  // canvas centre. Eye's pivot is 100 pixels higher, so it is at (0, 1). Positions are relative to
  // the parent and y points up, so moving Marks by (300, -100) pixels gives (3, 1).
  EXPECT_EQ(NodeNamed(drawing, "Body").position, Vec(0, 0));
  EXPECT_EQ(NodeNamed(drawing, "Eye").position, Vec(0, 1));
  EXPECT_EQ(NodeNamed(drawing, "Marks").position, Vec(3, 1));
  EXPECT_EQ(NodeNamed(drawing, "Right").position, Vec(0, 0));
  EXPECT_TRUE(NodeNamed(drawing, "Eye").isHidden && NodeNamed(drawing, "Right").isHidden);
  EXPECT_FALSE(NodeNamed(drawing, "Body").isHidden);

  // Colours are multiplied by alpha: red at an opacity of .5 is stored as (128, 0, 0, 128). Eye
  // inherits the opacity from the group around Body, and is drawn although it's hidden.
  EXPECT_EQ(ColourAt(drawing, NodeNamed(drawing, "Body")), (std::vector{128, 0, 0, 128}));
  EXPECT_EQ(ColourAt(drawing, NodeNamed(drawing, "Eye")), (std::vector{0, 128, 0, 128}));
  EXPECT_EQ(ColourAt(drawing, NodeNamed(drawing, "Right")), (std::vector{0, 0, 255, 255}));

  const DrawnSprite& body = drawing.sprites.at(NodeNamed(drawing, "Body").sprite);
  EXPECT_EQ(Vec(body.pixels.width, body.pixels.height), Vec(202, 202));  // including a transparent pixel on each side
  // The pivot is (200.25 - 150) * 2 = 100.5 pixels from the left edge and 1318 - 1218 = 100 from
  // the bottom, plus one for the transparent pixel.
  EXPECT_EQ(body.pivot, Vec(101.5, 101));
  EXPECT_EQ(body.outline, (std::vector<Vec>{{1, 201}, {1, 1}, {201, 1}, {201, 201}}));
  const DrawnSprite& room = drawing.sprites.at(NodeNamed(drawing, "Room").sprite);
  EXPECT_EQ(room.shrink, 4);  // stored at a quarter of the resolution, as it fills the screen and has no edges
  // The rectangle is 3000 pixels wide, but only 360 pixels on each side of the canvas are kept:
  // 1845 / 4 is rounded up to 462, and the transparent pixels make it 464.
  EXPECT_FLOAT_EQ(room.pixels.width, std::ceil((360 + 1125 + 360) / 4.f) + 2);
  EXPECT_EQ(drawing.sprites.back().name, "Right");
  EXPECT_TRUE(std::ranges::any_of(drawing.sprites, [](auto& sprite) { return sprite.name == "Happy"; }));
}

TEST_F(Content, DrawingsCanShareDefinitions) {
  Put("interface.svg",
      Svg("<defs><rect id=\"pill\" x=\"500\" y=\"1200\" width=\"40\" height=\"20\" fill=\"#00f\"/></defs>"));
  Put("Level.svg", Svg("<defs data-like=\"interface\"/><g id=\"Play\"><use href=\"#pill\"/></g>"));
  EXPECT_EQ(Build().find("wrong"), std::string::npos);
  auto drawing = Load<Drawing>(package / "Level.scene");
  EXPECT_EQ(drawing.nodes.size(), 1u);
  // Play has no data-pivot, and its position must still be inside its own shape: the canvas centre
  // is outside the pill, so it wouldn't be blue.
  EXPECT_EQ(ColourAt(drawing, NodeNamed(drawing, "Play")), (std::vector{0, 0, 255, 255}));

  Put("interface.svg",
      Svg("<defs><rect id=\"pill\" x=\"500\" y=\"1200\" width=\"60\" height=\"20\" fill=\"#0f0\"/></defs>"));
  // Level.svg itself is unchanged here. It must be drawn again because the definitions it borrows
  // have changed, and the new width is 60 + 2.
  Build();
  drawing = Load<Drawing>(package / "Level.scene");
  EXPECT_EQ(drawing.sprites[0].pixels.width, 62);
}

TEST_F(Content, DrawingsCanReuseSingleNodesOfOthers) {
  Put("Box.svg", Svg(R"svg(<defs><linearGradient id="paint"><stop stop-color="#00f"/></linearGradient></defs>
    <rect id="Lid" width="40" height="20" fill="url(#paint)"/><rect id="Bottom" width="90" height="90"/>)svg"));
  // The empty "paint" of this picture must not replace the one in Box, or the lid would lose its
  // blue. Only Lid is borrowed, so Bottom adds no node.
  Put("Level.svg", Svg(R"svg(<defs><g data-like="Box"/><linearGradient id="paint"/></defs>
    <g id="Gift"><use href="#Box/Lid"/></g>)svg"));
  EXPECT_EQ(Build().find("wrong"), std::string::npos);
  auto drawing = Load<Drawing>(package / "Level.scene");
  EXPECT_EQ(drawing.nodes.size(), 1u);
  EXPECT_EQ(ColourAt(drawing, NodeNamed(drawing, "Gift")), (std::vector{0, 0, 255, 255}));
}

// The flag is red above y = 200 and blue below. Each piece's first shape cuts out its part, and
// each pivot is where ColourAt looks: Hook's in the red, Corner's in the blue. Edge's is 5 pixels
// from the cut at x = 200, within the 10 pixels that a stroke of 20 reaches inwards, so it's
// green.
TEST_F(Content, DataCutSplitsADrawingIntoPiecesWithOutlines) {
  Put("Level.svg", Svg(R"svg(
    <defs><g id="flag"><path d="M100 100h200v100h-200Z" fill="#f00"/><path d="M100 200h200v100h-200Z" fill="#00f"/></g></defs>
    <g id="Pieces" data-cut="#flag" stroke="#0f0" stroke-width="20">
      <path id="Hook" data-pivot="150 150" d="M0 0H400V200H200V400H0Z"/>
      <g id="Corner" data-pivot="250 250"><path d="M200 200H400V400H200Z"/><g id="Pin" data-pivot="0 0"/></g>
      <path id="Edge" data-pivot="205 250" d="M200 200H400V400H200Z" display="none"/>
    </g>)svg"));
  EXPECT_EQ(Build().find("wrong"), std::string::npos);
  auto drawing = Load<Drawing>(package / "Level.scene");
  std::string tree;
  for (const DrawnNode& node : drawing.nodes) tree += node.name + std::to_string(node.parent) + " ";
  EXPECT_EQ(tree, "Pieces-1 Hook0 Corner0 Pin2 Edge0 ");
  EXPECT_EQ(ColourAt(drawing, NodeNamed(drawing, "Hook")), (std::vector{255, 0, 0, 255}));
  EXPECT_EQ(ColourAt(drawing, NodeNamed(drawing, "Corner")), (std::vector{0, 0, 255, 255}));
  EXPECT_EQ(ColourAt(drawing, NodeNamed(drawing, "Edge")), (std::vector{0, 255, 0, 255}));
  EXPECT_TRUE(NodeNamed(drawing, "Edge").isHidden);
  // Outside the drawing, neither the shape that cuts it nor the shape's stroke is visible.
  EXPECT_EQ(drawing.sprites.at(NodeNamed(drawing, "Hook").sprite).outline,
            (std::vector<Vec>{{101, 1}, {101, 101}, {201, 101}, {201, 201}, {1, 201}, {1, 1}}));
}

TEST_F(Content, ReportsErrorsWithFileAndLine) {
  struct {
    std::string name, shapes, mistake;
  } cases[] = {
      {"NeverClosed", "\n\n<g id=\"A\">", "4: Opening and ending tag mismatch"},
      {"Nameless", "\n<g id=\"A\"/>\n<rect width=\"9\" height=\"9\"/>", "3: this shape belongs to no node"},
      {"LostColour", "\n<g id=\"A\" fill=\"url(#sky)\"/>", "2: unknown id \"sky\""},
      {"BadPivot", "\n<g id=\"A\" data-pivot=\"left\"/>", "2: expected a point on the canvas"},
      {"NothingToCut", "\n<g id=\"A\" data-cut=\"#vase\"/>", "2: unknown id \"vase\""},
      {"NoCut", "<g id=\"A\" data-cut=\"#A\">\n<g id=\"B\"/></g>", "2: a piece must begin with the shape"},
      {"NoProp", "\n<g id=\"A\" data-like=\"moon\"/>", "2: unknown picture \"moon\""},
      {"BadProp", "\n<g id=\"A\" data-like=\"NeverClosed\"/>", "2: NeverClosed.svg has errors"},
      {"Endless", "\n<g id=\"A\" data-like=\"Endless\"/>", "2: Endless.svg can't include itself"},
  };
  for (const auto& c : cases) Put(c.name + ".svg", Svg(c.shapes));
  Put("Right.svg", Svg("<g id=\"A\"/>"));
  Put("Table.json", "{ // a comment\n\"A\": {} \"B\": {} }");
  std::string told = Build();
  EXPECT_NE(told.find("Table.json:2: "), std::string::npos);
  for (const auto& c : cases) EXPECT_NE(told.find(c.name + ".svg:" + c.mistake), std::string::npos) << c.name;
  EXPECT_TRUE(told.starts_with("wrong"));
  EXPECT_TRUE(fs::exists(package / "Right.scene"));
  // Nothing has changed since the last build, so a failed source must not count as up to date.
  EXPECT_TRUE(Build().starts_with("wrong")) << "the next build must report the errors again";
}

TEST_F(Content, RebuildsOnlyWhatHasChanged) {
  Put("marks.svg", Svg("<g id=\"Right\"><rect width=\"9\" height=\"9\"/></g>"));
  Put("Level.svg", Svg("<g id=\"Marks\" data-like=\"marks\"/>"));
  Put("Other.svg", Svg("<g id=\"A\"><rect width=\"9\" height=\"9\"/></g>"));
  Put("Level.json", "{}");
  Build();
  // Also shows that Level.svg and Level.json can share a name, since their outputs differ.
  EXPECT_EQ(Build(), "");

  Put("marks.svg", Svg("<g id=\"Right\"><rect width=\"90\" height=\"90\"/></g>"));
  std::string told = Build();
  EXPECT_NE(told.find("Level:"), std::string::npos) << "Level contains the changed prop";
  EXPECT_EQ(told.find("Other:"), std::string::npos);

  fs::remove(sources / "Other.svg");
  fs::remove(sources / "Level.json");
  Build();
  for (const char* gone : {"Other.scene", "Other.0.page", "Level.json"}) EXPECT_FALSE(fs::exists(package / gone));

  // Two pictures of the same name would write the same output, even from different folders. The
  // message must name both, and "sources/Level.svg" can't match inside the twin's path.
  Put("twin/Level.svg", Svg(""));
  told = Build();
  EXPECT_NE(told.find("twin/Level.svg"), std::string::npos);
  EXPECT_NE(told.find("sources/Level.svg"), std::string::npos);
}

TEST_F(Content, ReusesTheCachedOutputOfOtherBuilds) {
  Put("star.svg", Svg("<g id=\"Star\"><rect width=\"9\" height=\"9\"/></g>"));
  Put("marks.svg", Svg("<g id=\"Right\" data-like=\"star\"/>"));
  Put("Level.svg", Svg("<g id=\"Marks\" data-like=\"marks\"/>"));
  // Deleting the package leaves the cache as the only source of earlier output. "Level:" is told
  // only when the picture is drawn, so its absence means that the files came from the cache.
  auto isDrawnAnew = [&](const char* tool, const fs::path& kept) {
    fs::remove_all(package);
    std::string told = Build(cache::Cache(tool, kept));
    EXPECT_FALSE(told.starts_with("wrong")) << told;
    return told.find("Level:") != told.npos;
  };
  const fs::path kept = folder / "cache";
  EXPECT_TRUE(isDrawnAnew("tool", kept));
  const std::string page = cache::Read(package / "Level.0.page");
  EXPECT_FALSE(isDrawnAnew("tool", kept));
  EXPECT_EQ(cache::Read(package / "Level.0.page"), page);

  EXPECT_TRUE(isDrawnAnew("better tool", kept));
  Put("star.svg", Svg("<g id=\"Star\"><rect width=\"8\" height=\"9\"/></g>"));
  EXPECT_TRUE(isDrawnAnew("tool", kept)) << "a prop inside its prop has changed";
  // Cutting one byte off each entry must make the cache reject it and draw again, not copy damaged
  // files into the package.
  for (const auto& entry : fs::directory_iterator(kept)) fs::resize_file(entry, entry.file_size() - 1);
  EXPECT_TRUE(isDrawnAnew("tool", kept)) << "the cached files are damaged";
  // star.svg is a file, so no folder can be created below it. The build must then succeed without
  // a cache.
  EXPECT_TRUE(isDrawnAnew("tool", sources / "star.svg/cache")) << "the cache folder can't be created";
}

TEST_F(Content, CacheRemovesTheLeastRecentlyUsedEntries) {
  const fs::path kept = folder / "cache";
  const cache::Files files = {{"page", std::string(1000, 'x')}};
  {
    // Three entries of 1000 bytes exceed the limit of 2500, so one has to go. The block ends this
    // cache's life before the next one looks at the folder.
    const cache::Cache cache("tool", kept, 2500);
    int hours = 3;
    for (const char* key : {"first", "second", "third"}) {
      cache.Keep(key, files);
      // Sets the ages to 3, 2 and 1 hours, as entries written within moments of each other would
      // have no clear order.
      fs::last_write_time(kept / key, fs::file_time_type::clock::now() - std::chrono::hours(hours--));
    }
    // Finding "first" counts as using it, so "second" becomes the oldest entry and is the one
    // removed.
    EXPECT_EQ(cache.Find("first"), files);
  }
  const cache::Cache cache("tool", kept);
  EXPECT_TRUE(cache.Find("first") && cache.Find("third"));
  EXPECT_FALSE(cache.Find("second"));
}

TEST_F(Content, DataFilesKeepTheirFolderAndPathsCannotLeaveIt) {
  Put("board/Fold.data/Level_1.json", "[1]");
  Put("small/Dot.data/Level_1.json", "[2]");
  // The length is given because the text starts with a zero byte, which would otherwise end it.
  Put("PolyData.data/Cat.bytes", std::string("\0\xff", 2));
  Put("Fold.data/odd name.json", "[3]");
  // This file lies beside the package too, so "../secret" leads to a file that really exists, and
  // refusing it proves more than a failed lookup.
  Put("../secret.json", "[4]");
  EXPECT_EQ(Build(), "");
  // The open package is shared by the whole process, so the test puts the earlier one back at its
  // end.
  const std::string before = inside::PackageFolder();
  inside::OpenPackage(package);
  EXPECT_EQ(ResManager::Load<std::string>("Main/Json/Fold/Level_1.json"), "[1]");
  EXPECT_EQ(ResManager::Load<std::string>("Main/Svg/PolyData/Cat.bytes"), std::string("\0\xff", 2));
  EXPECT_EQ(GameController::LoadLocalDatasSync<std::string>("Dot/Level_1"), "[2]");

  for (std::string name : {"Level_1", "../secret", "Fold/../Dot/Level_1", "/Dot/Level_1", "Fold/odd name"}) {
    EXPECT_FALSE(GameController::LoadLocalDatasSync<std::string>(name)) << name;
    EXPECT_EQ(ResManager::Load<std::string>("Main/Json/" + name + ".json"), "") << name;
  }
  EXPECT_EQ(ResManager::Load<std::string>("Main/Json/Fold"), "") << "a folder must not be read as a file";

  fs::remove_all(sources / "small");
  Build();
  EXPECT_FALSE(ResManager::IsExist("Main/Json/Dot/Level_1.json"));
  inside::OpenPackage(before);
}

TEST(PackedDrawing, RefusesBrokenBytes) {
  Drawing drawing = {.pixelsPerUnit = 81.2f, .pages = 1};
  drawing.nodes = {{"Alpaca", -1, {1, 2}, 0, true}, {"", 0}};
  drawing.sprites = {{"Alpaca", 0, {1, 2, 3, 4}, {5, 6}, {{0, 0}, {3, 0}, {3, 4}}}};
  std::vector<std::uint8_t> bytes = Pack(drawing);
  Drawing read;
  ASSERT_TRUE(Unpack(bytes, read));
  // Comparing the packed bytes covers all packed fields without needing a comparison for each
  // type.
  EXPECT_EQ(Pack(read), bytes);
  EXPECT_EQ(read.nodes[0].position, Vec(1, 2));

  // Tries each shorter length, including zero, and one flipped bit in each byte. A refused drawing
  // must also be left empty, so that no half-read nodes are used.
  for (std::size_t i = 0; i < bytes.size(); i++) {
    EXPECT_FALSE(Unpack(std::span(bytes).first(i), read));
    auto changed = bytes;
    changed[i] ^= 0x40;
    EXPECT_FALSE(Unpack(changed, read));
    EXPECT_TRUE(read.nodes.empty());
  }
}

TEST(Page, RefusesBrokenBytes) {
  Page page = {40, 30, std::vector<std::uint8_t>(40 * 30 * 4, 7)}, read;
  page.pixels[777] = 1;
  std::vector<std::uint8_t> bytes = Pack(page);
  ASSERT_TRUE(Unpack(bytes, read));
  EXPECT_EQ(read.pixels, page.pixels);

  for (std::size_t i = 0; i < bytes.size(); i++) EXPECT_FALSE(Unpack(std::span(bytes).first(i), read));
  // Unlike for a drawing, only changes to the first 12 bytes are tested here, while each shortened
  // length must still be refused.
  for (std::size_t i = 0; i < 12; i++) {
    auto changed = bytes;
    changed[i] ^= 0x40;
    EXPECT_FALSE(Unpack(changed, read)) << "byte " << i;
  }
}

// A disc with a colour gradient and a soft edge
Page Disc() {
  Page page = {300, 200, {}};
  for (int y = 0; y < page.height; y++)
    for (int x = 0; x < page.width; x++) {
      // Alpha is 1 up to 79 pixels from the centre (150, 100) and 0 from 80 on. At 79.5 it is .5,
      // and the colours are multiplied by it as well.
      float alpha = std::clamp(80 - std::hypot(float(x - 150), float(y - 100)), 0.f, 1.f);
      for (int part : {x / 3 + y / 4, 200 - x / 2, y, 255}) page.pixels.push_back(std::uint8_t(float(part) * alpha));
    }
  return page;
}

TEST(Page, CanBeReadInPart) {
  Page page = Disc(), part;
  // A width of 50.5 from x = 100 ends in the middle of a pixel, and that pixel is included, which
  // makes 51 columns.
  ASSERT_TRUE(Unpack(Pack(page), part, Rect{100, 70, 50.5f, 90}));
  ASSERT_EQ(part.width, 51);
  ASSERT_EQ(part.height, 90);
  for (int y = 0; y < part.height; y++) {
    auto row = page.pixels.begin() + ((y + 70) * page.width + 100) * 4;
    EXPECT_TRUE(std::equal(row, row + part.width * 4, part.pixels.begin() + y * part.width * 4)) << "row " << y;
  }
}

TEST(Page, EvenOutChangesPixelsOnlySlightly) {
  Page page = Disc(), evened = page;
  content::EvenOut(evened);
  // Evening out is only worth its small changes if the page packs to less than two thirds of its
  // size.
  EXPECT_LT(Pack(evened).size(), Pack(page).size() * 2 / 3);
  for (std::size_t i = 0; i < page.pixels.size(); i += 4) {
    int alpha = page.pixels[i + 3];
    bool isEdge = alpha > 0 && alpha < 255;
    // Fully opaque and fully transparent pixels must keep their exact alpha; only the soft edge
    // may change it. ASSERT stops at the first wrong pixel instead of reporting up to 240,000
    // values.
    if (!isEdge) ASSERT_EQ(evened.pixels[i + 3], alpha);
    for (std::size_t part = i; part < i + 4; part++) ASSERT_NEAR(evened.pixels[part], page.pixels[part], 24);
  }
  // Inside the disc, far from its edge, the limit is 1 instead of 24.
  std::size_t middle = (100 * 300 + 150) * 4;
  for (std::size_t i = middle; i < middle + 4; i++) EXPECT_NEAR(evened.pixels[i], page.pixels[i], 1);
}

// A strip of sky that is drawn on the same sky: a changed colour at its edge would be visible
TEST(Page, KeepsStraightEdgesInTheirColour) {
  Page page{200, 10, std::vector<std::uint8_t>(200 * 10 * 4)};
  // Rows 0 to 3 stay transparent, so the strip has a hard edge at y = 4. Its grey rises from 150
  // to 169 across the width.
  for (int y = 4; y < 10; y++)
    for (int x = 0; x < 200; x++)
      for (int part = 0; part < 4; part++)
        page.pixels[(std::size_t(y) * 200 + std::size_t(x)) * 4 + std::size_t(part)] =
            part == 3 ? 255 : std::uint8_t(150 + x / 10);
  Page evened = page;
  content::EvenOut(evened);
  for (std::size_t i = 0; i < page.pixels.size(); i++) ASSERT_NEAR(evened.pixels[i], page.pixels[i], 2);
}

}  // namespace
