// Tests that pens are lifted, while books only slide sideways.
#include "levels/cleaning/blackboard_picker.h"
#include "levels/toolkit/stage_test.h"

namespace {

struct Blackboard : OnStage {};

TEST_F(Blackboard, PicksUpWhatLiesUnderTheFinger) {
  Node pen = AddNode("Pen", {0, 0}), book = AddNode("书_1", {2, 3});
  auto hand = stage.Add<ClearBlackBoardDragScript>();
  auto hear = [&](std::string what) {
    return Callback<Node>(owner, [this, what](Node node) { recorded += what + node.Name() + " "; });
  };
  hand->SetTouchDownAndTouchUpCallback(hear("+"), hear("-"));
  hand->Init();
  Frames(1);

  Press({0.2, 0});
  ExpectNear(pen.Position(), {0.2, 1});
  Move({1, 2});
  ExpectNear(pen.Position(), {1, 3});
  Move({1, 50});  // objects can't leave the screen
  EXPECT_NEAR(pen.Position().y, 9, 0.01);
  Lift();

  Press({0, -3});  // the finger goes down beside all objects, and then slides onto the book
  Move({2, 3});
  Move({1, 5});
  ExpectNear(book.Position(), {1, 3});
  hand->ReleaseCurrentObj();
  Lift();
  EXPECT_EQ(recorded, "+Pen -Pen +书_1 ");

  recorded.clear();
  Press({1, 3});
  hand->Unload();  // the book is still held
  Move({-1, 3}), Lift();
  ExpectNear(book.Position(), {1, 3});
  EXPECT_EQ(recorded, "+书_1 ");
}

}  // namespace
