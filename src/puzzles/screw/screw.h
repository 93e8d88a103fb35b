// Screws and their places, and the keys and stars under the bars. Moving a screw empties one place and fills another.
#ifndef PUZZLES_SCREW_SCREW_H
#define PUZZLES_SCREW_SCREW_H

#include "puzzles/screw/bar.h"

namespace ScrewPuzzle {

enum class ScrewState { Screw, Hole, AdHole, LockScrew, KeyScrew, LockHole };  // what a place contains at the start

// A place for a screw. In the drawing it is an empty node; it creates its hole, screw, lock, sign or key by itself.
class ScrewRoot : public Component {
 public:
  const ScrewState state = FromScene("State", ScrewState::Screw);
  ColorID colorID = FromScene("ColorID", ColorID::Gray);  // colour of its lock or its key

  Ref<Screw> Init();
  bool IsAd() const { return state == ScrewState::AdHole && isLock_; }
  bool IsLocked() const { return (state == ScrewState::LockScrew || state == ScrewState::LockHole) && isLock_; }
  bool HasKey() const { return hasKey_; }
  bool IsGuide() const { return isGuide_; }

  Sequence RemoveAd();  // plays a rewarded ad, and unlocks the hole if the reward is earned
  void RemoveAdAction() { RemoveLock(); }
  void RemoveLock() { overlay_.Hide(), isLock_ = false; }
  void Rattle() const;  // shakes everything in this place but the screw, which would shake the bars, too
  void ClearLockFlag() { isLock_ = false; }  // the lock counts as open while the key is still flying to it
  Sequence RemoveLockWithAnimation();
  void RemoveKey();
  void ResetLock();
  void SetLock(std::string_view sprite, ColorID);

 private:
  const bool isGuide_ = FromScene("isGuide", false);
  Node overlay_;
  bool isLock_ = true, hasKey_ = false;
};

class Screw : public Component {
 public:
  const Ref<ScrewRoot> root = object.GetInParents<ScrewRoot>();

  void Init() { root.SetAngles({0, 0, 0}); }
  void ChangeBodySize(float size);

  bool IsEmpty() const { return collider_->IsTrigger(); }
  bool IsScrew() const { return root->state == ScrewState::Screw; }
  bool IsHole() const { return root->state == ScrewState::Hole; }
  bool IsAd() const { return root->IsAd(); }
  bool IsLock() const { return root->IsLocked(); }
  bool IsGuide() const { return root->IsGuide(); }
  bool HasKey() const { return root->HasKey(); }
  float GetColliderRadius() const { return root.All<Hole>()[0]->GetRadius(); }
  Vec GetHoleScale() const { return root.WorldScale(); }
  std::vector<Ref<Bar>> CrossBar() const { return BarsOf(CollidersNear(object.Position(), GetColliderRadius())); }
  bool IsLinedUp() const;  // whether all bars that cross this place have a hole exactly here

  void Top();
  void Down();
  void Show(const std::vector<Ref<Bar>>& samePosBars);
  void Hide();
  void EnableBody(bool isFilled);
  void SetEmpty(bool isEmpty);
  void ShowHint(bool isShown) { hint_.Show(isShown); }

  void Connect(Ref<Bar>, std::optional<Vec> archor = {});
  void Disconnect(Ref<Bar> bar) { bar->AddConnect(-1, object.Position()); }
  void ClearAllJoint(bool needUpdate);

 private:
  Ref<Puppet> head_ = Child("ScrewHead");
  Node hint_ = Child("screw_hint");
  Ref<CircleCollider> collider_ = object.Add<CircleCollider>();
  std::vector<Ref<Hinge>> joints_;
};

// A key on the board. When a bar of the same colour touches the key, it opens one lock of that colour.
class Key : public Component {
 public:
  void Init();
  void SetSprite(std::string_view sprite, ColorID);
  Node Inner() const { return key_; }  // the image that flies to the lock
  ColorID GetColorId() const { return colorID_; }

 private:
  void WhenMet(Ref<Collider>) override;

  ColorID colorID_ = FromScene("ColorID");
  Node key_;
  bool isUsed_ = false;
};

// A star on the board. It is collected as soon as no bar covers it.
class Star : public Component {
 public:
  void Init();
  void Clear();

 private:
  void EveryFrame(Seconds) override;
  Ref<CircleCollider> collider_;
  bool isCollect_ = false;
};

}  // namespace ScrewPuzzle
#endif
