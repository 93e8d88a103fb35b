// The countdown, and which touches hit a mole.
#include "levels/toolkit/level_test.h"
#include "play/script_test.h"
#include "play/skill.h"
#include "play/stage.h"

namespace {

// Mole() needs a mole that can be seen at that moment, as value() throws without one.
struct Moles : InLevel {
  Moles() : InLevel("WhackAMole_1") {}  // starts when the first mole is up
  static Vec Mole() { return MainCamera()->ToWorld(play::WhereToHunt("Mole").value()); }
  static std::string Says(std::string_view text) { return play::TextOf(play::Find(text)); }
};

// Both hammers come down on the same mole. The first blow clears canEmerge_ and switches the
// collider off until the mole has sunk, so the second one adds nothing.
TEST_F(Moles, MoleHitTwiceCountsOnce) {
  const Vec mole = Mole();
  Press(mole), Lift(), Press(mole), Lift(), Frames(30);
  EXPECT_EQ(Says("GoalText"), "1/12");
}

TEST_F(Moles, MoleCountsWhileItsFaceIsVisible) {
  // Has to be read while the mole is up, since WhereToHunt finds none once it goes down.
  const Vec mole = Mole();
  ASSERT_TRUE(Soon([] { return !play::WhereToHunt("Mole"); }));  // the mole begins to go down
  // WaitFor still holds a mole above -0.7. With Ease::InQuad it has sunk 1.3 of its 1.85 only
  // after about 84% of the way down in time.
  Frames(10);
  Press(mole), Lift(), Frames(30);
  EXPECT_EQ(Says("GoalText"), "1/12");
}

TEST_F(Moles, SecondFingerCanHitMole) {
  // The first finger stays down, so the second one counts only because HandleFingerDown lets go of
  // each finger at once.
  Press({0, 7}), Press(Mole(), 1), Frames(20);
  EXPECT_EQ(Says("GoalText"), "1/12");
}

TEST_F(Moles, TapOnSkyShowsNoHammer) {
  Press({0, 6});
  EXPECT_FALSE(play::Find("hammer").IsShown());
}

TEST_F(Moles, CountdownIsPausedBehindSettings) {
  ASSERT_TRUE(play::ByTouch({"tap InGameView/Back", "see GameSettingView", "wait 50"}));
  EXPECT_FALSE(GameController::IsLost());
}

TEST_F(Moles, CountdownIsPausedDuringAd) {
  ASSERT_TRUE(play::ByTouch({"tap InGameView/Skip", "see AdForm"}));
  const std::string clock = Says("CountDownText");
  // 90 frames are 1.5 seconds, enough to change the rounded number if the clock were running.
  Frames(90);
  EXPECT_EQ(Says("CountDownText"), clock);
  ASSERT_TRUE(play::ByTouch({"ad closed", "gone AdForm", "wait 2"}));
  EXPECT_LT(std::stoi(Says("CountDownText")), std::stoi(clock));
}

TEST_F(Moles, LevelIsLostAndMolesStayHiddenWhenTimeIsUp) {
  ASSERT_TRUE(play::ByTouch({"hunt Mole 5 times"}));
  const int left = std::stoi(Says("CountDownText"));
  // The text is rounded, so the checks keep two seconds away from the end: with 70 left, they come
  // after 68 and 72 seconds.
  Frames((left - 2) * 60);
  EXPECT_FALSE(GameController::IsLost());
  Frames(4 * 60);
  EXPECT_TRUE(GameController::IsLost());
  EXPECT_FALSE(play::WhereToHunt("Mole"));
}

// This has to be the last test, as the changed level list is kept.
TEST_F(Moles, CountdownDoesNotOverlapClockFromLevelTable) {
  GameData::BindCalmoGameData(R"({"Levels": [{"levelId": "WhackAMole_1", "levelTime": 50}]})");
  Enter("CalmoGame", "WhackAMole_1");
  Frames(30);
  const Node clock = play::Find("Clock"), count = play::Find("CountDown");
  ASSERT_TRUE(clock && count);
  EXPECT_EQ(clock.Bounds().OverlapArea(count.Bounds()), 0);
  EXPECT_EQ(Says("ClockText"), "00:50");
  // The level's own countdown comes from its scene, not from the table's 50 seconds. It is
  // rounded, so it still shows 90 shortly after the start.
  EXPECT_EQ(Says("CountDownText"), "90");
}

}  // namespace
