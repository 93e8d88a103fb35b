// Strips of things to choose from: pets, food, categories. There is a cell for each, and one of them is the chosen one.
#ifndef UI_WIDGETS_SELECT_WIDGETS_H
#define UI_WIDGETS_SELECT_WIDGETS_H

#include "data/common_enum.h"
#include "data/game_data.h"
#include "engine/engine.h"
#include "engine/scroll.h"

using Selectable = std::shared_ptr<const GameData::BaseRes>;

// A cell shows its "Icon". It may have the badges "AD" and "Cost" for what isn't free yet, and the marks "Select" and
// "SelectIcon" of the chosen one.
class CommonSelectItem : public Component {
 public:
  enum class ItemType { None, Food, Water, WashTool };
  void SetData(Selectable, Callback<Ref<CommonSelectItem>, bool> onChangeClick, ItemType);
  void SelectOn(bool isOn) { isOn ? ShowSelect() : HideSelect(); }
  void ForceFree();                             // whatever its record says
  void UnlockResAndSelect();                    // from now on it is free
  void onIconLoaded(const GameData::BaseRes&);  // what was missing has come. Others may hear of it, too
  void onDependenceLoaded(int type, std::string_view name);
  virtual void SelectOver() { ShowSelect(); }  // chosen by the strip, and not by the player
  virtual void ShowSelect();                   // the strip hears of it
  virtual void HideSelect();
  void Release() {}  // a cell holds nothing but its own things

  // For whoever unlocks it
  virtual bool NeedShowBanner() const { return true; }
  virtual CommonEnum::REWARDED_PLACE UnlockRewardedPlace() const { return CommonEnum::REWARDED_PLACE::Unknown; }

  Selectable baseRes;
  bool IsSelectOn = false;

 protected:
  virtual void OnBtnClick();
  virtual void ShowIcon() {}
  virtual void SetDataPet(ItemType) {}  // food, a drink, or something to wash a pet with

 private:
  void onAllResReady();
  void ShowState();
  void ShowPart(std::string_view name, bool isShown) const;

  GameData::ResState state_{};
  bool isBaseMapColorSelect_ = FromScene("isBaseMapColorSelect", false);
  Callback<Ref<CommonSelectItem>, bool> changed_;
};

// A strip has a "ScrollArea" and an "ItemTemplate", how a cell looks. It waits below the screen until it is loaded.
class NormalSelectWidget : public Component {
 public:
  // They stand in their own order. `onSelect` hears of each that is chosen; the first may be chosen at once.
  template <std::derived_from<GameData::BaseRes> T>
  void SetSelectData(std::string_view title, const std::vector<T>& datas, Callback<Selectable> onSelect,
                     bool autoSelectFirst, bool randomPosX = false, bool isNaviFree = false) {
    std::vector<Selectable> all;
    for (const T& data : datas) all.push_back(std::make_shared<T>(data));
    Fill(title, std::move(all), std::move(onSelect), {autoSelectFirst, randomPosX, isNaviFree});
  }
  void Init();                                         // empty, and out of sight
  virtual void Load() = 0;                             // into its place
  void EnaleRepeatClick() { canRepeatClick_ = true; }  // then the chosen one can be chosen again
  Ref<ScrollView> GetScrollArea() const { return scrollArea_; }

  static constexpr Vec viewRemovePosition{0, -600};  // out of sight

 protected:
  virtual void ShowTitle(std::string_view) {}
  virtual float FirstCellX() const;  // of the first cell, from the middle of the window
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
  float margin_ = FromScene("margin", 0.f);  // before the first of many cells, and after the last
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

// Large cards. The one in the middle is the chosen one, and those beside it are smaller.
class SelectGameTypeWidget : public NormalSelectWidget {
 public:
  void Load() override;

 private:
  float FirstCellX() const override { return 0; }
  void EveryFrame(Seconds) override;
  void OnBeginDrag();
  void OnEndDrag();

  float swipeThreshold_ = FromScene("swipeThreshold", 0.05f);  // of the screen's width
  Seconds swipeTime_ = FromScene("swipeTime", 0.2s);
  int middle_ = 0;
  Vec dragFrom_;
  Seconds dragBegan_{};
};

#endif
