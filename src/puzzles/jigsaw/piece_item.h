// A piece on the board, and the group of pieces that it is joined to.
#ifndef PUZZLES_JIGSAW_PIECE_ITEM_H
#define PUZZLES_JIGSAW_PIECE_ITEM_H

#include "engine/messages.h"
#include "game/game_config.h"
#include "puzzles/jigsaw/piece_look.h"

namespace Jigsaw {

class PieceItem;
using Pieces = std::vector<Ref<PieceItem>>;

// The component's node is at the piece's centre, and is hidden while the piece is in the tray.
class PieceItem : public Component {
 public:
  void Init(const Cutout&);
  const Cutout& GetCutout() const { return face_->cutout; }
  int GetId() const { return GetCutout().id; }
  Vec Place() const;  // target position on the board
  Vec WayHome() const { return Place() - object.LocalPosition(); }
  Rect Bounds() const;   // world-space box around the piece's rotated square, including tabs
  Rect Outline() const;  // world-space box around the visible shape

  bool IsEdge() const;
  bool IsInUse() const { return object.IsShown(); }
  bool IsFinish() const { return isFinish_; }
  bool IsUpright() const { return object.LocalAngles().z == 0; }
  bool IsPlaying() const;  // whether Move() is running for the piece or another one of its group

  const Pieces& GetGroup() const { return *group_; }  // contains only the piece itself if it isn't joined to others
  bool IsInGroup() const { return group_->size() > 1; }
  bool IsJoinedTo(Ref<PieceItem> other) const { return group_ == other->group_; }
  void JoinGroupOf(Ref<PieceItem> other);  // moves this piece and its whole group into the other piece's group

  int GetOrder() const { return shadow_.Order() / 2; }
  void SetOrder(int);
  void Lift(bool isLifted);  // moves the shadow further away, as if the piece were raised from the table
  void Pose(float scale, float degrees);
  Sequence Move(Vec offset);  // in board units
  void SetFinalData();        // fixes the piece in its place, and removes it from its group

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
