// A word in passing about the pets. Nothing can be touched meanwhile.
#ifndef PETS_PET_TOAST_VIEW_PET_TOAST_VIEW_H
#define PETS_PET_TOAST_VIEW_PET_TOAST_VIEW_H

#include "ui/ToastForm/toast_form.h"

// Given: who speaks; then a level's number, "feed" or "bath", or the whole text
class PetToastView : public ToastForm {
 public:
  enum class E_ToastFrom { GameCompletedView, PetsView, Feeding };
  void Init(const ViewArguments&) override;
};

#endif
