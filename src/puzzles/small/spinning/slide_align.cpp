// The player rotates objects until their paint lines up: the halves of nesting dolls, or a cow across four bottles.
#include "levels/toolkit/guide/reminder.h"
#include "puzzles/small/spinning/endless_strip.h"

namespace {

// ---- Base of both. Each item handles its own touches, so two thumbs can turn two items.

struct SlidingItem : Component {
  EndlessStrip strip{object};
  SlidingItem() { strip.Move(FromScene("turned", 0.f)); }

  void Init(SoundName sliding, Callback<> turned) {  // `turned` is called when the finger lifts or is replaced
    sliding_ = sliding;
    turned_ = std::move(turned);
    EnableTouchInput();
  }

 private:
  void HandleFingerDown(const Finger& finger) override {
    if (First<SlidingItem>(CollidersAt(finger.position)) != object) return IgnoreFinger();
    preTouchX_ = finger.WorldPoint().x;
  }

  void HandleFingerUpdate(const Finger& finger) override {
    const float moveX = finger.WorldPoint().x - std::exchange(preTouchX_, finger.WorldPoint().x);
    if (moveX == 0) return;
    strip.Move(moveX);
    PlaySound(sliding_);
  }

  void HandleFingerUp(const Finger& finger) override {
    HandleFingerUpdate(finger);
    SoundMgr::StopSoundPlayer();
    turned_();
  }

  SoundName sliding_;
  Callback<> turned_;
  float preTouchX_ = 0;
};

// ---- The dolls

struct NestDollItem : SlidingItem {
  static constexpr float dis = 0.25;
  bool isMatched = false;
  bool TryMatch() { return strip.SnapTo(object.Position().x, dis); }
};
COMPONENT(NestDollItem);

struct NestDollManager : BaseController {
  Ref<NestDollItem> up_, down_;
  PendingAnswer<bool> aligned_;

  Sequence Play() override {
    std::vector<Node> dolls = Child("Dolls").Children();  // from the innermost to the outermost
    for (; dolls.size() > 1; dolls.pop_back()) {
      co_await Align(dolls.back());
      PlaySound("roll_paper");
      co_await 0.1s;
      dolls[dolls.size() - 2].Show();
      co_await Part(dolls.back());
    }
    co_await Align(dolls.back());
    co_await FinishAfter(0.1s);
  }

  Sequence Align(Node doll) {
    up_ = doll.Child("Up").Get<NestDollItem>();
    down_ = doll.Child("Down").Get<NestDollItem>();
    for (Ref<NestDollItem> half : {up_, down_}) half->Init("roll_paper", {this, [this, half] { Judge(half); }});
    Lasting reminder = Remind([this] { return NextTurn(); });
    co_await aligned_.Ask();
    for (Ref<NestDollItem> half : {up_, down_}) half->DismissTouchInput();
  }

  // The turn that the reminder shows: it brings the face of a half to the front. It isn't enough that the halves match,
  // as both may look aside.
  NextMove NextTurn() const {
    const Ref<NestDollItem> half = up_->isMatched ? down_ : up_;
    const float face = half.Child("Center/Check").Position().x;
    return {.node = half, .offset = {half.Position().x - face, 0}, .done = face};
  }

  // Checks the other half again, too: a finger that still holds it may have turned it away.
  void Judge(Ref<NestDollItem> half) {
    const Ref<NestDollItem> other = half == up_ ? down_ : up_;
    half->isMatched = half->TryMatch();
    if (half->isMatched && other->isMatched) other->isMatched = other->TryMatch();
    if (up_->isMatched && down_->isMatched) aligned_.Give(true);
  }

  Sequence Part(Node doll) {
    constexpr Seconds time = 0.5s;
    up_.MoveTo(up_.Position() + Vec(0, 0.1), time, Ease::OutQuad);
    down_.MoveTo(down_.Position() - Vec(0, 0.1), time, Ease::OutQuad);
    co_await doll.FadeTo(0, time, Ease::OutQuad);
    doll.Destroy();
  }
};
COMPONENT(NestDollManager);

// ---- The bottles

struct MilkItem : SlidingItem {
  Node leftSide = Child("Edge");
  bool TryMatch() { return strip.SnapTo(leftSide.Position().x, 0.5); }
};
COMPONENT(MilkItem);

struct MilkManager : BaseController {
  int loose_ = int(object.All<MilkItem>().size());
  PendingAnswer<bool> allLocked_;

  Sequence Play() override {
    for (Ref<MilkItem> bottle : object.All<MilkItem>())
      bottle->Init("milk_bottle", {this, [this, bottle] { Judge(bottle); }});
    co_await allLocked_.Ask();
    co_await FinishAfter(PlaySound("cow_moo"));
  }

  void Judge(Ref<MilkItem> bottle) {
    if (!bottle->TryMatch()) return;
    bottle.Get<BoxCollider>().Remove();
    Vibration::VibratePeek();
    if (--loose_ > 0) PlaySound("put_right");
    else allLocked_.Give(true);
  }
};
COMPONENT(MilkManager);

}  // namespace
