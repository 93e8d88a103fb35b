#include "levels/makeup/object_drag.h"

#include "levels/toolkit/stage_test.h"

namespace {

struct ObjectDrag : OnStage {
  Ref<FixESPToolDragScript> hand = stage.Add<FixESPToolDragScript>();
  Node pad = Thing("Pad", {0, 0}), file = Thing("File", {0, 3});

  ObjectDrag() {
    hand->Init();
    Frames(1);
  }
};

TEST_F(ObjectDrag, AThumbThatRestsAfterAStepIsInNobodysWay) {
  Press({0, 0});
  hand->ReleaseObjs();
  hand->DismissTouchInput();
  Frames(1);
  hand->EnableTouchInput();
  Press({0, 3}, 1), Move({2, 3}, 1), Move({-2, 0});
  ExpectNear(file.Position(), {2, 3});
  ExpectNear(pad.Position(), {0, 0});
}

}  // namespace
