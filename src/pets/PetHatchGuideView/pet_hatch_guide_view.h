// The tutorial for the first pet: name it, stroke it, see that it is hungry, take food for free, and feed it.
#ifndef PETS_PET_HATCH_GUIDE_VIEW_PET_HATCH_GUIDE_VIEW_H
#define PETS_PET_HATCH_GUIDE_VIEW_PET_HATCH_GUIDE_VIEW_H

#include "pets/pet_guide.h"

// Argument: the first step
class PetHatchGuideView : public PetGuide {
 public:
  enum Step { Name, SeeHeart, Stroke, SeeHunger, TakeFood, GiveFood };  // the values are stored in saved games
  static Ref<PetHatchGuideView> Find() { return ViewController::GetView<PetHatchGuideView>("PetHatchGuideView"); }

  void Init(const ViewArguments& data) override { curIndex_ = data.Get<int>(0); }
  void Show() override;
  Sequence ShowGuide(Node item = {});  // shows the next step; `item` is the food that the last step points at
  void SetGuideStepCompleted();
  void OnHeartTapped();  // the player has tapped the heart bubble, which the tutorial may be pointing at

 private:
  Sequence ShowItem(Node item);
  void OnBtnOK();

  Ref<Button> ok_ = Child("BtnOK");
  int curIndex_ = Name;  // the step to show next
};

#endif
