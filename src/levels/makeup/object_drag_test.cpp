/*
 * Checks that switching the picker off and on frees it from a finger that is still down.
 */
#include "levels/makeup/object_drag.h"

#include "levels/toolkit/stage_test.h"

namespace {

struct ObjectDrag : OnStage {
  Ref<FixESPToolDragScript> hand = stage.Add<FixESPToolDragScript>();
  Node pad = AddNode("Pad", {0, 0}), file = AddNode("File", {0, 3});

  ObjectDrag() {
    hand->Init();
    Frames(1);
  }
};

TEST_F(ObjectDrag, RestingThumbDoesNotBlockOtherFingersAfterAStep) {
  Press({0, 0});
  hand->ReleaseObjs();
  hand->DismissTouchInput();
  Frames(1);
  hand->EnableTouchInput();
  // Finger 1 takes the file, while the first finger, never lifted, moves without dragging the pad
  // along.
  Press({0, 3}, 1), Move({2, 3}, 1), Move({-2, 0});
  ExpectNear(file.Position(), {2, 3});
  ExpectNear(pad.Position(), {0, 0});
}

}  // namespace
