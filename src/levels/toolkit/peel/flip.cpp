#include "levels/toolkit/peel/flip.h"

#include "levels/toolkit/guide/reminder.h"
#include "ui/widgets/guide_hand.h"

namespace {

// The movement that a tutorial hand is showing now, in world space
struct Stroke {
  Vec from, way;
};

Stroke ShownStroke() {
  for (Ref<GuideHand> hand : Scene().All<GuideHand>()) {
    if (!hand.IsShown() || hand->Drawn() == Vec()) continue;
    const Ref<Camera> camera = CameraOf(hand);
    return {MainCamera()->ToWorld(camera->ToScreen(hand.ToWorld(hand->Path()[0]))),
            hand->Drawn() * (MainCamera()->Size() / camera->Size())};
  }
  return {};
}

}  // namespace

// ---- Films and masks

FlipScript::FlipScript() : FlipSheet(1.25s) {
  OnPress({this, &FlipScript::Press});
  OnRelease({this, &FlipScript::Release});
  OnSpringBack({this, [this] { canceledCallback(); }});
  OnComeOff({this, [this] {
               isGone_ = true;
               finishedCallback();
             }});
}

void FlipScript::SetTouchDownAndTouchUpCallback(Callback<> down, Callback<> up) {
  touchDownCallback = std::move(down);
  touchUpCallback = std::move(up);
}

void FlipScript::Init() {
  if (imageRect.width > 0) {
    Vec corner(imageRect.x, imageRect.y), size(imageRect.width, imageRect.height);
    Vec from = object.ToLocal(corner), to = object.ToLocal(corner + size);  // a mirrored node swaps the two corners
    SetArea(Rect::Around((from + to) / 2, {std::abs(to.x - from.x), std::abs(to.y - from.y)}));
  }
  EnableTouchInput();
}

Sequence FlipScript::PeeledOff() {
  Init();
  const Rect sheet = object.Bounds();
  const float far = 1.5f * std::min(sheet.width, sheet.height) / Speed;
  // Where the hand grabs the sheet: near the edge, but not in a corner, which a round sheet doesn't have
  const Vec rim = Vec(sheet.width, sheet.height) * 0.35f;
  Lasting reminder = Remind([=, this] {
    return NextMove{.node = object, .offset = shown_ * far, .grip = {-shown_.x * rim.x, -shown_.y * rim.y}};
  });
  Run(FoldWithGuide());
  co_await Until([this] { return isGone_; });
}

Sequence FlipScript::FoldWithGuide() {
  for (Vec way;; co_await NextFrame) {
    const Vec drawn = ShownStroke().way * Speed;
    way = drawn == Vec() ? way * 0.85f : drawn;
    if (drawn != Vec()) shown_ = drawn / std::max(std::abs(drawn.x), std::abs(drawn.y));
    ShowFolded(Length(way) < 0.01f ? Vec() : way);
  }
}

void FlipScript::Press() {
  SetSpeed(Speed);
  touchDownCallback();
  PlaySound("peel_off");
  ViewController::CloseView("FixFingerGuide");
}

void FlipScript::Release(bool comesOff) {
  touchUpCallback();
  SoundMgr::StopSoundPlayer();
  if (comesOff) flipAwayCallback();
}
COMPONENT(FlipScript);

// ---- Stickers

FlipStickerScript::FlipStickerScript() {
  OnRelease({this, [](bool comesOff) {
               if (comesOff) PlaySound("sticker_2", 1, true);
               else PlaySound("roll_paper", 1, true);
             }});
}

void FlipStickerScript::BeforeFirstFrame() {
  if (!object.Get<Collider>()) object.Add<BoxCollider>();
}

// Stops the sticker's sound when the sticker has faded out. After the last sticker, touch input is disabled, and the
// sound may already be that of the win: it plays on.
void FlipStickerScript::WhenHidden() {
  Ref<FlipStickerDragScript> stickers = object.GetInParents<FlipStickerDragScript>();
  if (IsOff() && stickers && stickers->IsListening()) SoundMgr::StopSoundPlayer();
}
COMPONENT(FlipStickerScript);

void FlipStickerDragScript::Init(Callback<int> onPeeled) {
  FinishedCallback = std::move(onPeeled);
  for (Ref<FlipStickerScript> sticker : object.All<FlipStickerScript>())
    sticker->OnComeOff({this, [this] { FinishedCallback(++finishedCount); }});
  EnableTouchInput();
}

Sequence FlipStickerDragScript::PeeledOff() {
  Init(FinishedCallback);
  int all = int(object.All<FlipStickerScript>().size());
  Lasting reminder = Remind([this] {
    for (Ref<FlipStickerScript> sticker : object.All<FlipStickerScript>()) {
      if (sticker->IsOff()) continue;
      const float far = 1.3f * sticker.Bounds().width;
      // The hand peels towards the middle of the screen, where there is room.
      const Vec inwards = MainCamera()->View().Centre() - sticker.Bounds().Centre();
      return NextMove{sticker, {std::copysign(far, inwards.x), std::copysign(far, inwards.y)}};
    }
    return NextMove();
  });
  Sequence folding = FoldWithGuide();
  co_await Until([this, all] { return finishedCount >= all; });
  folding.Stop();
  Unload();
}

// Folds the sticker that the tutorial hand has grabbed.
Sequence FlipStickerDragScript::FoldWithGuide() {
  Ref<FlipStickerScript> taken;
  for (Vec way;; co_await NextFrame) {
    const Stroke stroke = ShownStroke();
    if (way == Vec())
      for (Ref<FlipStickerScript> sticker : object.All<FlipStickerScript>())
        if (sticker.Bounds().Contains(stroke.from)) taken = sticker;
    way = stroke.way == Vec() ? way * 0.85f : stroke.way;
    if (Length(way) < 0.01f) way = {};
    if (taken) taken->ShowFolded(way);
  }
}

void FlipStickerDragScript::HandleGrab(const Finger& finger) {
  FingerFollower::HandleGrab(finger);
  ViewController::CloseView("FixFingerGuide");
}

void FlipStickerDragScript::HandleRelease(const Finger& finger) {
  if (IsFollowing()) FingerFollower::HandleRelease(finger);
}

void FlipStickerDragScript::WhenSwitched() {
  for (Ref<FlipStickerScript> sticker : object.All<FlipStickerScript>()) {
    sticker->SetFrozen(!IsListening() || !IsFollowing());
    if (!sticker->IsOff()) sticker->EnableTouchInput();
  }
}
COMPONENT(FlipStickerDragScript);
