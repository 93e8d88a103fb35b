// The parts of the pets' screen that answer a finger or tell how things stand. They keep nothing.
#ifndef PETS_PETS_VIEW_PET_WIDGETS_H
#define PETS_PETS_VIEW_PET_WIDGETS_H

#include "pets/PetsView/pet_cells.h"

// A bar for each need, in their order: its "Fill" rises, and its "Percent" says how far.
class AnimalStateManager : public Component {
 public:
  void SetAnimalState(Pets::StateType, double value, bool doAnimation);

 private:
  Tween moves_[std::size(Pets::allNeeds)];
};

// The bars are buttons, too. All but the heart have a shelf of items, which slides in.
class PetButtonManager : public Component {
 public:
  void Fill();
  void OnHeart(Callback<> callback) { heart_ = std::move(callback); }
  void OnButtonClicked(int index, bool fromBubble);
  Ref<FeedItem> BringIntoView(int index, std::string_view iconName);  // nothing if that shelf has no such item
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

// A finger that is drawn over the pet strokes it.
class PetGestureAnimation : public Widget {
 public:
  void SetPointerDownCallback(Callback<> callback) { pointerDown_ = std::move(callback); }
  void SetTouchDownCallbackAndMoveCallbackAndTouchUpCallback(Callback<> down, Callback<> touching, Callback<> up);
  void EndStroke();  // if there is one, though the finger is still down

 private:
  bool HandlePress(const Finger&) override;
  bool HandleDragBegin(const Finger&) override;
  void HandleDragEnd(const Finger&) override { EndStroke(); }
  void WhenHidden() override { EndStroke(); }
  Sequence Tick();

  Callback<> pointerDown_, touchDown_, touching_, touchUp_;
  Sequence ticking_;
};

// Name and age. A name that is too long for it runs through, and a tap asks for another.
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

// Now and then something is heard from inside the egg.
class EggBubble : public Component {
 public:
  void SetTalking(bool);

 private:
  Sequence Talk();

  Ref<ScreenRect> cloud_ = Child("Pill");
  Ref<Text> words_ = Child("Words");
  Sequence talking_;
};

// The picture of an item flies to the pet.
class ImageTranslation : public Component {
 public:
  Sequence startPlayAnimation(Vec pointA, Vec pointC);  // in the world. It ends a little below that
};

#endif
