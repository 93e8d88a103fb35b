// A vase has broken, and its shards fall onto a table in the foreground, where they are shown smaller. The player
// rebuilds the vase from the bottom: each shard has to rest on others. Some vases fall in two waves; others get their
// flowers back at the end.
#include "engine/body.h"
#include "engine/random.h"
#include "levels/toolkit/guide/mistake_hint.h"
#include "levels/toolkit/touch/reach.h"
#include "puzzles/small/falling/vase_drag.h"
#include "puzzles/small/vase_buttons.h"

namespace {

constexpr float layoutStep = 3.5, shardReach = 0.5, droppedReach = 1.8;
constexpr float grip = 0.9, spinDrag = 10, fallSpeed = 12;  // chosen so that shards soon come to rest
constexpr float lean = 12;  // largest random angle of shards that don't tumble, in degrees
constexpr float flowerReach = 0.8, droppedFlowerReach = 4.5, aboveVase = 6, flowerRise = 5;
constexpr Seconds fallTime = 0.5s, moveTime = 0.5s, growTime = 0.15s;

constexpr std::string_view mended = "Water";  // object layer of the vase's foot and of all shards in their places

struct Piece {
  Node node;
  Vec origin;  // position in the drawing
  bool isOk = false;

  bool IsWithin(float reach) const { return Length(node.Position() - origin) < reach; }
};

std::vector<Piece> PiecesOf(Node group) {
  std::vector<Piece> pieces;
  for (Node node : group.Children()) pieces.push_back({node, node.Position()});
  return pieces;
}

Piece& Among(std::vector<Piece>& pieces, Node node) { return *std::ranges::find(pieces, node, &Piece::node); }

struct VaseRepair : BaseController {
  Node table_ = Child("TableTop"), bottomVaseObj_ = Child("Bottom01");
  Node sliceTrans_ = Child("Shards");
  std::vector<std::string> vaseDic_ =
      FromScene("vaseDic");  // "07 on 05 06": shard 07 rests on 05 and 06; these are the ends of the shards' names
  std::vector<Piece> shards_;
  Ref<VaseFlowerDragScript> drag_;
  int settled_ = 0;
  PendingAnswer<bool> whole_;
  float lyingSize_ = 0.62;  // scale of the shards on the table; small, so that the heap doesn't cover the vase
  bool tumble_ = true;      // false: shards don't rotate as they fall, for vases whose shards look alike

  Sequence Repair() {
    ShowVaseButtons();
    table_.SetPosition({.y = MainCamera()->ToWorld({0, Global::BannerHeight()}).y});  // nothing lies behind the banner
    bottomVaseObj_.Add<PolygonCollider>();
    bottomVaseObj_.Add<Body>()->SetType(BodyType::Static);
    bottomVaseObj_.SetObjectLayer(mended);
    IgnoreCollisions("Default", mended);  // loose shards fall in front of the vase
    LayOut();
    PlaySound("flower_fall");

    co_await fallTime;
    AddGesture<VaseFlowerDragScript>({this, &VaseRepair::CheckCurrentVasePos});
    drag_->SetTouchDownAndTouchUpCallback({this, [](Node shard) { shard.ScaleTo(1, growTime); }},
                                          {this, &VaseRepair::Drop});
    co_await whole_.Ask();

    bottomVaseObj_.Get<Collider>()->SetEnabled(false);
    for (const Piece& shard : shards_) shard.node.Get<Collider>()->SetEnabled(false);
    drag_->Unload();
    drag_.Remove();
  }

  void LayOut() {
    shards_ = PiecesOf(sliceTrans_);
    for (int i = 0; Node shard : sliceTrans_.Children()) {
      const int column = i % 3, row = i / 3;
      shard.SetPosition(Vec((column - 1) * layoutStep, row * layoutStep - 2));
      shard.SetScale(lyingSize_);
      if (!tumble_) shard.SetAngles({.z = Random::Float(-lean, lean)});
      shard.Add<PolygonCollider>()->SetFriction(grip);
      KeepOnScreen(shard);
      shard.Add<Body>()->SetDrag(0, spinDrag);
      shard.Get<Body>()->Freeze({.turn = !tumble_});
      shard.Add<VaseCollisionScript>();
      shard.Show(FallsAtFirst(i++));
    }
  }
  virtual bool FallsAtFirst(int) const { return true; }

  // Moves a shard away from the side walls, which might push it out on the wrong side.
  void KeepOnScreen(Node shard) const {
    constexpr float margin = 0.2f;
    const Rect box = shard.Get<Collider>()->Bounds(), view = MainCamera()->View();
    const float way = OffsetInto(box.x, box.width, view.x + margin, view.width - 2 * margin);
    shard.SetPosition({.x = shard.Position().x + way});
  }

  template <class Drag> void AddGesture(Callback<Node> check) {
    drag_ = object.Add<Drag>().operator->();
    drag_->SetTouchMoveCallback(std::move(check));
    const Rect view = MainCamera()->View();
    drag_->Init(view.x + 1, view.x + view.width - 1);
  }

  void CheckCurrentVasePos(Node held) {
    if (Among(shards_, held).IsWithin(shardReach) && IsSupported(held)) PutInPlace(held);
  }

