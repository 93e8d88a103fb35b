// Films and stickers that players peel off. engine/peel.h folds them; these classes add callbacks, sounds and a count.
#ifndef LEVELS_TOOLKIT_PEEL_FLIP_H
#define LEVELS_TOOLKIT_PEEL_FLIP_H

#include "levels/toolkit/touch/finger_follower.h"

// Common base of films, stickers and posters
class FlipSheet : public Peel {
 public:
  Callback<> flipAwayCallback;  // called by a FlipScript when the sheet is released and comes off
  void JMFlipAway(Callback<> flipsAway) { flipAwayCallback = std::move(flipsAway); }
  void SetSpriteAction(std::string_view path) { object.SetSprite(path); }
  void SetTopSpriteAction(std::string_view path) { SetBackPicture(path); }  // the image on the back of the sheet

 protected:
  FlipSheet() = default;
  explicit FlipSheet(Seconds fade) : Peel(true, fade) {}  // for sheets that a finger anywhere on the screen peels
};

// A film, a mask or a strip of wax. After Init, a finger anywhere on the screen peels it. PeeledOff also folds the
// sheet along with a visible tutorial hand.
//   co_await film_->PeeledOff();
class FlipScript : public FlipSheet {
 public:
  FlipScript();
  float Speed = FromScene("Speed", 1);  // speed of the folded corner relative to the finger's
  Rect imageRect;  // the part that folds, in world space; empty: the whole image. Set it before Init.
  Callback<> finishedCallback, canceledCallback;
  Callback<> touchDownCallback, touchUpCallback;
  void FinishedEyeTearJM(Callback<> finished) { finishedCallback = std::move(finished); }
  void CancelTear(Callback<> canceled) { canceledCallback = std::move(canceled); }
  void SetTouchDownAndTouchUpCallback(Callback<> down, Callback<> up);

  virtual void Init();
  Sequence PeeledOff();  // calls Init, too
  void EnableTouchInput() { EnableTouch(), Peel::EnableTouchInput(); }
  void DismissTouchInput() { DisableTouch(), Peel::DismissTouchInput(); }  // calls no callbacks, even during a drag
  void EnableTouch() { SetFrozen(false); }
  void DisableTouch() { SetFrozen(true); }

 private:
  void BeforeFirstFrame() override {}  // touch input is only enabled by Init
  void Press();
  void Release(bool comesOff);
  Sequence FoldWithGuide();
  bool isGone_ = false;
  Vec shown_{-1, -1};  // direction in which the level's tutorial hand has peeled the sheet, for Remind to repeat
};

// One of several stickers, each of which has to be touched to be peeled. A FlipStickerDragScript in a parent enables
// them.
class FlipStickerScript : public FlipSheet {
 public:
  FlipStickerScript();
  void Init(int sortOrder) { object.SetOrder(sortOrder); }

 private:
  void BeforeFirstFrame() override;
  void WhenHidden() override;
};

// Lets the player peel stickers from Init to Unload, and counts them. Attach it to the level, or to a parent of the
// stickers.
//   co_await stickers_->PeeledOff();
class FlipStickerDragScript : public FingerFollower {
 public:
  FlipStickerDragScript() { pauses = Pause::WithSecondFinger; }
  int finishedCount = 0;
  Callback<int> FinishedCallback;  // called with the number of stickers that are off
  void Init(Callback<int> onPeeled = {});
  Sequence PeeledOff();  // waits until all stickers are off; calls Init, too
  using FingerFollower::IsListening;

 private:
  Sequence FoldWithGuide();
  bool IsMeantBy(const Finger&) const override { return IsFollowing(); }
  void HandleGrab(const Finger&) override;
  void HandleRelease(const Finger&) override;
  void WhenSwitched() override;
};

#endif
