// The tour that comes with the first pet: name it, stroke it, see what it wants, take that for free, give it.
#ifndef PETS_PET_HATCH_GUIDE_VIEW_PET_HATCH_GUIDE_VIEW_H
#define PETS_PET_HATCH_GUIDE_VIEW_PET_HATCH_GUIDE_VIEW_H

#include "pets/pet_guide.h"

// Given: the step that it begins with
class PetHatchGuideView : public PetGuide {
 public:
  enum Step { Name, SeeHeart, Stroke, SeeHunger, TakeFood, GiveFood };  // as they are saved
  static Ref<PetHatchGuideView> Find() { return ViewController::GetView<PetHatchGuideView>("PetHatchGuideView"); }

  void Init(const ViewArguments& data) override { curIndex_ = data.Get<int>(0); }
  void Show() override;
  Sequence ShowGuide(Node item = {});  // its next step. The last one shows that item
  void SetGuideStepCompleted();
  void OnHeartTapped();  // the bubble that it points at

 private:
  Sequence ShowItem(Node item);
  void OnBtnOK();

  Ref<Button> ok_ = Child("BtnOK");
  int curIndex_ = Name;  // the step to show next
};

#endif
