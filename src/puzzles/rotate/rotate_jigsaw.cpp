// A picture is cut into square tiles, and none stands upright. Each tap turns one by a quarter, the way that arrows
// show at first, and a drag turns it the way the finger goes.
#include "engine/looks.h"
#include "puzzles/dragged_turn.h"
#include "puzzles/turned_piece.h"

namespace {

struct RotateJigsaw : BaseController {
  static constexpr float step = 90;
  static constexpr float apart = 1.1;  // of a tile's width, from one to the next

  Node root_ = Child("Root"), picture_ = Child("Picture");
  Ref<Puppet> onlooker_ = Child("Onlooker");
  std::string originSprite_ = FromScene("originSprite");
  int spriteRowNum_ = FromScene("spriteRowNum");
  Seconds rotateDuration_ = FromScene("rotateDuration", 0.5s), moveDuration_ = FromScene("moveDuration", 0.5s);
  DraggedTurn drag_;
  std::vector<Node> arrows_;  // one on each tile
  int turns_ = 0;

  Sequence Play() override {
    for (int index = 0; index < spriteRowNum_ * spriteRowNum_; index++) CutTile(index), ShowArrow(index);
    picture_.Hide();
    EnableTouchInput();
    co_await Until([this] { return TurnedPiece::AreUpright(root_.Children()); });
    DismissTouchInput();
    PlaySound("jigsaw_place");
    co_await FinishAfter(SuccessAnim());
  }

  // The whole picture lends the tile its outline.
  void CutTile(int index) {
    const float rows = float(spriteRowNum_);
    Node tile = root_.CreateCopy(picture_);
    tile.SetName("Rotate_" + std::to_string(index + 1));
    tile.Add<BoxCollider>();
    tile.Add<ThroughOutline>()->SetPicture(originSprite_);
    tile.Get<ThroughOutline>()->SetPart(picture_.SpriteSize() * rows, -PlaceOf(index) * rows);
    tile.SetScale(1 / rows);
    tile.SetLocalPosition(PlaceOf(index) * apart);
    tile.SetLocalAngles({.z = float(index % 3 + 1) * 90});
    tile.Add<TurnedPiece>();
  }

  void ShowArrow(int index) {
    const Node arrow = arrows_.emplace_back(object.CreateFrom("TurnArrow"));
    arrow.SetPosition(root_.Child(index).Position());
    arrow.ScaleTo(2.2f / float(spriteRowNum_), 0.4s, Ease::OutBack).From(0.f);
  }

  // Whoever has turned a few knows it.
  void HideArrows() {
    constexpr int enoughTurns = 3;
    if (++turns_ != enoughTurns) return;
    for (Node arrow : arrows_) arrow.FadeTo(0, 0.4s), arrow.Destroy(0.4s);
  }

  Vec PlaceOf(int index) const {  // in the whole picture
    const int row = index / spriteRowNum_, column = index % spriteRowNum_;
    const float middle = float(spriteRowNum_ - 1) / 2;
    return Vec(float(column) - middle, middle - float(row)) * picture_.SpriteSize().x / float(spriteRowNum_);
  }

  void HandleFingerDown(const Finger& finger) override {
    drag_ = {};
    if (!finger.isAlone) return;
    for (Node hit : Pick(finger.position)) {
      if (hit.Parent() != root_) continue;
      if (hit.Get<TurnedPiece>()->IsGoingHome()) return;  // one tap too many would take it past its place
      drag_ = {hit, finger, false};
      HideArrows();
      return Run(Turn(hit, step));
    }
  }

  void HandleFingerUpdate(const Finger& finger) override {
    if (Node tile = drag_.AgainstTurn(finger)) Run(Turn(tile, -2 * step));
  }
  void HandleFingerUp(const Finger& finger) override { HandleFingerUpdate(finger); }

  Sequence Turn(Node tile, float degrees) {
    PlaySound("roll_paper");
    tile.SetLayer(Layer::Default);  // its corners pass over its neighbours
    co_await tile.Get<TurnedPiece>()->TurnOn(degrees, rotateDuration_);
    tile.SetLayer(Layer::Bottom);
  }

  Sequence SuccessAnim() {
    onlooker_->Play("cheers");
    Timeline closing(this);
    for (Node tile : root_.Children()) closing.Insert(0s, tile.LocalMoveTo(PlaceOf(tile.Index()), moveDuration_));
    co_await closing;
    picture_.Show();  // so that no seam is left
  }
};
COMPONENT(RotateJigsaw);

}  // namespace
