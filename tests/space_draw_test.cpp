// Rendering of 3D levels, checked pixel by pixel: toys, their shadows, scenery, and 2D images between them.
#include <GLES3/gl3.h>
#include <gtest/gtest.h>

#include "engine/camera.h"
#include "engine/draw/device.h"
#include "engine/draw/frame.h"
#include "engine/draw/quality.h"
#include "engine/draw/scene.h"
#include "engine/draw/warm_up.h"
#include "engine/line.h"
#include "engine/objects/object.h"
#include "engine/particles.h"
#include "engine/room.h"
#include "engine/run/frame.h"
#include "engine/toy.h"
#include "engine/ui.h"

namespace {

using namespace engine;

const Color red{1, 0, 0}, green{0, 1, 0}, blue{0, 0, 1}, white, black{0, 0, 0};

// The largest difference in one channel, so that errors in several channels don't add up. Alpha is
// ignored.
float Apart(Color a, Color b) { return std::max({std::abs(a.r - b.r), std::abs(a.g - b.g), std::abs(a.b - b.b)}); }
float Lightness(Color color) { return (color.r + color.g + color.b) / 3; }

// A place and direction for the camera. A field of view of 0 means a view without perspective, in
// which 10 units fill the 400 pixels: 40 pixels per unit.
struct Stance {
  const char* name;
  Vec position, angles;
  float fieldOfView;
};
const Stance ahead{"Ahead", {0, 0, -10}, {}, 0};
// The names become the suffixes of test names, so they must be unique and made of letters, digits
// or underscores.
const Stance stances[] = {{"Aslant", {0, 7, -7}, {45, 0, 0}, 0},
                          {"FromBehind", {0, 9.5f, 3.1f}, {72, 180, 0}, 0},
                          {"InPerspective", {0, 4.5f, -7.8f}, {30, 0, 0}, 60}};

// Renders 10 x 10 units to 400 x 400 pixels. The camera looks at the origin.
struct Space : testing::Test {
  Space() {
    // All tests share one display: effect images are loaded only once, and would be lost with it.
    [[maybe_unused]] static const bool isOpen = draw::Open(draw::Display::Hidden, {400, 400});
    SetScreen(400, 400);
    // This is half the height of the view in units.
    camera->SetSize(5);
    camera->SetBackground(white);
  }
  // The main camera and the device flags outlive a test. Tests of plain Space that don't call
  // Stand rely on the stance restored here, and CachedStage relies on the flag being cleared.
  // `draw::quality` is not reset here: a test that changes it must restore it itself.
  ~Space() override {
    level.Destroy();
    Stand(ahead);
    NextFrameOfGame();
    draw::device.hasNoGpu = false;
  }

  void Stand(const Stance& stance) {
    camera.SetPosition(stance.position);
    camera.SetAngles(stance.angles);
    camera->SetFieldOfView(stance.fieldOfView);
  }
  // The point at an offset in pixels from the middle of the screen, closer to the camera than the origin by `nearer`
  Vec Before(float nearer, Vec aside = {}) const {
    // Replaces only the depth of the origin's screen position, then projects back. For example,
    // Before(3, {-25, 0}) is 25 pixels left of the middle and 3 units nearer than the origin,
    // whatever the stance.
    return camera->ToWorld({200 + aside.x, 200 + aside.y, camera->ToScreen({}).z - nearer});
  }

  // A ball in a single colour: the flash covers all its parts.
  Ref<Toy> Ball(Color color, Vec at, float size = 2) {
    Ref<Toy> toy = level.Create("Ball").Add<Toy>();
    toy->SetKind("beachball");
    toy->SetFlash(1, color);
    toy.SetPosition(at);
    toy.SetScale(size);
    return toy;
  }
  // A square, 2 units wide
  Node Square(Color color, Vec at = {}) {
    // 200 pixels make 2 units, so an unscaled sprite has 100 pixels per unit.
    draw::Picture picture(200, 200);
    for (int i = 0; i < 200 * 200; i++) picture.Set(i % 200, i / 200, color);
    Node node = level.Create("Square");
    node.SetSprite(picture);
    node.SetPosition(at);
    return node;
  }

