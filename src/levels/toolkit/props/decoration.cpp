#include "levels/toolkit/props/decoration.h"

#include "engine/random.h"

void ShakeScript::StartShake() {
  if (trembling_) return;
  auto jolt = [] { return Random::Float(0.01f, 0.025f) * (Random::Int(0, 2) ? -1.0f : 1.0f); };
  Vec place = object.LocalPosition(), way(jolt(), jolt());
  trembling_.emplace(this);
  trembling_->Append(object.LocalMoveTo(place + way, 0.03s));
  trembling_->Append(object.LocalMoveTo(place - way, 0.03s));
  trembling_->ThereAndBack(Looping);
}

void ShakeScript::StopShake() {
  if (!trembling_) return;
  trembling_->BackToStart();
  trembling_->Stop();
  trembling_.reset();
}
COMPONENT(Decoration);
COMPONENT(ShakeScript);
