// Shows a new egg, or the button that makes it hatch sooner.
#include "pets/pet_guide.h"

namespace {

// Given: which of the two
struct PetGainGuideView : PetGuide {
  int step_ = 0;

  void Init(const Values& data) override { step_ = data.Get<int>(0); }

  void Show() override {
    PetGuide::Show();
    if (step_ == 0) Run(PlayGuideAnim(OnPetsView("StrokeArea"), "Can't wait to meet cutie!"));
    if (step_ == 1) Run(PlayGuideAnim(OnPetsView("SpeedUp"), "Click here to hatch your egg."));
  }
};
COMPONENT(PetGainGuideView);

}  // namespace
