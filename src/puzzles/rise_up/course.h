// Everything that moves down towards the balloon.
#ifndef PUZZLES_RISE_UP_COURSE_H
#define PUZZLES_RISE_UP_COURSE_H

#include "puzzles/rise_up/block_collider.h"

namespace RiseUp {

constexpr int groupHeight = 45;
constexpr Seconds perTime = 12s;  // the time in which one group passes
constexpr float scrollSpeed = groupHeight / perTime.count();

// Each piece of the course has a child "other" with its scenery. A group also has a child "blocks" with loose blocks,
// either directly or in heaps.
class Course {
 public:
  void AddGroup(Node group);
  void CreateOtherBlock(Node piece);

  void StartMove();
  void FinishGame();            // stops the scenery
  void ReviveGame();            // destroys the blocks in view
  void GameFailed(float drag);  // stops everything; `drag` slows loose blocks down

 private:
  using Pieces = std::vector<Ref<BlockColliderScript>>;  // may contain destroyed pieces
  void CreateBlocks(Node block);
  static void Tell(const Pieces&, void (BlockColliderScript::*what)());

  Pieces scenery_, blocks_;
};

}  // namespace RiseUp
#endif
