#include "ui/InGameView/level_widgets.h"

#include "data/translations.h"
#include "engine/time.h"
#include "foundation/time_utils.h"

// ---- A tool

void ToolButton::SetCount(int left) {
  object.Child("Count").Show(left > 0);
  object.Child("Video").Show(left <= 0);
  object.Child("Count/Number").Get<Text>()->SetNumber(left);
}

void ToolButton::Allow(bool isAllowed) {
  object.Show();
  SetInteractive(isAllowed);
}

void ToolButton::Lock(bool isLocked, int unlockLevel) {
  Allow(!isLocked);
  object.Child("Lock").Show(isLocked);
  object.Child("Lock").Get<Text>()->SetText(Translate("Level _N_", unlockLevel));
}

// ---- Progress and messages

void Goal::Ask(int target) {
  target_ = target;
  object.Show();
  SetHits(0);
}

void Goal::SetHits(int hits) {
  text_->SetText(std::to_string(hits) + "/" + std::to_string(target_));
  SetProgress(target_ > 0 ? float(hits) / float(target_) : 0);
}

void Goal::SetEnds(std::string_view left, std::string_view right) {
  for (auto [end, words] : {std::pair(left_, left), {right_, right}}) {
    end.Show();
    end->SetText(words);
  }
}

void Message::Say(std::string_view words) {
  object.Show();
  text_->SetText(words);
  if (margin_ > 0) object.Add<ScreenRect>()->SetSize({.x = text_->Size().x + 2 * margin_});
}
COMPONENT(Message);

void Tries::Mark(bool isGood) {
  const int number = object.ChildCount() - 1 - left_;
  if (number < 0 || left_ < 0) return;
  object.Child(number).Child("Won").Show(isGood);
  object.Child(number).Child("Lost").Show(!isGood);
}

// ---- The clock

void LevelClock::Begin(int seconds, Callback<> whenOver) {
  object.Show();
  isOn_ = true;
  whenOver_ = std::move(whenOver);
  SetSeconds(seconds);
}

void LevelClock::SetSeconds(int seconds) {
  seconds_ = seconds;
  text_->SetText(QZCommon::TimeUtils::FormatSecondMMSS(seconds));
  text_->SetColor(seconds > 3 ? "#8B4644" : "#EF4D5C");
}

void LevelClock::GoOn() {
  if (!isOn_) return;
  Rest();
  counting_ = Count();
}

void LevelClock::End() {
  isOn_ = false;
  Rest();
}

Sequence LevelClock::Count() {
  while (seconds_ > 0) {
    co_await Until{[next = GameTime() + 1s]() mutable {
      if (!IsClockRunning()) next = GameTime() + 1s;
      return GameTime() >= next;
    }};
    SetSeconds(seconds_ - 1);
  }
  whenOver_();
}
