// The player turns round things until their paint lines up: the halves of nesting dolls, and a cow on four bottles.
#include "levels/toolkit/guide/reminder.h"
#include "puzzles/small/spinning/endless_strip.h"

namespace {

// ---- What both have. Each listens for itself, so two thumbs can turn two of them.

struct SlidingItem : Component {
  EndlessStrip strip{object};
  SlidingItem() { strip.Move(FromScene("turned", 0.f)); }

  void Init(SoundName sliding, Callback<> turned) {  // told when it is let go, or a thumb only rests on it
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
    std::vector<Node> dolls = Child("Dolls").Children();  // the innermost first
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

  // Halves that match may still look aside: she has to face the player.
  NextMove NextTurn() const {
    const Ref<NestDollItem> half = up_->isMatched ? down_ : up_;
    const float face = half.Child("Center/Check").Position().x;
    return {.thing = half, .offset = {half.Position().x - face, 0}, .done = face};
  }

  // The other half may have been turned away again, by a finger that still holds it.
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
