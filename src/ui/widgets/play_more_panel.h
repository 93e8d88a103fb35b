// Other games, below the end of a level: a strip of them, and all of them once the panel is pulled up.
#ifndef UI_WIDGETS_PLAY_MORE_PANEL_H
#define UI_WIDGETS_PLAY_MORE_PANEL_H

#include "ui/widgets/category_list.h"
#include "ui/widgets/select_widgets.h"

// Sits on the "PlayMore" of the prop "play_more".
class PlayMorePanel : public Component {
 public:
  void Init(Node home);  // it waits below the screen. That button gives way while it is up
  Tween ComeIn();
  void SetRaised(float share);  // of its way for the banner
  void LetShineThrough() { panel_.SetAlpha(0.8f); }

 private:
  void PlayMore(GameData::GameCategory);
  Sequence OnBtnUpAndDown();
  Tween Move(float& share, float to, Seconds);
  void Place();

  Ref<Widget> panel_ = Child("Panel");  // a finger on it doesn't touch what it covers
  Ref<Button> up_ = Child("Up");
  Node meadow_ = Child("Meadow"), home_;
  Node arrow_ = Child("Arrow"), heading_ = Child("PlayMoreText"), grid_ = Child("Grid");
  Ref<FinishViewSelectTypeWidget> strip_ = Child("Strip");
  Ref<GameCategoryListWidget> categories_ = Child("Categories");
  float restsAt_ = object.LocalPosition().y, gridAt_ = grid_.LocalPosition().y, meadowAt_ = meadow_.LocalPosition().y;

  bool isCategoryPop_ = false;
  float in_ = 0, open_ = 0, raised_ = 0;  // shares of its three ways
  Tween pull_;
};

#endif
