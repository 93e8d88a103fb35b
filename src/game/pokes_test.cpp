// Who taps a character is answered, and the level notices nothing.
#include "game/pokes.h"

#include <gtest/gtest.h>

#include "engine/run/frames_test.h"
#include "engine/touch/fingers.h"
#include "game/level.h"
#include "play/game.h"
#include "play/stage.h"

namespace {

// A hamster sits on the shelf, and snacks are to be put away.
struct PokedHamster : testing::Test {
  Ref<Puppet> hamster;
  Node snack;
  std::string heard;  // by the level, of the hamster's clips

  PokedHamster() {
    inside::OpenPackage("resources");
    play::StartInCategory("CalmoGame", "SnackStorage");
    Frames(150);
    const Node level = GameController::CurrentGameObj();
    hamster = level.Child("Hamster").Get<Puppet>();
    snack = level.Child("Can_PerPos_Single_1");
    hamster->OnEnd({hamster->object.Get<Puppet>().operator->(), [this](std::string clip) { heard += clip; }});
  }
  ~PokedHamster() override {
    LiftAllFingers();
    Frames(1);
    GameController::ResetGameState();
    Frames(1);
  }

  static Vec Middle(Node thing) { return play::PlaceOf(thing).Centre(); }
  static void Tap(Vec point) {
    PressFinger(0, point);
    Frames(4);
    LiftFinger(0);
    Frames(1);
  }
  static bool IsAnswered() {
    return std::ranges::any_of(SoundsHeard(), [](const HeardSound& sound) { return sound.clip.Name() == "cat_popup"; });
  }
};

TEST_F(PokedHamster, GivesWayAndIsAsBefore) {
  const std::string clip = hamster->Clip();
  const Vec scale = hamster.Scale(), place = Middle(hamster);
  EXPECT_EQ(Pokes::CharacterAt(place), hamster);
  Tap(place);
  EXPECT_TRUE(IsAnswered());
  Frames(6);
  EXPECT_LT(hamster.Scale().y, scale.y * 0.95f);
  EXPECT_EQ(hamster->Clip(), clip);
  Frames(60);
  EXPECT_NEAR(hamster.Scale().y, scale.y, 0.05f);
  EXPECT_EQ(heard, "");
}

TEST_F(PokedHamster, KeepsStillWhenSomethingElseIsMeant) {
  const Vec place = Middle(hamster);
  Tap(Middle(snack));
  EXPECT_FALSE(IsAnswered()) << "a snack was taken";

  PressFinger(1, Middle(snack));
  MoveFinger(1, Middle(snack) + Vec(100, 300));
  Frames(2);
  Tap(place);
  EXPECT_FALSE(IsAnswered()) << "a snack was carried";
  LiftFinger(1);
  Frames(60);

  PressFinger(0, place);
  MoveFinger(0, place + Vec(90, 0));
  Frames(2);
  LiftFinger(0);
  Frames(1);
  EXPECT_FALSE(IsAnswered()) << "the finger only slid over it";

  const Ref<BaseController> level = GameController::CurrentGameController();
  const Answer<Node> tapped = Tapped(hamster);
  Tap(place);
  EXPECT_FALSE(tapped.IsRunning());
  EXPECT_FALSE(IsAnswered()) << "the level has waited for that tap";

  level.Child("Kiosk").SetLayer(Layer::Top);
  EXPECT_FALSE(Pokes::CharacterAt(place)) << "it is covered";
}

}  // namespace
