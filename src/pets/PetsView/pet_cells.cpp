/*
 * Fills the cells of the shelves and of the pet list, and handles taps on them. A tap on an item
 * either opens the shop or feeds the pet through PetsView::ShowFeedAnim. The cells don't call each
 * other: changes of stock and of eggs arrive as messages, and each cell then redraws itself.
 */
#include "pets/PetsView/pet_cells.h"

#include "game/services.h"
#include "game/sound_mgr.h"
#include "pets/PetHatchGuideView/pet_hatch_guide_view.h"
#include "pets/PetToastView/pet_toast_view.h"
#include "pets/PetsView/pets_view.h"
#include "services/event_logger.h"

// ---- An item

void FeedItem::ShowIcon() { icon_.SetSprite(GameData::GetPetsItemsSpriteIcon(GetModel().iconName)); }

void FeedItem::SetDataPet(ItemType type) {
  type_ = type;
  object.SetName(GetModel().name);
  UpdateCount(GetModel().name, UserData::GetPetItemCount(GetModel().name), false);
  whenBought_ = Listen<std::string, int, bool>("UpdateFeedCount", {this, &FeedItem::UpdateCount});
}

void FeedItem::UpdateCount(std::string itemName, int count, bool showNew) {
  // The message goes to the cells of all items, so each one picks out its own by name.
  if (itemName != GetModel().name) return;
  number_->SetNumber(count);
  badge_.Child("Some").Show(count > 0);
  if (showNew) badge_.ScaleTo(1, 0.4s, Ease::OutBack).From(1.6f);
}

void FeedItem::OnBtnClick(bool fromBubble) {
  PlaySound("button");
  Ref<PetHatchGuideView> guide = PetHatchGuideView::Find();
  // In the tutorial a tap on a bubble opens the shop even if the item is in stock, so that the
  // player gets to the step of taking food for free.
  if (UserData::GetPetItemCount(GetModel().name) < 1 || (guide && fromBubble)) {
    ViewController::ShowView("ConfirmPurchaseView", false,
                             {GetModel(), type_, fromBubble, nullptr, Ref<FeedItem>(this)});
    return;
  }
  TryUseItem(fromBubble);
  if (!guide) return;
  guide->SetGuideStepCompleted();
  guide->Close();
}

void FeedItem::TryUseItem(bool fromBubble) {
  Ref<PetsView> screen = object.GetInParents<PetsView>();
  if (screen->CurrentPetIsEgg()) {
    ViewController::ShowView("PetToastView", false,
                             {PetToastView::E_ToastFrom::PetsView, type_ == ItemType::WashTool ? "bath" : "feed"});
    return;
  }
  constexpr std::pair<const char*, const char*> events[] = {
      {"FeedFood", "isHungry"}, {"FeedDrink", "isThirsty"}, {"TakeShower", "isDirty"}};
  // The table starts at Food, so Food itself gives index 0. The type must be one of the three that
  // have a shelf.
  const auto [event, lack] = events[int(type_) - int(ItemType::Food)];
  EventLogger::LogToAll(event, {{"fromWhere", std::string(fromBubble ? "bubble" : "tapItem")},
                                {lack, Lacks(screen->CurPetInfo(), NeedFor(type_))},
                                {"clockTime", Now().hour},
                                {"remainingCoins", int(UserData::Money)}});
  // The pet is fed before the item is taken from the stock, so nothing is lost if the game is killed in between.
  const GameData::PetResourceItem& item = GetModel();
  Run(screen->ShowFeedAnim(type_, icon_, item));
  const int left = UserData::GetPetItemCount(item.name) - 1;
  UserData::SetPetItemCount(item.name, left);
  Send("UpdateFeedCount", item.name, left, false);
}
COMPONENT(FeedItem);

// ---- A pet

void PetItem::ShowIcon() {
  object.SetName(Id() + "Cell");
  petRoot_.SetSprite(GameData::GetPetsSpriteIcon(Id()));
  eggRoot_.Child("EggIcon").SetSprite(GameData::GetPetsItemsSpriteIcon(Id() + "_Egg"));
  // Both messages lead to UpdateIcon: one swaps the egg for the pet after hatching, the other
  // refreshes the remaining time.
  whenHatched_ = Listen("UpdatePetIcon", {this, &PetItem::UpdateIcon});
  whenEggTicks_ = Listen("UpdateHatchProcess", {this, &PetItem::UpdateIcon});
  UpdateIcon();
}

void PetItem::OnBtnClick() {
  PlaySound("button");
  ShowSelect();
}

void PetItem::UpdateIcon() {
  const Pets::PetInfo* pet = GameData::GetPetInfoWithId(Id());
  if (!pet) return;
  petRoot_.Show(!pet->IsEgg);
  eggRoot_.Show(pet->IsEgg);
  if (pet->IsEgg) eggRoot_->ShowTime(float(Pets::SecondsToHatch(*pet)));
}
COMPONENT(PetItem);
