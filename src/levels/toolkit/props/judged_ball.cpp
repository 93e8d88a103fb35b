#include "levels/toolkit/props/judged_ball.h"

#include "engine/debug.h"

namespace {

// The debug view is 2D, so each dot is drawn where its 3D point appears on the screen.
void DrawBeads(Vec from, Vec way, Color color) {
  constexpr float apart = 0.12f;
  const Rect view = MainCamera()->View();
  const Vec pixel(view.width / Screen().width, view.height / Screen().height);
  for (float along = 0; along <= Length(way); along += apart) {
    const Vec seen = MainCamera()->ToScreen(from + way * (along / std::max(Length(way), apart)));
    DrawOutline(Rect::Around({view.x + seen.x * pixel.x, view.y + seen.y * pixel.y}, pixel * 6), color);
  }
}

}  // namespace

Sequence JudgedBall::Cor_WaitForIntervalTime(Callback<> onWaitOver) {
  co_await 0.5s;
  onWaitOver();
}

std::optional<Hit> JudgedBall::FirstHit(Vec forward) const {
  constexpr float sight = 100;
  for (const Hit& hit : HitsIn3D(object.Position(), forward * sight))
    if (hit.collider.ObjectLayer() != "RaycastObj" && Node(hit.collider) != object) return hit;
  return std::nullopt;
}

Vec JudgedBall::Mirrored(Vec way, const Hit& hit) { return way - hit.normal * (2 * Dot(way, hit.normal)); }

void JudgedBall::DrawWay(Vec forward) const {
  const std::optional<Hit> hit = FirstHit(forward);
  if (!hit) return;
  DrawBeads(object.Position(), hit->point - object.Position(), "#FF0000");
  DrawBeads(hit->point, hit->normal, "#00FF00");
  DrawBeads(hit->point, Mirrored(forward, *hit), "#FF0000");
}
