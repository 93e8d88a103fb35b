#include "levels/toolkit/carry/tool.h"

// ---- What a level waits for

Answer<Node> Tool::Touches(Node group) {
  isInTurn_ = true;
  std::vector<Node> things = group.Children();
  std::erase_if(things, [this](Node thing) { return std::ranges::count(touched_, thing) > 0; });
  do {
    co_await Used();
    for (Node thing : things) {
      if (!IsTouching(thing)) continue;
      touched_.push_back(thing);
      co_return thing;
    }
  } while (!things.empty());
  TakeFromHand();
  co_return Node();
}

Sequence Tool::BringTo(Rect area, Vec place) {
  isInTurn_ = true;
  do co_await Used();
  while (!area.Contains(object.LocalPosition()));
  TakeFromHand();
  co_await object.LocalMoveTo(place, 0.3s);
}

Sequence Tool::Covers(Ref<CoverageLayer> layer, float share, SoundName rubbing) {
  isInTurn_ = true;
  float heard = 0;
  while (layer->AlphaRatio() <= share) {
    co_await Used();
    if (layer->AlphaRatio() <= heard + 0.001f) continue;
    heard = layer->AlphaRatio();
    PlaySound(rubbing);
  }
  TakeFromHand();
}

Sequence Tool::PutAway() {
  TakeFromHand();
  co_await GoHome();
  isInTurn_ = false;
  EnableTouchInput();
}

// ---- The player's hand

void Tool::BeforeFirstFrame() {
  MakeTouchable();
  EnableTouchInput();
}

void Tool::HandlePress(const Finger& finger) {
  flight_.Stop();
  object.SetOrder(10);  // above the others
  object.RotateTo({.z = tilt}, 0.25s);
  if (inHand_) inHand_.Show();
  SingleToolNoTargetDragScript::HandlePress(finger);
  if (!isInTurn_) return;
  if (bristles_) bristles_.Show();
  if (sound != "none") noise_ = PlaySound(sound, Looping);
  if (vibrates) hum_ = Vibration::VibrateSoftRepeat();
}

void Tool::HandleRelease(const Finger& finger) {
  StopWork();
  SingleToolNoTargetDragScript::HandleRelease(finger);
  if (!isInTurn_) flight_ = RefuseWork();
  else if (!bristles_) object.RotateTo({.z = 0}, 0.25s);
}

void Tool::TakeFromHand() {
  StopWork();
  DismissTouchInput();
  Drop();
}

void Tool::StopWork() {
  if (bristles_) bristles_.Hide();
  noise_.Stop();
  hum_.Stop();
}

Sequence Tool::RefuseWork() {
  object.Above<BaseController>().Child("Marks").Add<Marks>()->PlayWrongAnimation();
  for (float side : {1, -1, 1}) co_await object.RotateTo({.z = 12 * side}, 0.08s);
  co_await GoHome();
}

Sequence Tool::GoHome() {
  object.RotateTo({.z = 0}, 0.25s);
  co_await ToolMoveBackOriginPos();
  object.SetOrder(0);
  if (inHand_) inHand_.Hide();
}

bool Tool::IsTouching(Node thing) const {
  Vec size = object.SpriteSize();
  if (reach > 0) {
    size = thing.SpriteSize();
    size = {std::max(size.x, reach), std::max(size.y, reach)};
  }
  return Rect::Around(thing.LocalPosition(), size).Contains(object.LocalPosition() + tip);
}
COMPONENT(Tool);
