// Points out a button: the screen darkens around it, a ring appears, and then a tapping hand.
#ifndef PETS_CONFIRM_PURCHASE_VIEW_PURCHASE_GUIDE_WIDGET_H
#define PETS_CONFIRM_PURCHASE_VIEW_PURCHASE_GUIDE_WIDGET_H

#include "ui/widgets/guide_hand.h"

class PurchaseGuideWidget : public Component {
 public:
  Sequence ShowGuide();
  void Close() { object.Hide(); }

  inline static bool HasShowGuide = false;

 private:
  Ref<Curtain> mask_ = Child("Mask");
  Node box_ = Child("Box"), circle_ = Child("Circle");
  Ref<GuideHand> hand_ = Child("Pointer");
};

#endif
