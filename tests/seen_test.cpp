// Rendering of 2D scenes: particles, masks, text, cameras; also the error messages for scene files.
#include <gtest/gtest.h>
#include <unistd.h>

#include <cmath>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "content/build.h"
#include "engine/assets/package.h"
#include "engine/camera.h"
#include "engine/collider.h"
#include "engine/draw/gpu.h"
#include "engine/draw/scene.h"
#include "engine/inside.h"
#include "engine/log.h"
#include "engine/looks.h"
#include "engine/particles.h"
#include "engine/run/frames_test.h"
#include "engine/ui.h"

namespace {

using namespace engine;

// The node is declared before the component because members are initialised in that order. It is
// destroyed at the end since the scene outlives the test.
struct ParticlesTest : testing::Test {
  Node node = Scene().Create("Thing");
  Ref<Particles> particles = node.Add<Particles>();
  ~ParticlesTest() override { node.Destroy(); }
};

TEST_F(ParticlesTest, EffectEndsWithItsLastParticle) {
  particles->SetEffect("hair");  // particles appear within 0.3 s, and fly for up to a second
  int heard = 0;
  Callback<> end(particles.operator->(), [&heard] { heard++; });
  particles->OnEnd(end);
  Awaitable playing = particles->Play();
  EXPECT_TRUE(particles->IsPlaying());
  int frames = FramesUntilEnd(playing);
  // At 60 frames per second, 18 frames are the 0.3 s in which particles appear and 60 are the
  // longest flight. The effect must therefore last 55 to 83 frames, including 5 frames of
  // tolerance.
  EXPECT_GT(frames, 18 + 36);
  EXPECT_LE(frames, 18 + 60 + 5);
  EXPECT_FALSE(particles->IsPlaying());
  EXPECT_EQ(heard, 1);
}

TEST_F(ParticlesTest, EffectsRestartedInOnEndKeepTheirSpeed) {
  particles->SetEffect("hair");
  int played = 0, frames = 0;
  // Play is called while the end of the previous round is still being reported. A round that
  // inherited the elapsed time of the one before would end too soon.
  Callback<> again(particles.operator->(), [&] { played++, particles->Play(); });
  particles->OnEnd(again);
  particles->Play();
  while (played < 5) Frames(1), frames++;
  // Five full rounds take more than 5 * 54 = 270 frames.
  EXPECT_GT(frames, 5 * (18 + 36));
}

// Renders 10 x 10 units to 1000 x 1000 pixels, with the origin in the middle.
struct Drawn : testing::Test {
  // The members below are initialised before this body runs, so the camera and the level already
  // exist here.
  Drawn() {
    SetScreen(1000, 1000);
    draw::Open(draw::Display::Hidden, {1000, 1000});
    // The size is half the height of the view: 10 units on 1000 pixels make 100 pixels per unit,
    // which At relies on.
    camera->SetSize(5);
    camera->SetBackground(white);
  }
  // The main camera and the screen are shared, so each value changed by the constructor or by a
  // test body is put back here, except the background and the layers left out. One frame runs
  // before the screen gets its usual size again.
  ~Drawn() override {
    level.Destroy();
    camera->object.SetAngles({0, 0, 0});
    camera->object.SetPosition({0, 0, -10});
    camera->SetFieldOfView(0);
    camera->SetSize(9);
    NextFrameOfGame();
    SetScreen(1125, 2436);
  }

  // A square, 2 units wide
  Node Square(Color color, Vec at = {}) {
    Node node = level.Create("Square");
    node.SetSprite(Plain(color));
    node.SetPosition(at);
    return node;
  }
  // Sprites have 100 pixels per unit, so 200 pixels make the 2 units of Square.
  static draw::Picture Plain(Color color) {
    draw::Picture picture(200, 200);
    for (int y = 0; y < 200; y++)
      for (int x = 0; x < 200; x++) picture.Set(x, y, color);
    return picture;
  }

  // At reads the stored picture, not the scene, so a test must call this again after each change
  // it wants to see.
  void Look() {
    inside::DrawScene();
    seen = draw::Read();
  }
  char At(Vec world) const {  // the colour at a point: 'r', 'g', 'b' or 'w' for white
    // For example, {1.9, 0.1} is read at pixel (690, 510). Rows count upwards, like y in the
    // world. Points 5 or more units from the middle are outside the picture.
    Color color = seen.At(int(500 + world.x * 100), int(500 + world.y * 100));
    // The differences of the three channels are added, so a blended pixel at an edge gives '?'
    // instead of the nearest colour.
    for (auto [name, known] : {std::pair('r', red), {'g', green}, {'b', blue}, {'w', white}})
      if (std::abs(color.r - known.r) + std::abs(color.g - known.g) + std::abs(color.b - known.b) < 0.1f) return name;
    return '?';
  }

