#include "ui/widgets/buttons.h"

bool BesideCard::TakesTouchAt(Vec worldPoint) const {
  if (card_.Scale().x != 1 || !Widget::TakesTouchAt(worldPoint)) return false;
  return !card_->LocalRect().Contains(card_.ToLocal(worldPoint));
}
COMPONENT(BesideCard);
