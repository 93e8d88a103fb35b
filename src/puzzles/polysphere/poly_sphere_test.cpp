// Tests the file format, the data of all figures, the lessons of the first levels, and the tile that is saved after a
// win.
#include <cstring>

#include "data/global.h"
#include "data/sr_options.h"
#include "data/user_data.h"
#include "engine/geometry.h"
#include "foundation/res_manager.h"
#include "game/game_record_manager.h"
#include "levels/toolkit/level_test.h"
#include "puzzles/polysphere/poly_data.h"
#include "puzzles/polysphere/touch_rotate.h"
#include "ui/widgets/guide_hand.h"

namespace PolySphere {
namespace {

// The centre is (200, 230), so the first vertex (100, 200) is stored as (-100, -30).
// CalculateCenter also sets the picture's box, which the layout test reads back.
PolyData OneTriangle() {
  PolyData picture;
  const Vec center = picture.CalculateCenter({{100, 200}, {300, 200}, {100, 260}});
  picture.pieces = {{{{-100, -30}, {100, -30}, {-100, 30}}, {0, 1, 2}, "#ff8040", center}};
  return picture;
}

TEST(PolySphereFile, MeshFileKeepsItsBinaryLayoutAndCanBeReadBack) {
  const std::string bytes = SerializeMeshDataArray(OneTriangle());
  // 4 bytes for the number of pieces, 4 + 24 for three vertices, 4 + 12 for three indices, 24 for
  // colour and centre, 16 for the box.
  ASSERT_EQ(bytes.size(), 88);
  // The length is given because the text contains zero bytes, at which a plain literal would end.
  EXPECT_EQ(bytes.substr(0, 8), std::string("\1\0\0\0\3\0\0\0", 8));
  std::vector<float> centreAndBox(6);
  // The centre starts at 64, after 48 bytes of counts, vertices and indices and 16 of colour. The
  // box follows it directly.
  bytes.copy(reinterpret_cast<char*>(centreAndBox.data()), 24, 64);
  EXPECT_EQ(centreAndBox, (std::vector<float>{200, 230, 100, 300, 200, 260}));
  EXPECT_EQ(DeserializeMeshData(bytes), OneTriangle());
  EXPECT_EQ(DeserializeMeshData(SerializeMeshDataArray({})), PolyData());
}

TEST(PolySphereFile, MeshFileWithAnyErrorIsRejected) {
  const std::string bytes = SerializeMeshDataArray(OneTriangle());
  for (size_t size = 0; size < bytes.size(); size++) EXPECT_FALSE(DeserializeMeshData(bytes.substr(0, size))) << size;
  // Bytes 3 and 7 are the highest of the piece and vertex counts, which become far too large.
  // Bytes 10 and 11 turn the first x into NaN. At 32 the index count becomes 2, which isn't a
  // multiple of three, and at 36 an index becomes 3 where only 0 to 2 exist.
  const std::pair<size_t, const char*> spoils[] = {
      {3, "\x7f"}, {7, "\xff"}, {10, "\xff\x7f"}, {32, "\2"}, {36, "\3"}};  // spoils the counts, a coordinate, an index
  for (auto [at, with] : spoils)
    EXPECT_FALSE(DeserializeMeshData(std::string(bytes).replace(at, std::strlen(with), with))) << at;
}

struct PolySphereLevel : InLevel {
  PolySphereLevel() : InLevel("Polysphere_dog") {}

