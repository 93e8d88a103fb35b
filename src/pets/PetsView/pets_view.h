// The pets' screen. Eggs wait here until they hatch; pets ask for things and are stroked, fed and bathed.
#ifndef PETS_PETS_VIEW_PETS_VIEW_H
#define PETS_PETS_VIEW_PETS_VIEW_H

#include "engine/messages.h"
#include "pets/PetsView/pet_cells.h"
#include "pets/PetsView/pet_widgets.h"
#include "pets/PetsView/spine_manager.h"
#include "ui/home_screen.h"

// Argument: where the player comes from, for analytics; "claimEgg" also selects the newest egg
class PetsView : public TabView {
 public:
  // Empty if the screen isn't open.
  static Ref<PetsView> Find() { return ViewController::GetView<PetsView>("PetsView"); }

  void Init(const ViewArguments&) override;
  void Show() override;
  void EnterTabMode() override;
  void ReActive(std::string lastViewName) override;
  void Close() override;

  const Pets::PetInfo& CurPetInfo() const { return pet_; }
  bool CurrentPetIsEgg() const { return pet_.IsEgg; }
  void Rename(std::string name);
  Sequence ShowFeedAnim(ItemType, Node foodIcon, GameData::PetResourceItem);

  // For the tutorial
  void OpenGuide();  // opens the tutorial at the saved step; does nothing if it is completed or already open
  void DoNextGuide(Node item = {});  // does nothing if the tutorial isn't open

 private:
  void FillPickers();
  void SelectPet(Selectable);
  void UpdatePetUI(bool doAnimation);
  void AdjustForBanner(bool active);
  void OnBtnBack();

  Sequence RestInStage(int stage);
  Sequence TickHatch();
  void UpdateHatchProgress();
  void ReduceHatchTime(int seconds);
  void OpenSpeedUp();
  Sequence HatchEgg();
  void ReportHatch() const;

  Sequence KeepUpToDate();
  void UpdateCurrentPetState(bool doAnimation);
  void ShowBars(bool doAnimation);
  void Rest();
  SpineAniName AsItLooks(SpineAniName clean) const;
  void UpdateBubbleState();
  void BubbleButtonClicked(size_t place);
  Sequence LeadGuideTo(Node item);

  void OnStrokeBegin();
  void OnStroke();
  void OnStrokeEnd();
  void BlockTouches(bool);

  void TryOpenGuide();
  void ShowTouchGuide();

  Node background_ = Child("BG"), cushion_ = Child("Cushion"), bannerRect_ = Child("BannerRect"),
       coins_ = Child("Coins");
  Ref<SpineManager> spineManager_ = Child("Stage");
  Ref<PetGestureAnimation> gesture_ = Child("StrokeArea");
  Node bubbleRoot_ = Child("Bubbles"), mouth_ = Child("FlightGoal");
  Ref<AnimalStateManager> bars_ = Child("Needs");
  Ref<PetButtonManager> buttons_ = Child("BannerRect");
  Ref<PetSelectTypeWidget> petPicker_ = Child("PetList");
  Ref<PetNamePlate> namePlate_ = Child("PetInfo");
  Ref<ImageTranslation> flyingItem_ = Child("TranslationFile");
  Ref<HatchProgress> countdown_ = Child("HatchProgress");
  Ref<EggBubble> eggBubble_ = Child("EggBubble");
  Ref<Button> back_ = Child("Back"), speedUp_ = Child("SpeedUp");
  float tabHeight_ = FromScene("tabHeight", 0.f);

  Pets::PetInfo pet_;  // the pet or egg that is shown
  std::string fromWhere_;
  std::vector<Pets::StateType> bubbles_;
  bool isAsleep_ = false, hasBanner_ = false;
  Sequence hatching_, refreshing_;
  Lasting purring_;
  Lasting whenEggTicks_ = Listen("UpdateHatchProcess", {this, &PetsView::UpdateHatchProgress});
};

#endif
