// A strip of toilet paper or bank notes hangs from a roll. The player pulls it down until the roll is empty.
#include "levels/toolkit/guide/reminder.h"

namespace {

constexpr int sheets = 30;
constexpr float pixel = 9.f / 1218;                 // one pixel of the drawing in world units
constexpr float fullRoll = 1.2f, emptyRoll = 0.6f;  // vertical scale of the roll
constexpr float thinnerPerSound = 0.015f;
constexpr float speedOfTap = 9;
// How a released strip runs on: the fraction of its speed that is left after a second, and its speed limits
constexpr float speedKeptPerSecond = 0.28f, leastSpeed = 1.0f, topSpeed = 50;

struct TakeOutPaperController : BaseController {
  Node roll_ = Child("Roll"), core_ = Child("Core"), reel_ = Child("Reel"), strip_ = Child("Strip");
  Node wound_ = Child("Wound"), hanging_ = Child("Hanging");
  float sheetLength_ = FromScene("sheetLength");
  Seconds lastPause_ = FromScene("lastPause");

  float woundY_ = wound_.LocalPosition().y, hangingY_ = hanging_.LocalPosition().y;
  float pulled_ = 0, speed_ = 0;  // downwards, in world units
  float drawn_ = 0;               // distance that the finger has pulled since the last frame
  float tapped_ = 0;              // distance that the strip still has to run because of taps: one sheet for each
  float thicknessAtSound_ = fullRoll;
  bool isHeld_ = false;
  PendingAnswer<bool> emptied_;

  Sequence Play() override {
    ShowProgress();
    EnableTouchInput();
    Lasting reminder = Remind([this] { return NextMove{.node = Child("Paper"), .offset = {0, -5}, .done = pulled_}; });
    co_await emptied_.Ask();
    reminder.Stop();
    DismissTouchInput();
    co_await FinishAfter(TakeOutAllPaper());
  }

  void HandleFingerDown(const Finger&) override {
    isHeld_ = true;
    speed_ = 0;
  }

  void HandleFingerUpdate(const Finger& finger) override {
    if (!isHeld_) return;
    float way = MainCamera()->ToWorld(finger.position - finger.delta).y - MainCamera()->ToWorld(finger.position).y;
    way = std::max(way, 0.f);  // the strip can't be pushed back onto the roll
    drawn_ += way;
    Pull(way);
  }

  void HandleFingerUp(const Finger& finger) override {
    if (std::exchange(isHeld_, false) && finger.isTap) tapped_ += sheetLength_;
  }

  bool KeepsFinger() const override { return isHeld_; }

  void EveryFrame(Seconds time) override {
    if (time == 0s) return;
    const float ofTap = std::min(tapped_, speedOfTap * time.count());
    tapped_ -= ofTap;
    if (ofTap > 0) Pull(ofTap);
    if (isHeld_ || drawn_ > 0) {
      speed_ = std::min(std::lerp(speed_, std::exchange(drawn_, 0) / time.count(), 0.3f), topSpeed);
    } else if (speed_ > leastSpeed) {
      speed_ *= std::pow(speedKeptPerSecond, time.count());
      Pull(speed_ * time.count());
    }
  }

  float StripLength() const { return sheets * sheetLength_; }
  float Share() const { return pulled_ / StripLength(); }
  float Thickness() const { return std::lerp(fullRoll, emptyRoll, Share()); }

  void Pull(float way) {
    if (pulled_ == StripLength()) return;
    pulled_ = std::min(pulled_ + way, StripLength());
    ShowProgress();
    if (pulled_ == StripLength()) {
      emptied_.Give(true);
    } else if (thicknessAtSound_ - Thickness() > thinnerPerSound) {
      PlaySound("rolling_paper");
      thicknessAtSound_ = Thickness();
    }
  }

  // The print on the strip repeats every two sheets, so the strip jumps back whenever it has moved that far.
  void ShowProgress() {
    float shift = std::fmod(pulled_, 2 * sheetLength_);
    wound_.SetLocalPosition({.y = woundY_ - shift});
    hanging_.SetLocalPosition({.y = hangingY_ - shift});
    for (const char* part : {"Body", "Gloss", "End"}) roll_.Child(part).SetScale({.y = Thickness()});
    reel_.SetLocalAngles({.z = Share() * 360 * 20});
  }

  Sequence TakeOutAllPaper() {
    roll_.Hide();
    strip_.LocalMoveTo({.y = -1500 * pixel}, 0.2s).Relative().OnEnd({this, [this] { strip_.Hide(); }});
    float rest = core_.LocalPosition().y;
    Timeline wobble(this);
    for (float y : {-30, 45, -25, 40, -20, 30, -10, 20, -5, 10})
      wobble.Append(core_.LocalMoveTo({.y = rest + y * pixel}, 0.03s));
    wobble.Append(core_.LocalMoveTo({.y = rest}, 0.05s));
    co_await wobble;
    co_await lastPause_;
  }
};
COMPONENT(TakeOutPaperController);

}  // namespace