  const Color red{1, 0, 0}, green{0, 1, 0}, blue{0, 0, 1}, white;
  Ref<Camera> camera = MainCamera();
  Node level = Scene().Create("Level");
  draw::Picture seen;
};

TEST_F(Drawn, ImagesCreatedAtRuntimeAreDrawn) {
  Square(red, {1, 1});
  Look();
  // The square covers 0 to 2 on both axes: this point is just inside its corner, the next one just
  // outside its right edge.
  EXPECT_EQ(At({1.9f, 0.1f}), 'r');
  EXPECT_EQ(At({2.1f, 1}), 'w');
}

TEST_F(Drawn, MasksShowNodesInsideOrOutsideShapes) {
  Node board = Square(red), window = level.Create("Window"), hole = level.Create("Hole");
  Node other = Square(blue, {0.7f, 0});
  // The window reaches from -0.5 to 0.5 in y, which separates the points at 0.4 and 0.6 below.
  window.Add<BoxCollider>()->SetSize({4, 1});
  hole.SetPosition({-0.7f, 0});
  hole.Add<CircleCollider>()->SetRadius(0.2f);
  other.SetScale(0.1f);
  // A hidden node must still work as a mask. Scaled to 0.1, it cuts a hole 0.2 units wide.
  other.Hide();
  board.MaskInside(window);
  board.MaskOutside(hole);
  board.MaskOutside(other);
  Look();
  EXPECT_EQ(At({0, 0.4f}), 'r');
  EXPECT_EQ(At({0, 0.6f}), 'w') << "outside the inner mask";
  for (float x : {-0.7f, 0.7f}) EXPECT_EQ(At({x, 0}), 'w') << "in a hole";
  // The point is about 0.28 from the centre of the hole, beyond its radius of 0.2, but it would
  // lie within a square hole of the same width.
  EXPECT_EQ(At({-0.5f, 0.19f}), 'r') << "the hole is round";
  hole.Destroy();
  Look();
  EXPECT_EQ(At({-0.7f, 0}), 'r') << "a destroyed mask must have no effect";
  board.RemoveMasks();
  Look();
  // This point is outside the window but inside the board, so it turns red only when the inner
  // mask is gone too.
  EXPECT_EQ(At({0, 0.9f}), 'r');
}

TEST_F(Drawn, FlatMeshesAreVisibleFromBothSides) {
  Node sheet = level.Create("Sheet");
  sheet.Add<FlatMesh>()->SetMesh({{{{0, 0}}, {{2, 0}}, {{2, 2}}, {{0, 2}}}, {0, 1, 2, 0, 2, 3}});
  sheet.SetColor(red);
  EXPECT_EQ(sheet.Bounds(), Rect(0, 0, 2, 2));
  Look();
  EXPECT_EQ(At({1, 0.5f}), 'r');
  // Half a turn around y moves the sheet from 0..2 to -2..0 and shows its back, which must be
  // drawn as well.
  sheet.SetAngles({.y = 180});
  Look();
  EXPECT_EQ(At({1, 0.5f}), 'w');
  EXPECT_EQ(At({-1, 0.5f}), 'r');
}

TEST_F(Drawn, TextIsDrawnInWorldSpace) {
  draw::SetFonts({{"/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf"}});
  Node sign = Square(green);
  auto text = sign.Create("Label").Add<Text>();
  text->SetText("I");
  text->SetColor(red);
  text->SetSize(300);
  Look();
  EXPECT_EQ(At({0, 0}), 'r');
  // The letter is narrow, so the green sign must remain visible beside it.
  EXPECT_EQ(At({0.8f, 0}), 'g');
  // Only the parent moves; the label must follow it.
  sign.SetPosition({3, 0});
  Look();
  EXPECT_EQ(At({3, 0}), 'r');
}

TEST_F(Drawn, CamerasDrawFromTheirPositionAndAngle) {
  Node near = Square(red, {2, 0}), far = Square(blue, {2, 0, 10});
  far.SetScale(2);
  // The near square gets 50 pixels per unit and covers 50 to 150 pixels right of the middle. The
  // far one, at twice the distance, gets 25 per unit and covers 0 to 100. At still counts 100
  // pixels per unit, so 0.1 is 10 pixels.
  camera->SetFieldOfView(90);  // 10 units from the camera, the view is 20 units high
  Look();
  EXPECT_EQ(At({1, 0}), 'r');
  EXPECT_EQ(At({0.1f, 0}), 'b') << "the far square must look as large as the near one, and closer to the middle";
  for (Node node : {near, far}) {
    Vec point = camera->ToScreen(node.Position());
    // The screen point must keep the depth, otherwise nodes at 10 and 20 units from the camera
    // couldn't both be found again.
    EXPECT_NEAR(Length(camera->ToWorld(point) - node.Position()), 0, 1e-4f);
  }
  camera->SetFieldOfView(0);
  far.Hide();
  camera->object.SetAngles({.z = 90});  // objects on the right appear at the bottom
  Look();
  EXPECT_EQ(At({0, -2}), 'r');
  EXPECT_EQ(At({2, 0}), 'w');
  camera->object.SetAngles({.x = 30, .z = 0});  // looks down, so that objects straight ahead appear higher
  EXPECT_GT(camera->ToScreen({}).y, 500);
  camera->object.SetAngles({.x = 0});
  camera->object.SetPosition({.x = 2});
  Look();
  EXPECT_EQ(At({0, 0}), 'r');
}

TEST_F(Drawn, CamerasTakePicturesWithoutLeftOutLayers) {
  Square(red);
  Square(blue, {3, 0}).SetObjectLayer("Toys");
  camera->LeaveOut("Toys");
  // The 10 units of height now fill 100 pixels, so a unit is 10 pixels and the blue square at x =
  // 3 is centred on pixel 130.
  draw::Picture taken = camera->TakePicture(200, 100);
  EXPECT_EQ(taken.At(100, 50), red);
  EXPECT_EQ(taken.At(130, 50), Color(0, 0, 0, 0)) << "the background is transparent, and the toys are left out";
  camera->LeaveOut("Toys", false);
  EXPECT_EQ(camera->TakePicture(200, 100, green).At(130, 50), blue);
  draw::Open(draw::Display::None, {1000, 1000});
  // Without a display, the picture still has the requested size but is blank.
  EXPECT_EQ(camera->TakePicture(20, 10).pixels, draw::Picture(20, 10).pixels);
}

TEST_F(Drawn, GoneFromViewEndsWhenAVisibleNodeLeavesTheView) {
  Node bird = Square(red, {20, 0}), gone = Square(red);
  Sequence left = GoneFromView(bird), never = GoneFromView(gone);
  NextFrameOfGame();
  EXPECT_TRUE(left.IsRunning()) << "the bird hasn't been in the view yet";
  // The view ends at x = 5, so the bird, 2 units wide, is half inside. At 7 it covers 6 to 8 and
  // is completely outside.
  bird.SetPosition({5, 0});
  NextFrameOfGame();
  bird.Hide();
  bird.SetPosition({7, 0});
  gone.Destroy();
  NextFrameOfGame();
  EXPECT_TRUE(left.IsRunning()) << "the bird is only hidden";
  EXPECT_FALSE(never.IsRunning());
  // Being shown again outside the view is what finally ends the sequence.
  bird.Show();
  NextFrameOfGame();
  EXPECT_FALSE(left.IsRunning());
}

// Builds scenes from text, and loads them
struct BuiltScenes : Drawn {
  // The process id keeps test runs that happen at the same time out of each other's files.
  std::filesystem::path folder = std::filesystem::temp_directory_path() / ("calmo-seen-" + std::to_string(getpid()));
  std::string package = inside::PackageFolder();

