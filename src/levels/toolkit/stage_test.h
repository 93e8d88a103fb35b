// Test fixture: an empty stage, and simulated fingers.
#ifndef LEVELS_TOOLKIT_STAGE_TEST_H
#define LEVELS_TOOLKIT_STAGE_TEST_H

#include <gtest/gtest.h>

#include "engine/log.h"
#include "engine/run/frames_test.h"
#include "engine/touch/fingers.h"
#include "game/level.h"

struct OnStage : testing::Test {
  Node stage = Scene().Create("Stage");
  const Component* owner = stage.Add<Component>().operator->();  // owner of the callbacks in tests
  std::string recorded;                                          // the texts recorded by callbacks that Tell has made
  int errors = 0;

  OnStage() {
    ListenToLog([this](LogLevel level, const std::string&) {
      errors += level == LogLevel::Error;
      return level == LogLevel::Error;
    });
    MainCamera()->SetSize(9);
  }
  ~OnStage() override {
    LiftAllFingers();
    Frames(1);
    stage.Destroy();
    ListenToLog(nullptr);
    EXPECT_EQ(errors, 0);
  }

  void Press(Vec world, int finger = 0) {
    PressFinger(finger, MainCamera()->ToScreen(world));
    Frames(1);
  }
  void Move(Vec world, int finger = 0) {
    MoveFinger(finger, MainCamera()->ToScreen(world));
    Frames(1);
  }
  void Lift(int finger = 0) {
    LiftFinger(finger);
    Frames(1);
  }
  void Flick(Vec world) {  // moves and lifts the finger within one frame
    MoveFinger(0, MainCamera()->ToScreen(world));
    Lift();
  }
  // Converts pixels to world units
  static Vec Pixels(float x, float y) { return Vec(x, y) * (2 * MainCamera()->Size() / Screen().height); }

  Node AddNode(std::string_view name, Vec place) {
    Node node = stage.Create(name);
    node.SetPosition(place);
    node.Add<BoxCollider>()->SetSize({1, 1});
    return node;
  }
  Callback<> Tell(std::string word) {
    return {owner, [this, word] { recorded += word; }};
  }
  static bool Hears(std::string_view sound) {
    return std::ranges::any_of(SoundsHeard(), [=](const HeardSound& heard) { return heard.clip.Name() == sound; });
  }
  static void ExpectNear(Vec is, Vec should) {
    EXPECT_LT(Length(Vec(is.x - should.x, is.y - should.y)), 0.01f) << "it is at " << is.x << " " << is.y;
  }
};

// Covers the right half of the screen with a button, as long as this object exists.
class ButtonAtTheRight : inside::Widgets {
 public:
  explicit ButtonAtTheRight(Node stage) : button_(stage.Create("Button")) {}
  ~ButtonAtTheRight() override { inside::widgets = before_; }

 private:
  Node At(Vec point) const override { return point.x > Screen().width / 2 + 1 ? button_ : Node(); }
  void Handle(Node, const Finger&) override {}

  Node button_;
  inside::Widgets* before_ = std::exchange(inside::widgets, static_cast<inside::Widgets*>(this));
};

#endif
