// The puppets on the pets' screen: a pet, its egg, and the hearts that rise beside it.
#ifndef PETS_PETS_VIEW_SPINE_MANAGER_H
#define PETS_PETS_VIEW_SPINE_MANAGER_H

#include "pets/PetsView/pet_cells.h"

// The clips of every pet. All but the bath have a grubby twin, which comes next.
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
  void ShowPet(const std::string& id, bool isEgg);  // in the place of the one before

  void PlayAnimationByAniName(SpineAniName);                                                    // again and again
  Awaitable PlayAnimationByStringAndNameId(ItemType, SpineAniName, const std::string& nameId);  // once, with that item
  Awaitable ShowEggSpineAnimation(EggSkinName, int clip);  // odd ones go on for ever
  void PlayHeartAnimation();
  void StopHeartAnimation();

 private:
  Ref<Puppet> puppet_, hearts_;
};

#endif
