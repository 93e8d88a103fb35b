// Tutorial of the first level: a spotlight closes in on a toy, and a hand taps it. The clock is stopped until a toy is
// in its slot.
#include "engine/messages.h"
#include "puzzles/triple_match/event_name.h"
#include "puzzles/triple_match/triple_match.h"
#include "ui/widgets/guide_hand.h"

namespace {

using enum TripleMatch::EventName;

constexpr float narrow = 1, wide = 1500 / 90.f;  // scales of the spotlight: around a toy, and larger than the screen

struct GamePlayGuide : Component {
  Ref<Curtain> dusk_ = Child("Dusk");
  Node spot_ = Child("Spot");
  Ref<GuideHand> hint_ = Child("Pointer");
  Node item_;
  Lasting clockStopped_;
  Lasting whenAsked_ = Listen(UpdateGamePlayGuideEvent, {this, &GamePlayGuide::Point});
  Lasting whenDone_ = Listen(CompleteGamePlayGuideEvent, {this, &GamePlayGuide::Complete});

  Sequence Point() {
    Ref<TripleMatchController> level = TripleMatchController::Find();
    item_ = level->GetGuidedItem();
    level->IsGuide = true;
    clockStopped_ = level->StopCountDown();
    Lasting locked = level->LockClick();
    dusk_->SetHole(spot_);
    hint_.SetAlpha(0);
    co_await spot_.ScaleTo(narrow, 0.5s, Ease::OutCubic).From(wide);
    hint_->Tap();
    hint_.FadeTo(1, 0.3s);
  }

  // Keeps the spotlight and the hand on the toy, which may still be falling.
  void AfterMoves(Seconds) override {
    if (!item_ || !item_.Get<TripleMatch::Item>()->IsOnBoard()) return;
    const Vec seen = MainCamera()->ToScreen(item_.Position());
    const Vec place = CameraNamed("UICamera")->ToWorld({seen.x, seen.y, 5});
    for (Node node : {spot_, Node(hint_)}) node.SetPosition({place.x, place.y});
  }

  Sequence Complete() {
    whenDone_.Stop();
    clockStopped_.Stop();
    TripleMatchController::Find()->RemoveGuideState();
    hint_.Hide();
    spot_.StopTweens();
    co_await spot_.ScaleTo(wide, 0.3s, Ease::OutCubic);
    if (auto level = TripleMatchController::Find()) level->IsGuide = false;
    object.Destroy();
  }
};
COMPONENT(GamePlayGuide);

}  // namespace
