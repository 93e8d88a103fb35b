// Every table falls to a shot that a person can aim; and what the ball does with other shots.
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
#include "puzzles/domino/painting.h"

namespace {

constexpr float radians = std::numbers::pi_v<float> / 180;
constexpr float cushion = 2.24f;  // where the ball turns, to the left and to the right
constexpr float leeway = 2;       // degrees to each side

struct Dominoes : InLevel {
  Dominoes() : InLevel("Domino_2") {}

  void Enter(const std::string& id) { InLevel::Enter("Domino", id); }
  Vec BallPlace() const { return level.Child("Ball").Position(); }
  std::vector<Node> Items() const { return level.Child("Items").Children(); }
  int Fallen() const {  // or leaning: where two rows meet, one may hold the other up
    return int(std::ranges::count_if(Items(),
                                     [](Node item) { return item.WayToWorld({0, 1, 0}).y < 0.984f * item.Scale().y; }));
  }

  // Straight at the first domino, or at its image in a wall: whichever meets it more from the front.
  float BestAim() const {
    const Node first = Items()[0];
    float best = 0, bestFacing = -1;
    for (float wall : {0.f, -cushion, cushion}) {
      Vec way = first.Position() - BallPlace(), facing = first.WayToWorld({0, 0, 1});
      if (wall != 0) way.x = 2 * wall - way.x, facing.x = -facing.x;
      const float fit = Dot(way, facing) / Length(way);
      if (fit > bestFacing) bestFacing = fit, best = std::atan2(way.x, way.z) / radians;
    }
    return best;
  }

  // To the right of straight ahead. The finger goes the other way.
  void Aim(float degrees, float pixels = 380) {
    const Vec ball = MainCamera()->ToScreen(BallPlace());
    const float slant = std::sin(MainCamera().Angles().x * radians);
    PressFinger(0, ball), Frames(1);
    MoveFinger(0, ball - Vec(std::sin(degrees * radians), std::cos(degrees * radians) / slant) * pixels), Frames(1);
  }
  void Shoot(float degrees) { Aim(degrees), Lift(); }

