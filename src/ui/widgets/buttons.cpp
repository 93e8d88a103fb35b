#include "ui/widgets/buttons.h"

#include "engine/widgets/area.h"

bool BesideCard::TakesTouchAt(Vec worldPoint) const {
  if (card_.Scale().x != 1 || !Widget::TakesTouchAt(worldPoint)) return false;
  inside::Object& card = inside::Object::Must(card_);
  return !inside::AreaWithAllBelow(card).Contains(card_.ToLocal(worldPoint));
}
COMPONENT(BesideCard);
