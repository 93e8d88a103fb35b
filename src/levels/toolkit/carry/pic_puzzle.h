// Pieces that are dragged to their places: a road, a picture.
#ifndef LEVELS_TOOLKIT_CARRY_PIC_PUZZLE_H
#define LEVELS_TOOLKIT_CARRY_PIC_PUZZLE_H

#include "levels/toolkit/carry/own_places.h"
#include "levels/toolkit/carry/picker.h"

// A piece. It is drawn in its place, and is loose as long as it has a box. Its places are seen from its parent.
//   "Log": { "BoxCollider": {}, "PicPuzzle": { "lies": [-4, -8], "tilt": 12 } }
class PicPuzzle : public Component {
 public:
  Vec targetPos = FromScene("targetPos", object.LocalPosition());
  Rect targetPosRect = FromScene("targetPosRect", Rect());  // from where it is accepted; empty: its box, in its place
  Seconds moveDuration = FromScene("moveDuration", 0.3s);
  float clickScale = FromScene("clickScale", 1.1);  // while it is held
  bool playDownSound = FromScene("playDownSound", true);
  SoundName downSound = FromScene("downSound", SoundName("wood_move"));  // of a miss
  SoundName matchSound = FromScene("matchSound", SoundName("wood_match"));
  Callback<> moveTargetSucceedCallback;  // it has settled

  PicPuzzle();
  bool IsLoose() const { return bool(object.Get<BoxCollider>()); }
  void TouchStart();
  void TouchUp();
  OwnPlace Place() const;
  Vec FirstPlace() const { return object.Parent().ToWorld(lies_); }  // where it lay at first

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

// It sits above the pieces, and carries them.
//   co_await road_->PlaceAll();
class PicPuzzleBoard : public Picker {
 public:
  Sequence PlaceAll();  // until the last one has settled

 private:
  void Drop(Ref<PicPuzzle>);
  OwnPlaces Places() const;
  int unsettled_ = 0;
};

#endif
