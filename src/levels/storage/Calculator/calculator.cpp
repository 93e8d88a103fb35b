// An owl is a calculator, and has lost its keys. With all of them back it wakes, and does the sum on the blackboard.
#include "engine/ui.h"
#include "levels/storage/put_away_board.h"
#include "levels/toolkit/guide/stirring.h"

namespace {

// After so many right keys
constexpr const char *displayOfSum[] = {"", "1", "12", "12", "1", "12", "24"}, *displayOfAnswer[] = {"", "2", "24"};
constexpr size_t plusStep = 3;

struct CalculatorItem : Component {
  Node pressed_ = Child("Pressed");

  void Press() { pressed_.Show(); }
  void Release() { pressed_.Hide(); }
};
COMPONENT(CalculatorItem);

struct Calculator : PutAwayBoard {
  using Keys = std::vector<std::string>;
  const Keys calcSteps_ = FromScene("calcSteps", Keys()), answer_ = FromScene("answer", Keys());
  const Keys rows_ = FromScene("rows", Keys());  // of digits in one colour
  Ref<Text> result_ = Child("Result");
  Node operator_ = Child("Operator");
  Ref<Puppet> owl_ = Child("Owl");
  Ref<CalculatorItem> pressed_;
  Keys typed_;  // the beginning of the sum, or of its answer

  Sequence Play() override {
    Display();
    co_await PutKeysBack();
    PlaySound("calculator_comp");
    owl_->Play("wakes");
    co_await Calculate();
    owl_->Play("wakes");  // its wings flap once more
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

  // The others of its colour have seen how it goes, and follow.
  Sequence MoveToTarget(Ref<Item> key, Ref<Item> place) override {
    co_await PutAwayBoard::MoveToTarget(key, place);
    for (const std::string& row : rows_) {
      if (row.find(key.Name().back()) == std::string::npos) continue;
      for (char digit : row) co_await Follow(objects_.Child(std::string("Key") + digit).Get<Item>());
    }
  }

  Sequence Follow(Ref<Item> key) {
    if (key->place || key == picker_->Held()) co_return;
    PickUp(key);
    PutDown(key);
    PlaySound(rightSound_, 1, true);
    co_await PutAwayBoard::MoveToTarget(key, key);
  }

  // ---- The sum

  Sequence Calculate() {
    for (Ref<Item> key : items_) key.Get<Collider>()->SetEnabled(true);
    EnableTouchInput();
    co_await Until([this] { return IsSolved(); });
  }

  bool IsSolved() const { return typed_ == calcSteps_ || typed_ == answer_; }
  bool IsBeginningOf(const Keys& keys) const { return std::ranges::mismatch(typed_, keys).in1 == typed_.end(); }

  void HandleFingerDown(const Finger& finger) override {
    if (!finger.isAlone || IsSolved()) return;
    pressed_ = First<CalculatorItem>(Pick(finger.position));
    if (!pressed_) return;
    pressed_->Press();
    typed_.push_back(pressed_.Name());
    if (IsBeginningOf(calcSteps_) || IsBeginningOf(answer_)) PlaySound("spell_keyboard");
    else return Refuse();
    Display();
  }

  void Refuse() {
    typed_.clear();
    PlaySound("wrong");
    Display();
    const std::string key = pressed_.Name();
    if (std::isdigit(key.back())) result_->SetText(key.substr(key.size() - 1));  // to be seen, and gone
    Stir(pressed_);
    Stir(result_);
    owl_->PlayOver(1, "says no");
    After(0.6s, [this] { Display(); });
  }

  void HandleFingerUp(const Finger&) override {
    if (pressed_) std::exchange(pressed_, nullptr)->Release();
  }

  void Display() {
    result_->SetText((IsBeginningOf(calcSteps_) ? displayOfSum : displayOfAnswer)[typed_.size()]);
    operator_.SetColor(typed_.size() >= plusStep && !IsSolved() ? Color("#222121") : Color("#c1ced4"));
  }
};
COMPONENT(Calculator);

}  // namespace
