// Shows a pet that has just hatched, in a spotlight. After a tap, the tutorial starts if it isn't completed.
#include "pets/PetsView/pets_view.h"

namespace {

struct PetHatchSuccessView : View {
  Ref<Curtain> dusk_ = Child("Dusk");
  Node headline_ = Child("Headline");
  Ref<Button> tap_ = Child("Tap");

  void Show() override {
    dusk_->SetHole(Child("Spot"));
    object.FadeTo(1, 0.3s).From(0.f);
    headline_.ScaleTo(1, 0.5s, Ease::OutBack).From(0.f);
    tap_->OnClick({this, &PetHatchSuccessView::OnTap});
  }

  void OnTap() {
    if (Ref<PetsView> pets = PetsView::Find()) pets->OpenGuide();
    Close();
  }
};
COMPONENT(PetHatchSuccessView);

}  // namespace
