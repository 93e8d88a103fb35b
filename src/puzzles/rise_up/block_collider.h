// A piece of the course: scenery, or a loose block. It moves down with the course until something releases it.
#ifndef PUZZLES_RISE_UP_BLOCK_COLLIDER_H
#define PUZZLES_RISE_UP_BLOCK_COLLIDER_H

#include "engine/body.h"
#include "engine/store/record.h"

namespace RiseUp {

using namespace engine;

constexpr float inSightY = 8.5;  // pieces below this y are in view

// How a piece launches itself out of the course.
struct Throw {
  Vec forceDirection;
  float forceAmount = 10, torqueAmount = 0;
  float gravityScale = 0.4;     // after the launch
  float startMoveY = inSightY;  // the launch happens when the piece's y is below this
  RECORD(forceDirection, forceAmount, torqueAmount, gravityScale, startMoveY)
};

class BlockColliderScript : public Component {
 public:
  void SetThrow(Throw how) { isCanMoveObj_ = true, throw_ = how; }  // call before Init
  void Init(float speed, bool useGravity);                          // `useGravity`: the piece falls after a hit

  void StartMove() { startMove_ = true; }
  void FinishGame() { startMove_ = false; }
  void GameFailed() { startMove_ = false; }
  void ReviveGame();  // destroys the piece if it is in view

 private:
  void EveryPhysicsStep(Seconds) override;
  void WhenMet(Ref<Collider>) override;
  void Release();
  Sequence GoWhenPassed();

  const bool isAriBoxObj_ = FromScene("isAriBoxObj", false);  // destroyed when it comes into view
  bool isCanMoveObj_ = false;
  Throw throw_;

  Ref<Body> body_;
  Vec originPos_;  // current position, as long as the piece moves with the course
  float moveSpeed_ = 0;
  bool useGravity_ = false, startMove_ = false, isStartMoved_ = false;
};

}  // namespace RiseUp
#endif
