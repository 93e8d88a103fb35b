#include "levels/toolkit/carry/drag.h"

void TranslateScreen(Node thing, Vec pixels, Rect area, Vec centre) {
  Vec point = MainCamera()->ToScreen(thing.Position() + centre) + pixels;
  thing.SetPosition(MainCamera()->ToWorld(QZCommon::OtherHelper::CheckoutToolPos(point, area)) - centre);
}

// It hangs from the finger on a soft spring: what lies below stays behind.
void Sway::AfterMoves(Seconds step) {
  constexpr float degreesPerSpeed = 0.45, largest = 8, stiffness = 170, damping = 15, jump = 2;
  float way = object.Position().x - std::exchange(m_Last, object.Position()).x;
  if (step <= 0s) return;
  if (std::abs(way) > jump) way = 0;  // it was put there
  float goal = std::clamp(-way / step.count() * degreesPerSpeed, -largest, largest);
  m_Speed += ((goal - m_Swing) * stiffness - m_Speed * damping) * step.count();
  m_Swing += m_Speed * step.count();
  if (goal == 0 && std::abs(m_Swing) < 0.05f && std::abs(m_Speed) < 1) m_Swing = m_Speed = 0;
  if (m_Swing == 0) return;
  m_Before = object.LocalAngles().z;
  object.SetLocalAngles({.z = m_Before + m_Swing});
  m_Shown = object.LocalAngles().z;
}

void Sway::TakeBack() {
  if (m_Shown != m_Before && object.LocalAngles().z == m_Shown) object.SetLocalAngles({.z = m_Before});
  m_Before = m_Shown = 0;
}

void Sway::WhenHidden() {
  TakeBack();
  m_Swing = m_Speed = 0;
}
COMPONENT(Sway);
