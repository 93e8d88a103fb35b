/*
 * Checks the bare geometry of Tracing on a straight groove from 0 to 6, and then whole levels
 * played by simulated touches. The level tests judge by what the player would see: the needle's
 * tip, the cracks, the icing and the failed view. Moves shift the needle relative to the last
 * touch, so the effect of a step depends on those before it.
 */
#include "engine/messages.h"
#include "levels/arcade/biscuits/groove.h"
#include "levels/toolkit/level_test.h"

namespace {

using namespace biscuits;

// A trace begins within 0.6 * 1.3 = 0.78 of an end. It succeeds within 0.5 of the farthest dot
// from the other end, or of that end itself if nothing was traced from there: 5.6 is 0.4 away from
// 6 and passes, 5.4 is 0.6 away and fails.
TEST(BiscuitGroove, SectionIsCutWhenTracesFromItsEndsMeet) {
  struct Case {
    const char* what;
    Points way;
    bool isThrough;
  };
  const Case cases[] = {
      {"from the left", {{0, 0}, {2, 0}, {4, 0}, {5.6, 0}}, true},
      {"from the right", {{6, 0}, {4, 0}, {2, 0}, {0.4, 0}}, true},
      {"not to the end", {{0, 0}, {2, 0}, {5.4, 0}}, false},
      {"half from each end", {{0, 0}, {3, 0}, {3, 3}, {6, 0}, {3.4, 0}}, true},
      {"with a gap between the halves", {{0, 0}, {3, 0}, {3, 3}, {6, 0}, {3.6, 0}}, false},
      {"begun in the middle", {{3, 0}, {4, 0}, {6, 0}}, false},
      {"left on the way", {{0, 0}, {2, 0}, {3, 2}, {4, 0}, {6, 0}}, false},
  };
  Points stretch;
  for (int i = 0; i <= 60; i++) stretch.push_back({i * 0.1, 0});
  for (const Case& one : cases) {
    Tracing tracing(stretch, 0.6, 0.5);
    bool isThrough = false;
    // Follow comes first, as CheckSuccess relies on the zones and the direction that it updates.
    for (Vec dot : one.way) tracing.Follow(dot), isThrough |= tracing.CheckSuccess(dot);
    EXPECT_EQ(isThrough, one.isThrough) << one.what;
  }
}

TEST(BiscuitGroove, FullyTracedSectionCountsInAnyOrder) {
  for (auto [what, ways, isThrough] : {std::tuple("lifted on the way", std::vector<Vec>{{0, 3}, {3, 6}}, true),
                                       {"only the ends", {{0, 0}, {6, 6}}, false},
                                       {"begun in the middle", {{3, 6}, {2.5, 0}}, true},
                                       {"a gap is left", {{0, 2}, {4, 6}}, false},
                                       {"and closed", {{0, 2}, {4, 6}, {2.5, 3.5}}, true}}) {
    Points stretch;
    for (int i = 0; i <= 60; i++) stretch.push_back({i * 0.1, 0});
    Tracing tracing(stretch, 0.6, 0.5);
    bool done = false;
    for (Vec way : ways) {
      tracing.Lift();
      for (float fraction = 0; fraction <= 1; fraction += 0.125f) {
        const Vec dot(std::lerp(way.x, way.y, fraction), 0.3);
        tracing.Follow(dot), done |= tracing.CheckSuccess(dot);
      }
    }
    EXPECT_EQ(done, isThrough) << what;
  }
}

struct Biscuit : InLevel {
  explicit Biscuit(const std::string& name = "SquidGame_Candy") : InLevel(name) {}
  Vec Tip() const { return level.Child("DrawPoint").Position(); }
  static bool IsLost() { return bool(ViewController::FindView("GameFailedView")); }
  // Jumps between two places 1 apart, far enough for each move to prick a new dot off the groove.
  void Stray(int dots) {
    for (int i = 0; i < dots; i++) Move({i % 2, 0});
  }
};

TEST_F(Biscuit, TwentyFivePointsInARowOffGrooveBreakBiscuit) {
  const Vec start = Tip();
  // Coming back to the start enters the groove again and sets wrongNum_ to 0, so 24 misses on
  // either side of it are allowed.
  Press(start), Stray(24), Move(start), Stray(24), Frames(60);
  EXPECT_FALSE(IsLost());
  Move({-1, 0});
  // Play asks IsBroken() first when its wait ends, so these successes can't turn the loss into a
  // win.
  for (int i = 0; i < 9; i++) Send("Item_Success");  // too late: the biscuit is broken already
  Frames(60);
  EXPECT_TRUE(IsLost());
  EXPECT_TRUE(level.Child("Cracks").IsShown());
  EXPECT_FALSE(play::IsWon());
}

TEST_F(Biscuit, FlickingOffScreenAndBackDoesNotBreakBiscuit) {
  const Vec start = Tip();
  Press(start);
  // The finger ends 15 above the start while the tip waits at the rim. beyond_ keeps the
  // difference, so 60 steps of 0.25 back return the tip to its start.
  for (int frame = 1; frame <= 5; frame++) Move(start + Vec(0, 3) * float(frame));
  EXPECT_LT(Length(Tip()), 5) << "the needle should stop at the biscuit's rim";
  for (int frame = 60; frame >= 0; frame--) Move(start + Vec(0, 0.25) * float(frame));
  ExpectNear(Tip(), start);
  Frames(60);
  EXPECT_FALSE(IsLost());
}

TEST_F(Biscuit, NeedleIgnoresTouchOfSecondFinger) {
  const Vec start = Tip();
  // The second press sets lastTouchPos_ to {3, 7}. The first finger's next update puts it back to
  // {1, -7}, so the flick adds just {0, 1}.
  Press({0, -7}), Move({1, -7}), Press({3, 7}, 1), Lift(1), Frames(1), Flick({1, -6});
  ExpectNear(Tip(), start + Vec(1, 1));
}

struct UmbrellaBiscuit : Biscuit {
  UmbrellaBiscuit() : Biscuit("SquidGame_Umbrella") {}
};

TEST_F(UmbrellaBiscuit, NeedleTipJumpsToFingerWithoutMarkingInBetween) {
  const Node marks = level.Child("PointRoot");
  Points way = EvenlyAround(level.Child("Figure").Get<Collider>()->WorldShape().corners, 0.17);
  std::ranges::rotate(way, std::ranges::min_element(way, {}, [](Vec point) { return Length(point - Vec(-3.4, 2)); }));
  Press(way[0]);
  ExpectNear(Tip(), way[0]);
  EXPECT_EQ(marks.ChildCount(), 1);
  // A press on the grip doesn't make the tip jump; only the move of 0.1 that follows shifts it.
  Lift(), Press(way[0] + Vec(2, 2)), Move(way[0] + Vec(2, 2.1));  // holds the needle by its grip
  ExpectNear(Tip(), way[0] + Vec(0, 0.1));
  Lift(), Press(way[0]);
  for (size_t i = 0; i < way.size() + 3; i++) {
    // Each new press makes the tip jump and ends the trace, so pieces must also come loose by
    // being covered with dots. The offset is about 0.22, well within the reach of 0.6.
    if (i % 40 == 39) Lift(), Press(way[i % way.size()] + Vec(0.2, 0.1));
    Move(way[i % way.size()]);
  }
  EXPECT_TRUE(level.Child("Icing").IsShown());
}

TEST_F(Biscuit, CameraMakesRoomForBannerAndStaysOnTable) {
  Global::IsBannerActive = true;
  EXPECT_FLOAT_EQ(MainCamera().Position().y, -1.26);
  EXPECT_LE(level.Child("Table").Bounds().y, MainCamera()->View().y);
  Global::IsBannerActive = false;
  EXPECT_EQ(MainCamera().Position().y, 0);
  GameController::ResetGameState();
  Global::IsBannerActive = true;  // a banner that is shown before the level begins
  play::Start("SquidGame_Candy");
  EXPECT_FLOAT_EQ(MainCamera().Position().y, -1.26);
  // The flag is global and would otherwise still be set for later tests.
  Global::IsBannerActive = false;
}

// Moves as fast as with a mouse: once around the figure in three seconds, while swerving by up to 40 pixels.
TEST(BiscuitByMouse, FastShakyTracingFreesEachFigure) {
  struct Play : Biscuit {
    using Biscuit::Biscuit;
    void TestBody() override {
      Points way = EvenlyAround(level.Child("Figure").Get<Collider>()->WorldShape().corners, 0.17);
      std::ranges::rotate(way, std::ranges::min_element(way, {}, [&](Vec point) { return Length(point - Tip()); }));
      Press(Tip());
      // The swerve is at most 0.3 each way, or 0.42 diagonally, and so stays within the groove's
      // reach of 0.6. The ten extra steps close the loop.
      for (size_t i = 0; i < way.size() + 10; i++)
        Move(way[i % way.size()] + Vec(std::sin(i * 0.31), std::sin(i * 0.23)) * 0.3f);
      EXPECT_TRUE(level.Child("Icing").IsShown());
    }
  };
  for (const char* name : {"SquidGame_Umbrella", "SquidGame_Candy", "SquidGame_SantaClaus"}) {
    SCOPED_TRACE(name);
    Play(name).TestBody();
  }
}

}  // namespace
