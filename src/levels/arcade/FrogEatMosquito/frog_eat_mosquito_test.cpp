// Tests which tongue shoots, what the tongue catches, and how many catches win.
#include "data/global.h"
#include "levels/toolkit/level_test.h"
#include "play/skill.h"
#include "play/stage.h"

namespace {

struct FrogPond : InLevel {
  FrogPond() : InLevel("FrogEatMosquito") {}
  // The remote config is global, so a target set by `Begin` has to be cleared, or it would carry
  // over into later tests.
  ~FrogPond() override { Global::SetRemoteConfig({}); }

  void Begin(int catchesNeeded) {
    Global::SetRemoteConfig({.FrogEatMosquitoTargetNum = catchesNeeded});
    PlayAgain(40);
  }

  void TapBesideTheMosquito(Vec aside) {
    Press(MainCamera()->ToWorld(play::WhereToHunt("Mosquito").value()) + aside), Lift(), Frames(40);
  }
  // The text has the form "0/1", and `stoi` stops at the slash, so this returns the catches
  // without the target.
  static int Catches() { return std::stoi(play::TextOf(play::Find("GoalText"))); }
};

TEST_F(FrogPond, OneTongueShootsAtATimeAndReachesFinger) {
  const Node near = level.Child("Tongue_short"), far = level.Child("Tongue_long");
  // `length` is how far a tongue reaches at scale 1. A tap 3 units away thus needs a peak scale of
  // about 3 / 4.43 = 0.68.
  for (auto [way, tongue, length] : {std::tuple(-3.f, near, 4.43f), {7.9f, near, 4.43f}, {11.5f, far, 6.36f}}) {
    Press(near.Position() + Vec(0, way)), Lift();
    // Comes while the first tongue is out, so it must change neither the peak nor the tongue that
    // shoots.
    Press({-4, -9}), Lift();
    float most = 0;
    for (int frames = 0; frames < 40; frames++, Frames(1)) most = std::max(most, tongue.Scale().y);
    EXPECT_NEAR(most * length, std::abs(way), 0.1) << way;
    EXPECT_EQ(near.Scale().y + far.Scale().y, 0);
  }
}

TEST_F(FrogPond, HalfOfMosquitoesDodgeAndDistantTapsCatchNone) {
  Begin(99);
  for (int taps = 0; taps < 10; taps++) TapBesideTheMosquito({0, -1.6});
  EXPECT_EQ(Catches(), 0);
  for (int taps = 0; taps < 60; taps++) TapBesideTheMosquito({0.4, 0});
  // At even odds, 60 taps give 30 catches with a standard deviation of about 4, so chance alone
  // hardly ever leaves this range.
  EXPECT_NEAR(Catches(), 30, 15);
}

TEST_F(FrogPond, MosquitoStaysInPlaceWhileFingerIsOnIt) {
  Begin(9);
  const Node mosquito = play::FindAll("Mosquito").back();
  const Vec place = mosquito.Position();
  Press(place), Frames(30);
  ExpectNear(mosquito.Position(), place);
  Lift(), Frames(60);
  EXPECT_GT(Length(mosquito.Position() - place), 0.3);
}

TEST_F(FrogPond, AtLeastOneCatchIsNeeded) {
  Begin(0);
  EXPECT_EQ(play::TextOf(play::Find("GoalText")), "0/1");
  for (int taps = 0; taps < 30 && !play::IsWon(); taps++) TapBesideTheMosquito({0, 0});
  EXPECT_TRUE(play::IsWon());
}

}  // namespace
