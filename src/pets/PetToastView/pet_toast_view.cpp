/*
 * Turns the origin and its argument into the message that ToastForm shows: from PetsView, "feed"
 * becomes "Can't feed it yet!" below a line about the hatching egg.
 */
#include "pets/PetToastView/pet_toast_view.h"

#include "data/translations.h"
#include "foundation/str.h"

void PetToastView::Init(const ViewArguments& data) {
  using enum E_ToastFrom;
  const E_ToastFrom from = data.Get<E_ToastFrom>(0);
  std::string text = data.Get<std::string>(1);
  if (from == GameCompletedView) text = Str::Replace({"_N_"}, text, Translate("Unlock after level _N_"));
  if (from == PetsView) text = Translate("Egg is hatching... ") + "\n" + Translate("Can't " + text + " it yet!");
  object.Child("Veil").Show(from == GameCompletedView);
  Run(Pass({.Msg = text}));
}
COMPONENT(PetToastView);
