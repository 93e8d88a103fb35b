// Posters that hang on top of each other, and are torn down one by one.
#ifndef LEVELS_TOOLKIT_PEEL_POSTER_H
#define LEVELS_TOOLKIT_PEEL_POSTER_H

#include "levels/toolkit/peel/flip.h"

// One poster. The setting "barred" in its scene lists the corners from which it can't be peeled, such as "LeftBottom".
class FlipAPosterScript : public FlipSheet {
 public:
  FlipAPosterScript() : FlipSheet(0.5s) {}
  void Init(int sortOrder) { object.SetOrder(originSortOrder_ = sortOrder); }
  void ResetSortOrder() const { object.SetOrder(originSortOrder_); }

 private:
  void BeforeFirstFrame() override {}  // touch input is only enabled when this is the current poster
  void WhenHidden() override;
  int originSortOrder_ = 0;
};

// Lets the player tear off the current poster with a finger anywhere on the screen. After each SetCurrentAPosterScript,
// call TornOff or Init: they enable the touch input.
//   tearing_->SetCurrentAPosterScript(poster);
//   co_await tearing_->TornOff();
class FlipAPosterDragScript : public Component {
 public:
  Callback<> FinishedCallback, undoCallback;  // called when the poster is off, or has sprung back
  Callback<> touchDownCallback, touchUpCallback;
  void SetTouchDownAndTouchUpCallback(Callback<> down, Callback<> up);

  void SetCurrentAPosterScript(Ref<FlipAPosterScript>);
  void Init(Callback<> finished, Callback<> undo);
  Sequence TornOff();  // calls Init, too
  void Unload();       // disables touch input; calls no callbacks, even during a drag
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
