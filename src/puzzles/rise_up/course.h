// All that comes down towards the balloon.
#ifndef PUZZLES_RISE_UP_COURSE_H
#define PUZZLES_RISE_UP_COURSE_H

#include "puzzles/rise_up/block_collider.h"

namespace RiseUp {

constexpr int groupHeight = 45;
constexpr Seconds perTime = 12s;  // in which one group passes
constexpr float scrollSpeed = groupHeight / perTime.count();

// A piece has its scenery in "other". A group has loose blocks, too: in "blocks", or in heaps there.
class Course {
 public:
  void AddGroup(Node group);
  void CreateOtherBlock(Node piece);

  void StartMove();
  void FinishGame();            // the scenery stops
  void ReviveGame();            // the blocks in sight go
  void GameFailed(float drag);  // all stops; what flies, by so much drag

 private:
  using Pieces = std::vector<Ref<BlockColliderScript>>;  // also those that have gone
  void CreateBlocks(Node block);
  static void Tell(const Pieces&, void (BlockColliderScript::*what)());

  Pieces scenery_, blocks_;
};

}  // namespace RiseUp
#endif
