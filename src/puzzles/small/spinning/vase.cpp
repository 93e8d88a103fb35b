// Shards have broken out of a vase, all around it. The player turns the vase, and puts each shard back into its hole.
#include "levels/toolkit/carry/picker.h"
#include "puzzles/small/spinning/endless_strip.h"
#include "puzzles/small/vase_buttons.h"

namespace {

constexpr float firstRow = -6.1, rowHeight = 2.45, shardWidth = 2.35;  // layout of the shards on the table
constexpr float tableEdge = -4.7;     // a shard that is dropped above this y goes back to the table
constexpr float turntableHeight = 1;  // height of the visible part of the turntable, below the pot
constexpr float besidePot = 1.2;      // how far a shard may reach beyond the pot's edge and still be placed
constexpr Seconds liftTime = 0.1s, returnTime = 0.3s;

struct Vase : BaseController {
  Node pot_ = Child("Pot"), glint_ = Child("Glint");
  EndlessStrip strip_{pot_, "Vase_"};
  Ref<Picker> picker_ = object.Add<Picker>();  // for the shards
  std::vector<std::pair<Node, Vec>> rows_;     // the shards and their start positions
  bool isOnVase_ = false;                      // the followed finger went down on the vase or its turntable
  int maxSortingOrder_ = 2, nowOrganizeCount_ = 0, totalCount_ = 0;
  PendingAnswer<bool> mended_;

  Sequence Play() override {
    ShowVaseButtons();
    LayOut(Child("Shards").Children());
    picker_->refuses = {pot_.Name()};
    picker_->lift = Picker::Lift::Raised;
    picker_->liftTime = 0.15s;
    picker_->avoidsButtons = true;
    picker_->stopsMoves = true;
    picker_->onTake = {this, &Vase::Take};
    picker_->onDrop = {this, &Vase::Drop};
    OpenTouchInput();
    co_await mended_.Ask();
    UserData::SetVaseUnlock(GameController::CurrentLevelId());
    co_await FinishAfter(0s);
  }

  // Makes a gap in the paint where the drawing shows each shard, and moves the shards into two rows on the table.
  void LayOut(const std::vector<Node>& shards) {
    totalCount_ = int(shards.size());
    for (int i = 0; Node shard : shards) {
      Vec home = strip_.Copies()[1].ToLocal(shard.Position());
      for (Node copy : strip_.Copies()) MakePlace(shard, copy).SetLocalPosition(home);
      int row = i % 2, column = i / 2, columns = (totalCount_ + 1 - row) / 2;
      shard.SetPosition(Vec((column - (columns - 1) / 2.f) * shardWidth, firstRow - row * rowHeight));
      rows_.emplace_back(shard, shard.Position());
      GiveShadow(shard);
      shard.Add<PolygonCollider>();
      BringToFront(shard);
      i++;
    }
  }

  Node MakePlace(Node shard, Node copy) const {
    Node place = copy.Create(PlaceName(shard)), gap = place.CreateCopy(shard);
    gap.SetName("Gap");
    gap.SetLocalPosition(Vec());
    gap.Hide();
    glint_.MaskOutside(gap);  // no glint where the glaze is missing
    return place;
  }

  static std::string PlaceName(Node shard) { return shard.Name() + "_Pos"; }

  static void GiveShadow(Node shard) {
    Node shadow = shard.Parent().CreateCopy(shard);
    shadow.SetParent(shard);
    shadow.SetName("Shadow");
    shadow.SetOrder(-1);
    shadow.SetLocalPosition(Vec(0.07, -0.13));
    shadow.SetColor(Color(0.25, 0.12, 0.15, 0.3));
  }

  void BringToFront(Node shard) {
    shard.SetLayer(Layer::Top);
    shard.SetOrder(maxSortingOrder_ += 2);  // +2, because the shadow is drawn one order behind the shard
  }

  void OpenTouchInput() { picker_->EnableTouchInput(), EnableTouchInput(); }
  void CloseTouchInput() { picker_->DismissTouchInput(), DismissTouchInput(); }

  // Follows any finger, also one that drags a shard: meanwhile another one can't turn the vase.
  void HandleFingerDown(const Finger& finger) override {
    isOnVase_ = finger.on ? finger.on == pot_ : Turntable().Contains(finger.WorldPoint());
  }

  Rect Turntable() const {
    const Rect pot = pot_.Bounds();
    return {pot.x, pot.y - turntableHeight, pot.width, turntableHeight};
  }

  void HandleFingerUpdate(const Finger& finger) override {
    if (!isOnVase_ || finger.delta.x == 0) return;
    PlaySound("roll_paper");
    strip_.Move(finger.delta.x * MainCamera()->View().width / Screen().width);
  }

  void Take(Node shard) {
    BringToFront(shard);
    shard.ScaleTo(1.1, liftTime);
  }

  void Drop(Node shard) {
    shard.StopTweens();
    shard.ScaleTo(1, liftTime);
    if (Node place = picker_->FindWhereLetGo(shard, [&] { return CheckMatch(shard); })) Run(Settle(shard, place));
    else PutAside(shard);
  }

  void PutAside(Node shard) const {
    PlaySound("roll_paper");
    if (shard.Position().y <= tableEdge) return;
    shard.MoveTo(std::ranges::find(rows_, shard, &std::pair<Node, Vec>::first)->second, returnTime);
  }

  // Returns the hole of this shard if the shard is over it, and the hole is at the front of the vase.
  Node CheckMatch(Node shard) const {
    const float half = shard.Bounds().width / 2;
    const Rect pot = strip_.Outline().Bounds();
    for (Node copy : strip_.Copies()) {
      Node place = copy.Child(PlaceName(shard));
      Vec at = place.Position();
      bool isInFront = std::abs(at.x - pot.Centre().x) + half <= pot.width / 2 + besidePot;
      if (isInFront && Length(at - shard.Position()) < half) return place;
    }
    return {};
  }

  Sequence Settle(Node shard, Node place) {
    CloseTouchInput();
    PlaySound("put_right");
    shard.Get<PolygonCollider>().Remove();
    shard.Child("Shadow").Hide();
    co_await shard.MoveTo(place.Position(), 0.2s);
    for (Node copy : strip_.Copies()) Glue(shard, copy.Child(PlaceName(shard)));
    shard.Destroy();
    if (++nowOrganizeCount_ == totalCount_) mended_.Give(true);
    else OpenTouchInput();
  }

  void Glue(Node shard, Node place) const {
    place.Child("Gap").Destroy();
    Node glued = place.CreateCopy(shard);
    glued.SetName("Glued");
    glued.SetLocalPosition(Vec());
    glued.SetLayer(Layer::Default);
    glued.SetOrder(0);
    glued.MaskInside(strip_.Outline());
  }
};
COMPONENT(Vase);

}  // namespace
