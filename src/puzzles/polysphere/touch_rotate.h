// A cloud of flat pieces that swipes rotate in 3D. When it faces the camera, it snaps upright, and is solved.
#ifndef PUZZLES_POLYSPHERE_TOUCH_ROTATE_H
#define PUZZLES_POLYSPHERE_TOUCH_ROTATE_H

#include "engine/engine.h"

namespace PolySphere {

class TouchRotate : public Component {
 public:
  bool fixedHorizontalDirection = false;  // only vertical swipes rotate the cloud, about the x axis
  bool fixedVerticalDirection = false;    // only horizontal swipes rotate the cloud, about the y axis

  void Init(Callback<> successCallback) { successCallback_ = std::move(successCallback); }  // called after the snap
  void SetTouchDownAndTouchUpCallback(Callback<> down, Callback<> up) {
    touchDownCallback_ = std::move(down), touchUpCallback_ = std::move(up);
  }
  void SetTouchMoveCallback(Callback<> move) { moveCallback_ = std::move(move); }
  // The callback gets the value of Facing() in each frame, as long as swipes can rotate the cloud.
  void GetProgress(Callback<float> progress) { progressCallback_ = std::move(progress); }
  void GetFinishedIndex(Callback<int> finished) { currentFinishedCallback_ = std::move(finished); }

  void StartTouch();  // enables touches; until then other code may rotate the cloud
  void EnableTouchInput() { EnableTouch(), Component::EnableTouchInput(); }
  void DismissTouchInput() { DisableTouch(), Component::DismissTouchInput(); }
  void EnableTouch() { isTurnable_ = true; }
  // The callbacks for down and up are still called, but swipes rotate nothing, and the cloud can't be solved.
  void DisableTouch() { isTurnable_ = false; }
  void Unload() { DismissTouchInput(); }  // disables touches and all their callbacks
  Sequence SetSucceed();

  float Facing() const;  // -1: faces the camera; 1: faces away from it
  Vec GetTouchToWorldPoint(const Finger& finger) const { return finger.WorldPoint(object.Position().z); }

 private:
  void HandleFingerDown(const Finger&) override { touchDownCallback_(); }
  void HandleFingerUpdate(const Finger&) override;
  void HandleFingerUp(const Finger&) override;
  void EveryFrame(Seconds) override;
  void AfterMoves(Seconds) override;
  void TurnPieces(Vec angles);

  bool isTurnable_ = false, isFinished_ = false;
  std::optional<Vec> targetEulerAngles_;  // empty until StartTouch
  Vec pieceAngles_, seenAngles_;
  Callback<> successCallback_, touchDownCallback_, touchUpCallback_, moveCallback_;
  Callback<float> progressCallback_;
  Callback<int> currentFinishedCallback_;
};

}  // namespace PolySphere
#endif
