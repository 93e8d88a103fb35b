// Cells that show a category of the game: in a strip to choose from, and in the slot machine.
#ifndef UI_WIDGETS_CATEGORY_ITEMS_H
#define UI_WIDGETS_CATEGORY_ITEMS_H

#include "ui/widgets/select_widgets.h"

// Needs the children "NormalSelect" (the frame while the cell isn't chosen), "NameText" and "lockObj". A separate
// caption for closed categories is optional: "lockTextObj" with "unlockLevelText".
class SelectPartTypeItem : public CommonSelectItem {
 public:
  void OnBtnMask();  // enters the category if the cell is already chosen
  void ShowSelect() override;
  void HideSelect() override;

 private:
  void OnBtnClick() override { IsSelectOn ? OnBtnMask() : CommonSelectItem::OnBtnClick(); }
  void WhenHidden() override { body_.StopTweens(); }
  void ShowIcon() override;
  bool ShowPicture();
  const GameData::GameCategory& Category() const { return dynamic_cast<const GameData::GameCategory&>(*baseRes); }
  bool IsOpen() const;
  Sequence EnterCategory();

  Node frame_ = Child("NormalSelect"), body_ = Child("Body"), pulsing_ = Child("subBody");
  Node lock_ = Child("lockObj");
  Ref<Text> name_ = Child("NameText");
};

class RandomItem : public Component {
 public:
  std::string CategoryName() const { return categoryName_->String(); }
  void SetIcon(std::string_view levelIcon) { categoryIcon_->SetSpriteIfThere(levelIcon); }
  void SetCategory(GameData::GameCategory);
  const GameData::GameCategory& GetRandomCategory() const { return category_; }

 private:
  Ref<Image> categoryIcon_ = Child("ImgLevelIcon");
  Ref<Text> categoryName_ = Child("TxtLevelName");
  GameData::GameCategory category_;
};

#endif