  // The earlier package is opened again before the files of the built one are removed. The
  // destructor of Drawn runs after this one.
  ~BuiltScenes() override {
    inside::OpenPackage(package);
    std::filesystem::remove_all(folder);
  }
  // Writes the drawing and its settings under the same name, builds a package from all sources so
  // far, opens it and creates the scene below `level`.
  Node Make(const std::string& name, const std::string& shapes, const std::string& words) {
    std::filesystem::create_directories(folder / "sources");
    std::ofstream(folder / "sources" / (name + ".svg"))
        << R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1125 2436">)" << shapes << "</svg>";
    std::ofstream(folder / "sources" / (name + ".json")) << words;
    std::ostringstream told;
    EXPECT_TRUE(content::Build(folder / "package", {folder / "sources"}, told)) << told.str();
    inside::OpenPackage(folder / "package");
    return level.CreateFrom(name);
  }
};

TEST_F(BuiltScenes, ManySpritesNeedFewDrawCalls) {
  std::string shapes;
  // The factors 37 and 91 share no divisor with 500 and 600, so no two balls have the same place.
  // The radii take 7 values, from 20 to 26.
  for (int i = 0; i < 200; i++)
    shapes += "<g id=\"Ball\"><circle cx=\"" + std::to_string(300 + i * 37 % 500) + "\" cy=\"" +
              std::to_string(900 + i * 91 % 600) + "\" r=\"" + std::to_string(20 + i % 7) + "\"/></g>";
  Node balls = Make("Balls", shapes, "{}");
  EXPECT_EQ(balls.ChildCount(), 200);
  camera->Draw(Screen(), {}, white);
  EXPECT_GT(draw::CallsOfFrame(), 0);
  EXPECT_LE(draw::CallsOfFrame(), 4);
}

TEST_F(BuiltScenes, ThroughOutlineShowsPartOfAnotherImage) {
  Make("Flag", R"(<g id="Halves"><rect width="100" height="200" fill="#00F"/>
                                 <rect x="100" width="100" height="200" fill="#0F0"/></g>)",
       "{}")
      .Hide();
  Node piece = Square(red);
  auto look = piece.Add<ThroughOutline>();
  look->SetPicture("Flag/Halves");
  // The picture is stretched to 4 x 4 units and moved by 0.5, which puts the border between blue
  // and green at x = 0.5. It reaches to 2.5, but must be cut off at the square's edge at 1.
  look->SetPart({4, 4}, {0.5f, 0});
  Look();
  EXPECT_EQ(At({0.4f, 0}), 'b');
  EXPECT_EQ(At({0.6f, 0}), 'g');
  EXPECT_EQ(At({1.1f, 0}), 'w');
  look->SetRandomPart({2, 2});  // the picture is as large as the node, so only one part covers it
  Look();
  EXPECT_EQ(At({-0.1f, 0}), 'b');
  EXPECT_EQ(At({0.1f, 0}), 'g');
}

