/*
 * Gives each scenery node and loose block a body and a BlockColliderScript, and passes the game's
 * signals on to them through two lists. Scenery is kinematic, while blocks start without gravity
 * and can fall after a hit. A group must be filled before AddGroup, which only sees the children
 * present at that moment.
 */
#include "puzzles/rise_up/course.h"

namespace RiseUp {

constexpr int orderOfBlocks = 5;

void Course::AddGroup(Node group) {
  // A child without children is itself a block. Otherwise its children are the blocks, except
  // those that have children of their own.
  for (Node heap : group.Child("blocks").Children())
    for (Node block : heap.ChildCount() == 0 ? std::vector{heap} : heap.Children())
      if (block.ChildCount() == 0) CreateBlocks(block);
  CreateOtherBlock(group);
}

void Course::CreateOtherBlock(Node piece) {
  for (Node node : piece.Child("other").Children()) {
    node.Add<Body>()->SetType(BodyType::Kinematic);
    scenery_.emplace_back(node.Add<BlockColliderScript>())->Init(scrollSpeed, false);
  }
}

void Course::CreateBlocks(Node block) {
  Ref<Body> body = block.Add<Body>();
  body->SetMass(0);  // 0: computed from its size
  body->SetGravityScale(0);
  block.SetOrder(orderOfBlocks);
  blocks_.emplace_back(block.Add<BlockColliderScript>())->Init(scrollSpeed, true);
}

void Course::StartMove() {
  Tell(scenery_, &BlockColliderScript::StartMove);
  Tell(blocks_, &BlockColliderScript::StartMove);
}

void Course::FinishGame() { Tell(scenery_, &BlockColliderScript::FinishGame); }
void Course::ReviveGame() { Tell(blocks_, &BlockColliderScript::ReviveGame); }

void Course::GameFailed(float drag) {
  Tell(scenery_, &BlockColliderScript::GameFailed);
  Tell(blocks_, &BlockColliderScript::GameFailed);
  // Blocks that were already released would go on falling, so they lose their gravity too.
  for (Node block : blocks_)
    if (Ref<Body> body = block.Get<Body>()) body->SetGravityScale(0), body->SetDrag(drag, drag);
}

void Course::Tell(const Pieces& pieces, void (BlockColliderScript::*what)()) {
  for (Ref<BlockColliderScript> piece : pieces)
    if (piece) (piece.operator->()->*what)();
}

}  // namespace RiseUp
