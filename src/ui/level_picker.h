// A dialog for testers to choose a level. It only reports the level's number; the caller loads the level.
// Arguments: the current level, the number of levels, and a callback for the choice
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
  virtual std::vector<Entry> Entries() const;  // one entry for each level, from 1

 private:
  Ref<DropDown> myDropdown_ = Child("Choice");
  Ref<Text> resultText_ = Child("Result");
  Ref<Button> close_ = Child("Close");
  int totalLevel_ = 0;
  Callback<int> selectLevelCallback_;
};

#endif
