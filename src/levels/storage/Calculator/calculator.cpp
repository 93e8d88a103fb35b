// An owl is a calculator, and has lost its keys. When the player has put them all back, the owl wakes, and the player
// types the sum from the blackboard.
#include "engine/ui.h"
#include "levels/storage/put_away_board.h"
#include "levels/toolkit/guide/mistake_hint.h"
#include "levels/toolkit/guide/reminder.h"

namespace {

// What the display shows, by the number of correct keys
constexpr const char* displayAfter[] = {"", "1", "12", "12", "1", "12", "24"};
constexpr size_t plusStep = 3;

struct CalculatorItem : Component {
  Node pressed_ = Child("Pressed");

  void Press() { pressed_.Show(); }
  void Release() { pressed_.Hide(); }
};
COMPONENT(CalculatorItem);

struct Calculator : PutAwayBoard {
  std::vector<std::string> calcSteps_ = FromScene("calcSteps", std::vector<std::string>());
  Ref<Text> result_ = Child("Result");
  Node operator_ = Child("Operator");
  Ref<Puppet> owl_ = Child("Owl");
  Ref<CalculatorItem> pressed_;
  size_t currentStep_ = 0;

  Sequence Play() override {
    Display();
    co_await PutKeysBack();
    PlaySound("calculator_comp");
    owl_->Play("wakes");
    co_await Calculate();
    co_await FinishAfter(RealTime{0.2s});
  }

  // ---- The keys go back

  Sequence PutKeysBack() {
    rightSound_ = "spell_keyboard";
    picker_->lift = Picker::Lift::Raised;
    picker_->liftTime = 0s;
    picker_->avoidsButtons = false;
    LayOut();
    co_await AllInPlace();
  }

  void Missed(Ref<Item> key) override {
    PutAwayBoard::Missed(key);
    PlaySound("jigsaw_all", 1, true);
  }

  // ---- The sum

  Sequence Calculate() {
    for (Ref<Item> key : items_) key.Get<Collider>()->SetEnabled(true);
    EnableTouchInput();
    Lasting reminder = Remind([this] { return IsSolved() ? NextMove() : NextMove{Child(calcSteps_[currentStep_])}; });
    co_await Until([this] { return IsSolved(); });
  }

  bool IsSolved() const { return currentStep_ == calcSteps_.size(); }

  void HandleFingerDown(const Finger& finger) override {
    if (!finger.isAlone || IsSolved()) return;
    pressed_ = First<CalculatorItem>(CollidersAt(finger.position));
    if (!pressed_) return;
    pressed_->Press();
    bool isRight = pressed_.Name() == calcSteps_[currentStep_];
    currentStep_ = isRight ? currentStep_ + 1 : 0;
    if (isRight) PlaySound("spell_keyboard");
    else PlaySound("wrong"), ShakeSoftly(pressed_);
    Display();
  }

  void HandleFingerUp(const Finger&) override {
    if (pressed_) std::exchange(pressed_, nullptr)->Release();
  }

  void Display() {
    result_->SetText(displayAfter[currentStep_]);
    operator_.SetColor(currentStep_ >= plusStep && !IsSolved() ? Color("#222121") : Color("#c1ced4"));
  }
};
COMPONENT(Calculator);

}  // namespace
