// The player taps or pulls the two leaves off a cob of corn, and rubs its kernels off.
#include "engine/body.h"
#include "engine/random.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/touch/poking.h"

namespace {

constexpr float bowlDepth = 1.07;
constexpr SoundName pops[] = {"pop_1", "pop_2", "pop_3"};

struct ShuckingCornController : BaseController {
  Node leftLeaf_ = Child("LeftLeaf"), rightLeaf_ = Child("RightLeaf"), kernels_ = Child("Kernels");
  Node heap_ = Child("Heap");  // the kernels in the bowl
  const float full_ = heap_.LocalPosition().y;
  Node leaf_;  // the leaf to pull off now
  bool isOnLeaf_ = false;
  int popped_ = 0;
  PendingAnswer<bool> opened_, bare_;

  Sequence Play() override {
    heap_.SetLocalPosition({.y = full_ - bowlDepth});
    EnableTouchInput();
    co_await Open(leftLeaf_);
    Run(Fall(leftLeaf_, 23, {-3.61, -4.86}, {-4.55, -11.21}));
    co_await Open(rightLeaf_);
    DismissTouchInput();
    co_await Fall(rightLeaf_, -23, {0.4, -4.86}, {2.8, -11.21});
    co_await Shuck();
    co_await FinishAfter(2s);
  }

  Sequence Open(Node leaf) {
    Ref<PolygonCollider> outline = (leaf_ = leaf).Add<PolygonCollider>();
    Lasting guide = ShowTapGuide(object, leaf.Bounds().Centre());
    co_await opened_.Ask();
    outline->SetEnabled(false);
  }

  void HandleFingerDown(const Finger& finger) override {
    isOnLeaf_ = std::ranges::count(CollidersAt(finger.position), leaf_) > 0;
  }
  void HandleFingerUpdate(const Finger& finger) override {
    if (finger.isSwiping) HandleFingerUp(finger);
  }
  void HandleFingerUp(const Finger& finger) override {
    if (isOnLeaf_ && (finger.isTap || finger.isSwiping)) isOnLeaf_ = false, opened_.Give(true);
  }

  Sequence Fall(Node leaf, float angle, Vec through, Vec to) {
    PlaySound(pops[Random::Int(0, 3)]);
    leaf.RotateTo({.z = angle}, 0.5s);
    co_await 0.2s;
    leaf.FadeTo(0, 0.6s, Ease::InQuart);  // its tip would stay in view at the end of the fall
    co_await leaf.LocalMoveTo(to, 0.6s).CurvedThrough({through});
    leaf.Hide();
  }

  Sequence Shuck() {
    for (Node kernel : kernels_.Children()) kernel.Add<BoxCollider>()->SetSize(kernel.SpriteSize() * 1.1f);
    Ref<PokeBubbleWrapDragScript> finger = object.Add<PokeBubbleWrapDragScript>();
    finger->bubbleCallback = {this, &ShuckingCornController::Pop};
    finger->Init();
    ShowSwipeGuideView();
    Lasting reminder = Remind([this] {
      const std::vector<Node> left = kernels_.Children();
      return left.empty() ? NextMove() : NextMove{left[0], {0, -1}};
    });
    co_await bare_.Ask();
  }

  Sequence Pop(Node kernel) {
    HideSwipeFingerGuideView();
    kernel.Get<BoxCollider>()->SetEnabled(false);
    PlaySound(pops[popped_++ % 3]);
    kernel.SetParent(object);
    kernel.SetLayer(Layer::Mid);
    Ref<Body> body = kernel.Add<Body>();
    body->SetMass(1);
    body->AddForce({Random::Float(-100, 150), Random::Float(100, 150)});
    if (kernels_.ChildCount() == 0) bare_.Give(true);
    co_await 0.8s;
    FillBowl();
    co_await 2.2s;
    kernel.Hide();
  }

  void FillBowl() {
    const float left = float(kernels_.ChildCount()) / float(popped_ + kernels_.ChildCount());
    heap_.StopTweens();
    heap_.LocalMoveTo({.y = full_ - bowlDepth * left}, 0.4s);
  }
};
COMPONENT(ShuckingCornController);

}  // namespace
