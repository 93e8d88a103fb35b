// Tests how the salon's tools respond to fingers. Includes the curler, which no level uses yet.
#include "engine/assets/scene.h"
#include "levels/toolkit/level_test.h"
#include "ui/finger_guides.h"

namespace {

struct Salon : InLevel {
  Salon() : InLevel("BlackGirlCombHair") {}
  static bool IsGuided() { return IsOpen("FixFingerGuide"); }
  static SoundMgr::LoopState Loop() { return SoundMgr::StateOfLoop(); }
  Ref<Puppet> Hand() const { return level.Child("Hand").Get<Puppet>(); }
  bool Has(const char* side, const char* hair) const { return level.Child(side).Child(hair).IsShown(); }

  void Pull() { Press({0, 0}), Flick({0, -2}), Frames(2); }
  void PullThrough(int passes) {
    for (int i = 0; i < passes; i++) {
      ASSERT_TRUE(Soon(IsGuided));
      Pull();
    }
  }
  void CombWashAndDry() {
    PullThrough(2);
    Node shower = level.Child("ShowerHead");
    EXPECT_TRUE(Soon([&] { return shower.IsShown(); }));
    Frames(90), Press({0, -3}), Flick({-0.8, 2.4});
    PullThrough(4);
    EXPECT_TRUE(Soon(IsGuided));
  }
};

TEST_F(Salon, GuideIsOnSameSideAsComb) {
  for (GuideStep step : {GuideStep::BlackGirlLeftFingerGuide, GuideStep::BlackGirlRightFingerGuide}) {
    ASSERT_TRUE(Soon(IsGuided));
    Node guide = Node(ViewController::FindView("FixFingerGuide")).Get<FixFingerGuide>()->GuideOf(step);
    EXPECT_TRUE(guide.IsShown());
    EXPECT_GT(guide.LocalPosition().x * level.Child("Hand").Scale().x, 0);
    Pull();
  }
}

TEST_F(Salon, CombSoundStopsAtOnceOnLeftAndFadesOnRight) {
  for (SoundMgr::LoopState letGo : {SoundMgr::LoopState::Silent, SoundMgr::LoopState::Fading}) {
    ASSERT_TRUE(Soon(IsGuided));
    Press({0, 0}), Frames(20), Lift();
    EXPECT_EQ(Loop(), letGo);
    EXPECT_TRUE(IsGuided());
    Pull();
    EXPECT_EQ(Loop(), SoundMgr::LoopState::Held);  // the loop resumes even if it had begun to fade
  }
}

TEST_F(Salon, StraightenerStartsOnPullAndItsSoundFollowsLater) {
  CombWashAndDry();
  Press({0, 0}), Frames(30), Lift();
  EXPECT_EQ(Hand()->Progress(), 0);
  Pull();
  EXPECT_EQ(Loop(), SoundMgr::LoopState::Silent);
  Frames(12);
  EXPECT_EQ(Loop(), SoundMgr::LoopState::Held);
}

TEST_F(Salon, CurlerWorksSilentlyOnceOnEachSideWhileHeld) {
  static Json curled = Json::Object();
  curled["isCurled"] = true;
  GameController::ResetGameState();
  level = inside::CreateScene("BlackGirlController", *inside::Object::Of(stage), &curled)->Handle();
  level.Get<BaseController>()->Init();
  CombWashAndDry();
  EXPECT_TRUE(level.Child("Curler").IsShown());

  Press({0, 0}), Frames(30);
  EXPECT_EQ(Loop(), SoundMgr::LoopState::Silent);
  Lift();
  float fraction = Hand()->Progress();
  Frames(30);
  EXPECT_GT(fraction, 0);
  EXPECT_EQ(Hand()->Progress(), fraction);

  PullThrough(2);
  ASSERT_TRUE(Soon([&] { return level.Child("Headband").IsShown(); }));
  for (const char* side : {"Left", "Right"}) EXPECT_TRUE(Has(side, "Combed") && !Has(side, "Tucked")) << side;
}

}  // namespace