  // Draws the scene without running a frame of the game, so nothing moves. ColorAt, At and Count
  // read the copy in `seen`, so a change becomes visible to them only after another Look.
  void Look() {
    inside::DrawScene();
    seen = draw::Read();
  }
  // Gives the colour of whatever is in front at that pixel, which need not be the thing at
  // `world`. The camera must stand as it did when `seen` was taken, and the point must be within
  // the screen, as there is no check of the bounds.
  Color ColorAt(Vec world) const {
    Vec pixel = camera->ToScreen(world);
    return seen.At(int(pixel.x), int(pixel.y));
  }
  // A channel must lead both others by more than 0.2, which tolerates shading: (0.9, 0.3, 0.3) is
  // 'r', but grey or magenta is '?'.
  char At(Vec world) const {  // the main colour at a point, in any light: 'r', 'g', 'b' or 'w' for white
    Color c = ColorAt(world);
    if (Apart(c, white) < 0.02f) return 'w';
    if (c.r > std::max(c.g, c.b) + 0.2f) return 'r';
    if (c.g > std::max(c.r, c.b) + 0.2f) return 'g';
    return c.b > std::max(c.r, c.g) + 0.2f ? 'b' : '?';
  }
  // Counts only pixels close to the full colour. Shaded or blended ones, such as soft edges, are
  // left out.
  int Count(Color color) const {
    int count = 0;
    for (int i = 0; i < seen.width * seen.height; i++)
      count += Apart(seen.At(i % seen.width, i / seen.width), color) < 0.1f;
    return count;
  }

