// The animated figures on the pets' screen: the pet or its egg, and the hearts that rise while it is stroked.
#ifndef PETS_PETS_VIEW_SPINE_MANAGER_H
#define PETS_PETS_VIEW_SPINE_MANAGER_H

#include "pets/PetsView/pet_cells.h"

// The clips that every pet has. Each clip except Bath is followed by its dirty version.
// clang-format off
enum class SpineAniName {
  Bath, BigEat, BigEat_Dirty, HandDrink, HandDrink_Dirty, HandEat, HandEat_Dirty, Hungry, Hungry_Dirty,
  Idle_01, Idle_01_Dirty, Idle_02, Idle_02_Dirty, Idle_03, Idle_03_Dirty, Idle_04, Idle_04_Dirty,
  Play, Play_Dirty, Sleep, Sleep_Dirty, Wronged, Wronged_Dirty
};
// clang-format on
constexpr SpineAniName Dirty(SpineAniName clean) { return SpineAniName(int(clean) + 1); }
enum class EggSkinName { D1, D2 };

class SpineManager : public Component {
 public:
  void ShowPet(const std::string& id, bool isEgg);  // replaces the pet or egg shown before

  void PlayAnimationByAniName(SpineAniName);  // plays the clip in a loop
  // Plays the clip once, with this item in the picture.
  Awaitable PlayAnimationByStringAndNameId(ItemType, SpineAniName, const std::string& nameId);
  Awaitable ShowEggSpineAnimation(EggSkinName, int clip);  // odd clips loop; even ones play once and can be awaited
  void PlayHeartAnimation();
  void StopHeartAnimation();

 private:
  Ref<Puppet> puppet_, hearts_;
};

#endif
