// What lies in a claw machine: dolls, each in a ball or bare.
#ifndef LEVELS_ARCADE_CATCH_DOLL_DOLL_BALLS_H
#define LEVELS_ARCADE_CATCH_DOLL_DOLL_BALLS_H

#include "engine/body.h"
#include "game/level.h"
#include "levels/arcade/CatchDoll/event_center.h"

namespace Catch {

// A ball, called by the number of its doll. However it rolls, the doll only rocks, and its face is seen.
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
  float rocks_ = FromScene("rocks", 20.f);  // in degrees, to either side
};
using Bubbles = std::vector<Ref<PropBubble>>;

// The dolls of one filling. Those in balls all differ; of the bare ones there are only a few, and none is missing.
std::vector<int> CalculateSpawnType(int count, bool hasBalls);

// Fills the machine with copies of what is in its "Templates".
class BubbleSpawner : public Component {
  Sequence SpawnBegin();

  std::vector<Node> ballList_ = Node(Child("Templates")).Children();
  int randomDollNum_ = FromScene("randomDollNum", 10);
  bool hasBalls_ = FromScene("hasBalls", true);
  Lasting begins_ = EventCenter::AddEventListener(EventType::BubbleSpawnBegin, {this, &BubbleSpawner::SpawnBegin});
  Lasting closes_ = EventCenter::AddEventListener(EventType::CloseClawMachine, {this, [this] { object.Destroy(); }});
};

// Stars where a ball was opened. The claw waits for their end.
class Effect : public Component {
  void BeforeFirstFrame() override;
  void DestroySelf();
};

}  // namespace Catch

#endif
