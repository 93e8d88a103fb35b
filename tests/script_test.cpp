// Play scripts: they must fail when they should, and be found by every name of their level.
#include "play/script.h"

#include <gtest/gtest.h>

#include "engine/assets/package.h"
#include "engine/camera.h"
#include "engine/draw/picture.h"
#include "engine/run/frame.h"
#include "engine/space.h"
#include "engine/toy.h"
#include "game/game_controller.h"
#include "game/sound_mgr.h"
#include "play/names.h"
#include "play/script_test.h"
#include "play/stage.h"

namespace {

// A new fixture object is made for each test, so the package is opened again before each test
// body.
struct Scripts : testing::Test {
  Scripts() { inside::OpenPackage("resources"); }

  // Wins the first level with a script of three lines, and calls `act` before one of them. Returns the error message,
  // if any.
  static std::string WinWith(int lineNumber, const std::function<void()>& act) {
    // The script exists only in memory; its file name and line numbers reappear in messages such
    // as "test.play:3: won: ...".
    play::Script script{"test.play", "LightOn"};
    script.lines = {{1, "tap", {"tap", "Switch"}}, {2, "see", {"see", "PetGameCompletedView"}}, {3, "won", {"won"}}};
    play::Hand hand(NextFrameOfGame);
    std::string failure = play::Play(script, hand, [&](const play::Line& line) {
      if (line.number == lineNumber) act();
    });
    // Play has returned its message by now, so the reset can't change it, and the next call starts
    // from a fresh game.
    GameController::ResetGameState();
    return failure;
  }
};

}  // namespace

TEST_F(Scripts, FailIfALoopingSoundKeepsPlaying) {
  Lasting kept;
  // The handle is kept outside the lambda, so the loop isn't ended by a handle going out of scope.
  auto keep = [&] { kept = PlaySound("dryer", Looping); };
  EXPECT_EQ(WinWith(1, keep), "") << "a loop that ends with the level is allowed";
  EXPECT_EQ(WinWith(3, keep), "test.play:3: won: the looping sound dryer doesn't stop");
  kept.Stop();
  // Here the loop player is started directly, without a handle. It still has the clip "dryer", as
  // the message shows.
  EXPECT_EQ(WinWith(1, [] { SoundMgr::LoopSoundPlayer().Play(); }),
            "test.play:1: tap: the looping sound dryer doesn't stop");
}

TEST_F(Scripts, PictureCommandNeedsAGroupWithAnImage) {
  Node group = Scene().Create("Group"), deep = group.Create("Inner").Create("Deep");
  deep.SetPosition({2, 3});
  EXPECT_FALSE(play::ByTouch({"picture Group"}));
  deep.SetSprite(draw::Picture(64, 64));
  EXPECT_TRUE(play::ByTouch({"picture Group"}));
  // The picture sits two levels below the group and away from its origin, so a rectangle taken
  // from the group's own position wouldn't match.
  EXPECT_EQ(play::TileRectOf(group), play::ScreenRectOfPicture(deep));
  group.Destroy();
}

