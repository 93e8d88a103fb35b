// Points at a new egg, or at the button that speeds up hatching.
#include "pets/pet_guide.h"

namespace {

// Parameter: 0 for the egg, 1 for the button
struct PetGainGuideView : PetGuide {
  int step_ = 0;

  void Init(const ViewArguments& data) override { step_ = data.Get<int>(0); }

  void Show() override {
    PetGuide::Show();
    if (step_ == 0) Run(PlayGuideAnim(OnPetsView("StrokeArea"), "Can't wait to meet cutie!"));
    if (step_ == 1) Run(PlayGuideAnim(OnPetsView("SpeedUp"), "Click here to hatch your egg."));
  }
};
COMPONENT(PetGainGuideView);

}  // namespace
