// The content of a claw machine: dolls, with or without a ball around them.
#ifndef LEVELS_ARCADE_CATCH_DOLL_DOLL_BALLS_H
#define LEVELS_ARCADE_CATCH_DOLL_DOLL_BALLS_H

#include "engine/body.h"
#include "game/level.h"
#include "levels/arcade/CatchDoll/event_center.h"

namespace Catch {

// A ball, named after the number of its doll. When it rolls, the doll inside only rocks, so its face can be seen.
class PropBubble : public Component {
 public:
  void SetDoll(int number);
  Node Doll() const { return doll_; }

 private:
  void BeforeFirstFrame() override;
  Sequence GoWhenOutOfSight();
  void EveryPhysicsStep(Seconds) override;
  void AfterMoves(Seconds) override;

  Ref<Body> body_ = object.Add<Body>();
  Node doll_ = Child("ball_doll"), shine_ = object.Child("Shine");
  float rocks_ = FromScene("rocks", 20.f);  // how far the doll rocks to either side, in degrees
};
using Bubbles = std::vector<Ref<PropBubble>>;

// Returns random doll numbers for one filling. Each kind of doll comes once before any is repeated.
std::vector<int> CalculateSpawnType(int count, bool hasBalls);

// Fills the machine with copies of the children of its "Templates".
class BubbleSpawner : public Component {
  Sequence SpawnBegin();

  std::vector<Node> ballList_ = Node(Child("Templates")).Children();
  int randomDollNum_ = FromScene("randomDollNum", 10);
  bool hasBalls_ = FromScene("hasBalls", true);
  Lasting begins_ = EventCenter::AddEventListener(EventType::BubbleSpawnBegin, {this, &BubbleSpawner::SpawnBegin});
  Lasting closes_ = EventCenter::AddEventListener(EventType::CloseClawMachine, {this, [this] { object.Destroy(); }});
};

// Stars at a caught ball. The claw is busy until they have disappeared.
class Effect : public Component {
  void BeforeFirstFrame() override;
  void DestroySelf();
};

}  // namespace Catch

#endif
