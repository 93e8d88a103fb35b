// A knife swings above a melon, and drops when the player touches the screen. The player gets new melons until one is
// cut into equal halves.
#include "levels/cooking/cut_knife.h"

namespace {

constexpr float radius = 3.62f;

struct CutWatermelonController : BaseController {
  Ref<CutKnife> knife_ = Child("Knife");
  Node root_ = Child("CutRoot"), melon_ = Child("Melon"), left_ = Child("LeftHalf"), right_ = Child("RightHalf");
  Ref<Text> leftShare_ = Child("LeftShare"), rightShare_ = Child("RightShare");
  PendingAnswer<float> cutAt_;

  Sequence Play() override {
    knife_->Init(E_CutType::Watermelon, melon_);
    knife_->AddCutListener({this, [this](float x) { cutAt_.Give(x); }});
    float x = co_await cutAt_.Ask();
    while (!IsEven(x)) {
      co_await CutTexture(x);
      co_await Reset();
      x = co_await cutAt_.Ask();
    }
    co_await FinishAfter(CutTexture(x));
  }

  static float PercentLeftOf(float x) { return (x + radius) / (2 * radius) * 100; }
  static bool IsEven(float x) { return std::abs(PercentLeftOf(x) - 50) <= 1; }

  Sequence CutTexture(float x) {
    PlaySound("cut_1");
    melon_.Hide();
    Open(left_, -1, x);
    co_await Open(right_, 1, x);

    if (IsEven(x)) PlaySound("put_right");
    else PlaySound("ting");
    int fraction = IsEven(x) ? 50 : int(PercentLeftOf(x));
    co_await 0.2s;
    CountUp(leftShare_, fraction);
    co_await CountUp(rightShare_, 100 - fraction);
    co_await RealTime(0.2s);
  }

  // Shows one part of the melon, with a cut face as tall as the melon is at the cut, and moves it aside.
  Tween Open(Node half, float side, float cutX) {
    Node face = half.Child("Face");
    float width = std::min(face.SpriteSize().x, (radius - side * cutX) * 0.6f);
    float middle = cutX + side * width / 2;
    face.SetLocalPosition({.x = middle});
    face.SetScale({width / face.SpriteSize().x, std::sqrt(1 - middle * middle / (radius * radius)), 1});
    float beyond = side * (radius + 0.1f);
    ShowBetween(half, std::min(middle, beyond), std::max(middle, beyond));
    half.Show();
    half.SetLocalPosition({.x = 0});
    return half.LocalMoveTo({.x = side * 0.1f}, 0.1s);
  }

  Tween CountUp(Ref<Text> label, int percent) {
    auto write = [label](int shown) { label->SetText(std::to_string(shown) + "%"); };
    write(1);
    label.Show();
    return Change(this, 1, percent, 0.6s, write);
  }

  Sequence Reset() {
    leftShare_.Hide();
    rightShare_.Hide();
    co_await root_.MoveTo({.x = -Offstage(melon_)}, 0.5s);
    root_.SetPosition({.x = Offstage(melon_)});
    melon_.Show();
    left_.Hide();
    right_.Hide();
    co_await root_.MoveTo({.x = 0}, 0.5s);
    co_await knife_->Reset();
  }
};
COMPONENT(CutWatermelonController);

}  // namespace
