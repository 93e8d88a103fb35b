// One toy: it lies in the pile, flies into a slot, hops along the tray, and merges or is thrown back.
#ifndef PUZZLES_TRIPLE_MATCH_ITEM_H
#define PUZZLES_TRIPLE_MATCH_ITEM_H

#include "engine/space.h"
#include "engine/toy.h"
#include "puzzles/triple_match/tray.h"

namespace TripleMatch {

constexpr std::string_view pickLayer = "RaycastObj";

// The component's node already has a Toy, and is named after the toy's kind. The parent is rotated like the camera.
class Item : public Component {
 public:
  void Init(float sizeInPile);
  std::string ItemName() const { return object.Name(); }

  // ---- In the pile
  bool IsOnBoard() const { return state_ == State::OnBoard; }  // false while it flies back
  bool IsComingBack() const { return state_ == State::Returning; }
  void Selected();
  void CancelSelected();
  void Jump();
  Sequence Use();        // shrinks the toy to nothing
  bool IsGuide = false;  // lock for the tutorial: the toy can't be picked. No level uses it

  // ---- In the backpack

  // onRest is called after the landing, and after each later hop
  void PlayPickAnim(Ref<Tray>, int slot, Callback<> onLanded, Callback<> onRest);
  void PlayMoveNewPos(int slot, Seconds delay);
  void PlayFullAnim();
  // Throws the toy back onto the pile, over the near wall. `nearEdge` is the z of the wall's inner side.
  void Undo(float nearEdge);

  bool IsInJump() const { return state_ == State::Flying; }
  bool IsBoundFor(int slot) const;  // whether the toy has landed, and rests at this slot or is hopping to it
  bool StandsOn(int slot) const { return state_ == State::Landed && cubeIndex_ == slot; }

  // ---- Merging: the outer two move to the middle one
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
  Ref<Body3D> rigid_ = object.Add<Body3D>();
  Vec oriSize_, restSize_, endRot_;
  State state_ = State::OnBoard;

  Ref<Tray> tray_;
  Ref<Particles> trail_;
  int cubeIndex_ = -1;  // current slot
  Vec stayPos_;         // target position of the last move
  Callback<> onLanded_, onRest_;
  Awaitable moveSeq_, scaleSeq_, fullAnim_;
};

}  // namespace TripleMatch
#endif
