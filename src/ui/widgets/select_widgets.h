// Strips of cells to choose from: pets, pet items, categories. One cell at a time is chosen.
#ifndef UI_WIDGETS_SELECT_WIDGETS_H
#define UI_WIDGETS_SELECT_WIDGETS_H

#include "data/common_enum.h"
#include "data/game_data.h"
#include "engine/engine.h"
#include "engine/scroll.h"

using Selectable = std::shared_ptr<const GameData::BaseRes>;

// A cell needs a child "Icon". Optional children are the badges "AD" and "Cost" for items that aren't free yet, and the
// marks "Select" and "SelectIcon" for the chosen cell.
class CommonSelectItem : public Component {
 public:
  enum class ItemType { None, Food, Water, WashTool };
  void SetData(Selectable, Callback<Ref<CommonSelectItem>, bool> onChangeClick, ItemType);
  void SelectOn(bool isOn) { isOn ? ShowSelect() : HideSelect(); }
  void ForceFree();           // shows the item as free, without saving that
  void UnlockResAndSelect();  // makes the item free for good, and chooses it
  // To be called when an icon was loaded; updates the cell if it shows that icon.
  void onIconLoaded(const GameData::BaseRes&);
  void onDependenceLoaded(int type, std::string_view name);
  virtual void SelectOver() { ShowSelect(); }  // called if the strip chooses the cell, not the player
  virtual void ShowSelect();                   // marks the cell as chosen, and tells the strip
  virtual void HideSelect();
  void Release() {}  // nothing to do: a cell only holds its own nodes

  // Properties for a popup that unlocks the item
  virtual bool NeedShowBanner() const { return true; }
  virtual CommonEnum::REWARDED_PLACE UnlockRewardedPlace() const { return CommonEnum::REWARDED_PLACE::Unknown; }

  Selectable baseRes;
  bool IsSelectOn = false;

 protected:
  virtual void OnBtnClick();
  virtual void ShowIcon() {}
  virtual void SetDataPet(ItemType) {}  // called for food, drinks and items for washing

 private:
  void onAllResReady();
  void ShowState();
  void ShowPart(std::string_view name, bool isShown) const;

  GameData::ResState state_{};
  bool isBaseMapColorSelect_ = FromScene("isBaseMapColorSelect", false);
  Callback<Ref<CommonSelectItem>, bool> changed_;
};

// Needs the children "ScrollArea" and "ItemTemplate", the node that is copied for each cell. The strip is below the
// screen until Load.
class NormalSelectWidget : public Component {
 public:
  // Replaces all cells: adds one for each item, sorted by `Order`. `onSelect` is called for each item that is chosen.
  // `autoSelectFirst` chooses the first item at once. `randomPosX` scrolls to a random position. `isNaviFree` scrolls
  // to a random free item, and makes that the first choice.
  template <std::derived_from<GameData::BaseRes> T>
  void SetSelectData(std::string_view title, const std::vector<T>& datas, Callback<Selectable> onSelect,
                     bool autoSelectFirst, bool randomPosX = false, bool isNaviFree = false) {
    std::vector<Selectable> all;
    for (const T& data : datas) all.push_back(std::make_shared<T>(data));
    Fill(title, std::move(all), std::move(onSelect), {autoSelectFirst, randomPosX, isNaviFree});
  }
  void Init();                                         // removes all cells, and hides the strip below the screen
  virtual void Load() = 0;                             // moves the strip to its place on the screen
  void EnaleRepeatClick() { canRepeatClick_ = true; }  // lets the player choose the chosen item again
  Ref<ScrollView> GetScrollArea() const { return scrollArea_; }

  static constexpr Vec viewRemovePosition{0, -600};  // below the screen

 protected:
  virtual void ShowTitle(std::string_view) {}
  virtual float FirstCellX() const;  // x of the first cell, from the middle of the window
  void PlaceAt(Vec);
  float Step() const { return itemWidth_ + spacing_; }

  Ref<ScrollView> scrollArea_ = Child("ScrollArea");
  std::vector<Ref<CommonSelectItem>> items_;
  Ref<CommonSelectItem> chosen_;

 private:
  struct Begin {
    bool isFirstChosen, isAnywhere, isAtFreeOne;
  };
  void Fill(std::string_view title, std::vector<Selectable>, Callback<Selectable> onSelect, Begin);
  Ref<CommonSelectItem> AddCell(Selectable);
  void OnChangeItem(Ref<CommonSelectItem>, bool useful);

  Node itemTemplate_ = Child("ItemTemplate");
  float itemWidth_ = FromScene("itemWidth", 813.f), spacing_ = FromScene("spacingX", -20.f);
  float margin_ = FromScene("margin", 0.f);  // space before the first of many cells, and after the last
  CommonSelectItem::ItemType petItemType_ = FromScene("petItemType", CommonSelectItem::ItemType::None);
  bool canRepeatClick_ = false;
  Callback<Selectable> selected_;
};

class PetSelectTypeWidget : public NormalSelectWidget {
 public:
  void Load() override;
};

class FinishViewSelectTypeWidget : public NormalSelectWidget {
 public:
  void SetState(bool isNew) { isNew_ = isNew; }
  void Load() override;

 private:
  bool isNew_ = false;
};

// A strip of large cards. The card in the middle is chosen; the others are smaller.
class SelectGameTypeWidget : public NormalSelectWidget {
 public:
  void Load() override;

 private:
  float FirstCellX() const override { return 0; }
  void EveryFrame(Seconds) override;
  void OnBeginDrag();
  void OnEndDrag();

  float swipeThreshold_ = FromScene("swipeThreshold", 0.05f);  // fraction of the screen's width
  Seconds swipeTime_ = FromScene("swipeTime", 0.2s);
  int middle_ = 0;
  Vec dragFrom_;
  Seconds dragBegan_{};
};

#endif
