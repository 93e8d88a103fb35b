// Checks that a simulated player can pass every course, and what a hit, an ad and giving up do.
#include <set>

#include "engine/assets/scene.h"
#include "engine/draw/device.h"
#include "engine/time.h"
#include "game/game_record_manager.h"
#include "levels/toolkit/level_test.h"
#include "play/guard.h"
#include "puzzles/rise_up/groups.h"
#include "stock/puzzles/bare_course.h"
#include "stock/puzzles/earlier_shield.h"

namespace RiseUp {
namespace {

// The dialog that follows a pop, or an empty node while there is none, so tests can use it as a
// condition.
Node Failure() { return ViewController::FindView("DefendBallonFailedView"); }

struct Climb : InLevel {
  Climb() : InLevel("BalloonGuard") {}
  // Enter replaces the global table of courses. Without this, later tests that read the list would
  // find only the last test course.
  ~Climb() override { GameData::BindRiseUpLevelData(inside::ReadText("RiseUp_Level.json")); }

  // `groups` is a comma-separated list of group ids, such as "1,1,1" for a climb of three groups.
  // The table then has this single course, which is level 1.
  void Enter(const std::string& groups) {
    GameController::ResetGameState();
    static int entered = 0;
    const std::string id = "Test" + std::to_string(entered++);  // a new id, so that this level has never been won
    GameData::BindRiseUpLevelData(R"({"Levels": [{"levelId": ")" + id + R"(", "levelGroup": ")" + groups + R"("}]})");
    GameController::EnterLevel(GameCategoryEnum::RiseUp, 1);
    level = GameController::CurrentGameObj();
    Frames(2);
  }
  // Removes scenery without colliders, because moving it takes much of the test's time.
  void TakeDownTheSights() {
    // Pegs stay although they may lack a collider, because pinned blocks hang from them.
    // FinishHeight reads a background in the same "other" nodes, so don't rely on it after this
    // call.
    for (Node piece : level.Child("Course").Children())
      for (Node node : piece.Child("other").Children())
        if (!node.Get<Collider>() && node.Name() != "Peg") node.Destroy();
  }
  Node Shield() const { return level.Child(shieldName); }
  // The finish moves with the scenery, so the change in this height tells how far the course has
  // come.
  float FinishHeight() const { return level.Child("Course/Finish/other/bg").Position().y; }

  bool IsWonByHand() {
    play::Hand hand([] { Frames(1); });
    hand.Press(play::ScreenPointOf(Shield()));
    play::Guard(hand, level.Child("Balloon"), Shield(), 90s);
    hand.Lift();
    return play::IsWon();
  }