TEST_F(BuiltScenes, TouchingDropsMerge) {
  Make("Maze", R"(<g id="Drops"/>)",
       R"({ "Drops": { "Camera": { "size": 5 }, "CameraView": { "objectLayer": "Water", "merges": "#0000FF" } } })");
  // The main camera must not draw the drops itself, so that they are seen only through the merging
  // view.
  camera->LeaveOut("Water");
  draw::Picture drop(200, 200);
  for (int y = 0; y < 200; y++)
    for (int x = 0; x < 200; x++)
      drop.Set(x, y, {1, 1, 1, std::max(0.f, 1 - std::hypot(float(x) - 99.5f, float(y) - 99.5f) / 100)});
  for (float x : {-0.6f, 0.6f}) {
    Node node = level.Create("Drop");
    node.SetSprite(drop);
    node.SetPosition({x, 0});
    node.SetObjectLayer("Water");
  }
  Look();
  // The opacity falls from 1 in the centre of a drop to 0 at a distance of 1 unit. Here it is 0.6
  // from one drop alone. In the middle both drops add 0.4, while at 1.2 there is a single 0.4.
  EXPECT_EQ(At({0.6f, 0.4f}), 'b');
  EXPECT_EQ(At({0, 0}), 'b') << "two overlapping thin edges must be drawn";
  EXPECT_EQ(At({1.2f, 0}), 'w') << "a single thin edge must not be drawn";
  // The fixture doesn't restore layers, so this must be undone here for later tests.
  camera->LeaveOut("Water", false);
}

TEST_F(BuiltScenes, ErrorsInSceneFilesNameTheLine) {
  std::vector<std::string> errors;
  ListenToLog([&](LogLevel, const std::string& text) { return errors.push_back(text), false; });
  Make("Wrong", R"(<g id="Cup"><rect width="90" height="90"/></g>)", R"({
  "Cup": { "BoxCollider": { "size": "large",
                            "colour": 3 },
           "Handle": { "tilt": 5 }, "layer": "Raisd", "order": 3000000000 },
  "Saucer": { "hidden": true },
  "like": "Wrong",
  "*": { "BoxCollider": {} }
})");
  // The listener refers to the local `errors`, so it must be removed before the test ends.
  ListenToLog(nullptr);
  for (const char* error :
       {"Wrong.json:2: expected a point, but found \"large\"", "Wrong.json:3: unknown setting \"colour\"",
        "Wrong.json:4: unknown component or setting \"Handle\"",
        "Wrong.json:4: expected one of the known names, but found \"Raisd\"",
        "Wrong.json:4: expected a whole number of 32 bits, but found 3000000000",
        "Wrong.json:5: \"Saucer\" is neither a node", "Wrong.json:6: \"like\": Wrong refers to itself",
        "Wrong.json:7: Cup already has a BoxCollider from Wrong.json:2"})
    EXPECT_TRUE(std::ranges::any_of(errors, [&](auto& text) { return text.starts_with(error); })) << error;
  // The exact count shows that no mistake causes further messages.
  EXPECT_EQ(errors.size(), 8) << errors.back();
}

}  // namespace
