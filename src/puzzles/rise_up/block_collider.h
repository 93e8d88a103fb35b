// A piece of the course: scenery, or a loose block. It comes down with all the others until something frees it.
#ifndef PUZZLES_RISE_UP_BLOCK_COLLIDER_H
#define PUZZLES_RISE_UP_BLOCK_COLLIDER_H

#include "engine/body.h"
#include "engine/store/record.h"

namespace RiseUp {

using namespace engine;

constexpr float inSightY = 8.5;  // what is lower has come into the view

// How a piece leaves the course by itself.
struct Throw {
  Vec forceDirection;
  float forceAmount = 10, torqueAmount = 0;
  float gravityScale = 0.4;     // from then on
  float startMoveY = inSightY;  // as soon as it is lower
  RECORD(forceDirection, forceAmount, torqueAmount, gravityScale, startMoveY)
};

class BlockColliderScript : public Component {
 public:
  void SetThrow(Throw how) { isCanMoveObj_ = true, throw_ = how; }  // before Init
  void Init(float speed, bool useGravity);                          // with gravity it falls once it is struck

  void StartMove() { startMove_ = true; }
  void FinishGame() { startMove_ = false; }
  void GameFailed() { startMove_ = false; }
  void ReviveGame();  // if it is in sight, it goes

 private:
  void EveryPhysicsStep(Seconds) override;
  void WhenMet(Ref<Collider>) override;
  void Release();
  Sequence GoWhenPassed();

  const bool isAriBoxObj_ = FromScene("isAriBoxObj", false);  // it goes before it is seen
  bool isCanMoveObj_ = false;
  Throw throw_;

  Ref<Body> body_;
  Vec originPos_;  // where the course has it now
  float moveSpeed_ = 0;
  bool useGravity_ = false, startMove_ = false, isStartMoved_ = false;
};

}  // namespace RiseUp
#endif
