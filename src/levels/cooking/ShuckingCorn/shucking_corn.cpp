// The player taps the two leaves off a cob of corn, and rubs its kernels off.
#include "engine/body.h"
#include "engine/random.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/touch/poking.h"

namespace {

constexpr SoundName pops[] = {"pop_1", "pop_2", "pop_3"};

struct ShuckingCornController : BaseController {
  Node leftLeaf_ = Child("LeftLeaf"), rightLeaf_ = Child("RightLeaf"), kernels_ = Child("Kernels");
  int popped_ = 0;
  Later<bool> bare_;

  Sequence Play() override {
    co_await TapOn(leftLeaf_);
    Run(Fall(leftLeaf_, 23, {-3.61, -4.86}, {-4.55, -11.21}));
    co_await TapOn(rightLeaf_);
    co_await Fall(rightLeaf_, -23, {0.4, -4.86}, {2.8, -11.21});
    co_await Shuck();
    co_await FinishAfter(2s);
  }

  Sequence TapOn(Node leaf) {
    Ref<PolygonCollider> outline = leaf.Add<PolygonCollider>();
    Lasting guide = ShowTapGuide(object, leaf.Bounds().Centre());
    co_await Tapped(leaf);
    outline->SetEnabled(false);
  }

  Sequence Fall(Node leaf, float angle, Vec through, Vec to) {
    PlaySound(pops[Random::Whole(0, 3)]);
    leaf.RotateTo({.z = angle}, 0.5s);
    co_await 0.2s;
    leaf.FadeTo(0, 0.6s, Ease::InQuart);  // its tip doesn't leave the screen
    co_await leaf.LocalMoveTo(to, 0.6s).CurvedThrough({through});
    leaf.Hide();
  }

  Sequence Shuck() {
    for (Node kernel : kernels_.Children()) kernel.Add<BoxCollider>()->SetSize(kernel.SpriteSize() * 1.1f);
    Ref<PokeBubbleWrapDragScript> finger = object.Add<PokeBubbleWrapDragScript>();
    finger->bubbleCallback = {this, &ShuckingCornController::Pop};
    finger->Init();
    ShowSwipeGuideView();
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
    body->AddForce({Random::Real(-100, 150), Random::Real(100, 150)});
    if (kernels_.ChildCount() == 0) bare_.Give(true);
    co_await 3s;
    kernel.Hide();
  }
};
COMPONENT(ShuckingCornController);

}  // namespace