  Ref<Camera> camera = MainCamera();
  Node level = Scene().Create("Level");
  draw::Picture seen;
};

// The stance is set after Space has set up the camera, and before the body of the test or of a
// derived fixture runs.
struct AnyCamera : Space, testing::WithParamInterface<Stance> {
  AnyCamera() { Stand(GetParam()); }
};
INSTANTIATE_TEST_SUITE_P(, AnyCamera, testing::ValuesIn(stances), [](const auto& info) { return info.param.name; });

TEST_P(AnyCamera, RayThroughAPixelHitsWhatIsDrawnThere) {
  const Vec onFloor(2, 0, -1.5), pixel = camera->ToScreen(onFloor);
  Ray ray = camera->RayThrough(pixel);
  EXPECT_NEAR(Length(ray.direction), 1, 1e-5);
  EXPECT_LT(Length(ray.AtHeight(0).value() - onFloor), 1e-3);
  // The cameras are below this height and the ray points down, so it never gets there.
  EXPECT_FALSE(ray.AtHeight(50));

  Ref<Toy> ball = Ball(red, onFloor, 0.4f);
  Look();
  EXPECT_EQ(At(onFloor), 'r');
  EXPECT_TRUE(camera->OnScreen(ball).Contains(pixel));
  EXPECT_TRUE(camera->Sees(ball));
  // The screen ends 200 pixels from its middle, so this small ball is 60 pixels beyond the edge.
  ball.SetPosition(Before(0, {0, 260}));
  EXPECT_FALSE(camera->Sees(ball));
}

TEST_P(AnyCamera, NearerNodesHideFartherOnes) {
  Ref<Toy> near = Ball(red, Before(3, {-25, 0}), 1), far = Ball(blue, Before(-3), 5);
  Node square = Square(green, Before(1));
  square.Add<FacesCamera>();
  // A higher draw order must not lift the square above the red ball, which is 2 units nearer.
  square.SetOrder(5);
  Look();
  EXPECT_EQ(At(near.Position()), 'r');
  EXPECT_EQ(At(Before(1, {20, 0})), 'g');
  // The square reaches only about 40 pixels from the middle, so the far ball shows below it.
  EXPECT_EQ(At(Before(1, {0, -55})), 'b');

  // In the UI layer, the square covers even the ball that is nearer.
  square.SetLayer(Layer::UI);
  Look();
  EXPECT_EQ(At(near.Position()), 'g');

  square.Hide();
  far.SetScale({.x = -5});  // a mirrored toy must still show its outside
  // Now the red ball is inside the blue one: their radii are 1.5 and 2.5. It would show through if
  // mirroring made the blue ball lose its front.
  near.SetPosition(Before(-3));
  near.SetScale(3);
  Look();
  EXPECT_EQ(At(near.Position()), 'b');
}

TEST_P(AnyCamera, SceneryIsUndistortedAndBehindAllToys) {
  Node room = Square(green), rug = Square(blue, {0, -0.6f});
  rug.SetScale(0.4f);
  rug.SetParent(room);
  // Scenery is placed in the plane of the screen, however the camera is tilted. The room covers
  // 1.5 to 3.5 units from the middle in both directions, and the rug is centred at (2.5, 1.9).
  room.SetPosition({2.5, 2.5});
  room.Add<Scenery>();
  // The ball is 40 units beyond the origin and must still cover the room. Pixel 70 is over the
  // room in both kinds of view: 70 / 40 = 1.75 and 70 / 22.2 = 3.15 units. In perspective the ball
  // must be larger to remain visible at this distance.
  Ball(red, Before(-40, {70, 70}), GetParam().fieldOfView > 0 ? 2 : 0.4f);
  Look();
  float pixels = GetParam().fieldOfView > 0 ? 200 / 9.f : 40;
  EXPECT_EQ(At(Before(0, Vec(2.5 - 0.8, 2.5 + 0.8) * pixels)), 'g');
  EXPECT_EQ(At(Before(0, Vec(2.5, 2.5 - 0.6) * pixels)), 'b');
  EXPECT_EQ(At(Before(0, Vec(2.5 - 1.2, 2.5) * pixels)), 'w');
  EXPECT_EQ(At(Before(0, {70, 70})), 'r');
}

TEST_P(AnyCamera, ShadowsFallInTheDirectionOfTheLight) {
  Ref<Light> light = level.Create("Light").Add<Light>();
  // At 45 degrees, a ball at height 2.5 throws its shadow 2.5 units aside, to x = 2.5.
  light.SetAngles({45, 90, 0});  // shines towards +x
  Ref<Shadows> shadows = level.Add<Shadows>();
  shadows->style = {.color = green, .reach = 1};
  Ref<Toy> ball = Ball(red, {0, 2.5, 0});
  Look();
  EXPECT_EQ(At({2.5, 0, 0}), 'g');
  EXPECT_EQ(At({-2.5, 0, 0}), 'w');

  // Without reach, the shadow is straight below the ball.
  shadows->style.reach = 0;
  Look();
  EXPECT_EQ(At({2.5, 0, 0}), 'w');
  // Seen from behind and steeply from above, the ball hides the origin, so a point of the shadow
  // nearer to the camera is checked.
  EXPECT_EQ(At({0, 0, GetParam().angles.y ? 0.6 : 0.0}), 'g');

  const int soft = Count(green);
  draw::quality.shadows = draw::Quality::Hard;
  Look();
  // Hard shadows have more pixels in full green, as their edges don't fade out.
  EXPECT_GT(Count(green), soft);
  draw::quality.shadows = draw::Quality::None;
  Look();
  EXPECT_EQ(Count(green), 0);
  // Must precede the last check, which would otherwise pass because shadows are still off. Later
  // tests need the default too.
  draw::quality = {};

  ball->SetCastsShadow(false);
  Look();
  EXPECT_EQ(Count(green), 0);
}

TEST_P(AnyCamera, LinesTextAndParticlesAreDrawnAtTheirPosition) {
  Ref<Line> line = level.Create("Line").Add<Line>();
  line->SetWorldPoints({{1, 0, -3}, {1, 0, 4}});
  line->SetWidth(0.3f);
  line->SetColor(blue);
  Ball(red, {1, 0, 0}, 1)->SetCastsShadow(false);
  Look();
  EXPECT_EQ(At({1, 0, -2.5}), 'b');
  // The line is 0.3 wide around x = 1, so it ends at 1.15: 1.1 is inside and 1.3 outside.
  EXPECT_EQ(At({1.1, 0, 3}), 'b');
  EXPECT_EQ(At({1.3, 0, 3}), 'w');
  EXPECT_EQ(At({1, 0, 0}), 'r');

  Ref<Text> text = level.Create("Text").Add<Text>();
  text->SetText("Calmo");
  text->SetColor(black);
  text.Add<FacesCamera>();
  text.SetPosition({-2, 0, 2});
  Ref<Particles> sparks = level.Create("Sparks").Add<Particles>();
  sparks->SetEffect("pop");
  sparks->SetColor(green);
  sparks.SetPosition({-2, 0, -2});
  sparks->Play();
  // Gives the effect time to emit and spread its particles.
  for (int i = 0; i < 8; i++) NextFrameOfGame();
  Look();
  EXPECT_GT(Count(black), 10);
  EXPECT_GT(Count(green), 10);
}

TEST_F(Space, PerspectiveHalvesTheSizeAtTwiceTheDistance) {
  Stand({"", {0, 0, -10}, {}, 60});
  camera->SetBackground(black);
  Ref<Toy> ball = Ball(white, {});
  // The area of the ball grows with the square of its width, so the root of the number of pixels
  // that aren't black is proportional to the width.
  auto width = [&] { return Look(), std::sqrt(float(400 * 400 - Count(black))); };
  float near = width();
  // The camera is at z = -10, so the distance grows from 10 to 20. At z = -20 the ball is behind
  // the camera and must vanish.
  ball.SetPosition({.z = 10});
  EXPECT_NEAR(width() / near, 0.5, 0.03);
  ball.SetPosition({.z = -20});
  EXPECT_EQ(width(), 0);
}

TEST_F(Space, LightDirectionAndColourAffectTheShading) {
  Ball({0.8f, 0.8f, 0.8f}, {}, 6)->SetCastsShadow(false);
  auto leftIsBrighterBy = [&] { return Look(), Lightness(ColorAt({-2, 0})) - Lightness(ColorAt({2, 0})); };
  // Without a light in the level, the default one shines from the left.
  EXPECT_GT(leftIsBrighterBy(), 0.05f);

  Ref<Light> light = level.Create("Light").Add<Light>();
  // Shines towards -x, so the right side becomes the brighter one and the difference negative. A
  // weaker light brings it closer to 0.
  light.SetAngles({0, -60, 0});
  float strong = leftIsBrighterBy();
  EXPECT_LT(strong, -0.1f);
  light->intensity = 0.1f;
  EXPECT_GT(leftIsBrighterBy(), strong + 0.03f);
  light->color = blue;
  Look();
  const Color lit = ColorAt({1.7, 1.3});  // next to the highlight, which is white
  EXPECT_GT(lit.b, lit.r + 0.1f);
}

TEST_F(Space, ToysCastShadowsOnToysBelowThem) {
  Stand(stances[0]);
  level.Add<Shadows>()->style = {.reach = 0, .onToys = 2};
  Ball(white, {0, 1, 0});
  // A point near the top of the white ball. The red ball appears about 2 units higher on the
  // screen, so it darkens this point without hiding it.
  const Vec top(0, 1.95, -0.2);
  Look();
  float lit = Lightness(ColorAt(top));
  Ball(red, {0, 5, 0});
  Look();
  EXPECT_LT(Lightness(ColorAt(top)), lit - 0.2f);
}

TEST_F(Space, AnOutlinedToyHasAWhiteRimAndComesToTheFront) {
  Ref<Toy> held = Ball(red, {0, 0, 8}, 4);
  Ball(blue, {}, 8);
  Look();
  EXPECT_EQ(At({}), 'b');
  held->SetOutlined(true);
  Look();
  // The height of the toy's upper edge. The rim must be wider than 0.1 units (4 pixels) and
  // narrower than 0.3 (12 pixels).
  const float top = held->Corners()[7].y;
  EXPECT_EQ(At({0, top - 0.1f}), 'r');
  EXPECT_EQ(At({0, top + 0.1f}), 'w');
  EXPECT_EQ(At({0, top + 0.3f}), 'b');
}

TEST_F(Space, AToyIsTintedFadedAndSquashed) {
  camera->SetBackground(black);
  Ref<Toy> tile = Ball(white, {}, 6);
  tile->SetKind("domino");
  // Ball covers its toy with a flash, which would hide the domino's face and pips.
  tile->SetFlash(0);
  tile.SetColor(blue);
  const Vec face(1.1, 1.5), pip(0, 1.45), top(0, 2.7), foot(0, -2.7);
  Look();
  EXPECT_EQ(At(face), 'b');
  // The tint applies to the face but not to the pips: a blue pip would have little red.
  EXPECT_GT(ColorAt(pip).r, 0.7f);

  const Color whole = ColorAt(face);
  level.SetAlpha(0.5f);
  Look();
  // The alpha of the level applies to the toys in it. Over black, half the alpha gives half the
  // blue.
  EXPECT_NEAR(ColorAt(face).b, whole.b / 2, 0.05);

  level.SetAlpha(1);
  const Tween squash = tile->Squash(0.3f, 1s);
  NextFrameOfGame();
  Look();
  // The toy shrinks towards its foot, so its top is uncovered while the foot stays. Completing the
  // tween restores the full height.
  EXPECT_EQ(ColorAt(top), black);
  EXPECT_EQ(At(foot), 'b');
  squash.Complete();
  Look();
  EXPECT_EQ(At(top), 'b');
}

TEST_F(Space, ToysOnScreensFollowTheDrawOrder) {
  // The depths are the reverse of the draw order: `below` is nearest to the camera and `above`
  // farthest. Sorting by depth would therefore fail the checks.
  Node below = Square(green, {0, 0, -3}), ball = Ball(red, {}, 1.5f), above = Square(blue, {1, 0, 3});
  int order = 0;
  for (Node node : {below, ball, above}) {
    inside::Object::Must(node).isOnScreen = true;
    node.SetOrder(order++);
  }
  Look();
  EXPECT_EQ(At({-0.9, 0.9}), 'g');
  EXPECT_EQ(At({-0.3, 0}), 'r');
  EXPECT_EQ(At({0.3, 0}), 'b');
}

TEST_P(AnyCamera, DrawingPartOfTheViewMatchesTheScreen) {
  Ball(red, {1, 1, 0}), Ball(blue, {0, 0.5, 1});
  Square(green, {0, 1, 0.5});
  Look();
  draw::Texture target = draw::MakeTexture(200, 160);
  camera->Draw({100, 140, 200, 160}, target, white);
  const draw::Picture part = draw::Read(target);
  int unlike = 0;
  for (int i = 0; i < 200 * 160; i++)
    unlike += Apart(part.At(i % 200, i / 200), seen.At(100 + i % 200, 140 + i / 200)) > 0.05f;
  EXPECT_LT(unlike, 30);
}

// ---- The cached stage

struct CachedStage : AnyCamera {
  // Fills the view with scenery and two layers of 5 x 5 toys. Toy 37, for example, has x = 0 (37 %
  // 5 = 2), z = 0 (37 / 5 % 5 = 2) and y = 1.5, in the middle of the upper layer. The stage is
  // settled once, so that tests begin with a finished picture.
  CachedStage() {
    level.Add<Shadows>()->style.onToys = 2;
    room.SetScale(4);
    leaf.SetParent(room);
    room.Add<Scenery>();
    for (int i = 0; i < 50; i++) {
      toys.push_back(
          Ball(white, {float(i % 5) * 1.3f - 2.6f, 0.5f + float(i / 25), float(i / 5 % 5) * 1.3f - 2.6f}, 1.2f));
      toys.back()->SetFlash(0);
    }
    draw::OpenIfHidden();
    draw::device.hasNoGpu = true;
    Settle();
  }
  // Draws until a frame redraws nothing of the stage, at most 29 times. The first drawing is
  // unconditional, as RedrawnOfStage describes the latest one and knows nothing of a change made
  // since. The limit can end the loop early, so a test that needs a finished stage must check for
  // 0.
  void Settle() {
    inside::DrawScene();
    for (int frames = 0; frames < 28 && draw::RedrawnOfStage() > 0; frames++) inside::DrawScene();
    seen = draw::Read();
  }
  // Compares `seen` with a picture drawn from scratch. With `by` at 0.02 even rough edges count,
  // while 0.5 finds only toys that are missing or misplaced.
  int UnlikeDrawnAnew(float by) const {
    const draw::Picture anew = camera->TakePicture(400, 400, white);
    int unlike = 0;
    for (int i = 0; i < 400 * 400; i++) unlike += Apart(anew.At(i % 400, i / 400), seen.At(i % 400, i / 400)) > by;
    return unlike;
  }

