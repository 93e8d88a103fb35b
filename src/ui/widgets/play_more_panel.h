// The panel with other games on the screens after a level: a strip of categories, or all of them when pulled up.
#ifndef UI_WIDGETS_PLAY_MORE_PANEL_H
#define UI_WIDGETS_PLAY_MORE_PANEL_H

#include "ui/widgets/category_list.h"
#include "ui/widgets/select_widgets.h"

// Used on the node "PlayMore" of the prop "play_more".
class PlayMorePanel : public Component {
 public:
  void Init(Node home);  // puts the panel below the screen; the button `home` is hidden while the panel is pulled up
  Tween ComeIn();
  void SetRaised(float fraction);  // how far the panel is raised for the banner, from 0 to 1
  void LetShineThrough() { panel_.SetAlpha(0.8f); }

 private:
  void PlayMore(GameData::GameCategory);
  Sequence OnBtnUpAndDown();
  Tween Move(float& fraction, float to, Seconds);
  void Place();

  Ref<Widget> panel_ = Child("Panel");  // blocks touches on what the panel covers
  Ref<Button> up_ = Child("Up");
  Node meadow_ = Child("Meadow"), home_;
  Node arrow_ = Child("Arrow"), heading_ = Child("PlayMoreText"), grid_ = Child("Grid");
  Ref<FinishViewSelectTypeWidget> strip_ = Child("Strip");
  Ref<GameCategoryListWidget> categories_ = Child("Categories");
  float restsAt_ = object.LocalPosition().y, gridAt_ = grid_.LocalPosition().y, meadowAt_ = meadow_.LocalPosition().y;

  bool isCategoryPop_ = false;
  float in_ = 0, open_ = 0, raised_ = 0;  // progress of the panel's three movements, from 0 to 1
  Tween pull_;
};

#endif
