#include "levels/toolkit/guide/mistake_hint.h"

#include "levels/toolkit/guide/guides.h"

// Shakes sideways: on a round object, a rotation would hardly show.
void ShakeSoftly(Node node) {
  constexpr float way = 0.012;  // how far the node moves, as a fraction of half the screen's height
  const float strength = Length(node.Parent().DirectionToLocal({way * CameraOf(node)->Size(), 0}));
  Shake(node, Vec(strength, 0), 0.6s, {.vibrato = 8, .randomness = 0});
}

void SayNo(Node node) {
  ShakeSoftly(node);
  PlaySound("put_wrong");
}

Tween SendBack(Node node, Vec place) {
  SayNo(node);
  const Vec way = place - node.Position();
  Ref<WayBack> back = node.Add<WayBack>();
  back->home_ = node.Bounds();
  back->home_.x += way.x, back->home_.y += way.y;
  return back->way_ = node.MoveTo(place, 0.5s, Ease::InOutSine).Delay(0.45s);
}

void WayBack::EndIfMeant(Vec point) {
  const Ref<Collider> here = object.Get<Collider>();
  if (here && here->Contains(point)) return;  // the finger can pick it up where it is now
  if (way_.IsRunning() && home_.Contains(point)) way_.Complete();
}
COMPONENT(WayBack);

void MistakeHint::EveryFrame(Seconds step) {
  quiet_ = IsAnybodyPlaying() ? 0s : quiet_ + step;
  if (quiet_ < 2s || !whatIsWrong) return;
  quiet_ = 0s;
  for (Node node : whatIsWrong()) ShakeSoftly(node);
}
COMPONENT(MistakeHint);
