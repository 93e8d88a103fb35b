// What the clock of the moles does, and which touches strike.
#include "levels/toolkit/level_test.h"
#include "play/script_test.h"
#include "play/skill.h"
#include "play/stage.h"

namespace {

struct Moles : InLevel {
  Moles() : InLevel("WhackAMole_1") {}  // the first one is up
  static Vec Mole() { return MainCamera()->ToWorld(play::WhereToHunt("Mole").value()); }
  static std::string Says(std::string_view text) { return play::TextOf(play::Find(text)); }
};

TEST_F(Moles, CountOnceUnderTwoHammers) {
  const Vec mole = Mole();
  Press(mole), Lift(), Press(mole), Lift(), Frames(30);
  EXPECT_EQ(Says("GoalText"), "1/12");
}

TEST_F(Moles, CountAsLongAsTheirFaceShows) {
  const Vec mole = Mole();
  ASSERT_TRUE(Soon([] { return !play::WhereToHunt("Mole"); }));  // it goes down
  Frames(10);
  Press(mole), Lift(), Frames(30);
  EXPECT_EQ(Says("GoalText"), "1/12");
}

TEST_F(Moles, FeelASecondThumb) {
  Press({0, 7}), Press(Mole(), 1), Frames(20);
  EXPECT_EQ(Says("GoalText"), "1/12");
}

TEST_F(Moles, ComeInDisguiseAfterHalfOfTheHits) {
  auto isAnyDisguised = [this] {
    return std::ranges::any_of(level.Child("Places").Children(),
                               [](Node place) { return place.Child("Disguise").IsShown(); });
  };
  ASSERT_TRUE(play::ByTouch({"hunt Mole 5 times", "wait 2"}));
  EXPECT_FALSE(isAnyDisguised());
  ASSERT_TRUE(play::ByTouch({"hunt Mole 2 times", "wait 1"}));
  EXPECT_TRUE(isAnyDisguised());
}

TEST_F(Moles, LetGoOfWhatTheyHaveStolen) {
  ASSERT_TRUE(play::ByTouch({"hunt Mole 3 times", "wait 1"}));
  EXPECT_FALSE(level.Child("Stolen").IsShown());
  ASSERT_TRUE(play::ByTouch({"hunt Mole 6 times", "wait 1"}));
  EXPECT_TRUE(level.Child("Stolen").IsShown());
}

TEST_F(Moles, GetNoHammerFromTheSky) {
  Press({0, 6});
  EXPECT_FALSE(play::Find("hammer").IsShown());
}

TEST_F(Moles, WaitBehindTheSettings) {
  ASSERT_TRUE(play::ByTouch({"tap InGameView/Back", "see GameSettingView", "wait 50"}));
  EXPECT_FALSE(GameController::IsLost());
}

TEST_F(Moles, WaitBehindAnAd) {
  ASSERT_TRUE(play::ByTouch({"tap InGameView/Skip", "see AdForm"}));
  const std::string clock = Says("ClockText");
  Frames(90);
  EXPECT_EQ(Says("ClockText"), clock);
  ASSERT_TRUE(play::ByTouch({"ad closed", "gone AdForm", "wait 2"}));
  EXPECT_LT(std::stoi(Says("ClockText")), std::stoi(clock));
}

TEST_F(Moles, StayDownOnceTheTimeIsUp) {
  Frames(44 * 60);
  EXPECT_FALSE(GameController::IsLost());
  Frames(4 * 60);
  EXPECT_TRUE(GameController::IsLost());
  EXPECT_FALSE(play::WhereToHunt("Mole"));
}

TEST_F(Moles, GiveMoreTimeToWhoeverStillHitsThem) {
  ASSERT_TRUE(play::ByTouch({"hunt Mole 1 times"}));
  Frames(50 * 60);
  EXPECT_FALSE(GameController::IsLost());
  Frames(12 * 60);
  EXPECT_TRUE(GameController::IsLost());
}

}  // namespace
