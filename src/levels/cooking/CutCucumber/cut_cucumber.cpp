// A knife travels along a cucumber, and each tap cuts a slice off. The player needs enough of them by its end, and now
// and then one flies to a walrus, for his face.
#include "levels/cooking/cut_knife.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/props/hops.h"

namespace {

constexpr Color enough(0.184, 0.553, 0.286), tooFew(0.957, 0.341, 0.29);

struct CutCucumberController : BaseController {
  Ref<CutKnife> knife_ = Child("Knife");
  Node root_ = Child("CutRoot"), slices_ = Child("LeftRoot"), rest_ = Child("CutObj"), skin_ = rest_.Child("Skin");
  Ref<Text> count_ = Child("TmpCutCount"), sum_ = Child("TmpSumCount");
  Node walrus_ = Child("Walrus"), treats_ = Child("Treats");
  const float walrusSize_ = walrus_.Scale().x;
  int goal_ = FromScene("goalCutCount", 50);
  float rightEnd_ = skin_.SpriteSize().x / 2 + 0.1f, leftEnd_ = 0;  // around what is uncut
  Later<bool> swept_;                                               // with enough slices?
  std::optional<Lasting> guide_;

  Sequence Play() override {
    sum_->SetText("/" + std::to_string(goal_));
    count_->SetNumber(0);
    MakeWhole();
    knife_->Init(E_CutType::Cucumber, rest_.Child("Span"));
    knife_->AddCutListener({this, &CutCucumberController::CutTexture});
    knife_->AddMoveListener({this, [this] { swept_.Give(slices_.ChildCount() >= goal_); }});
    guide_ = ShowTapGuide(object, rest_.Position());
    while (!co_await swept_.Ask()) co_await Reset();
    PartFromRest();
    co_await FinishAfter(HopInTurn(slices_.Children(), {.height = 0.8, .up = 0.15s, .apart = 0.03s}));
  }

  void MakeWhole() {
    for (Node slice : slices_.Children()) slice.Destroy();
    slices_.SetLocalPosition({.x = 0});
    rest_.Child("Face").Hide();
    ShowBetween(rest_, leftEnd_ = -rightEnd_, rightEnd_);
  }

  void CutTexture(float x) {
    guide_.reset();
    PlaySound("cut_1", 1, true);
    slices_.SetLocalPosition({.x = slices_.LocalPosition().x - 0.03f});
    Node slice = slices_.CreateCopy(rest_);
    slice.SetName("Left" + std::to_string(slices_.ChildCount()));
    slice.SetPosition(rest_.Position() - Vec(0.02, 0));
    slice.Child("Skin").ShowWhole();
    slice.Child("Skin").ShowInside(slice.Child("Span"));
    ShowBetween(slice, leftEnd_, x);
    slice.Child("Face").RotateTo({.z = 14}, 0.25s, Ease::OutBack);  // it leans on those before it
    NodToTheBeat();
    count_->SetNumber(slices_.ChildCount());
    if (slices_.ChildCount() == goal_) ShowThatItIsEnough();
    const int each = goal_ / treats_.ChildCount();
    if (slices_.ChildCount() % each == 0 && slices_.ChildCount() <= goal_)
      Run(Treat(treats_.Child(slices_.ChildCount() / each - 1), x));

    ShowBetween(rest_, leftEnd_ = x, rightEnd_);
    Node face = rest_.Child("Face");
    face.Show();
    face.SetLocalPosition({.x = x});
  }

  void NodToTheBeat() {
    for (Node nodding : {walrus_, treats_}) {
      nodding.SetScale(walrusSize_);
      nodding.ScaleTo({.y = walrusSize_ * 0.94f}, 0.07s, Ease::OutQuad).ThereAndBack();
    }
  }

  Sequence Treat(Node treat, float x) {
    if (!treat.IsShown()) {
      const Vec home = treat.Position();
      const float size = treat.Scale().x;
      treat.Show();
      treat.SetPosition({x, rest_.Position().y});
      treat.ScaleTo(size, 0.5s).From(size * 2);
      treat.RotateTo({.z = 360}, 0.5s);
      treat.MoveTo({.x = home.x}, 0.5s, Ease::Linear);
      co_await treat.MoveTo({.y = home.y}, 0.5s, Ease::OutBack);
    }
    PlaySound("pop_1");
    for (Node glad : {walrus_, treats_})
      glad.LocalMoveTo({.y = glad.LocalPosition().y + 0.5f}, 0.15s, Ease::OutQuad).ThereAndBack();
  }

  void ShowThatItIsEnough() {
    PlaySound("put_right");
    knife_->Hurry();
    count_.ScaleTo(1.4, 0.2s).ThereAndBack();
  }

  // That leaves with its own shadow, and nothing hides the back of the last slice any more.
  void PartFromRest() {
    Node last = slices_.Children().back(), back = last.Child("Back");
    back.Show();
    back.SetLocalPosition({.x = leftEnd_});
    last.Child("Face").RotateTo(Vec(), 0.25s);
    Stretch(root_.Child("Shadow"), slices_.LocalPosition().x - rightEnd_, leftEnd_);
    Stretch(root_.Child("RestShadow"), leftEnd_, rightEnd_);
  }

  void Stretch(Node shadow, float fromX, float toX) {
    shadow.Show();
    shadow.SetLocalPosition({.x = (fromX + toX) / 2});
    shadow.SetScale({.x = (toX - fromX) / (2 * rightEnd_)});
  }

  Sequence Reset() {
    co_await ShowWhatIsMissing();
    count_->SetNumber(0);
    co_await root_.MoveTo({.x = -Offstage(skin_)}, 0.5s);
    MakeWhole();
    root_.SetPosition({.x = Offstage(skin_)});
    root_.MoveTo({.x = 0}, 0.5s);
    co_await knife_->Reset();
  }

  Sequence ShowWhatIsMissing() {
    PlaySound("ting");
    count_->SetColor(tooFew);
    co_await ShakeAngles(count_, 12, 0.6s);
    co_await 0.6s;
    count_->SetColor(enough);
  }
};
COMPONENT(CutCucumberController);

}  // namespace
