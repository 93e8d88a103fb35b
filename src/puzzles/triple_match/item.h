// One toy: it lies in the pile, flies into a slot, hops along the tray, and merges or is thrown back.
#ifndef PUZZLES_TRIPLE_MATCH_ITEM_H
#define PUZZLES_TRIPLE_MATCH_ITEM_H

#include "engine/space.h"
#include "engine/toy.h"
#include "puzzles/triple_match/tray.h"

namespace TripleMatch {

constexpr std::string_view pickLayer = "RaycastObj";

// Its thing has a toy already, is called by its kind, and lies in a box that is turned like the camera.
class Item : public Component {
 public:
  void Init(float sizeInPile);
  std::string ItemName() const { return object.Name(); }

  // ---- In the pile
  bool IsOnBoard() const { return state_ == State::OnBoard; }  // not on its way back
  bool IsComingBack() const { return state_ == State::Returning; }
  void Selected();
  void CancelSelected();
  void Jump();
  Sequence Use();        // it shrinks away
  bool IsGuide = false;  // a guide keeps it from being picked

  // ---- In the backpack
  void PlayPickAnim(Ref<Tray>, int slot, Callback<> onLanded, Callback<> onRest);  // it rests after each hop, too
  void PlayMoveNewPos(int slot, Seconds delay);
  void PlayFullAnim();
  void Undo(float nearEdge);  // it is thrown over the wall that stands there

  bool IsInJump() const { return state_ == State::Flying; }
  bool IsBoundFor(int slot) const;  // it has landed, and stands there or hops there
  bool StandsOn(int slot) const { return state_ == State::Landed && cubeIndex_ == slot; }

  // ---- Merging: two come to the one in the middle
  void MoveCenter(Vec center);
  Sequence PlayCombine(Vec center);

 private:
  enum class State { OnBoard, Flying, Landed, Leaving, Returning };
  void Enter(State);
  void Land();
  void Rest();
  void AppendHop(Timeline&, Seconds at, int slot);
  void InsertBounce(Timeline&, Seconds at, std::span<const Dip>);
  Sequence FlyBack(float nearEdge);
  void StopAll();

  Ref<Toy> toy_ = object.Get<Toy>(), held_;
  Ref<HullCollider> collider_ = object.Add<HullCollider>();
  Ref<SpaceBody> rigid_ = object.Add<SpaceBody>();
  Vec oriSize_, restSize_, endRot_;
  State state_ = State::OnBoard;

  Ref<Tray> tray_;
  Ref<Particles> trail_;
  int cubeIndex_ = -1;  // the slot below it
  Vec stayPos_;         // where it was sent last
  Callback<> onLanded_, onRest_;
  Awaitable moveSeq_, scaleSeq_, fullAnim_;
};

}  // namespace TripleMatch
#endif
