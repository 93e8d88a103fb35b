// The claw of a claw machine: it is steered, goes down, closes, and brings up whatever stays in it.
#ifndef LEVELS_ARCADE_CATCH_DOLL_CLAW_H
#define LEVELS_ARCADE_CATCH_DOLL_CLAW_H

#include <set>

#include "levels/arcade/CatchDoll/doll_balls.h"

namespace Catch {

enum class E_ClawCompositionType { Anchor, Left, Right, Center, Top };  // its parts, which are in claw_parts.cpp

// Hears what happens in the machine, for as long as it lives.
class MachinePart : public Component {
 protected:
  template <class... A> void On(EventType event, std::type_identity_t<Callback<A...>> answer) {
    listeners_.push_back(EventCenter::AddEventListener<A...>(event, std::move(answer)));
  }

 private:
  std::vector<Lasting> listeners_;
};

// It leads a try from the button to the prize, and tells its parts what is due. It moves only the "Rope": the "Head"
// swings on that, and the fingers on the head.
class ClawController : public MachinePart {
 public:
  ClawController();
  bool CanGrab() const { return canGrab_; }

  Callback<int> catchNumCallback;       // the tries that are left
  Callback<bool> isSuccessCallback;     // for each doll that has reached the album, or for a try that brought none
  Callback<> runOutCatchCountCallback;  // the last try is over

  int CatchCount = 3;
  int MustSuccessIndex;  // on this try, the first or the second, it never lets go

  // What its parts know of this try
  bool isSuccess = false, isFail = false;  // it has to hold, or to let go
  bool IsClaimed = false;
  bool leftTriggerBox = false, rightTriggerBox = false;  // a wall was touched

  const bool hasTestSwitches = FromScene("hasTestSwitches", true);  // a panel for testers may decide for it

 private:
  void BeforeFirstFrame() override;
  Sequence SpawnAnim();

  Sequence TryGrab();
  Sequence GoDown();
  Sequence GoUp();
  bool HasTouched(E_ClawCompositionType part) const { return touched_.contains(part); }

  void HoldBubble(Bubbles);
  void TryClaimReward();
  void Claim(Ref<PropBubble>);

  void BeginMove(bool& isMoving);
  void EndMove(bool& isMoving);
  void EveryPhysicsStep(Seconds) override;
  void AfterMoves(Seconds) override;

  Node crane_ = Child("Crane"), trolley_ = Child("Trolley"), cord_ = Child("Cord"), eye_ = Child("Eye");
  Node way_ = Child("Way"), clawAnchor_ = Child("Head"), effect_ = Child("Effect");
  Ref<Body> rope_ = Child("Rope");
  Ref<BoxCollider> topBox_ = Child("BoxTop");

  bool canGrab_ = false, isMovingLeft_ = false, isMovingRight_ = false;
  std::set<E_ClawCompositionType> touched_;  // the parts that have met something on this way down and up
  bool isBetweenWalls_ = false;
  Bubbles propBubbles_;
};

}  // namespace Catch

#endif
