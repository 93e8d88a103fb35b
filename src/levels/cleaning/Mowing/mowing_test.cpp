// Tests how the gardener follows the finger, and when his mower cuts.
#include "levels/toolkit/level_test.h"
#include "ui/finger_guides.h"

namespace {

// Drives the gardener with simulated fingers, then measures how far he walked and how much grass
// is left. Steering is measured from where a finger went down, so Lean presses at the centre first
// and then moves by the wanted offset. WayIn lets frames pass and returns his displacement, while
// Standing counts the blades still shown, so tests compare it before and after.
struct Lawn : InLevel {
  Lawn() : InLevel("MowGreen") {}

  void Lean(Vec pixels) {
    PressFinger(0, middle), Frames(1);
    MoveFinger(0, middle + pixels), Frames(1);
  }
  Vec WayIn(int frames) {
    const Vec before = man.Position();
    Frames(frames);
    return man.Position() - before;
  }
  int Standing() const { return int(std::ranges::count_if(level.Child("Grass").Children(), &Node::IsShown)); }

  const Vec middle = Screen().Centre();
  Node man = level.Child("Man");
};

// Pixel x and y turn into negative world x and z. A lean of 150 pixels gives 0.5 units in 10
// frames and 300 gives 1. The last lean is 500 pixels long and still gives 1, so the speed has a
// limit.
TEST_F(Lawn, GardenerWalksTowardsFingerFasterWhenItIsFartherAway) {
  const std::pair<Vec, Vec> cases[] = {
      {{0, 0}, {}}, {{150, 0}, {-0.5, 0, 0}}, {{0, 300}, {0, 0, -1}}, {{-300, -400}, {0.6, 0, 0.8}}};
  for (auto [lean, way] : cases) {
    Lean(lean);
    EXPECT_LT(Length(WayIn(10) - way), 1e-3) << lean.x << " " << lean.y;
    Lift();
  }
}

TEST_F(Lawn, GardenerStandsWhileFingerRestsAndGuideShowsHowToSteer) {
  PressFinger(0, middle + Vec(250, -300)), Frames(1);
  EXPECT_EQ(WayIn(300), Vec());
  EXPECT_TRUE(IsOpen("FixFingerGuide"));
  MoveFinger(0, middle), Frames(5);
  EXPECT_FALSE(IsOpen("FixFingerGuide"));
}

TEST_F(Lawn, JoystickIsVisibleFromStartWhereGuideHandBegins) {
  Node ring = ViewController::GetView<DragGuideView>("DragGuideView").Child("Circle");
  EXPECT_TRUE(ring.IsShown());
  Frames(310);
  Ref<GuideHand> hand = ViewController::GetView<FixFingerGuide>("FixFingerGuide")->WipingHand();
  EXPECT_LT(Length(hand.ToWorld(hand->Path()[0]) - ring.Position()), 1);
}

TEST_F(Lawn, GardenerSlidesAlongLawnEdgeWithMowerAhead) {
  Lean({300, 300});
  Frames(120);
  EXPECT_LT(Length(man.Position() - Vec(-2.76, 0, -6.26)), 1e-3);
  // He still faces the way the finger leans, the diagonal of -x and -z, although the edge changes
  // the way he moves.
  const Vec ahead = man.DirectionToWorld({0, 0, -1});
  EXPECT_LT(Length(ahead - Vec(-0.707, 0, -0.707)), 0.01);
}

TEST_F(Lawn, RestingThumbDoesNotBlockSteering) {
  PressFinger(1, middle + Vec(300, 0)), Frames(20);
  Lean({0, -300});
  EXPECT_LT(Length(WayIn(5) - Vec(0, 0, 0.5)), 1e-3);
  // Finger 2 goes down without moving, so it must not take the steering from finger 0.
  Frames(20), PressFinger(2, middle), Frames(20);
  EXPECT_LT(Length(WayIn(5) - Vec(0, 0, 0.5)), 1e-3);
  LiftFinger(0), Frames(1);
  EXPECT_EQ(WayIn(5), Vec());
}

TEST_F(Lawn, MowerRunsOnlyWhileFingerIsDown) {
  const int all = Standing();
  man.SetPosition({.z = 4}), Frames(10);
  EXPECT_EQ(Standing(), all);

  // An empty lean keeps him standing at z = 4, so the mower must cut there without any walking.
  Lean({}), Frames(5);
  const int left = Standing();
  EXPECT_LT(left, all);
  EXPECT_EQ(SoundMgr::StateOfLoop(), SoundMgr::LoopState::Held);

  Lift();
  man.SetPosition({.z = 8}), Frames(10);
  EXPECT_EQ(Standing(), left);
  EXPECT_EQ(SoundMgr::StateOfLoop(), SoundMgr::LoopState::Silent);
}

TEST_F(Lawn, SecondFingerTakesOverSteeringFromWhereItWentDown) {
  PressFinger(0, middle + Vec(300, 0)), Frames(1), MoveFinger(0, middle + Vec(300, 150)), Frames(1);
  PressFinger(1, middle - Vec(300, 0)), Frames(1), MoveFinger(1, middle + Vec(-300, 300)), Frames(1);
  LiftFinger(0), Frames(1);
  // Finger 1 moved 300 pixels from its own start, hence one unit along -z. Measured from finger
  // 0's start, the offset would be (-600, 300) and he would walk mostly sideways.
  EXPECT_LT(Length(WayIn(10) - Vec(0, 0, -1)), 1e-3);
}

}  // namespace
