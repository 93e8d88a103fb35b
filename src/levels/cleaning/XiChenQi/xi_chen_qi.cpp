// After a party, the player vacuums a rug and wipes it, then folds its corner back and wipes what was swept under it.
#include "levels/cleaning/suction.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/rub/rubbed_layer.h"

namespace {

constexpr Vec cornerDown{2.71, -4.14}, cornerBack{0.33, -0.561};  // positions of the rug's tip
constexpr Seconds turningBack = 0.4s;

struct XiChenQiController : BaseController {
  Ref<Tool> head_ = Child("Head"), rag_ = Child("Rag");
  Ref<BezierCurveTest> hose_ = Child("Hose");
  Ref<RubbedLayer> dust_ = Child("Dust"), hiddenDirt_ = Child("HiddenDirt");
  Node neck_ = Child("Neck"), lump_ = Child("Lump");
  Node corner_ = Child("Corner"), flap_ = Child("Flap"), crease_ = Child("Crease");
  Vec flapDown_ = flap_.Position(), creaseDown_ = crease_.Position();
  Event<Vec> pressedCorner_;

  Sequence Play() override {
    co_await Vacuum();
    co_await rag_->ComeIn();
    Lasting current = rag_->MakeCurrent();
    co_await Wipe(dust_, 0s);
    Lasting marker = ShowTapGuide(object, {1.28, -2.2});
    EnableTouchInput();
    co_await pressedCorner_.Next();
    marker.Stop();
    hiddenDirt_.Show();
    flap_.MoveTo(cornerBack, turningBack);
    co_await Wipe(hiddenDirt_, turningBack);
    current.Stop();
    rag_.LocalMoveTo({.x = rag_->away.x}, 0.6s);
    flap_.MoveTo(cornerDown, 0.6s);
    co_await FinishAfter(0.7s);
  }

  Sequence Vacuum() {
    co_await head_->ComeIn();
    co_await head_.Add<Suction>()->SuckUp(Child("Rubbishes"), hose_, lump_);
    hose_->MoveOut();
    co_await head_->GoOut();
    head_.Hide();  // hidden, not destroyed: its Suction component must still remove the last lumps
    hose_.Destroy();
  }

  Sequence Wipe(Ref<RubbedLayer> layer, Seconds after) {
    co_await layer->RubbedOff(0.02, {.with = rag_, .after = after, .everyFrame = true, .sound = "roll_paper"});
    After(0.3s, [layer] { layer.Hide(); });  // the last specks have faded by then
  }

  // A press on the corner is enough to fold it back, because some players try to drag the corner instead of tapping it.
  void HandleFingerDown(const Finger& finger) override {
    if (!finger.isAlone || finger.isOverUI) return;
    if (First<Collider>(CollidersAt(finger.position)) == corner_) pressedCorner_.Tell(finger.position);
  }

  // A tap on the corner counts even if the rag lies on it. A drag moves the rag instead.
  void HandleFingerUp(const Finger& finger) override {
    if (finger.isTap && std::ranges::count(CollidersAt(finger.position), corner_) > 0)
      pressedCorner_.Tell(finger.position);
  }

  // Moves the hose with the cleaner's neck, and the rug's crease half as far as the tip of the folded corner.
  void AfterMoves(Seconds) override {
    if (hose_ && neck_) hose_.Child(0).SetPosition(neck_.Position());
    crease_.SetPosition(creaseDown_ + (flap_.Position() - flapDown_) / 2);
  }
};
COMPONENT(XiChenQiController);

}  // namespace