  // The frames let the start animation of 1.5 s end. Only then does the level call StartTouch, and
  // swipes begin to rotate the cloud.
  void Enter(const std::string& category, const std::string& id) {
    InLevel::Enter(category, id);
    Frames(100);
  }
  Ref<TouchRotate> Cloud() const { return level.Child("Canvas").Get<TouchRotate>(); }
  // The cloud's target is its current rotation plus the latest movement, so a pull consists of
  // many small steps rather than one jump.
  void Pull(Vec way) {
    Press({0, 0});
    for (int step = 1; step <= 40; step++) Move(way * float(step) / 40);
    Frames(1), Lift();
  }
  // Leaves the cloud where the pull took it, so a second call starts from another rotation.
  bool IsTurnedBy(Vec way) {
    const Vec before = Cloud().LocalAngles();
    Pull(way);
    return AngleBetween(before, Cloud().LocalAngles()) > 5;
  }
};

TEST_F(PolySphereLevel, EveryFigureHasManyFacetsWithinThePicture) {
  ASSERT_GE(GameData::PolySphereLevelList().size(), 40);
  for (const std::string& id : GameData::PolySphereLevelList()) {
    const auto picture = DeserializeMeshData(ResManager::Load<std::string>("Main/Svg/PolyData/" + id + ".bytes"));
    ASSERT_TRUE(picture) << id;
    // A picture without pieces would pass the check of the box below, as its box stays at 1000 to
    // 0. The lower limit here rules it out.
    EXPECT_TRUE(picture->pieces.size() > 120 && picture->pieces.size() < 500) << id;
    EXPECT_TRUE(picture->boxMinX > 0 && picture->boxMinY > 0 && picture->boxMaxX < 1000 && picture->boxMaxY < 1000)
        << id;
  }
}

TEST_F(PolySphereLevel, LessonAllowsOneRotationDirectionUntilCompleted) {
  // LessonOfLevel casts the level's index to a Lesson, so "pear" has to stay at index 1 and
  // "lotus" at index 2 of the category.
  const struct {
    const char *category, *id;
    bool turnsSideways, turnsUp;
  } lessons[] = {{"PolySphere", "pear", true, false},
                 {"PolySphere", "lotus", false, true},
                 {"CalmoGame", "Polysphere_doughnut", true, false}};
  for (const auto& lesson : lessons)
    for (bool isLearnt : {false, true}) {
      // The level reads this when it starts, so it must be set before Enter. It is also why the
      // unlearnt round comes first.
      if (isLearnt) UserData::SetCategoryLevelFinished(lesson.category, lesson.id);
      Enter(lesson.category, lesson.id);
      EXPECT_EQ(IsTurnedBy({-0.7, 0}), isLearnt || lesson.turnsSideways) << lesson.id;
      EXPECT_EQ(IsTurnedBy({0, 0.7}), isLearnt || lesson.turnsUp) << lesson.id;
    }
}

TEST_F(PolySphereLevel, FigureEndsUprightAndBecomesTheTile) {
  Enter("PolySphere", "toucan");
  // The same pull is made twice: without effect while touch is disabled, then as the one that
  // solves the figure. It fits the rotation in which the start animation leaves the cloud, so new
  // start angles or another swipe speed need a new pull.
  Cloud()->DisableTouch();
  EXPECT_FALSE(IsTurnedBy({1.5, -2.5}));
  Cloud()->EnableTouch();
  Pull({1.5, -2.5});
  EXPECT_LT(Cloud()->Facing(), -0.99);
  Pull({-3, 0});  // no effect: it is solved already
  Push(ViewController::FindView("InGameView").Child("Back"));
  EXPECT_FALSE(IsOpen("GameSettingView")) << "leaving now would lose the win";
  Frames(200);
  EXPECT_TRUE(play::IsWon());
  const draw::Picture& tile = GameRecordManager::TextureBefore();
  // The spot is relative to the tile's size, and rows count from the bottom. A mirrored or
  // upside-down tile would have another colour here.
  const Color beak = tile.At(tile.width * 32 / 100, tile.height * 80 / 100);
  EXPECT_TRUE(beak.r > 0.8 && beak.b < 0.5) << "the orange beak should be at the upper left";
}

TEST_F(PolySphereLevel, FigureIsSolvedWhenFacingPlayerAtAnyTilt) {
  // Facing() is minus the cosine of the tilt, and must be below -0.99, which allows about 8.1
  // degrees. So 7 degrees (-0.993) is solved and 9 degrees (-0.988) isn't. Rotation about z
  // doesn't change it.
  const struct {
    const char* from;
    Vec angles;
    bool isSolved;
  } views[] = {{"the front, a little askew", {7, 0, 0}, true},
               {"the front, on its side", {0, 7, 90}, true},
               {"a little too far aside", {9, 0, 0}, false},
               {"behind", {172, 0, 0}, false}};
  for (const auto& [from, angles, isSolved] : views) {
    Enter("PolySphere", "toucan");
    Cloud().SetLocalAngles(angles);
    // StartTouch takes the current rotation as the target. Without this call, the cloud would
    // glide back to its earlier target.
    Cloud()->StartTouch(), Frames(140);
    EXPECT_EQ(IsWonNow(), isSolved) << from;
  }
}

TEST_F(PolySphereLevel, SmallestStrokeRotatesFigure) {
  Enter("PolySphere", "toucan");
  // 9 degrees is just outside the limit of about 8.1, so the tiny swipe below has to make up the
  // difference.
  Cloud().SetLocalAngles({0, 9, 0});
  Cloud()->StartTouch();
  Press({0, 0});
  for (int step = 1; step <= 4; step++) Move({-0.02f * float(step), 0});
  Lift(), Frames(140);
  EXPECT_TRUE(IsWonNow());
}

TEST_F(PolySphereLevel, GuideHandShowsRemainingRotationFromBehind) {
  // The lessons of "pear" and "lotus" restrict rotation only while these levels are unfinished.
  UserData::SetCategoryLevelFinishedList("PolySphere", {});
  // The reminder offers its swipe from a Facing() of 0.95 on, which is within about 18 degrees of
  // exactly behind. At 164 degrees it is 0.96.
  const struct {
    const char* id;
    Vec angles;
  } views[] = {{"toucan", {175, 0, 0}},    {"toucan", {164, 0, 0}}, {"toucan", {180, 16, 0}},
               {"toucan", {170, -12, 70}}, {"pear", {0, 164, 0}},  // this lesson allows only horizontal swipes
               {"lotus", {164, 0, 0}}};                            // this lesson allows only vertical swipes
  for (const auto& [id, angles] : views) {
    Enter("PolySphere", id);
    Press({}), Lift();  // removes the lesson's own hand
    Cloud().SetLocalAngles(angles);
    Cloud()->StartTouch(), Frames(400);
    const std::vector<Ref<GuideHand>> hands = Scene().All<GuideHand>();
    ASSERT_EQ(hands.size(), 1) << id << " " << angles.x << " " << angles.y;
    // The test then swipes exactly where the hand points, so a hint with a wrong direction or
    // length fails to solve the figure.
    const Vec from = hands[0].ToWorld(hands[0]->Path()[0]), to = hands[0].ToWorld(hands[0]->Path()[1]);
    Press(from);
    for (int step = 1; step <= 90; step++) Move(from + (to - from) * (float(step) / 90));
    Lift(), Frames(140);
    EXPECT_TRUE(IsWonNow()) << id << " " << angles.x << " " << angles.y;
  }
}

TEST_F(PolySphereLevel, BannerRaisesFigureAndScreenshotModeDelaysItsEnd) {
  Enter("PolySphere", "gem");
  // Set after Enter, because a lesson's guide would also move the figure for a banner.
  Global::IsBannerActive = true;
  SROptions::OpenScreenShot = true;
  const Node figure = level.Child("Figure");
  engine::Run(Cloud()->SetSucceed());
  // The two snaps take 1.6 s and the screenshot mode waits 0.5 s more, so the rise lasts from
  // about 2.1 s to 2.45 s. This check has to fall between the snaps and the rise, the next one
  // after it.
  Frames(120);
  EXPECT_EQ(figure.Position().y, 0);
  Frames(40);
  // 9 is the camera size that SetPlayMode sets. It converts the banner's share of the screen
  // height to world units.
  EXPECT_NEAR(figure.Position().y, 2.13f + Global::BannerHeight() / Screen().height * 9, 1e-3);
  SROptions::OpenScreenShot = false;
}

// The first round reports down, move and up. The second lacks the move, since DisableTouch only
// stops rotation, and the third reports nothing after Unload.
TEST_F(PolySphereLevel, CloudReportsTouchesUntilItIsUnloaded) {
  Enter("PolySphere", "toucan");
  Cloud()->SetTouchDownAndTouchUpCallback(Tell("down "), Tell("up"));
  Cloud()->SetTouchMoveCallback(Tell("move "));
  Press({0, 0}), Move({-1, 0}), Lift();
  Cloud()->DisableTouch();
  Press({0, 0}), Move({-1, 0}), Lift();
  Cloud()->Unload();
  Press({0, 0}), Move({-1, 0}), Lift();
  EXPECT_EQ(recorded, "down move updown up");
}

TEST_F(PolySphereLevel, MainCollectionShowsProgressUntilFirstFigureIsSolved) {
  for (bool isSolved : {false, true}) {
    UserData::SetCategoryLevelFinishedList("CalmoGame", {});
    // The doughnut decides about the progress bar even though another figure is entered.
    if (isSolved) UserData::SetCategoryLevelFinished("CalmoGame", "Polysphere_doughnut");
    Enter("CalmoGame", "Polysphere_dog");
    EXPECT_EQ(level.Child("Progress").IsShown(), !isSolved);
  }
}

TEST_F(PolySphereLevel, MainCollectionLevelsNeedNoEntryInCategoryList) {
  GameData::BindPolySphereLevelData(R"({"Levels": []})");
  Enter("CalmoGame", "Polysphere_dog");
  EXPECT_GT(Cloud().ChildCount(), 0);
  // The list is shared with other tests, so it is loaded again. The check above is an EXPECT, so
  // this line runs even if it fails.
  GameData::BindPolySphereLevelData(ResManager::Load<std::string>("PolySphere_Level.json"));
}

}  // namespace
}  // namespace PolySphere
