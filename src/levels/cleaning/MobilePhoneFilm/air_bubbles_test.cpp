// Tests how the finger pushes air bubbles.
#include "levels/cleaning/MobilePhoneFilm/air_bubbles.h"

#include "levels/toolkit/stage_test.h"

namespace {

struct UnderTheFilm : OnStage {};

TEST_F(UnderTheFilm, BubbleDirectionIsSetByStrokeNotByTrembling) {
  const Node bubble = AddNode("qipao", {0, 0});
  stage.Add<MobilePhoneQiPaoDragScript>()->Init();
  Frames(1);
  // The pixel to the left is too little to set the direction; the stroke to the right sets it and
  // moves the bubble by 2 * 0.3.
  Press({0, 0}), Move(Pixels(-1, 0)), Move({2, 0});
  ExpectNear(bubble.Position(), {0.6, 0});
  // The finger goes back by 2 and up by 1, but only the upward part counts.
  Move({0, 1});
  ExpectNear(bubble.Position(), {0.6, 0.3});
}

}  // namespace
