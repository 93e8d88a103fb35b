// The claw of a claw machine: the player steers it sideways, then it goes down, closes, and brings up what it holds.
#ifndef LEVELS_ARCADE_CATCH_DOLL_CLAW_H
#define LEVELS_ARCADE_CATCH_DOLL_CLAW_H

#include <set>

#include "levels/arcade/CatchDoll/doll_balls.h"

namespace Catch {

enum class E_ClawCompositionType { Anchor, Left, Right, Center, Top };  // parts of the claw, see claw_parts.cpp

// Base of the machine's components. Callbacks that are registered with On() last until the component is destroyed.
class MachinePart : public Component {
 protected:
  template <class... A> void On(EventType event, std::type_identity_t<Callback<A...>> answer) {
    listeners_.push_back(EventCenter::AddEventListener<A...>(event, std::move(answer)));
  }

 private:
  std::vector<Lasting> listeners_;
};

// Controls a try, from the button to the prize, and sends events to the claw's parts. Of the claw's physics bodies, it
// moves only "Rope"; the "Head" swings on the rope, and the fingers are hinged to the head.
class ClawController : public MachinePart {
 public:
  ClawController();
  bool CanGrab() const { return canGrab_; }

  Callback<int> catchNumCallback;       // called with the number of tries that are left
  Callback<bool> isSuccessCallback;     // true for each doll that reaches the album, false for an empty try
  Callback<> runOutCatchCountCallback;  // called when the last try is over

  int CatchCount = 3;
  int MustSuccessIndex;  // in this try, the first or the second, the claw is sure to hold what it has caught

  // State of the current try, for the claw's parts
  bool isSuccess = false, isFail = false;  // the claw must hold its catch, or must lose it
  bool IsClaimed = false;
  bool leftTriggerBox = false, rightTriggerBox = false;  // whether each finger has touched a wall of the machine

  const bool hasTestSwitches = FromScene("hasTestSwitches", true);  // a panel for testers may set isSuccess and isFail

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
  std::set<E_ClawCompositionType> touched_;  // the parts that have touched something since the claw began to go down
  bool isBetweenWalls_ = false;
  Bubbles propBubbles_;
};

}  // namespace Catch

#endif
