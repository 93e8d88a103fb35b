// A picture is cut into square tiles, all of them rotated. A tap turns a tile by 90 degrees.
#include "engine/geometry.h"
#include "engine/looks.h"
#include "game/level.h"
#include "levels/toolkit/touch/waiting_taps.h"

namespace {

struct RotateJigsaw : BaseController {
  static constexpr float apart = 1.1;  // distance between the tiles' centres, in tile widths

  Node root_ = Child("Root"), picture_ = Child("Picture");
  Ref<Puppet> onlooker_ = Child("Onlooker");
  std::string originSprite_ = FromScene("originSprite");
  int spriteRowNum_ = FromScene("spriteRowNum");
  Seconds rotateDuration_ = FromScene("rotateDuration", 0.5s), moveDuration_ = FromScene("moveDuration", 0.5s);
  bool canClick_ = true;
  WaitingTaps<Node> taps_;

  Sequence Play() override {
    for (int index = 0; index < spriteRowNum_ * spriteRowNum_; index++) CutTile(index);
    picture_.Hide();
    EnableTouchInput();
    co_return;
  }

  // Each tile has the outline of the whole picture, scaled down.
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
  }

  Vec PlaceOf(int index) const {  // a tile's position in the whole picture
    const int row = index / spriteRowNum_, column = index % spriteRowNum_;
    const float middle = float(spriteRowNum_ - 1) / 2;
    return Vec(float(column) - middle, middle - float(row)) * picture_.SpriteSize().x / float(spriteRowNum_);
  }

  void HandleFingerDown(const Finger& finger) override {
    if (!finger.isAlone) return;
    for (Node hit : CollidersAt(finger.position))
      if (hit.Parent() == root_) return taps_.Add(hit);
  }

  void EveryFrame(Seconds) override {
    if (const auto tile = taps_.Next([this](Node) { return canClick_; })) Run(Turn(*tile));
  }

  Sequence Turn(Node tile) {
    PlaySound("roll_paper", 1, true);
    canClick_ = false;
    tile.SetLayer(Layer::Default);  // in front of its neighbours, which its corners pass over
    co_await tile.LocalRotateTo({.z = tile.LocalAngles().z + 90}, rotateDuration_);
    tile.SetLayer(Layer::Bottom);
    canClick_ = !std::ranges::all_of(root_.Children(), IsUpright);
    if (canClick_) co_return;
    PlaySound("jigsaw_place");
    co_await FinishAfter(SuccessAnim());
  }

  static bool IsUpright(Node tile) { return AngleBetween(tile.LocalAngles(), {}) == 0; }

  Sequence SuccessAnim() {
    onlooker_->Play("cheers");
    Timeline closing(this);
    for (Node tile : root_.Children()) closing.Insert(0s, tile.LocalMoveTo(PlaceOf(tile.Index()), moveDuration_));
    co_await closing;
    picture_.Show();  // hides the seams between the tiles
  }
};
COMPONENT(RotateJigsaw);

}  // namespace
