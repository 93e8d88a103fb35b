// The cells of the lists on the pets' screen: items to give, and the player's pets.
#ifndef PETS_PETS_VIEW_PET_CELLS_H
#define PETS_PETS_VIEW_PET_CELLS_H

#include "engine/messages.h"
#include "pets/needs.h"
#include "ui/PetGameCompletedView/hatch_progress.h"
#include "ui/widgets/select_widgets.h"

using ItemType = CommonSelectItem::ItemType;
constexpr Pets::StateType NeedFor(ItemType type) { return Pets::StateType(type); }  // both enums have the same order

// An item, and how many of it the player has. A tap gives one to the pet, or opens the shop if there is none.
class FeedItem : public CommonSelectItem {
 public:
  const GameData::PetResourceItem& GetModel() const { return static_cast<const GameData::PetResourceItem&>(*baseRes); }
  Node GetIcon() const { return icon_; }
  void OnBtnClick(bool fromBubble);

 private:
  void OnBtnClick() override { OnBtnClick(false); }
  void ShowIcon() override;
  void SetDataPet(ItemType) override;
  void UpdateCount(std::string itemName, int count, bool showNew);
  void TryUseItem(bool fromBubble);

  Node icon_ = Child("Icon"), badge_ = Child("Owned");
  Ref<Text> number_ = Child("Num");
  ItemType type_{};
  Lasting whenBought_;
};

// One of the player's pets, or its egg with the remaining time.
class PetItem : public CommonSelectItem {
 public:
  const std::string& Id() const { return static_cast<const GameData::Pet&>(*baseRes).nameId; }

 private:
  void ShowIcon() override;
  void OnBtnClick() override;
  void UpdateIcon();

  Node petRoot_ = Child("PetRoot");
  Ref<HatchProgress> eggRoot_ = Child("EggRoot");
  Lasting whenHatched_, whenEggTicks_;
};

#endif
