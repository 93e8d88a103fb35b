// Graphics and animations of tiles and endpoints, without any rules.
#ifndef PUZZLES_HEX_CELL_LOOKS_H
#define PUZZLES_HEX_CELL_LOOKS_H

#include "engine/engine.h"
#include "puzzles/hex/board.h"

namespace QZCommon {

// Groups past the end of a colour list get its last colour.
class HexColors {
 public:
  explicit HexColors(const ColorConfigData& = {});
  Color Transposal(int movableGroup) const { return At(transposal_, movableGroup - 1); }
  Color Combine(int linkedGroup) const { return At(combine_, linkedGroup - 1); }
  Color Locked(int lockedGroup) const { return At(locked_, lockedGroup - 1); }
  void RefreshLineColor(Node line, int colorGroup) const;  // the line's two children are its fill and its outline

 private:
  static Color At(const std::vector<Color>&, int index);
  std::vector<Color> transposal_, combine_, locked_, line_, lineOutline_;
};

class BaseHextile : public Component {
 public:
  static constexpr Seconds turnTime = 0.35s, slideTime = 0.3s, fadeTime = 1s;

  void Init(const Hextile&, const HexColors&);
  Node NewLine(const LevelTileData::Line&, const HexColors&);
  void RefreshUIWithGroupState(const Hextile&);
  void Unlock(const Hextile&);

  void Choose() { Raise(1); }  // draws the tile in front of its neighbours
  void UnChoose() { Raise(-1); }
  void Follow(Vec worldPoint);
  void SwapToOriginPos(Vec place);
  void SwapToNewPos(Vec place);
  bool InMoving() const { return exchange_.IsRunning(); }

  void RotateAngle(int degrees);  // a running turn jumps to its end first
  void Refuse(int degrees);       // shakes the tile, which ends at this angle

  void Highlight();
  void StopHighlight();

  // Fades the hexagon out, and extends its lines until they touch those of the neighbours.
  Tween MarkCannotOperate();
  void MarkCannotOperateWithoutAnimation() { MarkCannotOperate().Complete(); }

 private:
  void Raise(int steps) { object.SetOrder(object.Order() + steps); }

  Node lines_ = Child("Content"), lineTemplates_ = Child("Temp"), mask_ = Child("Mask");
  Node base_ = Child("d"), border_ = Child("k"), highlight_ = Child("Highlight");
  Node transposal_ = Child("Transposal"), combine_ = Child("Combine"), locked_ = Child("Locked");
  Tween turn_, shake_, slide_, exchange_, blinking_;
};

class BaseEndpoint : public Component {
 public:
  void Init(const HexEndpoint&, const HexColors&);
  void Disappearing();

 private:
  Node base_ = Child("Base"), line_ = Child("Line"), locked_ = Child("Locked");
};

}  // namespace QZCommon
#endif
