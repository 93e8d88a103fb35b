// Puzzle pieces that the player drags to their places: parts of a road or of a picture.
#ifndef LEVELS_TOOLKIT_CARRY_PIC_PUZZLE_H
#define LEVELS_TOOLKIT_CARRY_PIC_PUZZLE_H

#include "levels/toolkit/carry/own_places.h"
#include "levels/toolkit/carry/picker.h"

// One piece. The scene's drawing shows it at its target position; "lies" is its start position, and "tilt" its rotation
// there. All positions are relative to the parent. A piece without a BoxCollider is fixed in its place.
//   "Log": { "BoxCollider": {}, "PicPuzzle": { "lies": [-4, -8], "tilt": 12 } }
class PicPuzzle : public Component {
 public:
  Vec targetPos = FromScene("targetPos", object.LocalPosition());
  Rect targetPosRect = FromScene("targetPosRect", Rect());  // area of the target; empty: as large as the piece
  Seconds moveDuration = FromScene("moveDuration", 0.3s);
  float clickScale = FromScene("clickScale", 1.1);  // scale factor while the piece is held
  bool playDownSound = FromScene("playDownSound", true);
  SoundName downSound = FromScene("downSound", SoundName("wood_move"));  // played when the piece misses its target
  SoundName matchSound = FromScene("matchSound", SoundName("wood_match"));
  Callback<> moveTargetSucceedCallback;  // called when the piece has arrived at its target

  PicPuzzle();
  bool IsLoose() const { return bool(object.Get<BoxCollider>()); }
  void TouchStart();
  void TouchUp();
  OwnPlace Place() const;
  Vec FirstPlace() const { return object.Parent().ToWorld(lies_); }  // start position, in world space

 private:
  void BeforeFirstFrame() override;
  void LieAboveThePlaced() const;
  bool IsOverItsPlace() const;
  Sequence Settle();

  Vec drawn_ = object.Position();
  Rect drawnArea_ = object.Bounds();
  Vec lies_ = FromScene("lies", object.LocalPosition());
  int baseOrder_ = 0;
  Vec baseScale_, baseAngles_;
};

// Attach it to the parent of the pieces. It lets the player drag them.
//   co_await road_->PlaceAll();
class PicPuzzleBoard : public Picker {
 public:
  Sequence PlaceAll();  // waits until all pieces have arrived at their targets

 private:
  void Drop(Ref<PicPuzzle>);
  OwnPlaces Places() const;
  int unsettled_ = 0;
};

#endif