  // Until it is won, or they stand up again.
  bool FallsUntil(std::function<bool()> isEnough) {
    const Node first = Items()[0];
    while (first && !isEnough()) Frames(5);
    return bool(first);
  }
};

struct DominoesAimedOff : Dominoes, testing::WithParamInterface<float> {};
INSTANTIATE_TEST_SUITE_P(By, DominoesAimedOff, testing::Values(-leeway, 0, leeway));

TEST_P(DominoesAimedOff, EveryTableFallsAtTheFirstTryAndNoneIsLeftStanding) {
  const std::vector<std::string> ids = GameData::DominoLevelList();
  ASSERT_GE(ids.size(), 50);
  for (const std::string& id : ids) {
    Enter(id);
    ASSERT_FALSE(IsWonNow());
    Shoot(BestAim() + GetParam());
    EXPECT_TRUE(FallsUntil(IsWonNow)) << id;
    EXPECT_EQ(Fallen(), std::ssize(Items())) << id;
  }
}

// As the hand shows it, and a little aside: then the ball passes the first domino.
TEST_F(Dominoes, WhereverTheBallTouchesTheStarTheRowFallsAndTheStarIsHit) {
  for (const char* id : {"Level_2", "Level_11", "Level_16", "Level_40", "Level_46", "Level_50"})
    for (float aside : {-0.4f, 0.f, 0.4f}) {
      Enter(id);
      const size_t before = level.All<Particles>().size();
      const Vec way = level.Child("Star").Position() - BallPlace();
      Shoot((std::atan2(way.x, way.z) + std::asin(aside / Length(way))) / radians);
      EXPECT_TRUE(FallsUntil([this] { return Fallen() * 5 > std::ssize(Items()) * 4; })) << id << " " << aside;
      EXPECT_GT(level.All<Particles>().size(), before) << id << " " << aside;
    }
}

TEST_F(Dominoes, AHandPullsWhenNobodyHasForAWhileAndAtOnceForWhoeverOnlyTaps) {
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

TEST_F(Dominoes, AFingerThatComesBackToTheBallShootsNothing) {
  const Vec home = BallPlace();
  Aim(0);
  EXPECT_EQ(level.Child("Line").Get<Line>()->Points().size(), 2);
  Move(home);
  EXPECT_TRUE(level.Child("Line").Get<Line>()->Points().empty());
  Lift(), Frames(10);
  EXPECT_EQ(BallPlace(), home);
}

TEST_F(Dominoes, ItGoesForwardWhetherItIsPulledOrPushedButNotByACarelessTouch) {
  const struct {
    const char* stroke;
    Vec from, by;  // pixels, from the ball
    int frames;
    int goes;  // 1: to the right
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

TEST_F(Dominoes, AThumbThatComesWhileSomebodyAimsShootsNothing) {
  const Vec home = BallPlace();
  Aim(0), Frames(30);
  PressFinger(1, {20, 1200}), Frames(30), Lift(1), Frames(10);
  EXPECT_EQ(BallPlace(), home);
  Lift(), Frames(10);
  EXPECT_NE(BallPlace(), home);
}

// From the side, at a bend, from behind
TEST_F(Dominoes, ARowFallsToBothItsEndsWhereverItIsHit) {
  const struct {
    const char* id;
    float aim;
  } shots[] = {{"Level_9", 14}, {"Level_12", 18}, {"Level_16", 62}, {"Level_33", 10}, {"Level_46", 0}};
  for (auto [id, aim] : shots) {
    Enter(id);
    Shoot(aim);
    EXPECT_TRUE(FallsUntil(IsWonNow)) << id;
  }
}

TEST_F(Dominoes, TheFirstShotReachesTheFarEndOfTheTable) {
  Enter("Level_46");
  for (Node item : Items()) item.Destroy();
  Shoot(0), Frames(50);
  EXPECT_GT(BallPlace().z, 3.5);
}

TEST_F(Dominoes, TheBallBouncesOnceAndStopsAtTheSecondWall) {
  Shoot(88), Frames(40);
  const Vec stopped = BallPlace();
  EXPECT_LT(stopped.x, -1.9);
  Frames(10);
  EXPECT_EQ(BallPlace(), stopped);
}

TEST_F(Dominoes, TooFewStandUpAgainAndTheBallRollsHome) {
  Enter("Level_28");
  const Vec home = BallPlace();
  Shoot(90);
  Items().back().Get<Domino::DominoItem>()->FallDown({0, 0, 1}, 6);  // the nose, which stands alone
  ASSERT_TRUE(FallsUntil([this] { return Fallen() == 1; }));
  EXPECT_FALSE(FallsUntil(IsWonNow));
  Frames(5);
  EXPECT_EQ(Fallen(), 0);
  const float way = Length(BallPlace() - home);
  Frames(10);
  EXPECT_LT(Length(BallPlace() - home), way);
  EXPECT_NE(BallPlace(), home);
  Frames(25);
  EXPECT_EQ(BallPlace(), home);
  EXPECT_LT(level.Child("Star").Position().z, 0) << "it waits for the ball again";
  Shoot(0);
  EXPECT_TRUE(FallsUntil(IsWonNow));
}

TEST_F(Dominoes, WhoeverLooksOnIsGladOnceFourInFiveHaveFallen) {
  const Ref<Puppet> onlooker = level.Child("Onlooker").Get<Puppet>();
  Shoot(BestAim());
  ASSERT_TRUE(FallsUntil([this] { return Fallen() * 2 > std::ssize(Items()); }));
  EXPECT_EQ(onlooker->Clip(), "");
  ASSERT_TRUE(FallsUntil([this] { return Fallen() == std::ssize(Items()); }));
  EXPECT_EQ(onlooker->Clip(), "cheers");
}

TEST_F(Dominoes, ATapTipsWhatNoRowLeadsToOrItFallsByItself) {
  auto isAsked = [this] { return bool(level.Child("Guide/Hand")); };
  for (bool taps : {true, false}) {
    Enter("Level_28"), Frames(30);
    Shoot(BestAim());
    ASSERT_TRUE(FallsUntil([&] { return Fallen() > 0 && isAsked(); }));
    EXPECT_LT(Fallen(), std::ssize(Items()));
    if (taps) Press({0, 0}), Lift();
    Frames(120);
    EXPECT_EQ(Fallen() == std::ssize(Items()), taps);
    EXPECT_TRUE(FallsUntil(IsWonNow));
  }
}

TEST_F(Dominoes, ATapTipsAnEyeAlsoWhileOthersStillFall) {
  Enter("Level_28"), Frames(30);
  const std::vector<Node> all = Items();
  const std::vector<Node> alone(all.end() - 8, all.end());  // eyes, nose and buttons
  Shoot(BestAim());
  ASSERT_TRUE(FallsUntil([this] { return Fallen() > 10; }));
  for (Node one : alone) PressFinger(0, MainCamera()->ToScreen(one.Position())), Frames(1), Lift();
  ASSERT_TRUE(FallsUntil([&] { return Fallen() == std::ssize(all) || level.Child("Guide/Hand"); }));
  EXPECT_EQ(Fallen(), std::ssize(all));
}

TEST_F(Dominoes, TheLastDominoSendsTheStarToTheTopOfTheTree) {
  InLevel::Enter("CalmoGame", "Domino_50");
  const Node star = level.Child("Guests/Right"), top = level.Child("Goals/Right");
  Shoot(BestAim());
  ASSERT_TRUE(FallsUntil([this] { return Fallen() == std::ssize(Items()); }));
  EXPECT_LT(star.Position().z, 0);
  ASSERT_TRUE(FallsUntil(IsWonNow));
  ExpectNear(star.Position(), top.Position());
}

TEST_F(Dominoes, EachRowClimbsTheWholeScale) {
  for (const char* id : {"Level_1", "Level_16"}) {
    Enter(id);
    Shoot(BestAim());
    EXPECT_TRUE(FallsUntil([] { return Hears("blockflight_1"); })) << id;
    EXPECT_TRUE(FallsUntil([] { return Hears("blockflight_14"); })) << id;
    EXPECT_GT(Fallen() * 10, std::ssize(Items()) * 9) << id;
  }
}

TEST_F(Dominoes, TheRowTakesTheStarAlongAndOnlyIfItWasHitScattersOthers) {
  for (auto [id, isHit] : {std::pair("Level_2", true), {"Level_46", false}}) {
    Enter(id);
    const size_t before = level.All<Particles>().size();
    const Node star = level.Child("Star");
    const Vec place = star.Position();
    Shoot(0);
    ASSERT_TRUE(FallsUntil([this] { return Fallen() > 10; }));
    EXPECT_EQ(level.All<Particles>().size() > before, isHit) << id;
    ASSERT_TRUE(FallsUntil([this] { return Fallen() == std::ssize(Items()); }));
    EXPECT_GT(Length(star.Position() - place), 0.7f) << id;
  }
}

TEST_F(Dominoes, AGuestLetsAFreshShotPassButStandsFirmAfterABounce) {
  Ref<Collider> guest = level.Child("Guests/Right").Get<Collider>();
  Shoot(88);
  EXPECT_TRUE(guest->IsTrigger());
  Frames(20);
  EXPECT_FALSE(guest->IsTrigger());
  Frames(70);
  EXPECT_TRUE(guest->IsTrigger());
}

TEST_F(Dominoes, AFingerThatWentDownDuringATryDoesNotAimTheNext) {
  const Vec home = BallPlace();
  Shoot(90), Aim(0), Frames(100);
  MoveFinger(0, MainCamera()->ToScreen(home) - Vec(0, 300)), Frames(1);
  Lift(), Frames(5);
  EXPECT_EQ(BallPlace(), home);
}

TEST_F(Dominoes, AMakersTableStaysAsItHasFallen) {
  std::string message;
  static const Json settings = *Json::Parse(R"({ "isTesting": true, "currentLevel": 4 })", "test", message);
  level.Destroy();  // the game goes on without it, and could be won
  level = inside::CreateScene("Domino", inside::Object::Must(Scene()), &settings)->Handle();
  level.Get<BaseController>()->Init();
  Frames(2);
  const Lasting heard = Listen(GameConfig::EVENT::GAMEWIN, Tell("fallen"));
  Shoot(0);
  ASSERT_TRUE(FallsUntil([this] { return !told.empty(); }));
  Frames(180);
  EXPECT_GT(Fallen(), 0);
  EXPECT_FALSE(IsWonNow());
  level.Destroy();
}

TEST_F(Dominoes, ASkippedTableCountsAsFinishedAndTheNextFollows) {
  Enter("Level_1");
  Node skip = ViewController::FindView("InGameView").Child("Skip");
  skip.Show();  // the category keeps it hidden
  Frames(60);
  SROptions::SkipAdBoolean = true;
  Push(skip);
  SROptions::SkipAdBoolean = false;
  Frames(180);
  EXPECT_TRUE(UserData::GetCategoryLevelFinished(GameController::CurrentCategoryId(), "Level_1"));
  EXPECT_EQ(GameController::CurrentLevelId(), "Level_2");
}

TEST_F(Dominoes, PickersTellTheNumberOfWhatIsChosen) {
  for (const char* name : {"DominoSelectLevelView", "FoldSelectLevelView"}) {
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

TEST_F(Dominoes, ATableWithoutAWholeFileIsEmptyAndNeverWon) {
  const std::string file = inside::PackageFolder() + "/Domino/Level_999.json";
  for (std::string_view text : {"", "[]", R"([{"ItemPos": {"x": 0, "y": 0, "z": 1}}])"}) {
    if (!text.empty()) std::ofstream(file) << text;
    GameController::ResetGameState();
    GameController::LoadBoard(CalmoGameEnum::Domino_2, 999);
    std::filesystem::remove(file);
    level = GameController::CurrentGameObj();
    Shoot(0), Frames(90);
    EXPECT_EQ(std::exchange(errors, 0), 1) << text;
    EXPECT_TRUE(Items().empty());
    EXPECT_FALSE(IsWonNow());
  }
}

// A ring with a gap, and a spot within it or beside it
TEST(DominoPainting, FillsWhatRowsEncloseAndFindsRoomForAFace) {
  auto ring = [](float gap, Vec spot) {
    std::vector<Domino::ItemData> items;
    for (float angle = gap / 2; angle <= 360 - gap / 2; angle += 12)
      items.push_back(
          {.ItemPos = {std::cos(angle * radians), 0, 1 + std::sin(angle * radians)}, .FallEndColor = "#ff0000"});
    items.push_back({.ItemPos = {spot.x, 0, spot.y}, .FallEndColor = "#0000ff"});
    return Domino::PaintingFor(items);
  };
  const Domino::Painting whole = ring(30, {2, 4});
  EXPECT_GT(whole.mesh.triangles.size(), 1000);
  EXPECT_LT(Length(whole.face - Vec(0, 1)), 0.2f);
  EXPECT_GT(whole.roomForFace, 0.8f);
  EXPECT_EQ(ring(30, {0, 1}).roomForFace, 0) << "it is an eye";
  EXPECT_LT(ring(120, {2, 4}).roomForFace, 0.3f) << "it is open";
}

}  // namespace
