// Tests what the play scripts of the screw boards don't cover: other random numbers, exact distances, undo and the
// boosters.
#include "engine/objects/object.h"
#include "engine/random.h"
#include "engine/sound.h"
#include "game/ads_play_controller.h"
#include "levels/toolkit/level_test.h"
#include "play/script.h"
#include "puzzles/screw/base_level.h"
#include "stock/puzzles/screw_help.h"
#include "stock/puzzles/screw_parts.h"

namespace {

using namespace ScrewPuzzle;

// Plays real levels through simulated touches: a test presses, moves and lifts a finger, lets a
// number of frames pass, and then looks at screws, bars, locks and keys. InLevel supplies the open
// level, and AtBoard adds lookups by name and the pair of taps that moves a screw. NestingBox,
// Boat, Gate and PlainGate each bind this to one level, so the names and distances in their tests
// depend on that level's scene. The two tests with random play set the seed before play starts, so
// that a failing run can be repeated.
TEST(ScrewBoards, BoardsCanBeWonHoweverBarsFall) {
  inside::OpenPackage("resources");
  for (const char* level : {"BirdScrewPuzzle", "BirdScrewPuzzle_1", "RescueAlpaca"})
    for (int seed = 1; seed <= 6; seed++) {
      Random::Seed(seed);
      play::Script script = play::ReadScriptOf(level);
      play::Hand hand([] { Frames(1); });
      EXPECT_EQ(play::Play(script, hand), "") << "seed " << seed;
      GameController::ResetGameState();
    }
}

// Tap looks a place up from the level rather than from the board, so it also reaches things beside
// the board, such as "Door_guanmen". MoveScrew doesn't check whether the move was accepted; a test
// has to look at IsEmpty afterwards.
struct AtBoard : InLevel {
  using InLevel::InLevel;
  Ref<BaseLevel> board = level.Child("Puzzle").Get<BaseLevel>();

  Ref<Bar> BarCalled(std::string_view name) { return board.Child(name).Get<Bar>(); }
  Ref<Screw> At(std::string_view place) { return board.Child(place).All<Screw>()[0]; }
  void Tap(std::string_view place) { Press(level.Child(place).Position()), Lift(); }
  void MoveScrew(std::string_view from, std::string_view to) { Tap(from), Tap(to); }
};

// A player who moves random screws into random holes.
struct AimlessPlay : AtBoard {
  using AtBoard::AtBoard;
  // RandomMovesNeverGetStuck creates this fixture directly as an object, without TEST_F, so the
  // pure virtual TestBody of GoogleTest needs a body here.
  void TestBody() override {}

  // Picks a random place that is filled or empty, as asked, and neither locked nor waiting for an
  // ad. An empty one must also be lined up with the bars across it, or the screw would be refused.
  // Returns null if no place qualifies.
  Ref<Screw> Any(bool isEmpty) {
    std::vector<Ref<Screw>> places = board.All<Screw>();
    std::erase_if(places, [&](Ref<Screw> place) {
      return place->IsEmpty() != isEmpty || place->IsLock() || place->IsAd() || (isEmpty && !place->IsLinedUp());
    });
    return places.empty() ? nullptr : places[Random::Int(0, int(places.size()))];
  }

  bool IsCleared() { return std::ranges::none_of(board.All<Bar>(), &Node::IsShown); }

