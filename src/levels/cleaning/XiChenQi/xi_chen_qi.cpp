// After the party. The player vacuums the rug and wipes it, and then what was swept under its corner.
#include "levels/toolkit/carry/hose.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/props/decoration.h"
#include "levels/toolkit/rub/rubbed_layer.h"

namespace {

constexpr float suckedWithin = 2, tremblesWithin = 3.5;
constexpr Vec cornerDown{2.71, -4.14}, cornerBack{0.33, -0.561};  // where the tip of the rug lies
constexpr Seconds turningBack = 0.4s;

struct XiChenQiController : BaseController {
  Ref<Tool> head_ = Child("Head"), rag_ = Child("Rag");
  Ref<BezierCurveTest> hose_ = Child("Hose");
  Ref<RubbedLayer> dust_ = Child("Dust"), hiddenDirt_ = Child("HiddenDirt");
  Node neck_ = Child("Neck"), lump_ = Child("Lump");
  Node corner_ = Child("Corner"), flap_ = Child("Flap"), crease_ = Child("Crease");
  std::vector<Node> rubbish_ = Child("Rubbishes").Children();  // that still lies about
  Vec flapDown_ = flap_.Position(), creaseDown_ = crease_.Position();
  bool isVacuumed_ = false;
  Happening<Vec> pressedCorner_;

  Sequence Play() override {
    co_await Vacuum();
    co_await rag_->ComeIn();
    Lasting turn = rag_->Turn();
    co_await Wipe(dust_, 0s);
    Lasting marker = ShowTapGuide(object, {1.28, -2.2});
    EnableTouchInput();
    co_await pressedCorner_.Next();
    marker.Stop();
    hiddenDirt_.Show();
    flap_.MoveTo(cornerBack, turningBack);
    co_await Wipe(hiddenDirt_, turningBack);
    turn.Stop();
    rag_.LocalMoveTo({.x = rag_->away.x}, 0.6s);
    flap_.MoveTo(cornerDown, 0.6s);
    co_await FinishAfter(0.7s);
  }

  Sequence Vacuum() {
    co_await head_->ComeIn();
    Lasting turn = head_->Turn();
    head_->SetTouchDownAndTouchUpCallback({this, &XiChenQiController::Suck}, {this, &XiChenQiController::SwitchOff});
    Sequence humming = SuckOnTheWay();
    co_await Until([this] { return isVacuumed_; });
    humming.Stop();
    turn.Stop();
    hose_->MoveOut();
    co_await head_->GoOut();
    head_.Destroy();
    hose_.Destroy();
  }

  Sequence SuckOnTheWay() {
    for (;;) {
      co_await head_->Moved();
      Suck();
      PlaySound("cleaner");
    }
  }

  void Suck() {
    for (Node piece : std::vector(rubbish_)) {
      float distance = Length(piece.Position() - head_.Position());
      if (distance >= suckedWithin && distance <= tremblesWithin) piece.Add<ShakeScript>()->StartShake();
      else piece.Add<ShakeScript>()->StopShake();
      if (distance < suckedWithin) Run(Swallow(piece));
    }
  }

  void SwitchOff() {
    SoundMgr::StopSoundPlayer();
    for (Node piece : rubbish_) piece.Add<ShakeScript>()->StopShake();
  }

  Sequence Swallow(Node piece) {
    std::erase(rubbish_, piece);
    piece.SetParent(head_);
    piece.ScaleTo(0.5, 0.3s);
    co_await piece.LocalMoveTo({0, 0}, 0.3s);
    piece.Hide();

    Node lump = object.CreateCopy(lump_);
    lump.Show();
    for (size_t point = 1; hose_ && point < hose_->CurvePointList.size(); point += 4) {
      lump.SetPosition(hose_->CurvePointList[point]);
      co_await NextFrame;
    }
    co_await 0.5s;
    lump.Destroy();
    if (rubbish_.empty()) isVacuumed_ = true;
  }

  Sequence Wipe(Ref<RubbedLayer> layer, Seconds after) {
    co_await layer->RubbedOff(0.02, {.with = rag_, .after = after, .everyFrame = true, .sound = "roll_paper"});
    After(0.3s, [layer] { layer.Hide(); });  // its last specks have faded
  }

  // Not only a tap: a player may well try to pull the corner back.
  void HandleFingerDown(const Finger& finger) override {
    if (!finger.isAlone || finger.isOverUI) return;
    std::vector<Ref<Collider>> hits = Pick(finger.position);
    if (!hits.empty() && hits[0] == corner_) pressedCorner_.Tell(finger.position);
  }

  // The hose hangs on the head, and a crease goes half as far as the tip that is folded over it.
  void AfterMoves(Seconds) override {
    if (hose_ && neck_) hose_.Child(0).SetPosition(neck_.Position());
    crease_.SetPosition(creaseDown_ + (flap_.Position() - flapDown_) / 2);
  }
};
COMPONENT(XiChenQiController);

}  // namespace
