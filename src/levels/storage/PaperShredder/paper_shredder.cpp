// Papers with worries hang on a board. The player drags them to the shredder's slot, and a swipe down shreds all papers
// in the slot.
#include "engine/random.h"
#include "levels/toolkit/carry/picker.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/marks.h"

namespace {

constexpr Vec paperTargetPos{0, 5.54}, inSlot{0, 4.7}, cutThrough{0, -5.08}, farBelow{0, -21};
constexpr Seconds shredderTime = 1s, outTime = 0.3s;

struct PinnedPaper : Component {
  Vec place = object.Position(), angles = object.LocalAngles();
  Ref<BoxCollider> collider = object.Add<BoxCollider>();
};

struct PaperShredderController : BaseController {
  Node papers_ = Child("Papers"), mask_ = Child("Mask");
  Ref<Marks> marks_ = Child("Marks");
  Ref<Puppet> shredder_ = Child("Shredder"), hamster_ = Child("Hamster");
  Ref<Picker> picker_ = object.Add<Picker>();

  std::vector<Node> waiting_;  // papers in the slot, in the order in which they came
  int touchOrder_ = 5, slotOrder_ = 991, shredded_ = 0;
  std::optional<float> swipeFrom_;  // screen y where a finger went down on empty space
  Sequence shredding_;
  Lasting slideGuide_;
  bool isShowSlideGuide_ = false;

  Sequence Play() override {
    for (Node paper : papers_.Children()) {
      Vec angles = paper.Add<PinnedPaper>()->angles;
      paper.LocalRotateTo(angles, 0.5s).From({.z = angles.z + Random::Int(-45, 45)});
    }
    picker_->onTake = {this, &PaperShredderController::Take};
    picker_->onMove = {this, [this](Node paper) { CheckPaperPosition(paper, 1); }};
    picker_->onDrop = {this, [this](Node paper) { Run(LetGo(paper.Get<PinnedPaper>())); }};
    picker_->EnableTouchInput();
    EnableTouchInput();

    co_await Until([this] { return shredded_ == papers_.ChildCount(); });
    picker_->Unload();
    co_await FinishAfter(outTime);
  }

  // ---- To the slot

  void Take(Node paper) {
    paper.Get<Collider>()->SetEnabled(false);
    paper.RotateTo({0, 0, 0}, 0.15s);
    paper.SetLayer(Layer::Top);
    paper.SetOrder(touchOrder_++);
  }

  bool CheckPaperPosition(Node paper, float near) {
    if (shredding_.IsRunning() || Length(paper.Position() - paperTargetPos) >= near) return false;
    picker_->LetGo();
    Run(SnapIn(paper));
    return true;
  }

  Sequence LetGo(Ref<PinnedPaper> paper) {
    constexpr float aroundTheMouth = 6;
    if (picker_->FindWhereLetGo(paper, [&] { return CheckPaperPosition(paper, aroundTheMouth); })) co_return;
    if (!picker_->HasHardlyMoved()) marks_->PlayWrongAnimation();
    paper.MoveTo(paper->place, 0.25s);
    co_await paper.LocalRotateTo(paper->angles, 0.25s);
    paper.SetLayer(Layer::Default);
    paper->collider->SetEnabled(true);
  }

  Sequence SnapIn(Node paper) {
    co_await paper.MoveTo(paperTargetPos, 0.25s);
    paper.MaskOutside(mask_);  // the mask hides the paper inside the machine, and cuts it into strips below
    paper.SetLayer(Layer::Default);
    paper.SetOrder(slotOrder_++);
    PlayRightAnimation(true);
    PlaySound("papermachine_right");
    co_await paper.MoveTo(inSlot, 0.25s);
    waiting_.push_back(paper);
    if (!std::exchange(isShowSlideGuide_, true)) slideGuide_ = ShowSlideGuide(object, inSlot);
  }

  void PlayRightAnimation(bool isUp) {
    marks_.Child("Right").SetPosition(isUp ? Vec(3.9, 3.14) : Vec(3.81, -0.95));
    marks_->PlayRightAnimation();
  }

  // ---- Through the machine

  void HandleFingerDown(const Finger& finger) override {
    swipeFrom_.reset();
    if (!picker_->Held() && CollidersAt(finger.position).empty()) swipeFrom_ = finger.position.y;
  }

  void HandleFingerUpdate(const Finger& finger) override {
    if (!swipeFrom_ || !finger.isSwiping || finger.isOverUI || finger.position.y >= *swipeFrom_) return;
    swipeFrom_.reset();
    if (!shredding_.IsRunning() && !waiting_.empty()) shredding_ = ShredderPaperOneByOne(std::exchange(waiting_, {}));
  }

  Sequence ShredderPaperOneByOne(std::vector<Node> papers) {
    slideGuide_.Stop();
    Lasting rumble = Vibration::VibrateSoftRepeat();
    for (; !papers.empty(); papers.pop_back()) {
      PlaySound("papermachine_cut", 1, true);
      shredder_->Play("chews");
      co_await papers.back().MoveTo(cutThrough, shredderTime, Ease::Linear);
      papers.back().MoveTo(farBelow, outTime);
      hamster_->Play("cheers");
      Child("Strips" + std::to_string(++shredded_)).Show();
    }
  }
};
COMPONENT(PaperShredderController);

}  // namespace
