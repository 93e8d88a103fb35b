// For whoever draws groups: a course of those in "Groups", without a balloon. It begins by itself.
#include "puzzles/rise_up/course.h"
#include "puzzles/rise_up/shield.h"

namespace RiseUp {
namespace {

struct defendBallon : Component {
  Node groups_ = Child("Groups"), circle_ = Child(shieldName);
  Seconds delayStart_ = FromScene("delayStart", 2s);
  Course course_;

  void BeforeFirstFrame() override {
    for (int i = 0; i < groups_.ChildCount(); i++) {
      const Node group = object.CreateCopy(groups_.Child(i));
      group.Show();
      group.SetPosition({0, float(i * groupHeight)});
      course_.AddGroup(group);
    }
    circle_.Add<CirleDragScript>()->Init();
    Run(Scroll());
  }

  Sequence Scroll() {
    co_await delayStart_;
    course_.StartMove();
    co_await (perTime * groups_.ChildCount());
    course_.FinishGame();
  }

  void GameFailed() { course_.GameFailed(1); }
};
COMPONENT(defendBallon);

}  // namespace
}  // namespace RiseUp
