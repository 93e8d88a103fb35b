// Checks that every table falls to a shot that a player can aim, and what the ball does after other shots.
#include <filesystem>
#include <fstream>
#include <numbers>

#include "data/sr_options.h"
#include "data/user_data.h"
#include "engine/assets/scene.h"
#include "engine/line.h"
#include "engine/messages.h"
#include "game/game_config.h"
#include "levels/toolkit/level_test.h"
#include "puzzles/domino/domino_item.h"
#include "ui/widgets/guide_hand.h"

namespace {

constexpr float radians = std::numbers::pi_v<float> / 180;
constexpr float leeway = 2;  // degrees by which a shot may be off, to each side

struct Dominoes : InLevel {
  Dominoes() : InLevel("Domino_2") {}

  void Enter(const std::string& id) { InLevel::Enter("Domino", id); }
  Vec BallPlace() const { return level.Child("Ball").Position(); }
  std::vector<Node> Items() const { return level.Child("Items").Children(); }
  // Compares the distances from the ball to the nearest point of each collider, so a domino's size
  // and angle count. There must be at least one domino.
  Node NextToBall() const {
    const Vec ball = BallPlace();
    return std::ranges::min(Items(), {},
                            [ball](Node item) { return Length(item.Get<Collider3D>()->NearestPoint(ball) - ball); });
  }
  // A leaning domino counts as fallen: where two rows meet, one domino may hold another up.
  static bool IsLeaning(Node item) { return item && item.DirectionToWorld({0, 1, 0}).y < 0.984f * item.Scale().y; }
  // Counts tilts of more than about 10 degrees, as 0.984 is the cosine of 10.3.
  int Fallen() const { return int(std::ranges::count_if(Items(), IsLeaning)); }

  // Aims to the right of straight ahead, by pulling to the left.
  void Aim(float degrees, float pixels = 380) {
    const Vec ball = MainCamera()->ToScreen(BallPlace());
    PressFinger(0, ball), Frames(1);
    // The finger goes opposite to the shot and stays down, so that a test can still look at the
    // aim, move on or cancel; Lift shoots.
    MoveFinger(0, ball - Vec(std::sin(degrees * radians), std::cos(degrees * radians) / Slant()) * pixels), Frames(1);
  }
  // The camera's tilt makes distances on the table look shorter by this factor.
  static float Slant() { return std::sin(MainCamera().Angles().x * radians); }

  // Taps, then copies the pull that the guide hand shows.
  void CopyHand(float degreesOff = 0) {
    const Vec ball = MainCamera()->ToScreen(BallPlace());
    PressFinger(0, ball), Frames(1), Lift(), Frames(2);
    const Ref<GuideHand> hand = level.Child("Guide/Sling").All<GuideHand>().at(0);
    const Vec end = MainCamera()->ToScreen(hand.ToWorld(hand->Path().back()));
    // Undoes the division by Slant() in Aim, so with degreesOff 0 the finger ends where the hand
    // did. With a slant of 0.8, a pull of 30 across and 100 down gives (30, 80), and Aim makes 100
    // of the 80 again.
    const Vec aim(ball.x - end.x, (ball.y - end.y) * Slant());
    Aim(std::atan2(aim.x, aim.y) / radians + degreesOff, Length(aim)), Lift();
  }
  void Shoot(float degrees) { Aim(degrees), Lift(); }