  // Initialized after Space has created `level`, and before the constructor's body uses them.
  Node room = Square("#c3b0f5"), leaf = Square(green, {4, 4});
  std::vector<Ref<Toy>> toys;
};
INSTANTIATE_TEST_SUITE_P(, CachedStage, testing::ValuesIn(stances), [](const auto& info) { return info.param.name; });

TEST_P(CachedStage, MatchesAFullRedrawAfterAnyChange) {
  // The changes add up, as none is undone. A toy that was destroyed must not be used further down.
  const std::pair<const char*, std::function<void()>> changes[] = {
      {"nothing", [] {}},
      {"a toy rises", [&] { toys[37].SetPosition({0.5, 3, 0.3}); }},
      {"a toy turns", [&] { toys[30].SetAngles({40, 70, 0}); }},
      {"a toy is destroyed", [&] { toys[43].Destroy(); }},
      {"a toy is added", [&] { Ball(red, {-2, 2.5, -2}, 1); }},
      {"a toy flashes", [&] { toys[26]->SetFlash(0.5f); }},
      {"a toy is outlined", [&] { toys[12]->SetOutlined(true); }},
      {"a toy fades", [&] { toys[48].SetAlpha(0.7f); }},
      {"the scenery moves", [&] { leaf.SetLocalPosition({-1, 1}); }},
      {"a part of the scenery is hidden", [&] { leaf.Hide(); }},
      {"the light changes", [&] { level.Create("Light").Add<Light>().SetAngles({60, 100, 0}); }},
      {"the camera moves", [&] { camera.SetPosition({.x = 0.4f}); }},
  };
  for (const auto& [what, change] : changes) {
    change();
    Settle();
    EXPECT_EQ(draw::RedrawnOfStage(), 0) << what;
    EXPECT_LE(UnlikeDrawnAnew(0.02f), 3) << what;
  }
}

TEST_P(CachedStage, BecomesSmoothDespiteASmallChangingToy) {
  camera.SetPosition({.x = 0.4f});
  Ref<Toy> fly = Ball(red, Before(5, {170, 170}), 0.3f);
  fly->SetCastsShadow(false);
  // The colour alternates, so no frame is without a change. Smoothing must not wait for a frame in
  // which nothing changes.
  for (int i = 0; i < 28; i++) fly->SetFlash(1, i % 2 ? red : blue), inside::DrawScene();
  seen = draw::Read();
  EXPECT_LE(UnlikeDrawnAnew(0.02f), 3);
}

TEST_P(CachedStage, PostponesOnlySmallMovesInABusyFrame) {
  // 0.04 units are only 1.6 pixels without perspective, while the 0.7 below are 28.
  for (Ref<Toy> toy : toys) toy.SetPosition(toy.Position() + Vec(0.04, 0, 0));
  Look();
  // Must be read before Settle, whose drawings replace the value.
  const float ofSmallMoves = draw::RedrawnOfStage();
  Settle();
  EXPECT_LE(UnlikeDrawnAnew(0.5f), 20);  // the small moves have been drawn by now

  for (Ref<Toy> toy : toys) toy.SetPosition(toy.Position() - Vec(0.7, 0, 0));
  Look();
  EXPECT_LE(UnlikeDrawnAnew(0.5f), 60);  // the edges are still rough
  // All toys moved both times, so a smaller share means that some of the small moves were put off.
  EXPECT_LT(ofSmallMoves, draw::RedrawnOfStage() * 0.7f);
}

TEST_P(CachedStage, IsRedrawnOnlyAroundAMovingToy) {
  toys[49].SetPosition({.y = 1.8f});
  Look();
  EXPECT_GT(draw::RedrawnOfStage(), 0);
  // The share of the stage that was redrawn: less than 15% for one toy.
  EXPECT_LT(draw::RedrawnOfStage(), 0.15f);
  EXPECT_LT(UnlikeDrawnAnew(0.5f), 20);  // drawn at once, but the edges are still rough

  Settle();
  // A thousandth of a unit is about 0.04 pixels, too little to redraw.
  toys[49].SetPosition({.y = 1.801f});
  Look();
  EXPECT_EQ(draw::RedrawnOfStage(), 0);
  // Each step is too small to see, but together they make about 0.2 units, or 8 pixels. Moves must
  // be measured from where the toy was last drawn: measured from the previous frame, they would
  // never count.
  for (int i = 0; i < 100; i++) toys[49].SetPosition({.y = 1.8f + 0.002f * float(i)}), inside::DrawScene();
  Settle();
  EXPECT_LT(UnlikeDrawnAnew(0.5f), 20);  // steps that are too small to see add up, so the toy was redrawn
}

TEST_F(Space, ShaderWarmUpDoesNotChangeThePicture) {
  Ball(red, {});
  Square(green, {2, 0, 2}).SetAlpha(0.5f);
  Look();
  // A copy, as the next Look replaces `seen`.
  const draw::Picture before = seen;
  draw::device.hasNoGpu = true;
  while (draw::WarmUpNext()) EXPECT_EQ(glGetError(), GL_NO_ERROR) << "in step " << draw::device.warmUpSteps;
  EXPECT_GT(draw::device.warmUpSteps, 0);
  // Both pictures must be drawn in the same mode, as they are compared for exact equality.
  draw::device.hasNoGpu = false;
  Look();
  EXPECT_TRUE(seen.pixels == before.pixels);
}

}  // namespace
