/*
 * Leads the eye to one node at a time. The spotlight closes in first, and the touch hole, hand and
 * message follow once it has arrived.
 */
#include "pets/pet_guide.h"

#include "data/translations.h"

Awaitable AnimationGuide::SetGuideInfo(Node target) {
  constexpr float margin = 1.45f;
  constexpr Seconds animDuration = 0.5s;
  target_ = target;
  dusk_->SetHole(target ? spot_ : Node());
  spot_.StopTweens();
  if (!target) return {};
  const Vec size = target.Add<ScreenRect>()->Size(), drawn = spot_.SpriteSize();
  const float scale = std::max(size.x, size.y) * margin / drawn.y;
  // Shrinks from the canvas height until the picture is 1.45 times as high as the target's longer
  // side: 200 * 1.45 / 290 = 1 for a target of 100 by 200.
  return spot_.ScaleTo(scale, animDuration, Ease::Linear).From(Canvas().height / drawn.y);
}

void AnimationGuide::AfterMoves(Seconds) {
  if (target_) spot_.SetPosition(target_.Get<ScreenRect>()->WorldCentre());
}

void PetGuide::Show() { Run(PlayGuideAnim({}, "")); }

Sequence PetGuide::PlayGuideAnim(Node target, std::string message) {
  Ref<Group> filter = object.Get<Group>();
  // Closes the hole of the previous step, so that its target can't be touched during the move.
  filter->SetTouchHole({});
  hand_.Hide();
  note_.Hide();
  co_await highlight_->SetGuideInfo(target);
  if (!target) co_return;
  filter->SetTouchHole(target);
  hand_.Show();
  hand_->Tap();
  if (message.empty()) co_return;
  message_->SetText(Translate(message));
  note_.Show();
  note_.ScaleTo(1, 0.3s, Ease::OutBack).From(0.f);
}

void PetGuide::OpenSwipeAnim() { hand_->Move({{100, 50}, {-100, -50}, {100, 50}}, 1.5s); }

Node PetGuide::OnPetsView(std::string_view node) { return ViewController::FindView("PetsView").Child(node); }
