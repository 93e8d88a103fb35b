#include "levels/toolkit/touch/reach.h"

#include "data/global.h"
#include "engine/geometry.h"
#include "game/level_overlay.h"

float OffsetInto(float from, float length, float roomFrom, float roomLength) {
  return from < roomFrom ? roomFrom - from : std::min(0.f, roomFrom + roomLength - from - length);
}

Vec OffsetIntoReach(Rect place) {
  constexpr float gap = 9;  // between the rectangle and a button, in pixels
  const float banner = Global::BannerHeight();
  Vec way(OffsetInto(place.x, place.width, 0, Screen().width),
          OffsetInto(place.y, place.height, banner, Screen().height - banner));
  const float left = place.x + way.x, top = place.y + place.height + way.y;
  float free = top;
  for (Ref<Button> button : LevelOverlay::Find().All<Button>()) {
    const Rect other = CameraNamed("UICamera")->OnScreen(button);
    const bool isAbove = button.IsShown() && other.y > Screen().height / 2;
    if (isAbove && left < other.x + other.width && left + place.width > other.x) free = std::min(free, other.y - gap);
  }
  way.y += free - top;
  return way;
}

Vec PointMeant(const Finger& finger, const std::function<bool(Vec point)>& isThere) {
  constexpr int looks = 8;
  if (!finger.isNew || isThere(finger.position)) return finger.position;
  const Vec way(Screen().height / 60, 0);
  for (int i = 0; i < looks; i++) {
    const Vec point = finger.position + TurnedAbout(way, {}, {0, 0, 1}, 360.f * float(i) / looks);
    if (isThere(point)) return point;
  }
  return finger.position;
}
