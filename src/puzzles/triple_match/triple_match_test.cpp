// Cases in which two things happen at once, and cases that would take too long in a play script.
#include "puzzles/triple_match/triple_match.h"

#include <fstream>

#include "engine/geometry.h"
#include "engine/messages.h"
#include "levels/toolkit/level_test.h"
#include "play/hand.h"
#include "play/pile.h"
#include "puzzles/triple_match/item_look.h"
#include "stock/puzzles/check_all_prefab.h"

namespace {

// Plays the game through taps on the screen. The constructor turns the first level's guide off and
// sets each prop to 2, so a test can tell from a count of 2 that a prop wasn't used up.
struct TripleMatchGame : InLevel {
  play::Hand hand{NextFrameOfGame};

  TripleMatchGame() : InLevel("TripleMatch_5") {
    UserData::hasShowFirstLevelGuide = true;
    for (const char* prop : {"Magnet", "Undo", "Fan", "Snowflake"}) UserData::SetPropDataDefaultCount(prop, 2);
  }

  // Enters level 5, in which all props are unlocked, with these toys
  void Deal(std::string_view toys, int seconds = 100) {
    std::string rows;
    // The same toys fill rows 1 to 5, because Play takes the row at index level - 1 and Deal
    // enters level 5.
    for (int i = 1; i <= 5; i++)
      rows += (i > 1 ? "," : "") +
              (R"({"Level":)" + std::to_string(i) + R"(,"Time":)" + std::to_string(seconds) + ",") + std::string(toys) +
              "}";
    GameData::BindTripleMatchLevelData(R"({"LevelDataSource":[)" + rows + "]}");
    Enter("TripleMatch", "5");
    hand.Wait(2.5s);
  }
  ~TripleMatchGame() override {
    // The table is shared, so the real one is put back for the tests that follow.
    GameData::BindTripleMatchLevelData(ResManager::Load<std::string>("TripleMatch_Level.json"));
  }

  void TapAt(std::optional<Vec> point) {
    ASSERT_TRUE(point);
    hand.Press(*point);
    hand.Lift();
  }
  void Tap(std::string_view name) { TapAt(play::WhereToTouch(play::Find(name), false)); }
  void Pick(std::initializer_list<const char*> kinds) {  // taps faster than the toys fly
    for (const char* kind : kinds) TapAt(play::WhereToPick(kind));
  }
  void WatchAd() { hand.Wait(4.2s); }
  void VisitSettings(Seconds time) {
    Tap("Back");
    hand.Wait(time);
    Tap("GameSettingView/Close");
  }

  std::string Says(std::string_view name) { return play::TextOf(play::Find(name)); }
  bool IsOpen(std::string_view view) { return bool(ViewController::FindView(view)); }
  // 1.6 s is longer than one second, so a running clock must show a new text.
  bool DoesClockRun() {
    const std::string before = Says("ClockText");
    hand.Wait(1.6s);
    return Says("ClockText") != before;
  }

