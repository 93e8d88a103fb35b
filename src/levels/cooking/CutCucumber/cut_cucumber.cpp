// A knife travels along a cucumber, and each tap cuts off a slice. There must be enough slices when the knife reaches
// the end.
#include "levels/cooking/cut_knife.h"
#include "levels/toolkit/guide/guides.h"

namespace {

constexpr Color enough(0.184, 0.553, 0.286), tooFew(0.957, 0.341, 0.29);

struct CutCucumberController : BaseController {
  Ref<CutKnife> knife_ = Child("Knife");
  Node root_ = Child("CutRoot"), slices_ = Child("LeftRoot"), rest_ = Child("CutObj"), skin_ = rest_.Child("Skin");
  Ref<Text> count_ = Child("TmpCutCount"), sum_ = Child("TmpSumCount");
  int goal_ = FromScene("goalCutCount", 50);
  float rightEnd_ = skin_.SpriteSize().x / 2 + 0.1f, leftEnd_ = 0;  // ends of the uncut part, in local space
  PendingAnswer<bool> swept_;  // the knife has reached the end; true if there are enough slices
  std::optional<Lasting> guide_;
  bool hasFailed_ = false;  // after a failed try, the guide stays until there are enough slices

  Sequence Play() override {
    sum_->SetText("/" + std::to_string(goal_));
    count_->SetNumber(0);
    MakeWhole();
    knife_->Init(E_CutType::Cucumber, rest_.Child("Span"));
    knife_->AddCutListener({this, &CutCucumberController::CutTexture});
    knife_->AddMoveListener({this, [this] { swept_.Give(slices_.ChildCount() >= goal_); }});
    guide_ = ShowTapGuide(object, rest_.Position());
    while (!co_await swept_.Ask()) {
      co_await Reset();
      hasFailed_ = true;
      guide_ = ShowTapGuide(object, rest_.Position());
    }
    co_await FinishAfter(0s);
  }

  void MakeWhole() {
    for (Node slice : slices_.Children()) slice.Destroy();
    slices_.SetLocalPosition({.x = 0});
    rest_.Child("Face").Hide();
    ShowBetween(rest_, leftEnd_ = -rightEnd_, rightEnd_);
  }

  void CutTexture(float x) {
    PlaySound("cut_1", 1, true);
    slices_.SetLocalPosition({.x = slices_.LocalPosition().x - 0.03f});
    Node slice = slices_.CreateCopy(rest_);
    slice.SetName("Left" + std::to_string(slices_.ChildCount()));
    slice.SetPosition(rest_.Position() - Vec(0.02, 0));
    slice.Child("Skin").RemoveMasks();
    slice.Child("Skin").MaskInside(slice.Child("Span"));
    ShowBetween(slice, leftEnd_, x);
    slice.Child("Face").RotateTo({.z = 14}, 0.25s, Ease::OutBack);  // the slice leans on the ones before it
    count_->SetNumber(slices_.ChildCount());
    if (!hasFailed_ || slices_.ChildCount() >= goal_) guide_.reset();

    ShowBetween(rest_, leftEnd_ = x, rightEnd_);
    Node face = rest_.Child("Face");
    face.Show();
    face.SetLocalPosition({.x = x});
  }

  Sequence Reset() {
    PlaySound("ting");
    count_->SetColor(tooFew);
    ShakeAngles(count_, 12, 0.5s);
    co_await root_.MoveTo({.x = -Offstage(skin_)}, 0.5s);
    count_->SetColor(enough);
    count_->SetNumber(0);
    MakeWhole();
    root_.SetPosition({.x = Offstage(skin_)});
    root_.MoveTo({.x = 0}, 0.5s);
    co_await knife_->Reset();
  }
};
COMPONENT(CutCucumberController);

}  // namespace
