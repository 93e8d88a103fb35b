/*
 * Stacks a copy of each obstacle group groupHeight above the last, then starts the course after
 * delayStart_ and finishes it once perTime has passed for each group.
 */
#include "stock/puzzles/bare_course.h"

namespace RiseUp {

void defendBallon::BeforeFirstFrame() {
  for (int i = 0; i < groups_.ChildCount(); i++) {
    const Node group = object.CreateCopy(groups_.Child(i));
    group.Show();
    group.SetPosition({0, float(i * groupHeight)});
    course_.AddGroup(group);
  }
  circle_.Add<CirleDragScript>()->Init();
  Run(Scroll());
}

Sequence defendBallon::Scroll() {
  co_await delayStart_;
  course_.StartMove();
  co_await (perTime * groups_.ChildCount());
  course_.FinishGame();
}
COMPONENT(defendBallon);

Sequence StopGame(BlockColliderScript& piece) {
  co_await 2.5s;
  piece.FinishGame();
}

}  // namespace RiseUp
