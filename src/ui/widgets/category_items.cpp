#include "ui/widgets/category_items.h"

#include "data/sr_options.h"
#include "game/services.h"
#include "ui/widgets/tile_list.h"

bool SelectPartTypeItem::IsOpen() const { return UserData::GetGameCategoryUnlock(Category().categoryId); }

void SelectPartTypeItem::ShowIcon() {
  const GameData::GameCategory& category = Category();
  bool isOpen = IsOpen();
  Node caption = object.Child("lockTextObj");
  std::string level = Translate("Level _N_", category.unLockLevel);
  Ref<Image> icon = object.Child("Icon").Add<Image>();
  bool hasClosedPicture =
      !isOpen && icon->SetSpriteIfThere(GameData::GetGameCategoryLockSpriteIcon(category.categoryId));
  bool hasPicture =
      hasClosedPicture || icon->SetSpriteIfThere(GameData::GetGameCategorySpriteIcon(category.categoryId));
  icon->SetVeil(isOpen || hasClosedPicture ? "#FFFFFF00" : Tile::closedVeil);
  name_.SetColor(hasPicture ? "#FFFFFF" : "#FF0000");
  name_->SetText(isOpen ? Translate(category.Name) : level);
  name_.Show(isOpen || !caption);
  frame_.Show();
  object.Child("SelectIcon").Show();
  lock_.Show(!isOpen);
  if (!caption) return;
  caption.Show(!isOpen);
  Ref<Text> text = object.Child("unlockLevelText").Get<Text>();
  text.Show(!isOpen);
  text->SetText(level);
}

void SelectPartTypeItem::ShowSelect() {
  CommonSelectItem::ShowSelect();
  frame_.Hide();
  body_.SetScale(1);
}

void SelectPartTypeItem::HideSelect() {
  CommonSelectItem::HideSelect();
  frame_.Show();
  object.Child("SelectIcon").Show();
}

void SelectPartTypeItem::OnBtnMask() {
  if (IsSelectOn) Run(Enter());
}

Sequence SelectPartTypeItem::Enter() {
  co_await pulsing_.ScaleTo(0.9f, 0.1s).ThereAndBack();
  if (!IsOpen()) co_return;
  GameController::SetTestGame(false);
  SROptions::IsPalyLastLevel = true;
  GameController::gameFromWhere = GameController::GameWhere::homeIcon;
  GameController::EnterGame(Category());
}
COMPONENT(SelectPartTypeItem);

void RandomItem::SetCategory(GameData::GameCategory category) {
  category_ = std::move(category);
  categoryName_->SetText(category_.categoryId);
}
COMPONENT(RandomItem);