TEST_F(Scripts, CanTouch3DNodesUnderAnyCamera) {
  Node room = Scene().Create("Playroom");
  auto put = [&](const char* name, const char* toy, Vec place) {
    Node node = room.Create(name);
    node.SetPosition(place);
    node.Add<Toy>()->SetKind(toy);
    node.Add<HullCollider>();
    return node;
  };
  Node duck = put("Duck", "duck", {1, 0.5f, 2}), ball = put("Ball", "beachball", {}),
       pin = put("Pin", "pin", {-1, 0, 4});
  Node lid = room.Create("Lid");  // invisible, between the camera and the toys
  lid.SetPosition({0, 3, 0});
  // The lowest camera is at a height of 0.5 + 12 * sin(30°) = 6.5, so the lid at 3 is between each
  // camera and the toys.
  lid.Add<BoxCollider3D>()->SetSize({40, 0.2f, 40});

  Ref<Camera> camera = MainCamera();
  play::Hand hand(NextFrameOfGame);
  auto under = [](Vec point) { return First<Toy>(CollidersAt(point)).Name(); };
  for (auto [angles, fieldOfView] : {std::pair(Vec(40, 0, 0), 0), {Vec(72, 180, 0), 0}, {Vec(30, 70, 0), 60}}) {
    auto play = [&](std::vector<std::string> words) {
      // The camera is placed in the callback, after Play has begun and just before the line is
      // played. The level's own node is removed there too.
      return play::Play({"test.play", "Capybara", {{1, "", words}}}, hand, [&](const play::Line&) {
        Scene().Child("Capybara").Destroy();
        camera.SetAngles(angles);
        camera->SetFieldOfView(fieldOfView);
        // Steps back 12 units against the direction of view, which keeps the duck in the middle of
        // the screen for all three cameras.
        camera.SetPosition(duck.Position() + camera.DirectionToWorld({0, 0, -12}));
        ball.SetPosition(duck.Position() + camera.DirectionToWorld({0.3f, 0, -2}));  // hides the middle of the duck
      });
    };
    ASSERT_EQ(play({"swipe", "Duck", "to", "Pin", "in", "0.2"}), "");
    EXPECT_EQ(under(hand.Trail().front()) + under(hand.Point()), "DuckPin");
    // 0.2 s are 12 frames at 60 per second, plus the point where the touch began.
    EXPECT_EQ(hand.Trail().size(), 13u);
    ASSERT_EQ(play({"pull", "Ball", "by", "40", "-300"}), "");
    EXPECT_LT(Length(hand.Point() - hand.Trail().front() - Vec(40, -300)), 0.1f);
    // The last three numbers are the pin's position, and the trail must begin there.
    ASSERT_EQ(play({"tap", "0", "0", "0", "-1", "0", "4"}), "");
    EXPECT_EQ(hand.Trail().front(), play::ScreenPointOf(pin));
  }
  room.Destroy();
  // The main camera is shared with other tests, so its angles and field of view are set back.
  camera.SetAngles({0, 0, 0});
  camera->SetFieldOfView(0);
}

TEST_F(Scripts, AreFoundByLevelSceneOrFileName) {
  for (auto [name, file] : {std::pair("ZipperPull", "/Zipper.play"),
                            {"Zipper", "/Zipper.play"},
                            {"BubbleClear", "/BubblePop.play"},
                            {"Pop_9_99efd8", "/Pop_9_99efd8.play"},
                            {"FirstVisit", "/FirstVisit.play"}}) {
    // The slash in the expected ending rules out files whose names merely end in the same letters.
    EXPECT_TRUE(play::ReadScriptOf(name).file.ends_with(file)) << name;
    EXPECT_EQ(play::WhatIsWrongWith(name, true), "");
  }
}

TEST_F(Scripts, WrongNamesGetHelpfulErrors) {
  for (auto [name, word] : {std::pair("alpakabath", "Did you mean AlpacaBath?"),
                            {"ZipperP", "ZipperPull"},
                            {"Xyzzyq", "CalmoGame_Level.json"},
                            {"Carpet", "has no play script"},
                            {"none.play", "doesn't exist"}})
    EXPECT_NE(play::WhatIsWrongWith(name, true).find(word), std::string::npos) << play::WhatIsWrongWith(name, true);
  // With `false`, a level without a script is no error, unlike "Carpet" in the table above.
  EXPECT_EQ(play::WhatIsWrongWith("Carpet", false), "");
}

TEST_F(Scripts, StopDraggingToolsThatTheLevelTakesAway) {
  play::Hand hand(NextFrameOfGame);
  // Runs before each line and checks the trail so far. On a screen 1125 wide, points must stay
  // within about 552 pixels of the centre. A failed assertion leaves only this lambda, so the
  // script plays on.
  auto staysOffTheEdge = [&](const play::Line& line) {
    for (Vec point : hand.Trail())
      ASSERT_LT(std::abs(point.x - Screen().Centre().x), Screen().width / 2 - 10) << "before " << line.text;
  };
  EXPECT_EQ(play::Play(play::ReadScriptOf("AlpacaBath"), hand, staysOffTheEdge), "");
  GameController::ResetGameState();
}
