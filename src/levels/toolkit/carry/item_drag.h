// One thing at a time comes along with a finger. They differ in what they pick, how they lift it, and how it moves.
#ifndef LEVELS_TOOLKIT_CARRY_ITEM_DRAG_H
#define LEVELS_TOOLKIT_CARRY_ITEM_DRAG_H

#include "engine/body.h"
#include "levels/toolkit/touch/touch_tool.h"

// They sit on the level. Its callbacks find the thing in currentObj.
class ItemDragScript : public TouchTool {
 public:
  Node currentObj;  // in the hand, or the last one that was
  Callback<> moveCallback;
  void SetTouchMoveCallback(Callback<> moved) { moveCallback = std::move(moved); }
  void Init(Callback<> toolEnterCallback = {});

 protected:
  virtual bool IsWanted(Node) const { return true; }
  virtual Vec Lift(Vec) { return currentObj.Position(); }  // to the finger or above it: where it is then
  virtual void Translate(Vec to) { currentObj.SetPosition(to); }

  bool IsMeantBy(const Finger& finger) const override { return bool(Find(finger)); }
  void HandlePress(const Finger&) override;
  void HandleDrag(const Finger&) override;
  void HandleStandstill(const Finger&) override;

  virtual Node Find(const Finger&) const;  // the topmost thing under it, if that is wanted
  void PickUp(const Finger&);
  Vec PointOf(const Finger& finger) const { return finger.WorldPoint(object.Position().z); }
  Vec startPosition_;  // of the finger, seen from what it holds
};

class SocksSortDragScript : public ItemDragScript {};

// Hung up or dropped: things with a body, which push others aside. They hang above the finger, so that it hides none of
// them, and never sink below the floor. Walls have "box" in their names.
class KeychainDragScript : public ItemDragScript {
 protected:
  bool IsWanted(Node thing) const override { return !thing.NameContains("box"); }
  Vec Lift(Vec) override;
  void Translate(Vec to) override;
};
class KitchenWareDragScript : public KeychainDragScript {};

class TrashCanDragScript : public ItemDragScript {
  Vec Lift(Vec) override;
};

// A finger that found no garbage picks up what it comes across.
class GarbageSortingDragScript : public ItemDragScript {
  bool IsMeantBy(const Finger&) const override { return true; }
  bool IsWanted(Node) const override;
  Vec Lift(Vec) override;
  void HandlePress(const Finger&) override;
  void HandleDrag(const Finger&) override;
};

#endif
