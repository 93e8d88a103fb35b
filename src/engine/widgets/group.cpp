#include "engine/inside.h"
#include "engine/objects/object.h"
#include "engine/ui.h"
#include "engine/widgets/area.h"

namespace engine {

using inside::Object;

void Group::CopyFrom(const Component& original) {
  CopyFields(original, &Group::hasButtons_, &Group::isTouched_, &Group::takesAll_);
}

Awaitable Group::FadeTo(float alpha, Seconds time) { return object.FadeTo(alpha, time); }

bool Group::TakesTouchAt(Vec worldPoint) const {
  if (!takesAll_) return false;
  return !hole_ || !inside::AreaWithAllBelow(Object::Must(hole_)).Contains(hole_.ToLocal(worldPoint));
}
COMPONENT(Group);

}  // namespace engine
