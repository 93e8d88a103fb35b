// A piece on the board, and the group of those that it is joined to.
#ifndef PUZZLES_JIGSAW_PIECE_ITEM_H
#define PUZZLES_JIGSAW_PIECE_ITEM_H

#include "engine/messages.h"
#include "game/game_config.h"
#include "puzzles/jigsaw/piece_look.h"

namespace Jigsaw {

class PieceItem;
using Pieces = std::vector<Ref<PieceItem>>;

// Its thing stands at its middle, and is hidden while the piece is in the tray.
class PieceItem : public Component {
 public:
  void Init(const Cutout&);
  const Cutout& GetCutout() const { return face_->cutout; }
  int GetId() const { return GetCutout().id; }
  Vec Place() const;  // where it belongs on the board
  Vec WayHome() const { return Place() - object.LocalPosition(); }
  Rect Bounds() const;   // around its square as it lies in the world
  Rect Outline() const;  // only around what is seen of it

  bool IsEdge() const;
  bool IsInUse() const { return object.IsShown(); }
  bool IsFinish() const { return isFinish_; }
  bool IsUpright() const { return object.LocalAngles().z == 0; }
  bool IsPlaying() const;  // it or its group is moving by itself

  const Pieces& GetGroup() const { return *group_; }  // alone it is its only member
  bool IsInGroup() const { return group_->size() > 1; }
  bool IsJoinedTo(Ref<PieceItem> other) const { return group_ == other->group_; }
  void JoinGroupOf(Ref<PieceItem> other);  // with all of its own

  int GetOrder() const { return shadow_.Order() / 2; }
  void SetOrder(int);
  void Lift(bool isLifted);  // off the table: its shadow falls further
  void Pose(float scale, float degrees);
  Sequence Move(Vec offset);  // in units of the board
  void SetFinalData();        // it is home for good, and in no group any more

 private:
  void OnMoveFinish(std::vector<int> ids);

  Ref<PieceShadow> shadow_ = object.Create("Shadow").Add<PieceShadow>();
  Ref<PieceFace> face_ = object.Create("Body").Add<PieceFace>();
  std::shared_ptr<Pieces> group_ = std::make_shared<Pieces>(1, this);
  bool isFinish_ = false, isMoving_ = false;
  Tween flash_;
  Lasting whenMoved_ = Listen<std::vector<int>>(GameConfig::EVENT::MOVE_FINISH, {this, &PieceItem::OnMoveFinish});
};

}  // namespace Jigsaw
#endif
