#include "levels/toolkit/carry/tool.h"

// ---- What a level waits for

Answer<Node> Tool::Touches(Node group) {
  m_IsInTurn = true;
  std::vector<Node> things = group.Children();
  std::erase_if(things, [this](Node thing) { return std::ranges::count(m_Touched, thing) > 0; });
  do {
    co_await Used();
    for (Node thing : things) {
      if (!IsTouching(thing)) continue;
      m_Touched.push_back(thing);
      co_return thing;
    }
  } while (!things.empty());
  TakeFromHand();
  co_return Node();
}

Sequence Tool::BringTo(Rect area, Vec place) {
  m_IsInTurn = true;
  do co_await Used();
  while (!area.Contains(object.LocalPosition()));
  TakeFromHand();
  co_await object.LocalMoveTo(place, 0.3s);
}

Sequence Tool::Covers(Ref<CoverageLayer> layer, float share, SoundName rubbing) {
  m_IsInTurn = true;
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
  m_IsInTurn = false;
  EnableTouchInput();
}

// ---- The player's hand

void Tool::BeforeFirstFrame() {
  MakeTouchable();
  EnableTouchInput();
}

void Tool::HandlePress(const Finger& finger) {
  m_Flight.Stop();
  object.SetOrder(10);  // above the others
  object.RotateTo({.z = tilt}, 0.25s);
  if (m_InHand) m_InHand.Show();
  SingleToolNoTargetDragScript::HandlePress(finger);
  if (!m_IsInTurn) return;
  if (m_Bristles) m_Bristles.Show();
  if (sound != "none") m_Noise = PlaySound(sound, Looping);
  if (vibrates) m_Hum = Vibration::VibrateSoftRepeat();
}

void Tool::HandleRelease(const Finger& finger) {
  StopWork();
  SingleToolNoTargetDragScript::HandleRelease(finger);
  if (!m_IsInTurn) m_Flight = RefuseWork();
  else if (!m_Bristles) object.RotateTo({.z = 0}, 0.25s);
}

void Tool::TakeFromHand() {
  StopWork();
  DismissTouchInput();
  Drop();
}

void Tool::StopWork() {
  if (m_Bristles) m_Bristles.Hide();
  m_Noise.Stop();
  m_Hum.Stop();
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
  if (m_InHand) m_InHand.Hide();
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
