// Simulates a player who can't read and only copies the gestures that hint hands show. Each copied gesture must do what
// the hand promises.
#include "engine/objects/object.h"
#include "levels/toolkit/stage_test.h"
#include "play/game.h"
#include "play/script_test.h"
#include "ui/widgets/guide_hand.h"
#include "under_test.h"

namespace {

// Levels that can be won by copying hands alone.
constexpr std::string_view wonByHands[] = {"AlpacaBath",
                                           "BellyButtonBlain",
                                           "BellyButtonCream",
                                           "Bookworm_Blain",
                                           "Bookworm_TakeOffMakeup",
                                           "BreakMirror",
                                           "CatBath",
                                           "CatBrushTeeth",
                                           "ChristmasTree",
                                           "CleanCatCarpet",
                                           "CleanEarphoneBox",
                                           "CleanFan",
                                           "CleanPainting",
                                           "CleanSweater",
                                           "CleanWall",
                                           "CutCucumber",
                                           "Domino_40",
                                           "HairCare",
                                           "KapibalaBath",
                                           "KitchenWholeCleaning",
                                           "MakeCake",
                                           "MakePizza",
                                           "MermaidHexPuzzle",
                                           "MobilePhoneFilm",
                                           "NailHammer",
                                           "Paint2D",
                                           "Pop_9_99efd8",
                                           "SuitcaseTearSticker",
                                           "WashThePool",
                                           "WashThePoolYellow"};

// In these levels, hint hands repeat the same stroke, even where nothing is left to wipe or to paint.
constexpr std::string_view alwaysTheSame[] = {"Paint", "WindowClean"};

struct Copying : OnStage {
  // How often each path was copied since something was last painted or wiped; points are in steps of 16 pixels
  std::map<std::vector<int>, int> copied;
  float painted = 0;

  Copying() {
    EXPECT_TRUE(play::Begin(LevelUnderTest()));
    play::ForgetWin();
  }
  ~Copying() override { GameController::ResetGameState(); }

  static Ref<GuideHand> HandSeen() {
    const std::vector<Ref<GuideHand>> hands = Scene().All<GuideHand>();
    auto isSeen = [](Node hand) { return hand.IsShown() && inside::Object::Must(hand.Child("Hand")).alpha > 0; };
    const auto seen = std::ranges::find_if(hands, isSeen);
    return seen == hands.end() ? Ref<GuideHand>() : *seen;
  }

  static std::vector<Vec> WayOf(Ref<GuideHand> hand) {
    std::vector<Vec> way;
    for (Vec point : hand->Path()) {
      const Vec seen = CameraOf(hand)->ToScreen(hand.ToWorld(point));  // limited to the screen, like a finger
      way.emplace_back(std::clamp(seen.x, 0.f, Screen().width), std::clamp(seen.y, 0.f, Screen().height));
    }
    return way;
  }

  int TimesCopied(const std::vector<Vec>& way) {
    float now = 0;
    for (Ref<CoverageLayer> layer : Scene().All<CoverageLayer>()) now += layer->AlphaRatio();
    if (std::abs(now - painted) > 0.01f) copied.clear(), painted = now;
    std::vector<int> place;
    for (Vec point : way) place.push_back(int(point.x / 16)), place.push_back(int(point.y / 16));
    return copied[place]++;
  }

  static void Copy(const std::vector<Vec>& way, Seconds time) {
    const int steps = int(time / 1s * 60) / std::max(1, int(way.size()) - 1);
    PressFinger(0, way[0]), Frames(3);
    for (size_t i = 1; i < way.size(); i++)
      for (int step = 1; step <= steps; step++)
        MoveFinger(0, way[i - 1] + (way[i] - way[i - 1]) * (float(step) / float(steps))), Frames(1);
    Frames(5), LiftFinger(0), Frames(1);
  }

  // Copies hands until the level is won, or until no new one appears.
  void CopyAllHands() {
    constexpr int patience = 900, most = 200, timesInVain = 30;
    const std::string& level = LevelUnderTest();
    for (int copies = 0, waited = 0; copies < most && waited < patience && !play::IsOver(); waited++) {
      Frames(1);
      if (!HandSeen()) continue;
      Frames(30);  // the player watches the hand first
      const Ref<GuideHand> hand = HandSeen();
      if (!hand) continue;
      waited = 0, copies++;
      const std::vector<Vec> way = WayOf(hand);
      if (TimesCopied(way) < timesInVain) Copy(way, hand->Time());
      else if (std::ranges::count(alwaysTheSame, level) > 0) break;
      else
        FAIL() << "copying the hand had no effect, from " << way[0].x << " " << way[0].y << " to " << way.back().x
               << " " << way.back().y;
    }
    if (std::ranges::count(wonByHands, level) > 0) EXPECT_TRUE(play::IsWon());
  }
};

TEST_F(Copying, CopiedGesturesOfHintHandsWork) { CopyAllHands(); }

TEST_F(Copying, CopiedGesturesOfHintHandsWorkAfterRandomInput) {
  ASSERT_TRUE(play::ByTouch({"meddle 1 20", "alone"}));
  CopyAllHands();
}

}  // namespace
