// Widgets of the pets' screen. They only show things and report touches; the screen changes the pet.
#ifndef PETS_PETS_VIEW_PET_WIDGETS_H
#define PETS_PETS_VIEW_PET_WIDGETS_H

#include "pets/PetsView/pet_cells.h"

// A bar for each need, in the order of Pets::StateType. "Fill" is the bar itself, "Percent" its label.
class AnimalStateManager : public Component {
 public:
  void SetAnimalState(Pets::StateType, double value, bool doAnimation);

 private:
  Tween moves_[std::size(Pets::allNeeds)];
};

// Makes the bars of the needs clickable. Each one except the heart opens its shelf of items.
class PetButtonManager : public Component {
 public:
  void Fill();
  void OnHeart(Callback<> callback) { heart_ = std::move(callback); }
  void OnButtonClicked(int index, bool fromBubble);
  // Scrolls to the item and returns its cell, or nullptr if the shelf doesn't have it.
  Ref<FeedItem> BringIntoView(int index, std::string_view iconName);
  void Close();
  void ResetButtonAlpha();

 private:
  static constexpr int none = -1;
  void ShowSelectedPanel(int index);
  void DimAllBut(int index);

  Node stateButtons_ = Child("Needs");
  Ref<PetSelectTypeWidget> itemGroups_[4] = {nullptr, Child("FoodShelf"), Child("WaterShelf"), Child("WashShelf")};
  int selected_ = none;
  Tween slide_;
  Callback<> heart_;
};

// Reports when the player strokes the pet, that is, drags a finger over it.
class PetGestureAnimation : public Widget {
 public:
  void SetPointerDownCallback(Callback<> callback) { pointerDown_ = std::move(callback); }
  void SetTouchDownCallbackAndMoveCallbackAndTouchUpCallback(Callback<> down, Callback<> touching, Callback<> up);
  void EndStroke();  // ends the current stroke even if the finger is still down

 private:
  bool HandlePress(const Finger&) override;
  bool HandleDragBegin(const Finger&) override;
  void HandleDragEnd(const Finger&) override { EndStroke(); }
  void WhenHidden() override { EndStroke(); }
  Sequence Tick();

  Callback<> pointerDown_, touchDown_, touching_, touchUp_;
  Sequence ticking_;
};

// The pet's name and age. A name that is too long scrolls past. A tap lets the player change the name.
class PetNamePlate : public Component {
 public:
  PetNamePlate();
  void ShowPet(const Pets::PetInfo&);
  void ShowAge(const Pets::PetInfo&);

 private:
  Node icon_ = Child("PetIcon"), names_ = Child("Names");
  Ref<Text> name_ = Child("PetName"), nameAgain_ = Child("PetNameAgain"), age_ = Child("PetAge");
  float middle_ = names_.LocalPosition().x;
};

// The speech bubble in which an egg makes cracking noises now and then.
class EggBubble : public Component {
 public:
  void SetTalking(bool);

 private:
  Sequence Talk();

  Ref<ScreenRect> cloud_ = Child("Pill");
  Ref<Text> words_ = Child("Words");
  Sequence talking_;
};

// An item's picture that flies to the pet.
class ImageTranslation : public Component {
 public:
  Sequence startPlayAnimation(Vec pointA, Vec pointC);  // flies from A to a point slightly below C, in world space
};

#endif