  // Returns true when isEnough() is true, and false if the dominoes stand up again first.
  bool FallsUntil(std::function<bool()> isEnough) {
    // This node turns empty when the dominoes stand up again, as they are replaced then. Soon
    // stops waiting in that case too, so the last check of first tells it from success. The table
    // must have a domino.
    const Node first = Items()[0];
    return Soon([&] { return !first || isEnough(); }) && first;
  }
};

struct DominoesAimedOff : Dominoes, testing::WithParamInterface<float> {};
// The end of Range is exclusive; the extra half degree gets 2 itself included, for nine offsets
// from -2 to 2.
INSTANTIATE_TEST_SUITE_P(By, DominoesAimedOff, testing::Range(-leeway, leeway + 0.5f, 0.5f));

TEST_P(DominoesAimedOff, EveryTableFallsAtTheFirstTry) {
  const std::vector<std::string> ids = GameData::DominoLevelList();
  ASSERT_GE(ids.size(), 50);
  for (const std::string& id : ids) {
    Enter(id);
    // A win left over from the table before would make FallsUntil succeed at once.
    ASSERT_FALSE(IsWonNow());
    CopyHand(GetParam());
    EXPECT_TRUE(FallsUntil(IsWonNow)) << id;
  }
}

TEST_F(Dominoes, StraightShotThroughTheRingWinsWhereRowFacesAWall) {
  for (const char* id : {"Level_33", "Level_45", "Level_47"}) {
    Enter(id);
    const Vec way = level.Child("Start").Position() - BallPlace();
    // Zero is along z, and positive angles turn towards x: a way of 1 in both gives 45.
    Shoot(std::atan2(way.x, way.z) / radians);
    EXPECT_TRUE(FallsUntil(IsWonNow)) << id;
  }
}

TEST_F(Dominoes, GuideHandAppearsAfterAPauseOrATap) {
  Enter("Level_11");
  auto isSeen = [this] { return bool(level.Child("Guide/Hand")); };
  Frames(200);
  EXPECT_FALSE(isSeen());
  Frames(60);
  EXPECT_TRUE(isSeen());
  Aim(0);
  EXPECT_FALSE(isSeen());
  Move(BallPlace()), Lift(), Frames(30);
  EXPECT_TRUE(isSeen());
}

TEST_F(Dominoes, MovingFingerBackToBallCancelsShot) {
  const Vec home = BallPlace();
  Aim(0);
  EXPECT_EQ(level.Child("Line").Get<Line>()->Points().size(), 2);
  Move(home);
  EXPECT_TRUE(level.Child("Line").Get<Line>()->Points().empty());
  Lift(), Frames(10);
  EXPECT_EQ(BallPlace(), home);
}

TEST_F(Dominoes, BallRollsForwardWhenPulledOrPushedButNotWhenNudged) {
  // A pull shoots the opposite way, a push or flick along the stroke: both {-100, -300} and {100,
  // 300} go right, while {-100, 300} goes left.
  const struct {
    const char* stroke;
    Vec from, by;  // pixels; `from` is relative to the ball
    int frames;
    int goes;  // expected direction: 1 is right, -1 left, 0 means no shot
  } strokes[] = {{"pulled", {}, {-100, -300}, 2, 1},
                 {"pulled a little, but with care", {}, {-50, -90}, 30, 1},
                 {"pushed", {}, {100, 300}, 30, 1},
                 {"flicked", {}, {-100, 300}, 2, -1},
                 {"nudged", {}, {20, -60}, 5, 0},
                 {"the dominoes tapped", {100, 700}, {}, 5, 0},
                 {"the dominoes stroked", {100, 700}, {-200, 0}, 30, 0}};
  for (const auto& [stroke, from, by, frames, goes] : strokes) {
    Enter("Level_1");
    const Vec home = BallPlace(), start = MainCamera()->ToScreen(home) + from;
    PressFinger(0, start), Frames(1);
    MoveFinger(0, start + by), Frames(frames), Lift(), Frames(2);
    const Vec way = BallPlace() - home;
    EXPECT_EQ(way.z > 0, goes != 0) << stroke;
    EXPECT_EQ((way.x > 0) - (way.x < 0), goes) << stroke;
  }
}

TEST_F(Dominoes, SecondFingerDuringAimingDoesNotShoot) {
  const Vec home = BallPlace();
  Aim(0), Frames(30);
  // Only finger 1 is lifted here, while finger 0 keeps aiming, so the ball must not move yet.
  PressFinger(1, {20, 1200}), Frames(30), Lift(1), Frames(10);
  EXPECT_EQ(BallPlace(), home);
  Lift(), Frames(10);
  EXPECT_NE(BallPlace(), home);
}

TEST_F(Dominoes, TheBallBouncesOnceAndStopsAtTheSecondWall) {
  const Vec home = BallPlace();
  Shoot(90), Frames(70);
  EXPECT_EQ(BallPlace(), home) << "the first try should be evaluated sooner than later ones";
  Shoot(80), Frames(60);
  const Vec stopped = BallPlace();
  // The shot went to the right, so a ball that ends this far to the left has bounced.
  EXPECT_LT(stopped.x, -1.9);
  Frames(10);
  EXPECT_EQ(BallPlace(), stopped);
}

TEST_F(Dominoes, DominoesStandUpAgainAndBallReturnsIfTooFewFall) {
  Enter("Level_20");
  const Vec home = BallPlace();
  Shoot(-10);  // past the first domino, at the arch in the middle
  // More than half must lie before the check below means anything: of 21 dominoes, 11 are needed.
  ASSERT_TRUE(FallsUntil([this] { return Fallen() * 2 > std::ssize(Items()); }));
  EXPECT_FALSE(FallsUntil(IsWonNow));
  Frames(20);
  EXPECT_EQ(Fallen(), 0);
  EXPECT_NE(BallPlace(), home) << "the ball should wait for half a second";
  Frames(15);
  EXPECT_EQ(BallPlace(), home);
  CopyHand();
  EXPECT_TRUE(FallsUntil(IsWonNow));
}

TEST_F(Dominoes, GuestBlocksBallOnlyAfterABounce) {
  Ref<Collider> guest = level.Child("Guests/Right").Get<Collider>();
  Shoot(75);
  // A trigger lets bodies pass, so the guest is an obstacle only for a while after the bounce.
  EXPECT_TRUE(guest->IsTrigger());
  Frames(20);
  EXPECT_FALSE(guest->IsTrigger());
  Frames(70);
  EXPECT_TRUE(guest->IsTrigger());
}

TEST_F(Dominoes, FingerPressedDuringATryAimsOnlyAfterDominoesStandUp) {
  const Vec home = BallPlace(), ball = MainCamera()->ToScreen(home);
  // The same strokes run twice. The first time, the finger goes down in the middle of a try and is
  // held until the try is over, which must not shoot; the second time, it goes down after the
  // dominoes have been replaced, which must.
  for (bool areUpAgain : {false, true}) {
    Shoot(90);
    if (const Node first = Items()[0]; areUpAgain) EXPECT_TRUE(Soon([=] { return !first; }));
    PressFinger(0, ball), Frames(1);
    MoveFinger(0, ball - Vec(0, 380)), Frames(70);
    MoveFinger(0, ball - Vec(0, 300)), Frames(1);
    Lift(), Frames(5);
    EXPECT_EQ(BallPlace() != home, areUpAgain);
  }
}

TEST_F(Dominoes, TestModeTableStaysFallenAndIsNotWon) {
  std::string message;
  static const Json settings = *Json::Parse(R"({ "isTesting": true, "currentLevel": 4 })", "test", message);
  level.Destroy();  // removes only the old level: the game goes on, and could still be won
  level = inside::CreateScene("Domino", inside::Object::Must(Scene()), &settings)->Handle();
  level.Get<BaseController>()->Init();
  Frames(2);
  const Lasting heard = Listen(GameConfig::EVENT::GAMEWIN, Tell("fallen"));
  Shoot(0);
  ASSERT_TRUE(FallsUntil([this] { return !recorded.empty(); }));
  // Leaves time for the dominoes to stand up or for a win to be counted, neither of which may
  // happen.
  Frames(180);
  EXPECT_GT(Fallen(), 0);
  EXPECT_FALSE(IsWonNow());
  level.Destroy();
}

TEST_F(Dominoes, ASkippedTableCountsAsFinishedAndTheNextFollows) {
  Enter("Level_1");
  Node skip = ViewController::FindView("InGameView").Child("Skip");
  skip.Show();  // the skip button is hidden in this category
  Frames(60);
  SROptions::SkipAdBoolean = true;
  Push(skip);
  SROptions::SkipAdBoolean = false;
  Frames(180);
  EXPECT_TRUE(UserData::GetCategoryLevelFinished(GameController::CurrentCategoryId(), "Level_1"));
  EXPECT_EQ(GameController::CurrentLevelId(), "Level_2");
}

TEST_F(Dominoes, LevelPickersReportChosenNumber) {
  for (const char* name : {"DominoSelectLevelView", "FoldSelectLevelView"}) {
    // Starts at 0 for each view, so that a number from the first can't pass for one from the
    // second. The later button overwrites the number of the earlier one.
    int chosen = 0;
    const Callback<int> hear{stage.Add<BaseController>().operator->(), [&](int number) { chosen = number; }};
    Node picker = ViewController::ShowView(name, false, {1, 5, hear});
    for (const char* button : {"Choice", "Option2"}) {
      Frames(30);
      Push(picker.Child(button));
    }
    EXPECT_EQ(chosen, 3) << name;
    ViewController::CloseView(picker);
  }
}

TEST_F(Dominoes, TableWithMissingOrBrokenFileIsEmptyAndCannotBeWon) {
  const std::string file = inside::PackageFolder() + "/Domino/Level_999.json";
  for (std::string_view text : {"", "[]", R"([{"ItemPos": {"x": 0, "y": 0, "z": 1}}])"}) {
    if (!text.empty()) std::ofstream(file) << text;
    GameController::ResetGameState();
    GameController::LoadBoard("Domino_2", 999);
    // Removed right after loading, so that no broken file stays for the next round or for other
    // tests.
    std::filesystem::remove(file);
    level = GameController::CurrentGameObj();
    Shoot(0), Frames(90);
    // Each of these tables must cause exactly one error. The exchange also resets the count for
    // the next round.
    EXPECT_EQ(std::exchange(errors, 0), 1) << text;
    EXPECT_TRUE(Items().empty());
    EXPECT_FALSE(IsWonNow());
  }
}

TEST_F(Dominoes, TheBallKnocksOverWhatItHits) {
  int hits = 0, falls = 0;
  for (const char* id : {"Level_2", "Level_11", "Level_16", "Level_40", "Level_46", "Level_50"})
    for (float aim = -70; aim <= 70; aim += 20) {
      Enter(id);
      Node hit;
      // FallDown sends the message at the hit, when the domino that was hit should be the one
      // nearest to the ball. After a miss, hit stays empty, which IsLeaning takes as not fallen.
      // The listener lasts for one shot.
      const Lasting heard = Listen(GameConfig::EVENT::DOMINO_FALL, {owner, [&] { hit = NextToBall(), hits++; }});
      Shoot(aim);
      falls += FallsUntil([&] { return IsLeaning(hit); });
    }
  // Eight aims from -70 to 70 at six tables make 48 shots, so a few may miss. With 45 hits, at
  // least 37 must count as falls.
  EXPECT_GT(hits, 40);
  EXPECT_GT(falls, 0.8 * hits);
}

}  // namespace
