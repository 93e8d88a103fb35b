// For testers: a list from which to choose a level. It only tells the number; whoever opened it loads the level.
// Given: the current level, how many there are, and the callback that hears the choice
#ifndef UI_LEVEL_PICKER_H
#define UI_LEVEL_PICKER_H

#include "engine/controls.h"
#include "game/view.h"

class LevelPicker : public View {
 public:
  void Init(const ViewArguments&) override;
  void Show() override;

 protected:
  struct Entry {
    std::string text;
    int level;
  };
  virtual std::vector<Entry> Entries() const;  // all numbers, from 1

 private:
  Ref<DropDown> myDropdown_ = Child("Choice");
  Ref<Text> resultText_ = Child("Result");
  Ref<Button> close_ = Child("Close");
  int totalLevel_ = 0;
  Callback<int> selectLevelCallback_;
};

#endif