  void Drop(Node shard) {
    auto isNear = [&] { return Among(shards_, shard).IsWithin(droppedReach); };
    if (drag_->FindWhereLetGo(shard, isNear)) {
      if (IsSupported(shard)) return PutInPlace(shard);
      for (const Piece& other : shards_)
        if (NeedsFirst(shard, other)) ShakeSoftly(other.node);  // shake the shards that must be placed first
    }
    shard.ScaleTo(lyingSize_, growTime);
    shard.Get<Body>()->Freeze({.turn = !tumble_});
    shard.Get<Body>()->SetVelocity({.y = -fallSpeed});
    shard.Get<VaseCollisionScript>()->StartCollisionAction();
  }

  void PutInPlace(Node held) {
    Piece& shard = Among(shards_, held);
    Accept(shard);
    PlaySound("box_right");
    held.SetObjectLayer(mended);
    Run(Settle(shard));
  }

  static std::string NumberOf(Node shard) { return shard.Name().substr(shard.Name().size() - 2); }

  bool IsSupported(Node shard) const {
    return std::ranges::none_of(shards_, [=, this](const Piece& other) { return NeedsFirst(shard, other); });
  }

  bool NeedsFirst(Node shard, const Piece& other) const {
    return !other.isOk && std::ranges::any_of(vaseDic_, [&](const std::string& row) {
      return row.starts_with(NumberOf(shard)) && row.find(NumberOf(other.node), 2) != row.npos;
    });
  }

  void Accept(Piece& piece) const {
    if (drag_->Held() == piece.node) drag_->ReleaseCurrentObj();
    piece.isOk = true;
    piece.node.Get<Collider>()->SetEnabled(false);
    piece.node.Get<Body>()->SetType(BodyType::Static);
  }

  Sequence Settle(Piece shard) {
    co_await shard.node.MoveTo(shard.origin, moveTime);
    shard.node.SetOrder(0);
    shard.node.Get<Collider>()->SetEnabled(true);
    settled_++;
    CheckAllVaseIsFinished();
  }

  // Called when a shard has arrived in its place.
  virtual void CheckAllVaseIsFinished() {
    if (settled_ == std::ssize(shards_)) whole_.Give(true);
  }

  Sequence DelayFinish(Seconds pause) {
    UserData::SetVaseUnlock(GameController::CurrentLevelId());
    co_await FinishAfter(pause);
  }
};

struct VaseDropController : VaseRepair {
  int firstDropCount_ = FromScene("FirstDropCount", 4);

  VaseDropController() { lyingSize_ = 0.75, tumble_ = false; }  // larger, as few shards lie on the table at a time

  Sequence Play() override {
    co_await Repair();
    co_await DelayFinish(0.3s);
  }

  bool FallsAtFirst(int index) const override { return index < firstDropCount_; }

  void CheckAllVaseIsFinished() override {
    if (settled_ != firstDropCount_) return VaseRepair::CheckAllVaseIsFinished();
    PlaySound("flower_fall");
    for (const Piece& shard : shards_) shard.node.Show();
  }
};
COMPONENT(VaseDropController);

struct VaseArrangeFlowerController : VaseRepair {
  Node bouquet_ = Child("Bouquet");
  std::vector<Piece> flowers_;
  PendingAnswer<bool> arranged_;

  Sequence Play() override {
    flowers_ = PiecesOf(bouquet_);
    for (const Piece& flower : flowers_) flower.node.Hide();
    co_await Repair();

    StartArrangeFlower();
    co_await fallTime;
    AddGesture<VaseArrangeFlowerDragScript>({this, &VaseArrangeFlowerController::CheckFlowerPos});
    drag_->SetTouchDownAndTouchUpCallback({}, {this, &VaseArrangeFlowerController::DropFlower});
    co_await arranged_.Ask();

    drag_->Unload();
    co_await DelayFinish(1.2s);
  }

  void StartArrangeFlower() {
    IgnoreCollisions("Mirror", "Mirror");  // flowers don't collide with each other, as their stems cross
    for (Node flower : bouquet_.Children()) {
      flower.Show();
      flower.SetObjectLayer("Mirror");
      flower.SetOrder(1);
      flower.Add<PolygonCollider>();
      flower.Add<Body>();
    }
    bouquet_.Child(0).Add<Collision2DProxy>()->onCollision = {this, &VaseArrangeFlowerController::Rustle};
  }

  void Rustle() {
    bouquet_.Child(0).Get<Collision2DProxy>().Remove();  // the bouquet rustles only once
    PlaySound("grass_fall");
  }

  void CheckFlowerPos(Node held) {
    Piece& flower = Among(flowers_, held);
    if (flower.IsWithin(flowerReach) || held.Position().y > aboveVase) Arrange(flower);
  }

  void DropFlower(Node held) {
    Piece& flower = Among(flowers_, held);
    if (drag_->FindWhereLetGo(held, [&] { return flower.IsWithin(droppedFlowerReach); })) Arrange(flower);
    else PlaySound("grass_click");
  }

  void Arrange(Piece& flower) {
    Accept(flower);
    PlaySound("roll_paper");
    Run(PutIntoVase(flower));
    if (std::ranges::all_of(flowers_, &Piece::isOk)) arranged_.Give(true);
  }

  Sequence PutIntoVase(Piece flower) {
    co_await flower.node.MoveTo(flower.origin + Vec(0, flowerRise), moveTime);
    flower.node.SetOrder(0);
    co_await flower.node.MoveTo(flower.origin, moveTime);
  }
};
COMPONENT(VaseArrangeFlowerController);

}  // namespace
