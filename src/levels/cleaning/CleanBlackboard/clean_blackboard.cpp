// School is out. The player wipes the blackboard and tidies the teacher's desk, in any order.
#include "engine/messages.h"
#include "levels/cleaning/blackboard_picker.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/rub/rubbed_layer.h"

namespace {

constexpr int penInHand = 15, penInHolder = 1;                               // draw orders
constexpr Vec globeOnTablet{-3.674, -7.653}, holderOnTablet{-0.511, -8.14};  // shadow positions on the wider desk
constexpr float spreadOnTablet = 1.35, booksAsideOnTablet = 1.2;

bool IsGlobe(Node node) { return node.NameContains("地球仪"); }
bool IsHolder(Node node) { return node.NameContains("笔筒"); }
bool IsPen(Node node) { return node.NameContains("笔") && !IsHolder(node); }
bool IsBook(Node node) { return node.NameContains("书"); }

struct CleanBlackboardController : BaseController {
  Ref<ClearBlackBoardDragScript> picker_ = object.Add<ClearBlackBoardDragScript>();
  Ref<RubbedLayer> chalk_ = Child("Chalk");
  Node eraser_ = Child("eraser"), felt_ = Child("Felt");
  const Vec ledge_ = eraser_.Position();
  Node desk_ = Child("Desk"), nodes_ = Child("Things"), places_ = Child("Places");
  Node globeShadow_ = Child("GlobeShadow"), holderShadow_ = Child("HolderShadow");
  // If false, the eraser tilts when the player picks it up. If true, the drawing already shows it tilted.
  bool eraserIsRotate_ = FromScene("eraserIsRotate", false);

  struct Pose {
    float angle;
    int order;
  };
  std::vector<Pose> messyPoses_;
  int placed_ = 0;
  bool isHolderPlaced_ = false, isBoardWiped_ = false, isTidying_ = false;
  Lasting banner_;

  Sequence Play() override {
    LayOutTheDesk();
    co_await 0.3s;
    picker_->SetTouchDownAndTouchUpCallback({this, &CleanBlackboardController::Lift},
                                            {this, &CleanBlackboardController::PutDown});
    picker_->SetTouchMoveCallback({this, &CleanBlackboardController::LookForPlace});
    picker_->Init();
    Lasting reminder = Remind([this] { return NextChore(); });
    co_await chalk_->RubbedOff(0, {.sound = "roll_paper"});
    isBoardWiped_ = true;
    co_await Until([this] { return placed_ == nodes_.ChildCount(); });
    picker_->Unload();
    eraser_.RotateTo({.z = 0}, 0.3s);
    co_await FinishAfter(eraser_.MoveTo(ledge_, 0.3s));
  }

  // The next move at the blackboard or at the desk, depending on where the player is working
  NextMove NextChore() const {
    if (!isBoardWiped_ && (!isTidying_ || placed_ == nodes_.ChildCount())) return {.node = eraser_, .over = chalk_};
    for (Node node : nodes_.Children())
      if (node.Get<BoxCollider>()->IsEnabled() && (!IsPen(node) || isHolderPlaced_))
        return {.node = node, .offset = HomeOf(node).Position() - node.Position(), .done = float(placed_)};
    return {};
  }

  void LayOutTheDesk() {
    for (Node node : nodes_.Children()) messyPoses_.push_back({node.Angles().z, node.Order()});
    if (Global::IS_IPAD) UseTheWiderDesk();
    banner_ = Global::FollowBanner({this, &CleanBlackboardController::AdjustForBanner});
  }

  void UseTheWiderDesk() {
    globeShadow_.Parent().SetPosition(globeOnTablet);
    holderShadow_.Parent().SetPosition(holderOnTablet);
    for (Node group : {desk_, places_, nodes_})
      for (Node node : group.Children()) {
        float x = node.Position().x;
        if (IsBook(node)) node.SetPosition({.x = x + booksAsideOnTablet});
        else if (group == nodes_) node.SetPosition({.x = x * spreadOnTablet});
      }
  }

  void AdjustForBanner(bool isShown) {
    float raised = Global::IS_IPHONEX && !Global::IS_IPAD ? 1.5 : 1;
    desk_.SetLocalPosition({.y = isShown ? raised : 0});
  }

  void Lift(Node node) {
    isTidying_ = node != eraser_;
    if (node == eraser_) {
      if (!eraserIsRotate_) eraser_.RotateTo({.z = -60}, 0.3s);
      felt_.Show();
    } else if (IsPen(node)) {
      Turn(node, {0, penInHand});
    } else if (!IsBook(node)) {
      StandUp(node, true);
    }
  }

  void PutDown(Node node) {
    if (node == eraser_) {
      picker_->HideBrushLater(eraser_, felt_);
      if (!isBoardWiped_) SoundMgr::StopSoundPlayer();
    } else if (Node place = picker_->FindWhereLetGo(node, [&] { return PlaceFor(node, 0.4); })) {
      Run(Settle(node, place));
    } else if (!IsBook(node)) {
      if (IsPen(node)) Turn(node, messyPoses_[node.Index()]);
      else StandUp(node, false);
      PlaySound("book_click_1", 1, true);
    }
  }

  static void Turn(Node pen, Pose pose) {
    pen.StopTweens();
    pen.RotateTo({.z = pose.angle}, 0.25s);
    pen.SetOrder(pose.order);
  }

  void StandUp(Node node, bool isUpright) {
    node.Child("Lying").Show(!isUpright);
    node.Child("Upright").Show(isUpright);
    (IsGlobe(node) ? globeShadow_ : holderShadow_).Show(isUpright);
  }

  void LookForPlace() {
    if (Node node = picker_->Held())
      if (Node place = PlaceFor(node)) Run(Settle(node, place));
  }

  Node HomeOf(Node node) const {
    return places_.Child(IsGlobe(node) ? "地球仪正" : IsHolder(node) ? "笔筒正前" : node.Name());
  }

  // `slack` is the distance at which a book snaps to its place: small while the book is dragged, larger when it is
  // dropped.
  Node PlaceFor(Node node, float slack = 0.1f) const {
    if (node == eraser_ || (IsPen(node) && !isHolderPlaced_)) return {};
    Node place = HomeOf(node);
    float near = IsPen(node) ? 0.8f : IsBook(node) ? slack : 0.5f;
    return Length(place.Position() - node.Position()) < near ? place : Node();
  }

  Sequence Settle(Node node, Node home) {
    const Vec place = nodes_.ToLocal(home.Position());
    picker_->ReleaseCurrentObj();
    node.Get<BoxCollider>()->SetEnabled(false);
    if (IsHolder(node)) isHolderPlaced_ = true;  // pens are accepted from now on: none can arrive before the holder
    if (IsPen(node)) {
      co_await node.LocalMoveTo(place + Vec(0, 1), 0.3s);
      node.SetOrder(penInHolder);
    }
    co_await node.LocalMoveTo(place, IsPen(node) ? 0.3s : 0.5s);
    PlaySound("box_right");
    placed_++;
  }
};
COMPONENT(CleanBlackboardController);

}  // namespace
