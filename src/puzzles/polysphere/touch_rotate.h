// A cloud of flat pieces that swipes turn in space. When it faces the camera, it snaps upright.
#ifndef PUZZLES_POLYSPHERE_TOUCH_ROTATE_H
#define PUZZLES_POLYSPHERE_TOUCH_ROTATE_H

#include "engine/engine.h"

namespace PolySphere {

class TouchRotate : public Component {
 public:
  bool fixedHorizontalDirection = false;  // it turns only about that axis: by swipes up and down
  bool fixedVerticalDirection = false;    // only by swipes to the sides

  void Init(Callback<> successCallback) { successCallback_ = std::move(successCallback); }  // after the snap
  void SetTouchDownAndTouchUpCallback(Callback<> down, Callback<> up) {
    touchDownCallback_ = std::move(down), touchUpCallback_ = std::move(up);
  }
  void SetTouchMoveCallback(Callback<> move) { moveCallback_ = std::move(move); }
  void GetProgress(Callback<float> progress) { progressCallback_ = std::move(progress); }  // hears Facing in each frame
  void GetFinishedIndex(Callback<int> finished) { currentFinishedCallback_ = std::move(finished); }

  void StartTouch();  // from where it stands now
  void EnableTouchInput() { EnableTouch(), Component::EnableTouchInput(); }
  void DismissTouchInput() { DisableTouch(), Component::DismissTouchInput(); }
  void EnableTouch() { isTurnable_ = true; }
  void DisableTouch() { isTurnable_ = false; }  // fingers are still heard, but turn nothing, and it can't be solved
  void Unload() { DismissTouchInput(); }        // nor heard
  Sequence SetSucceed();

  float Facing() const;  // -1: towards the camera; 1: away from it
  Vec GetTouchToWorldPoint(const Finger& finger) const { return finger.WorldPoint(object.Position().z); }

 private:
  void HandleFingerDown(const Finger&) override { touchDownCallback_(); }
  void HandleFingerUpdate(const Finger&) override;
  void HandleFingerUp(const Finger&) override;
  void EveryFrame(Seconds) override;
  void AfterMoves(Seconds) override;
  void TurnPieces(Vec angles);

  bool isTurnable_ = false, isFinished_ = false;
  std::optional<Vec> targetEulerAngles_;  // until there is one, others may turn it
  Vec pieceAngles_, seenAngles_;
  Callback<> successCallback_, touchDownCallback_, touchUpCallback_, moveCallback_;
  Callback<float> progressCallback_;
  Callback<int> currentFinishedCallback_;
};

}  // namespace PolySphere
#endif
