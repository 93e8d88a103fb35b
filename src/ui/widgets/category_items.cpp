#include "ui/widgets/category_items.h"

#include "data/sr_options.h"
#include "game/services.h"
#include "ui/widgets/tile_list.h"

bool SelectPartTypeItem::IsOpen() const { return UserData::GetGameCategoryUnlock(Category().categoryId); }

void SelectPartTypeItem::ShowIcon() {
  const GameData::GameCategory& category = Category();
  const bool isOpen = IsOpen(), hasPicture = ShowPicture();
  const std::string level = Translate("Level _N_", category.unLockLevel);
  Node caption = object.Child("lockTextObj");
  name_->SetColor(hasPicture ? "#FFFFFF" : "#FF0000");
  name_->SetText(isOpen ? Translate(category.Name) : level);
  name_.Show(isOpen || !caption);
  if (caption) {
    Ref<Text> text = object.Child("unlockLevelText").Get<Text>();
    for (Node part : {caption, Node(text)}) part.Show(!isOpen);
    text->SetText(level);
  }
  lock_.Show(!isOpen);
  frame_.Show();
  object.Child("SelectIcon").Show();
}

// A closed category has a separate picture, or its usual one is made paler. Returns false if there is no picture.
bool SelectPartTypeItem::ShowPicture() {
  Ref<Image> icon = object.Child("Icon").Add<Image>();
  const std::string& id = Category().categoryId;
  const bool isClosedPicture = !IsOpen() && icon->SetSpriteIfThere(GameData::GetGameCategoryLockSpriteIcon(id));
  icon->SetVeil(IsOpen() || isClosedPicture ? "#FFFFFF00" : Tile::closedVeil);
  return isClosedPicture || icon->SetSpriteIfThere(GameData::GetGameCategorySpriteIcon(id));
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
  if (IsSelectOn) Run(EnterCategory());
}

Sequence SelectPartTypeItem::EnterCategory() {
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