  // The first letters of the toys on the tray, from left to right
  std::string OnTray() {
    std::string letters;
    // A toy counts for a slot only within 2 units of it on the screen, so one that is still far
    // from its slot is left out.
    for (Node slot : play::Find("Slots").Children())
      for (Node toy : play::Find("Items").Children())
        if (Length(play::ScreenPointOf(toy) - play::ScreenPointOf(slot)) < 2) letters += toy.Name()[0];
    return letters;
  }
};

constexpr char ducks[] = R"("AimType":["duck"],"AimNum":[3],"ModelType":["frog","pig","car"],"ModelNum":[3,3,3])";

TEST_F(TripleMatchGame, QuickPicksAreSortedAndSeventhToyMayCompleteATriple) {
  Deal(ducks);
  // The seventh toy is the third frog, so the frogs merge, and two pigs and two cars remain. The
  // letters in the result also show that toys of a kind stand side by side.
  Pick({"frog", "pig", "car", "pig", "frog", "car", "frog"});
  hand.Wait(3s);
  EXPECT_EQ(OnTray(), "ppcc");
  EXPECT_FALSE(IsOpen("OutOfSpaceView"));
  EXPECT_EQ(Says("duckCard"), "3");
}

TEST_F(TripleMatchGame, ToysAreSpreadOverTheMatInRandomOrder) {
  Deal(R"("AimType":["duck"],"AimNum":[9],"ModelType":["pig","car"],"ModelNum":[9,9])");
  std::vector<float> across;
  for (Node toy : play::Find("Items").Children()) across.push_back(play::ScreenPointOf(toy).x / Screen().width);
  const auto [left, right] = std::ranges::minmax(across);
  EXPECT_GT(right - left, 0.7f);
  std::string order;
  for (Node toy : play::Find("Items").Children()) order += toy.Name()[0];
  // Some duck comes before a pig and some pig before a duck, which can't both hold if the kinds
  // come in blocks.
  EXPECT_LT(order.find('d'), order.rfind('p'));
  EXPECT_LT(order.find('p'), order.rfind('d'));
}

TEST_F(TripleMatchGame, AdExtendsTimeAfterItRunsOut) {
  Deal(ducks, 4);
  ASSERT_TRUE(Soon([this] { return IsOpen("TimeUpView"); }));
  hand.Wait(0.4s);
  Tap("TimeUpView/GiveUp");  // ignored so soon after the dialog has opened: the tap was meant for a toy
  hand.Wait(0.4s);
  Tap("TimeUpView/Watch");
  WatchAd();
  EXPECT_EQ(Says("ClockText"), "00:45");
  // One second more than the 45 on the clock, so the dialog opens again.
  hand.Wait(46s);
  Tap("TimeUpView/GiveUp");
  hand.Wait(1s);
  EXPECT_TRUE(GameController::IsLost());
}

TEST_F(TripleMatchGame, LastToyStopsClockWhileOthersStillFly) {
  // Deal alone takes 2.5 of the 3 seconds, so the clock would run out soon after the magnet unless
  // the last picks stop it. The visit to the settings checks that closing them doesn't end that
  // pause.
  Deal(ducks, 3);
  Tap("Magnet");
  VisitSettings(0.4s);
  hand.Wait(1.2s);
  EXPECT_FALSE(IsOpen("TimeUpView"));
  hand.Wait(1s);
  EXPECT_TRUE(IsWonNow());
}

TEST_F(TripleMatchGame, UndoOfLastFlyingToysResumesTheLevel) {
  Deal(ducks);
  Pick({"duck"});
  hand.Wait(1s);
  // The last two ducks are in the air, so the level is paused as good as won when the undo comes.
  // That pause must end, with all three ducks to be collected again.
  Pick({"duck", "duck"});
  Tap("Undo");
  hand.Wait(4s);
  EXPECT_EQ(Says("duckCard"), "3");
  EXPECT_TRUE(DoesClockRun());
  Pick({"duck", "duck", "duck"});
  hand.Wait(3s);
  EXPECT_TRUE(IsWonNow());
}

TEST_F(TripleMatchGame, UndoJustInTimePreventsOutOfSpaceDialog) {
  Deal(ducks);
  Pick({"frog", "frog", "pig", "pig", "car", "car", "duck"});
  // Seven toys without a triple fill the backpack, but OfferSpace waits a second before it asks.
  // The undo comes before the dialog, and the check of IsFull must then keep it closed.
  hand.Wait(1.2s);
  Tap("Undo");
  hand.Wait(3s);
  EXPECT_FALSE(IsOpen("OutOfSpaceView"));
  EXPECT_EQ(OnTray(), "");
  EXPECT_TRUE(DoesClockRun());
}

TEST_F(TripleMatchGame, ClockIsPausedWhileOutOfSpaceDialogIsOpen) {
  Deal(ducks, 4);
  Pick({"frog", "frog", "pig", "pig", "car", "car", "duck"});
  // The 9 seconds are more than twice the level's 4, so a clock that ran on would have opened
  // TimeUpView.
  hand.Wait(9s);
  EXPECT_TRUE(IsOpen("OutOfSpaceView"));
  EXPECT_FALSE(IsOpen("TimeUpView"));
}

TEST_F(TripleMatchGame, FullBackpackNeedsAnAdOrLosesTheLevel) {
  Deal(ducks);
  for (const char* answer : {"Watch", "GiveUp"}) {
    Pick({"frog", "frog", "pig", "pig", "car", "car", "duck"});
    hand.Wait(4s);
    Tap(std::string("OutOfSpaceView/") + answer);
    if (answer != std::string("Watch")) break;
    WatchAd();
    hand.Wait(3s);
    // An empty tray followed by an undo count of 2: the undo paid by the ad wasn't taken from the
    // player's own.
    EXPECT_EQ(OnTray() + Says("Undo"), "2");
  }
  hand.Wait(1s);
  EXPECT_TRUE(GameController::IsLost());
}

TEST_F(TripleMatchGame, PropWithoutEffectIsNotUsedUp) {
  Deal(ducks);
  Tap("Undo");
  Pick({"frog", "frog", "pig", "pig", "car"});
  Tap("Magnet");  // no effect: there is no room for three ducks, and the other toys aren't asked for
  // Held in a variable until the test ends, because Snowflake has no use only while the clock is
  // stopped.
  const Lasting lesson = TripleMatchController::Find()->StopCountDown();
  Tap("Snowflake");
  hand.Wait(1s);
  EXPECT_EQ(OnTray() + Says("Undo") + Says("Magnet") + Says("Snowflake"), "ffppc222");
}

TEST_F(TripleMatchGame, NoAdIsShownForAPropWithoutEffect) {
  // With no undo left, a tap leads to an ad, but only once there is something to undo.
  UserData::SetPropDataDefaultCount("Undo", 0);
  Deal(ducks);
  Tap("Undo");
  hand.Wait(1s);
  EXPECT_FALSE(ViewController::FindTopView("AdForm"));
  Pick({"frog"});
  hand.Wait(1s);
  Tap("Undo");
  WatchAd();
  hand.Wait(2s);
  EXPECT_EQ(OnTray(), "");
}

TEST_F(TripleMatchGame, OpeningSettingsDoesNotUnfreezeClock) {
  for (const char* where : {"in the main collection", "in its category"}) {
    SCOPED_TRACE(where);
    EXPECT_TRUE(DoesClockRun());
    // The 5 frozen seconds must wait while the settings are open. Outside them pass 1.6 s, again
    // 1.6 s and then 2 s, so the clock runs again after 5.2 s.
    Tap("Snowflake");
    VisitSettings(0.5s);
    EXPECT_FALSE(DoesClockRun());
    Tap("Back");
    hand.Wait(4s);
    EXPECT_FALSE(DoesClockRun());
    Tap("GameSettingView/Close");
    EXPECT_FALSE(DoesClockRun()) << "the remaining frozen time must not be lost";
    hand.Wait(2s);
    EXPECT_TRUE(DoesClockRun());
    Deal(ducks);
  }
}

TEST_F(TripleMatchGame, ToyLockedByGuideIsShownButNotCollected) {
  Deal(ducks);
  const Ref<TripleMatch::Board> board = play::Find("Items").Get<TripleMatch::Board>();
  for (Ref<TripleMatch::Item> item : board->GetAllItems()) item->IsGuide = true;
  Pick({"duck"});
  hand.Wait(1s);
  EXPECT_EQ(OnTray(), "");
  EXPECT_TRUE(play::Find("Held"));
  TripleMatchController::Find()->RemoveGuideState();
  Pick({"duck"});
  hand.Wait(1s);
  EXPECT_EQ(OnTray(), "d");
}

TEST_F(TripleMatchGame, TopDownPickTakesHighestToyAtTheSpot) {
  Deal(R"("AimType":["duck","frog"],"AimNum":[1,1])");
  const Node duck = play::Find("Items/duck"), frog = play::Find("Items/frog");
  for (auto [toy, y] : {std::pair{duck, 1.f}, {frog, 9.f}}) {
    // Kinematic toys don't fall, so the frog stays 8 units above the duck.
    toy.Get<Body3D>()->SetType(BodyType::Kinematic);
    toy.SetPosition({0, y, 0});
  }
  play::Find("Items").Get<TripleMatch::Board>()->isFromCamera = false;
  hand.Wait(0.1s);
  // The tap aims at the duck's place on the screen, yet the frog has to win by its height.
  TapAt(play::ScreenPointOf(duck));
  hand.Wait(1s);
  EXPECT_EQ(OnTray(), "f");
}

TEST_F(TripleMatchGame, VisibleToyUnderFingerIsTakenDespiteNearNeighbour) {
  Deal(R"("AimType":["duck","frog"],"AimNum":[1,1])");
  const Ref<Toy> duck = play::Find("Items/duck").Get<Toy>(), frog = play::Find("Items/frog").Get<Toy>();
  for (auto [toy, place] : {std::pair{duck, Vec(0, 1, 0)}, {frog, Vec(0.8, 3, 0)}}) {
    toy.Get<Body3D>()->SetType(BodyType::Kinematic);
    toy.SetPosition(place);
    toy.SetAngles({0, 0, 0});
  }
  hand.Wait(0.1s);
  Vec point = play::ScreenPointOf(frog);
  // The point moves from the frog towards the duck until the frog is no longer the toy seen there.
  // At that spot the duck is visible, while a search with radius 0.1 still lists the frog first.
  const Vec step = Unit(play::ScreenPointOf(duck) - point);
  while (ToySeenAt(point, {duck, frog}) == frog) point += step;
  ASSERT_EQ(ToySeenAt(point, {duck, frog}), duck);
  ASSERT_EQ(HitsUnder(point, 0.1)[0].collider, frog);
  hand.Press(point);
  // Moved between press and release: the toy chosen at the press must stay the chosen one.
  duck.SetPosition({-1, 1, 0});
  hand.Lift();
  hand.Wait(1s);
  EXPECT_EQ(OnTray(), "d");
}

TEST_F(TripleMatchGame, ToyCanBeDraggedIntoBackpackButNotElsewhere) {
  Deal(R"("AimType":["duck"],"AimNum":[1])");
  const Vec duck = play::ScreenPointOf(play::Find("Items/duck")), tray = play::ScreenPointOf(play::Find("Slots"));
  const Vec aside(5, duck.y), above(duck.x, (duck.y + tray.y) / 2), edge(duck.x, 5);
  const Vec button = play::ScreenPointOf(play::Find("Magnet"));
  // The tray comes last, since the level has a single duck. After each of the other four ends, the
  // duck must be back where the next press expects it.
  for (auto [end, taken] : {std::pair(aside, ""), {above, ""}, {edge, ""}, {button, ""}, {tray, "d"}}) {
    hand.Press(duck);
    hand.MoveTo(end);
    hand.Lift();
    hand.Wait(1s);
    EXPECT_EQ(OnTray(), taken);
  }
}

TEST_F(TripleMatchGame, UsedToyShrinksAndCannotBePicked) {
  Deal(R"("AimType":["duck"],"AimNum":[1])");
  const Ref<TripleMatch::Item> duck = play::Find("Items/duck").Get<TripleMatch::Item>();
  const Awaitable used = duck->Use();
  TapAt(play::ScreenPointOf(duck));
  hand.Wait(1s);
  EXPECT_FALSE(used.IsRunning());
  EXPECT_EQ(duck.Scale().x, 0);
  EXPECT_EQ(OnTray(), "");
}

TEST_F(TripleMatchGame, PausedSnowResumesByItselfAndEndsInTime) {
  Deal(ducks);
  Tap("Snowflake");
  play::Find("FrozenView").Get<TripleMatch::FrozenView>()->Pause(true);
  auto isHeard = [] { return std::ranges::count(SoundsHeard(), SoundClip("snowfall"), &HeardSound::clip) > 0; };
  EXPECT_FALSE(isHeard());
  // Together with the 1.6 s of DoesClockRun and 0.4 s more, this makes 5 s: the pause must not
  // lengthen the freeze.
  hand.Wait(3s);
  EXPECT_TRUE(isHeard());
  EXPECT_FALSE(DoesClockRun());
  hand.Wait(0.4s);
  EXPECT_FALSE(play::Find("FrozenView"));
  EXPECT_TRUE(DoesClockRun());
}

TEST_F(TripleMatchGame, PlayModeDecidesWhoseClockCounts) {
  Enter("TripleMatch", "2");
  TripleMatchController::Find()->Release();
  level.Hide();
  hand.Wait(1s);
  const Ref<TripleMatchController> other = stage.CreateFrom("TripleMatch").Get<TripleMatchController>();
  // Has to come before Init. Play starts the clock only for the TripleMatch category, so here it
  // stands still.
  other->SetPlayMode(GameCategoryEnum::CalmoGame);
  UserData::hasShowCalmoFirstLevelGuide = true;
  other->Init();
  EXPECT_FALSE(DoesClockRun());
  EXPECT_EQ(Says("capybaraCard"), "3");
  other->Release();
}

TEST_F(TripleMatchGame, TableRowDefinesPortraitAndSkin) {
  const std::filesystem::path file = inside::PackageFolder() + "/TripleMatchItemSkins/test.png";
  // Red and yellow average to (1, 0.5, 0). The second row has no format, so SkinOf returns an
  // empty path and DyeOf the default colour.
  draw::Picture skin(2, 1);
  skin.Set(0, 0, "#ff0000");
  skin.Set(1, 0, "#ffff00");
  const std::vector<std::uint8_t> png = draw::ToPng(skin);
  std::filesystem::create_directories(file.parent_path());
  std::ofstream(file, std::ios::binary) << std::string(png.begin(), png.end());
  const auto rows = ParseCsv("portrait,type,texture,format\npig_portrait_2,old,test,.png\npig_portrait,,test,\n");
  EXPECT_EQ(TripleMatch::PortraitOf(rows[0]) + " " + TripleMatch::PortraitOf(rows[1]), "pig_2 pig_portrait");
  const Color dye = TripleMatch::DyeOf(rows[0]);
  EXPECT_LT(Length(Vec(dye.r, dye.g, dye.b) - Vec(1, 0.5, 0)), 0.02f);
  EXPECT_EQ(TripleMatch::DyeOf(rows[1]), Color());
  std::filesystem::remove(file);
}

TEST_F(TripleMatchGame, CheckAllPrefabMovesOnlyToysUsedByLevels) {
  namespace fs = std::filesystem;
  // The process id keeps simultaneous test runs out of each other's folder.
  const fs::path package = fs::temp_directory_path() / ("calmo-toys-" + std::to_string(getpid()));
  fs::create_directories(package / "toys");
  for (const char* toy : {"duck.model", "pin.model"}) std::ofstream(package / "toys" / toy);
  TripleMatch::CheckAllPrefab(package);
  EXPECT_TRUE(fs::exists(package / "toys_v1/duck.model") && !fs::exists(package / "toys/duck.model"));
  EXPECT_TRUE(fs::exists(package / "toys/pin.model"));
  fs::remove_all(package);
}

TEST_F(TripleMatchGame, FanDoesNotAffectToysFlyingBack) {
  Deal(ducks);
  const Ref<TripleMatch::SceneManager> mat = level.Get<TripleMatch::SceneManager>();
  // The delays catch the toys at different points of their way back. A jump in mid-air could carry
  // them over the near wall or leave them high up, which the limits on y and z would show.
  for (Seconds later : {0.1s, 0.3s, 0.5s, 0.7s, 0.9s, 1.2s}) {
    // Refilled in each round, as six rounds would use up a stock of 2.
    for (const char* prop : {"Undo", "Fan"}) UserData::SetPropDataDefaultCount(prop, 2);
    Pick({"frog", "frog", "pig", "pig", "car", "car"});
    hand.Wait(1s);
    Tap("Undo");
    hand.Wait(later);
    Tap("Fan");
    hand.Wait(5s);
    for (Node toy : play::Find("Items").Children())
      EXPECT_TRUE(toy.Position().y < 5 && toy.Position().z < mat->NearEdge()) << toy.Name() << " after " << later;
  }
}

TEST_F(TripleMatchGame, NoToyOfTheLargestPileLeavesTheMat) {
  Enter("TripleMatch", "60");
  hand.Wait(3s);
  Global::IsBannerActive = true;
  hand.Wait(1s);
  Tap("Fan");
  hand.Wait(0.4s);
  Tap("Magnet");
  Tap("Undo");
  hand.Wait(5s);
  const float tray = play::ScreenRectOf(play::Find("Slots")).Centre().y,
              cards = play::ScreenPointOf(play::Find("Targets")).y;
  for (Node toy : play::Find("Items").Children()) {
    const Vec seen = play::ScreenPointOf(toy);
    // The margins of 100 keep the toys clear of the tray below and the cards above. The toy's
    // origin is measured, so part of its shape may reach further.
    EXPECT_TRUE(Screen().Contains(seen) && seen.y > tray + 100 && seen.y < cards - 100)
        << toy.Name() << " at " << seen.x << " " << seen.y;
    EXPECT_GT(toy.Position().y, -0.1f) << toy.Name();  // the origin of a cheese may lie on the floor
  }
}

}  // namespace
