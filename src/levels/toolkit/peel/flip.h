// Pictures that players peel off by a corner. How they fold is the engine's Peel; here they are heard, and counted.
#ifndef LEVELS_TOOLKIT_PEEL_FLIP_H
#define LEVELS_TOOLKIT_PEEL_FLIP_H

#include "levels/toolkit/touch/finger_follower.h"

// What films, stickers and posters have in common
class FlipSheet : public Peel {
 public:
  Callback<> flipAwayCallback;  // it comes off: the run to its end begins. Only films tell of that
  void JMFlipAway(Callback<> flipsAway) { flipAwayCallback = std::move(flipsAway); }
  void SetSpriteAction(std::string_view path) { object.SetSprite(path); }
  void SetTopSpriteAction(std::string_view path) { SetBackPicture(path); }  // what is seen of its back

 protected:
  FlipSheet() = default;
  explicit FlipSheet(Seconds fade) : Peel(true, fade) {}  // one that a finger takes from anywhere
};

// A film, a mask, a strip of wax. From Init on, a finger anywhere peels it. It folds along with a hand that shows how.
//   co_await film_->PeeledOff();
class FlipScript : public FlipSheet {
 public:
  FlipScript();
  float Speed = FromScene("Speed", 1);  // of the corner, when the finger's is 1
  Rect imageRect;                       // that folds, in the world, as Init finds it; empty: its whole picture
  Callback<> finishedCallback, canceledCallback;
  Callback<> touchDownCallback, touchUpCallback;
  void FinishedEyeTearJM(Callback<> finished) { finishedCallback = std::move(finished); }
  void CancelTear(Callback<> canceled) { canceledCallback = std::move(canceled); }
  void SetTouchDownAndTouchUpCallback(Callback<> down, Callback<> up);

  virtual void Init();
  Sequence PeeledOff();  // arms it, too
  void EnableTouchInput() { EnableTouch(), Peel::EnableTouchInput(); }
  void DismissTouchInput() { DisableTouch(), Peel::DismissTouchInput(); }  // in the hand, too: nobody is told
  void EnableTouch() { SetFrozen(false); }
  void DisableTouch() { SetFrozen(true); }

 private:
  void BeforeFirstFrame() override {}  // it waits for Init
  void Press();
  void Release(bool comesOff);
  Sequence FoldWithGuide();
  bool isGone_ = false;
  Vec shown_{-1, -1};  // which way the level's hand has peeled it: so do all later ones
};

// One of many that lie on a picture. The finger takes it by itself, while the component below lets it.
class FlipStickerScript : public FlipSheet {
 public:
  FlipStickerScript();
  void Init(int sortOrder) { object.SetOrder(sortOrder); }

 private:
  void BeforeFirstFrame() override;
  void WhenHidden() override;
};

// Lets the player peel them, from Init to Unload, and counts them. It sits on the level, or on whatever they are part
// of.
//   co_await stickers_->PeeledOff();
class FlipStickerDragScript : public FingerFollower {
 public:
  FlipStickerDragScript() { pauses = Pause::WithSecondFinger; }
  int finishedCount = 0;
  Callback<int> FinishedCallback;  // with the new count
  void Init(Callback<int> onPeeled = {});
  Sequence PeeledOff();  // all of them
  using FingerFollower::IsListening;

 private:
  Sequence FoldWithGuide();
  bool IsMeantBy(const Finger&) const override { return IsFollowing(); }
  void HandleGrab(const Finger&) override;
  void HandleRelease(const Finger&) override;
  void WhenSwitched() override;
};

#endif
