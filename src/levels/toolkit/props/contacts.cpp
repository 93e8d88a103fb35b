#include "levels/toolkit/props/contacts.h"

#include "engine/body.h"
#include "services/vibration.h"

void SweptTrigger::EveryFrame(Seconds) {
  const Rect bounds = object.Get<Collider>()->Bounds();
  const Vec from = std::exchange(before_, bounds.Centre()), way = before_ - from;
  const float reach = std::min(bounds.width, bounds.height) / 2;
  if (Length(way) <= reach) return;
  for (const Hit& hit : HitsOnWay(from, way, reach)) WhenMet(hit.collider);
}

void MirrorItem::WhenMet(Ref<Collider> other) {
  if (other.Tag() == "Ground" && std::exchange(canPlaySound_, false)) PlaySound("glassfall");
}

void Scissors::WhenMet(Ref<Collider> other) {
  Ref<Body> node = other.Get<Body>();
  if (!node || node->Type() == BodyType::Dynamic) return;
  node->SetType(BodyType::Dynamic);
  node->AddImpulse({0, 5});
  Vibration::VibratePeek();
  onCut(node);
}
COMPONENT(MirrorBallCollision);
COMPONENT(MirrorItem);
COMPONENT(Scissors);