  // Moves the shield out of the way and starts the climb with a short touch. The wait ends after
  // 720 frames, which is 12 seconds at 60 frames a second, the time in which one group passes.
  void LetItPop() {
    Shield().SetPosition({4, -8});
    Press({0, 0}), Lift();
    for (int i = 0; i < 720 && !Failure(); i++) Frames(1);
    ASSERT_TRUE(Failure());
  }
  // The dialog ignores taps at first: one after 50 frames has no effect, as
  // FingerStillGuardingBalloonPressesNoButton checks. 65 frames are enough for its buttons to
  // respond.
  void Choose(const char* button) {
    Frames(65);
    Tap(Failure().Child(button));
  }
  void Tap(Node button) { Push(button), Frames(30); }
};

TEST_F(Climb, EveryObstacleGroupCanPopTheBalloon) {
  for (const auto& [id, heaps] : Groups::Load().groups) {
    SCOPED_TRACE("group " + id);
    Enter(id), TakeDownTheSights(), LetItPop();
  }
}

// Plays whole courses, not single groups, since blocks that were hit in one group still fall in the next.
TEST_F(Climb, EveryCourseCanBePassed) {
  // This has to be a copy, since Enter binds a new table while the loop is still running.
  const auto courses = GameData::riseUpLevelList();
  for (const auto& course : courses) {
    Enter(course.levelGroup), TakeDownTheSights();
    EXPECT_TRUE(IsWonByHand()) << course.levelId << ": " << course.levelGroup;
  }
}

TEST_F(Climb, NoCourseCanBePassedWithoutPlaying) {
  // Unlike LetItPop, this leaves the shield where it is. The wait also ends on a win, so the
  // second check for the dialog tells the two outcomes apart.
  const auto pops = [this] {
    TakeDownTheSights(), Press({0, 0}), Lift();
    return Soon([] { return Failure() || play::IsWon(); }, 2min) && Failure();
  };
  // This plays the level that the fixture opened, before Enter puts another in its place.
  EXPECT_TRUE(pops()) << "the short climb";
  const auto courses = GameData::riseUpLevelList();
  for (const auto& course : courses) {
    Enter(course.levelGroup);
    EXPECT_TRUE(pops()) << course.levelId << ": " << course.levelGroup;
  }
}

TEST_F(Climb, CoursesUseAllGroupsAndNeverGetShorter) {
  std::set<std::string> used, known;
  for (const auto& [id, heaps] : Groups::Load().groups) known.insert(id);
  size_t length = 0;
  for (const GameData::RiseUpLevel& course : GameData::riseUpLevelList()) {
    used.insert(course.levelGroupIdList.begin(), course.levelGroupIdList.end());
    // exchange returns the length of the course before and stores this one. Lengths of 2, 3, 3 are
    // compared as 2 >= 0, 3 >= 2 and 3 >= 3.
    EXPECT_GE(course.levelGroupIdList.size(), std::exchange(length, course.levelGroupIdList.size()));
  }
  // Equality works both ways: it fails for a group that no course uses, and for a course that
  // names an unknown group.
  EXPECT_EQ(used, known);
}

TEST_F(Climb, ClimbStartsAtFirstTouchAndTakesTwelveSecondsPerGroup) {
  Enter("1,1,1");
  // Without loose blocks, the balloon can rise unguarded through all three groups.
  for (Node group : level.Child("Course").Children())
    if (group.Name() == "Group") group.Child("blocks").Destroy();
  const float height = FinishHeight();
  Frames(60);
  EXPECT_EQ(FinishHeight(), height);
  Press({0, 0}), Lift(), Frames(13 * 60);
  // After 13 seconds the course has moved 13 * 3.75 = 48.75 units, so one group of 45 has passed
  // and the labels show 2 and 3.
  EXPECT_EQ(play::TextOf(play::Find("GoalLeft")) + play::TextOf(play::Find("GoalRight")), "23");
  // This leads to 10 frames before the end of the climb, which takes 3 * 12 = 36 seconds. The next
  // 20 frames lead to 10 frames after it.
  Frames(23 * 60 - 10);
  EXPECT_FALSE(play::IsWon());
  Frames(20);
  EXPECT_TRUE(play::IsWon());
  EXPECT_NEAR(height - FinishHeight(), 135, 0.2);
  EXPECT_FALSE(level.Child("Balloon").Get<Collider>()->IsEnabled());
  // The balloon's last move takes 1.2 seconds, or 72 frames, so it is over by now.
  Frames(80);
  const float rainbow = level.Child("Course/Finish/other/Rainbow").Bounds().Centre().y;
  EXPECT_GT(level.Child("Balloon").Position().y, rainbow)
      << "the balloon should rise above the rainbow, clear of the buttons";
}

TEST_F(Climb, ShieldMovesAsFarAsAFlickingFinger) {
  const Vec place = Shield().Position();
  // No frames are requested between the moves and the lift, so the shield must still cover the
  // whole distance of a finger that is already gone.
  Press({0, 0}), Move({1.2, 0.4}), Move({2.4, 0.8}), Lift(), Frames(5);
  ExpectNear(Shield().Position(), place + Vec(2.4, 0.8));
}

TEST_F(Climb, SecondThumbTakesOverShield) {
  const Vec place = Shield().Position();
  // The first finger moves the shield up by 1. When it lifts, the second takes over with a new
  // grip, so its earlier move doesn't count and only its step from y 1 to 2 adds another 1.
  Press({-2, 0}), Press({2, 0}, 1), Move({-2, 1}), Move({2, 1}, 1), Lift(), Move({2, 2}, 1), Frames(3);
  ExpectNear(Shield().Position(), place + Vec(0, 2));
  // The second finger is still down, but the newly pressed one gets the shield and moves it from 2
  // down to 1 above its first place.
  Frames(20), Press({-2, 0}), Move({-2, -1}), Frames(3);
  ExpectNear(Shield().Position(), place + Vec(0, 1));
}

TEST_F(Climb, FingerStillGuardingBalloonPressesNoButton) {
  Enter("1"), LetItPop(), Frames(50);
  Tap(Failure().Child("GiveUp"));
  EXPECT_TRUE(Failure());
}

TEST_F(Climb, UnansweredFailureDialogGivesUp) {
  Enter("1"), LetItPop();
  const float height = FinishHeight();
  // The dialog closes by itself between 250 and 265 frames after it appeared. It has to count in
  // real time, because the game's clock stands still meanwhile.
  Frames(250);
  EXPECT_TRUE(Failure());
  EXPECT_FALSE(IsClockRunning());
  Frames(15);
  EXPECT_TRUE(ViewController::FindView("GameFailedView"));
  EXPECT_FALSE(ViewController::FindView("InGameView"));
  EXPECT_TRUE(IsClockRunning());
  // One group takes 12 seconds, so the climb would have been won by now if giving up hadn't
  // stopped it.
  Frames(12 * 60);
  EXPECT_NEAR(FinishHeight(), height, 0.1);
  EXPECT_FALSE(play::IsWon());
}

TEST_F(Climb, CountdownPausesDuringAdAndAdClearsTheSky) {
  Enter("1"), LetItPop(), Frames(60);
  // The dialog has been open for 60 + 65 + 30 + 120 = 275 frames after this, counting the 30 in
  // Tap. That is longer than the 265 after which an unanswered one has given up, so it is still
  // there only if the countdown pauses.
  Choose("Continue"), Frames(2 * 60);
  ASSERT_TRUE(Failure());
  Frames(70);
  EXPECT_FALSE(GameController::IsLost());
  EXPECT_TRUE(level.Child("Balloon").IsShown());
  const std::vector<Node> left = level.Child("Course/Group/blocks").Children();
  EXPECT_FALSE(left.empty());
  // Continuing destroys blocks below y 8.5. The others have come down a little since then: at 3.75
  // units per second, the 2.5 units down to 6 allow for 40 frames.
  for (Node block : left) EXPECT_GT(block.Position().y, 6);
}

TEST_F(Climb, GivingUpOrClosingTheAdEarlyLoses) {
  for (bool triesAd : {false, true}) {
    Enter("1"), LetItPop();
    Choose(triesAd ? "Continue" : "GiveUp");
    if (triesAd) Tap(play::Find("AdForm/Close")), Frames(30);
    EXPECT_FALSE(Failure());
    EXPECT_TRUE(ViewController::FindView("GameFailedView"));
    // Both ways must end the pause that the hit began, or whatever comes next would stand still.
    EXPECT_TRUE(IsClockRunning());
  }
}

TEST_F(Climb, ReplayAfterGivingUpStartsFromTheBottom) {
  Enter("1,1,1");
  level.Child("Course/Group/blocks").Destroy();
  // In 11 seconds the first group, now without blocks, has almost passed, so the hit comes well
  // above the start.
  Press({0, 0}), Lift(), Frames(11 * 60);
  LetItPop(), Choose("GiveUp"), Frames(60);
  Tap(ViewController::FindView("GameFailedView").Child("Replay"));
  // The handle must be fetched again, since it still refers to the game from before the replay.
  level = GameController::CurrentGameObj();
  EXPECT_EQ(play::TextOf(play::Find("GoalLeft")), "1");
  // The finish piece starts at 4 + 3 * 45 = 139, and its background is 5 higher.
  EXPECT_EQ(FinishHeight(), 144);
}

TEST_F(Climb, ClimbIsPausedBehindSettingsAndAds) {
  Press({0, 0}), Lift();
  for (auto [away, back] : {std::pair("InGameView/Back", "GameSettingView/Close"), {"Skip", "AdForm/Close"}}) {
    Tap(play::Find(away));
    const float height = FinishHeight();
    Frames(60);
    // The heights must be exactly equal, as no physics step may move the course during the pause.
    EXPECT_EQ(FinishHeight(), height) << away;
    Tap(play::Find(back)), Frames(10);
    EXPECT_LT(FinishHeight(), height) << back;
  }
  // Leaving while the settings are open must also let the clock run again, or the next level would
  // be frozen.
  Tap(play::Find("InGameView/Back"));
  GameController::GoHome();
  EXPECT_TRUE(IsClockRunning());
}

TEST_F(Climb, ASkippedCourseCountsAsDone) {
  GameController::ResetGameState();
  GameController::EnterLevel(GameCategoryEnum::RiseUp, 1), Frames(2);
  const Node skip = ViewController::FindView("InGameView").Child("Skip");
  skip.Show();
  // The five seconds let the ad play to its end; closing it early wouldn't count as a skip.
  Tap(skip), Frames(5 * 60);
  EXPECT_FALSE(skip) << "the player should have left the level";
  EXPECT_EQ(UserData::GetCategoryNextLevel(GameCategoryEnum::RiseUp), 2);
}

TEST_F(Climb, ShieldFollowsFingerAndStaysOnScreen) {
  const Vec home = Shield().Position();
  auto go = [this](Vec point) { Move(point), Frames(3); };
  // The finger moves by (1.5, 1) in total, and so must the shield, although it isn't under the
  // finger.
  Press({-3, -7}), go({-2.5, -7}), go({-1.5, -6});
  EXPECT_LT(Length(Shield().Position() - home - Vec(1.5, 1)), 0.01);
  Frames(20), Press({4, -3}, 1), go({-1.5, -5});  // another finger goes down while the first one rests
  EXPECT_LT(Length(Shield().Position() - home - Vec(1.5, 2)), 0.01);
  // A move during the lock only renews the grip. From -4 to -3 the finger then adds 1 to the 1.5
  // from before, which gives 2.5 without a jump.
  Shield().Get<CirleDragScript>()->DisableTouch(), go({-4, -6});
  Shield().Get<CirleDragScript>()->EnableTouch(), go({-3, -6});
  EXPECT_NEAR(Shield().Position().x, 2.5, 0.01);
  // Six more units would take the shield to 8.5, so it must stop at the edge of the view.
  go({3, -6});
  EXPECT_NEAR(Shield().Position().x, MainCamera()->View().width / 2, 0.01);
  Lift();
}

TEST_F(Climb, OlderShieldScriptMovesOnlyWhenShieldIsPressed) {
  Shield().Get<CirleDragScript>().Remove();
  Shield().Add<DefendBallonDragScript>()->Init();
  const Vec home = Shield().Position();
  // A press beside the shield must leave it at 0, so the second round still finds it at `home`,
  // where the same drag moves it by 2.
  for (auto [from, moved] : {std::pair(Vec(-3, 0), 0), {home, 2}}) {
    Press(from), Move(from + Vec(1, 0)), Move(from + Vec(2, 0)), Frames(3), Lift();
    EXPECT_NEAR(Shield().Position().x, moved, 0.01);
  }
}

TEST_F(Climb, BareCourseStartsByItselfAndOnlyItsSceneryStops) {
  GameController::ResetGameState();
  const Node course = stage.CreateFrom("BareCourse");
  Frames(110);
  const Node group = course.Children().back(), far = group.Child("Far"), block = group.Child("Block");
  const Ref<BlockColliderScript> brief = group.Child("Brief").Get<BlockColliderScript>();
  const float height = far.Position().y;
  EXPECT_EQ(block.Position().y, height);
  // The course sets off at about the end of the first 10 frames. In the 13 seconds after that, the
  // stopped piece moves for 2.5 seconds (9.4 units), the scenery for 12 (45 units) and the loose
  // block for all 13 (48.75 units).
  Frames(10), engine::Run(StopGame(*brief.operator->())), Frames(13 * 60);
  EXPECT_NEAR(height - brief.Position().y, 2.5 * scrollSpeed, 0.2);
  EXPECT_NEAR(height - far.Position().y, groupHeight, 0.2);
  EXPECT_NEAR(height - block.Position().y, 13 * scrollSpeed, 0.2);
  course.Get<defendBallon>()->GameFailed(), Frames(2);
  const float stopped = block.Position().y;
  Frames(60);
  EXPECT_NEAR(block.Position().y, stopped, 0.01);
}

TEST_F(Climb, PictureModeCapturesEveryCourse) {
  GameController::ResetGameState();
  const Rect usual = Screen();
  SetScreen(225, 487);
  draw::Open(draw::Display::Hidden, {225, 487});
  GameData::BindRiseUpLevelData(
      R"({"Levels": [{"levelId": "A", "levelGroup": "1,2"}, {"levelId": "B", "levelGroup": "3"}]})");
  Json settings = Json::Object();
  settings["takesPictures"] = true;
  level = inside::CreateScene("DefendBallon", inside::Object::Must(stage), &settings)->Handle();
  // The pictures are taken after about 2 and 3.5 seconds: half a second at first, then 1.5 for
  // each course. Four seconds cover both.
  level.Get<BaseController>()->Init(), Frames(4 * 60);
  SetScreen(int(usual.width), int(usual.height));
  const Color sky = GameRecordManager::TextureBefore().At(112, 60);
  EXPECT_GT(sky.b - sky.r, 0.1);
  // Course A has two groups and B has one, so a count of 1 shows that B has replaced A.
  EXPECT_EQ(std::ranges::count(level.Child("Course").Children(), "Group", &Node::Name), 1)
      << "the first course should be gone";
}

TEST_F(Climb, LevelWithoutACourseIsLeft) {
  Enter("nothing");
  // exchange also resets the counter, so that the expected error isn't counted again later.
  EXPECT_EQ(std::exchange(errors, 0), 1);
  EXPECT_TRUE(IsWonByHand()) << "an unknown group should be empty sky";
  GameController::ResetGameState();
  play::Start("BalloonGuard"), Frames(3);  // the table has only one row now, so this level has no course
  EXPECT_EQ(std::exchange(errors, 0), 1);
  EXPECT_FALSE(GameController::CurrentGameObj());
}

}  // namespace
}  // namespace RiseUp
