#include "levels/toolkit/props/decoration.h"

#include "engine/random.h"

void Decoration::ShowShades(bool areShown) {
  for (Node shade : shade_) shade.Show(areShown);
}

void ShakeScript::StartShake() {
  if (shakeSequence) return;
  auto jolt = [] { return Random::Real(0.01f, 0.025f) * (Random::Whole(0, 2) ? -1.0f : 1.0f); };
  Vec place = object.LocalPosition(), way(jolt(), jolt());
  shakeSequence.emplace(this);
  shakeSequence->Append(object.LocalMoveTo(place + way, 0.03s));
  shakeSequence->Append(object.LocalMoveTo(place - way, 0.03s));
  shakeSequence->ThereAndBack(Looping);
}

void ShakeScript::StopShake() {
  if (!shakeSequence) return;
  shakeSequence->BackToStart();
  shakeSequence->Stop();
  shakeSequence.reset();
}
COMPONENT(Decoration);
COMPONENT(ShakeScript);
