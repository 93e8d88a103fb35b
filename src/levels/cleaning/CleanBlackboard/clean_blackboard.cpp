// School is out. The player wipes the blackboard and tidies the teacher's desk, in any order.
#include "engine/messages.h"
#include "levels/cleaning/blackboard_picker.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/rub/rubbed_layer.h"

namespace {

constexpr int penInHand = 15, penInHolder = 1;                               // draw orders
constexpr Vec globeOnTablet{-3.674, -7.653}, holderOnTablet{-0.511, -8.14};  // shadow positions on the wider desk
constexpr float spreadOnTablet = 1.35, booksAsideOnTablet = 1.2;

bool IsGlobe(Node thing) { return thing.NameContains("地球仪"); }
bool IsHolder(Node thing) { return thing.NameContains("笔筒"); }
bool IsPen(Node thing) { return thing.NameContains("笔") && !IsHolder(thing); }
bool IsBook(Node thing) { return thing.NameContains("书"); }

struct CleanBlackboardController : BaseController {
  Ref<ClearBlackBoardDragScript> picker_ = object.Add<ClearBlackBoardDragScript>();
  Ref<RubbedLayer> chalk_ = Child("Chalk");
  Node eraser_ = Child("eraser"), felt_ = Child("Felt");
  const Vec ledge_ = eraser_.Position();
  Node desk_ = Child("Desk"), things_ = Child("Things"), places_ = Child("Places");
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
    co_await Until([this] { return placed_ == things_.ChildCount(); });
    picker_->Unload();
    eraser_.RotateTo({.z = 0}, 0.3s);
    co_await FinishAfter(eraser_.MoveTo(ledge_, 0.3s));
  }

  // The next move at the blackboard or at the desk, depending on where the player is working
  NextMove NextChore() const {
    if (!isBoardWiped_ && (!isTidying_ || placed_ == things_.ChildCount())) return {.thing = eraser_, .over = chalk_};
    for (Node thing : things_.Children())
      if (thing.Get<BoxCollider>()->IsEnabled() && (!IsPen(thing) || isHolderPlaced_))
        return {.thing = thing, .offset = HomeOf(thing).Position() - thing.Position(), .done = float(placed_)};
    return {};
  }

  void LayOutTheDesk() {
    for (Node thing : things_.Children()) messyPoses_.push_back({thing.Angles().z, thing.Order()});
    if (Global::IS_IPAD) UseTheWiderDesk();
    banner_ = Global::FollowBanner({this, &CleanBlackboardController::AdjustForBanner});
  }

  void UseTheWiderDesk() {
    globeShadow_.Parent().SetPosition(globeOnTablet);
    holderShadow_.Parent().SetPosition(holderOnTablet);
    for (Node group : {desk_, places_, things_})
      for (Node thing : group.Children()) {
        float x = thing.Position().x;
        if (IsBook(thing)) thing.SetPosition({.x = x + booksAsideOnTablet});
        else if (group == things_) thing.SetPosition({.x = x * spreadOnTablet});
      }
  }

  void AdjustForBanner(bool isShown) {
    float raised = Global::IS_IPHONEX && !Global::IS_IPAD ? 1.5 : 1;
    desk_.SetLocalPosition({.y = isShown ? raised : 0});
  }

  void Lift(Node thing) {
    isTidying_ = thing != eraser_;
    if (thing == eraser_) {
      if (!eraserIsRotate_) eraser_.RotateTo({.z = -60}, 0.3s);
      felt_.Show();
    } else if (IsPen(thing)) {
      Turn(thing, {0, penInHand});
    } else if (!IsBook(thing)) {
      StandUp(thing, true);
    }
  }

  void PutDown(Node thing) {
    if (thing == eraser_) {
      picker_->HideBrushLater(eraser_, felt_);
      if (!isBoardWiped_) SoundMgr::StopSoundPlayer();
    } else if (Node place = picker_->FindWhereLetGo(thing, [&] { return PlaceFor(thing, 0.4); })) {
      Run(Settle(thing, place));
    } else if (!IsBook(thing)) {
      if (IsPen(thing)) Turn(thing, messyPoses_[thing.Index()]);
      else StandUp(thing, false);
      PlaySound("book_click_1", 1, true);
    }
  }

  static void Turn(Node pen, Pose pose) {
    pen.StopTweens();
    pen.RotateTo({.z = pose.angle}, 0.25s);
    pen.SetOrder(pose.order);
  }

  void StandUp(Node thing, bool isUpright) {
    thing.Child("Lying").Show(!isUpright);
    thing.Child("Upright").Show(isUpright);
    (IsGlobe(thing) ? globeShadow_ : holderShadow_).Show(isUpright);
  }

  void LookForPlace() {
    if (Node thing = picker_->Held())
      if (Node place = PlaceFor(thing)) Run(Settle(thing, place));
  }

  Node HomeOf(Node thing) const {
    return places_.Child(IsGlobe(thing) ? "地球仪正" : IsHolder(thing) ? "笔筒正前" : thing.Name());
  }

  // `slack` is the distance at which a book snaps to its place: small while the book is dragged, larger when it is
  // dropped.
  Node PlaceFor(Node thing, float slack = 0.1f) const {
    if (thing == eraser_ || (IsPen(thing) && !isHolderPlaced_)) return {};
    Node place = HomeOf(thing);
    float near = IsPen(thing) ? 0.8f : IsBook(thing) ? slack : 0.5f;
    return Length(place.Position() - thing.Position()) < near ? place : Node();
  }

  Sequence Settle(Node thing, Node home) {
    const Vec place = things_.ToLocal(home.Position());
    picker_->ReleaseCurrentObj();
    thing.Get<BoxCollider>()->SetEnabled(false);
    if (IsHolder(thing)) isHolderPlaced_ = true;  // pens are accepted from now on: none can arrive before the holder
    if (IsPen(thing)) {
      co_await thing.LocalMoveTo(place + Vec(0, 1), 0.3s);
      thing.SetOrder(penInHolder);
    }
    co_await thing.LocalMoveTo(place, IsPen(thing) ? 0.3s : 0.5s);
    PlaySound("box_right");
    placed_++;
  }
};
COMPONENT(CleanBlackboardController);

}  // namespace