  // Looks at the board up to 400 times, 40 frames apart, which is 16,000 frames at most. If no
  // hole is open, a look only waits for the bars to move on. A lost level ends the loop early and
  // gives false, because bars are still shown.
  bool EndsWell() {
    Frames(120);
    for (int look = 0; look < 400 && !IsCleared() && !IsOpen("GameFailedView"); look++) {
      if (Ref<Screw> hole = Any(true)) Press(Any(false).Position()), Lift(), Press(hole.Position()), Lift();
      Frames(40);
    }
    return IsCleared();
  }
};

TEST(ScrewBoards, RandomMovesNeverGetStuck) {
  for (const char* level : {"BirdScrewPuzzle", "BirdScrewPuzzle_1", "RescueAlpaca"})
    for (int seed = 1; seed <= 8; seed++) {
      Random::Seed(seed);
      EXPECT_TRUE(AimlessPlay(level).EndsWell()) << level << ", seed " << seed;
    }
}

struct NestingBox : AtBoard {
  NestingBox() : AtBoard("BirdScrewPuzzle") {}
  Ref<Bar> lawn = BarCalled("Lawn"), wall = BarCalled("WallLeft");
  // Read while the lawn still hangs untouched. It must stay below the declaration of lawn, because
  // members are initialised in that order.
  const Vec lawnPlace = lawn.Position();
};

TEST_F(NestingBox, ScrewTappedTwiceStaysInPlace) {
  // The second tap puts the screw back into "Hub", so the third finds no lifted screw to place.
  Tap("Hub"), Tap("Hub"), Tap("Spare1");
  EXPECT_TRUE(At("Spare1")->IsEmpty());
}

TEST_F(NestingBox, ScrewCanBeDraggedToAHoleEvenIfLifted) {
  // The second round continues from the first: the screw dragged from "Hub" to "Spare1" is now
  // lifted by a tap, and then dragged on to "Spare2".
  for (bool isUp : {false, true}) {
    const char *from = isUp ? "Spare1" : "Hub", *to = isUp ? "Spare2" : "Spare1";
    if (isUp) Tap(from);
    Press(level.Child(from).Position()), Move({0, 0}), Move(level.Child(to).Position()), Lift();
    EXPECT_TRUE(At(from)->IsEmpty() && !At(to)->IsEmpty()) << isUp;
  }
}

TEST_F(NestingBox, TapOnClearedBoardStartsNoAd) {
  board->CollectScrews({}), Frames(5);
  Tap("Extra"), Frames(5);
  EXPECT_FALSE(play::Find("AdForm"));
}

TEST_F(NestingBox, NearlyOpenHoleAcceptsScrewAndBarSnapsBack) {
  MoveScrew("FootRight", "Spare1");
  // The two offsets enclose the tolerance for a hole that is slightly off: 0.182 is refused and
  // 0.178 accepted, so the limit lies near 0.18.
  for (auto [off, fits] : {std::pair(0.182f, false), std::pair(0.178f, true)}) {
    // With "FootRight" empty the bars could swing, so both are held still to keep the offset
    // exact.
    for (Node bar : {Node(lawn), Node(BarCalled("WallRight"))}) bar.Get<Bar>()->EableStatic(true);
    lawn.SetPosition(lawnPlace + Vec(0, off));
    MoveScrew("Hub", "FootRight");
    EXPECT_EQ(At("Hub")->IsEmpty(), fits);
    // The refused screw is still lifted. This tap puts it back, so that the next round's first tap
    // lifts it again.
    if (!fits) Tap("Hub");
  }
  EXPECT_EQ(lawn->GetConnectedCount(), 2);
  ExpectNear(lawn.Position(), lawnPlace);
}

TEST_F(NestingBox, ABalancedBarTopplesAndAGearTurns) {
  const float before = BarCalled("Daisy").Angles().z;
  MoveScrew("TopLeft", "Spare1"), Frames(116);
  // The remainder brings the angle into the range from -180 to 180, so 350 counts as a tilt of 10
  // and not as a large turn.
  EXPECT_GT(std::abs(std::remainder(wall.Angles().z, 360.f)), 20);
  EXPECT_NEAR(BarCalled("Daisy").Angles().z - before, 60, 3);
}

TEST_F(NestingBox, UndoRestoresFallenBarButItsStarStaysCollected) {
  const Node star = board.Child("Star2/GoldStar");
  EXPECT_TRUE(star.IsShown());
  const Ref<ScrewHelp> help = board.Add<ScrewHelp>();
  help->RecordStep(), MoveScrew("FootLeft", "Spare1");
  // The lawn loses its second screw here and falls. The 200 frames give it time to disappear,
  // which the next line requires before undo is tried.
  help->RecordStep(), MoveScrew("FootRight", "Spare2"), Frames(200);
  ASSERT_FALSE(lawn.IsShown());
  help->StartBack(), help->StartBack(Tell("back")), Frames(30);
  EXPECT_TRUE(lawn.IsShown() && lawn->IsStatic() && wall->IsStatic());
  ExpectNear(lawn.Position(), lawnPlace);
  EXPECT_TRUE(At("Spare1")->IsEmpty() && !At("FootLeft")->IsEmpty());
  EXPECT_FALSE(star.IsShown());
  EXPECT_EQ(recorded, "back");
}

TEST_F(NestingBox, ARemovedScrewIsGoneForGood) {
  const Ref<ScrewHelp> help = board.Add<ScrewHelp>();
  // The handler calls pulled at once, in place of an animation, so the removal needn't wait for
  // one.
  help->StartRemoveScrew({owner, [](Vec, Callback<> pulled) { pulled(); }}), Frames(1);
  Tap("Hub");
  help->FinishRemoveScrew();
  Tap("Ridge"), Frames(200);
  EXPECT_FALSE(BarCalled("Daisy").IsShown());
  EXPECT_FALSE(At("Ridge")->IsEmpty());
  // The test doesn't call RecordStep itself, yet the removal must have left one step.
  EXPECT_EQ(help->StepCount(), 1);
}

TEST_F(NestingBox, ATossedBarRisesToTheTopAndFallsAgain) {
  const Ref<Bar> daisy = BarCalled("Daisy");
  for (const char* place : {"Hub", "Ridge"}) At(place)->Hide();
  BarCalled("RoofRight")->Broken(), BarCalled("RoofLeft")->Broken();
  daisy.SetPosition({.x = 6});  // where no screw can stop it
  daisy->AddForce(true);
  float highest = 0;
  // The height is sampled after each frame, because the peak lies somewhere within the flight and
  // the bar is gone at its end.
  for (int frame = 0; frame < 300; frame++) Frames(1), highest = std::max(highest, daisy.Position().y);
  EXPECT_NEAR(highest, 9.34, 0.6);
  EXPECT_FALSE(daisy.IsShown());
}

TEST_F(NestingBox, BarWithRoundColliderCoversOtherHoles) {
  EXPECT_EQ(At("Hub")->CrossBar().size(), 1u);
  ChangeCicleCollider(lawn);
  EXPECT_EQ(At("Hub")->CrossBar().size(), 2u);
  ChangePolyCollider(lawn, {{-1, 0}, {1, 0}, {0, 1}});
  // The small triangle no longer reaches "FootLeft", so the left wall is the one bar left across
  // it.
  EXPECT_EQ(At("FootLeft")->CrossBar(), std::vector{wall});
}

TEST_F(NestingBox, AddTorquePushesBarAwayFromTheMiddle) {
  At("Hub")->Hide();
  AddTorque(BarCalled("Daisy"));
  // In spite of its name, AddTorque is checked by the straight velocity it gives the bar. No
  // frames are run in between, so that gravity can't change the value.
  EXPECT_NEAR(BarCalled("Daisy")->body->Velocity().y, -25, 0.1);
}

TEST_F(NestingBox, CageOpensOnlyAfterBoardIsClearedAndTappedBirdLeaves) {
  const Ref<Puppet> cage = level.Child("Cage").Get<Puppet>(), bird = level.Child("Bird").Get<Puppet>();
  Tap("Door_guanmen");
  EXPECT_EQ(cage->Clip(), "");
  board->CollectScrews(board->whenGone), Frames(55);  // long enough that the bird has just begun to rest
  Tap("Door_guanmen"), Frames(40), Tap("Door_guanmen"), Frames(120);
  EXPECT_EQ(bird->Clip(), "fly2");
  EXPECT_GT(bird->Progress(), 0.6);
}

TEST_F(NestingBox, KnockSoundsAreMoreThan300MillisecondsApart) {
  const Ref<Bar> daisy = BarCalled("Daisy");
  At("Hub")->Hide();
  // A round lasts the pause plus 6 frames. At 60 frames a second, the second knock follows the
  // first after about 8 frames or 133 ms and must be silent; the third follows after about 26
  // frames or 433 ms and must be heard.
  for (auto [pause, isHeard] : {std::pair(2, true), {2, false}, {20, true}}) {
    daisy.SetPosition({9, 0}), Frames(pause);
    SoundMgr::StopSound();
    daisy.SetPosition(At("Ridge").Position() + Vec(0, 2.2));
    daisy->body->SetVelocity({0, -20}), Frames(6);
    EXPECT_EQ(std::ranges::any_of(SoundsHeard(), [](auto& heard) { return heard.clip.Name() == "Block_Collision"; }),
              isHeard)
        << pause;
  }
}

TEST_F(NestingBox, ScrewsIgnoreTapsWhileHammerIsActive) {
  board->isInHammerState = true;
  MoveScrew("Hub", "Spare1");
  EXPECT_TRUE(At("Spare1")->IsEmpty());
}

TEST_F(NestingBox, LevelCannotBeLostWhileAnAdOpensTheLastHole) {
  // Fills the spare holes directly, which leaves "Extra" as the last way out.
  for (const char* place : {"Spare1", "Spare2", "Spare3"}) At(place)->SetEmpty(false);
  Frames(5 * 60);
  Tap("Extra"), Frames(14 * 60);
  EXPECT_FALSE(IsOpen("GameFailedView"));
  // The counter-check: once "Extra" is filled as well, the level must be lost. Without it, the
  // test would also pass if losing never worked.
  At("Extra")->SetEmpty(false), Frames(10 * 60);
  EXPECT_TRUE(IsOpen("GameFailedView"));
}

TEST_F(NestingBox, AdEndingAfterTheLevelIsHarmless) {
  // An ad that ends when the test says so: Show keeps the events and returns an answer that stays
  // open until result.Give.
  struct Video : AdUnit {
    PendingAnswer<AdResult> result;
    AdEvents events;
    bool IsReady() const override { return true; }
    std::optional<AdInfo> LastLoaded() const override { return AdInfo(); }
    Answer<AdResult> Show(AdEvents recorded) override { return events = recorded, result.Ask(); }
  };
  const auto video = std::make_shared<Video>();
  AdsPlayController::Init(video, AdsPlayController::Panel());
  Tap("Extra");
  ASSERT_TRUE(video->events.rewarded);
  GameController::ResetGameState();
  video->events.rewarded({}), video->result.Give({}), Frames(10);
  // AdsPlayController is shared by the whole program, so the fake ad must be replaced before other
  // tests run.
  AdsPlayController::Init(AdsPlayController::Panel(), AdsPlayController::Panel());
}

TEST_F(NestingBox, FindDeepChildByNameSearchesDepthFirst) {
  EXPECT_EQ(FindDeepChildByName(board.Child("Places"), "Screw").Parent(), board.Child("Places").Child(0));
  // "Bird" exists in the level but outside the board, so a search from the board must not find it.
  EXPECT_FALSE(FindDeepChildByName(board, "Bird"));
}

TEST_F(NestingBox, BarBlockingTheTappedHoleFlashes) {
  MoveScrew("FootRight", "Spare1");
  lawn->EableStatic(true);
  // An offset of 0.2 is beyond the tolerance of about 0.18, so the lawn blocks "FootRight".
  lawn.SetPosition(lawnPlace + Vec(0, 0.2));
  const Color before = inside::Object::Must(lawn.Child(0)).color;
  Tap("Hub"), Tap("FootRight"), Frames(5);
  EXPECT_NE(inside::Object::Must(lawn.Child(0)).color, before);
  Frames(60);
  EXPECT_EQ(inside::Object::Must(lawn.Child(0)).color, before);
}

struct Boat : AtBoard {
  Boat() : AtBoard("BirdScrewPuzzle_1") {}
};

TEST_F(Boat, LockedHoleAcceptsNoScrewUntilKeyScrewIsMoved) {
  // The tap on "Spare1" shows that the refused screw isn't still lifted; otherwise it would go
  // there and leave "Bow" empty.
  MoveScrew("Bow", "Spare3"), Tap("Spare1");
  EXPECT_FALSE(At("Bow")->IsEmpty());
  Press(level.Child("Bow").Position()), Move({0, 0}), Move(level.Child("Spare3").Position()), Lift(), Tap("Spare1");
  EXPECT_FALSE(At("Bow")->IsEmpty());
  MoveScrew("Noon", "Spare1"), MoveScrew("Bow", "Spare3");
  EXPECT_TRUE(At("Bow")->IsEmpty());
}

TEST_F(Boat, PennantFloatsUntilItsScrewIsMovedAndSunRotates) {
  EXPECT_NEAR(BarCalled("Pennant").Angles().z, 0, 0.01);
  EXPECT_NEAR(BarCalled("Sun")->body->Spin(), -24, 2);
  MoveScrew("Masthead", "Spare1");
  EXPECT_FALSE(BarCalled("Pennant")->IsInLock());
}

TEST_F(Boat, SlightlyMisalignedPlankSnapsOntoScrew) {
  const Ref<Bar> sail = BarCalled("Mainsail");
  // Both holes are looked up while the sail is still in place, because HoleAt searches by
  // position.
  const Node pinned = sail->HoleAt(At("SailTop").Position()), loose = sail->HoleAt(At("SailEnd").Position());
  MoveScrew("SailEnd", "Spare1"), Frames(600);
  const Vec arm = loose.Position() - pinned.Position();
  // Moves "Spare2" off the loose hole at a right angle to the arm, by 3% of its length. That is a
  // turn of about 1.7 degrees around the pinned hole and hardly changes the distance, so the sail
  // can snap on by turning alone.
  board.Child("Spare2").SetPosition(loose.Position() + Vec(-arm.y, arm.x) * 0.03f);
  MoveScrew("Bow", "Spare2"), Frames(5);
  EXPECT_TRUE(sail->IsStatic());
  ExpectNear(loose.Position(), At("Spare2").Position());
  ExpectNear(pinned.Position(), At("SailTop").Position());
}

struct PlainGate : AtBoard {
  PlainGate() : AtBoard("RescueAlpaca") {
    board->isCatoonLevel = true;  // must be set before the board is shown
    board.Child("Spare3").SetPosition(rail.Position());
    Frames(150);
  }
  Ref<Bar> rail = BarCalled("TopRail");
};

TEST_F(PlainGate, LockedHolePassesThroughBarAndHoldsItOnceScrewed) {
  EXPECT_FALSE(FindDeepChildByName(rail, "WoodCover"));
  EXPECT_TRUE(rail->HoleAt(At("Spare3").Position()));
  EXPECT_EQ(rail->GetConnectedCount(), 2);
  // The same screw moves twice: leaving "Foot" opens the lock, and then it goes through the rail
  // as its third connection.
  MoveScrew("Foot", "Spare1"), MoveScrew("Spare1", "Spare3");  // the screw at "Foot" has the key to "Spare3"
  EXPECT_EQ(rail->GetConnectedCount(), 3);
}

struct Gate : AtBoard {
  Gate() : AtBoard("RescueAlpaca") { Frames(150); }
};

TEST_F(Gate, AKeyOpensALockedHoleAtOnce) {
  const Ref<Key> key = board.Child("RedKey").Get<Key>();
  ::Run(board->KeyUnlockScrew(ColorID::Yellow, key->Inner()));
  // Checked before any frames are run: the lock must count as open at once, while the key itself
  // may take up to 55 frames to disappear.
  EXPECT_FALSE(At("Spare3")->IsLock() || key->Inner().IsShown());
  EXPECT_TRUE(At("Middle")->IsLock());
  Frames(55);
  EXPECT_FALSE(key.IsShown());
}

TEST_F(Gate, AKeyOpensOneLockHoweverOftenItIsTouched) {
  // Now two locks are red, so a key that worked twice would open both.
  At("Spare3")->root->colorID = ColorID::Red;
  const Node key = board.Child("RedKey");
  At("TopRight")->Hide(), At("TopLeft")->Hide();
  for (int touch = 0; touch < 2; touch++) {
    key.SetPosition(BarCalled("TopRail").Position()), Frames(4);
    key.SetPosition({20, 0}), Frames(4);
  }
  EXPECT_FALSE(At("Middle")->IsLock());
  EXPECT_TRUE(At("Spare3")->IsLock());
}

TEST_F(Gate, LocksAndKeysCanBeMeasuredAndRestyled) {
  const Ref<Key> key = board.Child("RedKey").Get<Key>();
  EXPECT_NEAR(CheckRangeRadius(key), key->Inner().SpriteSize().x / 2, 0.01);
  EXPECT_NEAR(CheckRangeRadius(At("Foot")), At("Foot")->GetColliderRadius(), 0.01);
  ShowAd(At("Spare1")->root.All<Hole>()[0]);
  EXPECT_TRUE(board.Child("Spare1/AdSign").IsShown());

  At("Spare3")->root->SetLock("screw_parts/Keyhole", ColorID::Blue);
  key->SetSprite("screw_parts/key", ColorID::Blue);
  ChangeSprite(BarCalled("PostLeft"), "screw_parts/key");
  EXPECT_EQ(BarCalled("PostLeft").Child(0).SpriteSize(), key->Inner().SpriteSize());
  key.SetPosition(BarCalled("PostRight").Position());
  At("TopRight")->Hide(), Frames(10);
  EXPECT_FALSE(At("Spare3")->IsLock());
}

TEST_F(Gate, OnlyABarOfItsColourMovesTheKey) {
  const Node key = board.Child("RedKey");
  const Vec place = key.Position();
  // Puts the key below the low rail, which falls once its screws are hidden. The rail has another
  // colour, so "Middle" must stay locked.
  key.SetPosition(BarCalled("LowRail").Position() - Vec(2, 1.5));
  At("FootLeft")->Hide(), At("Foot")->Hide(), Frames(120);
  MoveScrew("Middle", "Spare1");
  EXPECT_TRUE(At("Middle")->IsLock() && At("Spare1")->IsEmpty());

  key.SetPosition(place);
  MoveScrew("TopRight", "Spare1"), Frames(240);
  EXPECT_FALSE(At("Middle")->IsLock() || key.IsShown() || board.Child("Middle/Padlock").IsShown());
  // ResetLock must restore both the locked state and the padlock, which was hidden when the lock
  // opened.
  At("Middle")->root->ResetLock(), Frames(10);
  EXPECT_TRUE(At("Middle")->IsLock());
  ExpectNear(board.Child("Middle/Padlock").Position(), At("Middle").Position());
}

}  // namespace
