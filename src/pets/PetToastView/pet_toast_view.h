// A short message about the pets. Touches are blocked while it is shown.
#ifndef PETS_PET_TOAST_VIEW_PET_TOAST_VIEW_H
#define PETS_PET_TOAST_VIEW_PET_TOAST_VIEW_H

#include "ui/ToastForm/toast_form.h"

// Arguments: which screen shows the message; then the number of a level (GameCompletedView), "feed" or "bath"
// (PetsView), or the whole text (Feeding)
class PetToastView : public ToastForm {
 public:
  enum class E_ToastFrom { GameCompletedView, PetsView, Feeding };
  void Init(const ViewArguments&) override;
};

#endif
