// Posters that hang one over the other, and are torn down one at a time.
#ifndef LEVELS_TOOLKIT_PEEL_POSTER_H
#define LEVELS_TOOLKIT_PEEL_POSTER_H

#include "levels/toolkit/peel/flip.h"

// One of them. The scene bars its lower corners.
class FlipAPosterScript : public FlipSheet {
 public:
  FlipAPosterScript() : FlipSheet(0.5s) {}
  void Init(int sortOrder) { object.SetOrder(originSortOrder_ = sortOrder); }
  void ResetSortOrder() const { object.SetOrder(originSortOrder_); }

 private:
  void BeforeFirstFrame() override {}  // it waits until it is the current one
  void WhenHidden() override;
  int originSortOrder_ = 0;
};

// From each Init on, a finger anywhere tears at the current poster, until that is off.
//   tearing_->SetCurrentAPosterScript(poster);
//   co_await tearing_->TornOff();
class FlipAPosterDragScript : public Component {
 public:
  Callback<> FinishedCallback, undoCallback;  // it is off; it has sprung back
  Callback<> touchDownCallback, touchUpCallback;
  void SetTouchDownAndTouchUpCallback(Callback<> down, Callback<> up);

  void SetCurrentAPosterScript(Ref<FlipAPosterScript>);
  void Init(Callback<> finished, Callback<> undo);
  Sequence TornOff();  // arms it, too
  void Unload();       // in the hand, too: nobody is told
  void EnableTouch() const { Freeze(false); }
  void DisableTouch() const { Freeze(true); }

 private:
  void Freeze(bool isFrozen) const;
  void Press() const;
  void Release(bool comesOff) const;
  void SpringBack() const;

  Ref<FlipAPosterScript> current_;
  int stepCount_ = 0;
  bool isTorn_ = false;
};

#endif
