// Tools that lie beside the work. Each may be carried about at any time, but only the one that is due may come near.
#ifndef LEVELS_CLEANING_WORK_AREA_H
#define LEVELS_CLEANING_WORK_AREA_H

#include "levels/toolkit/carry/tool.h"
#include "levels/toolkit/guide/marks.h"

// It sits on the level, whose "Marks" show the cross when another tool is brought there. That one flies back.
//   work_->Guard(rug_.Bounds(), {roller_, sponge_});
//   work_->due = roller_;
class WorkArea : public Component {
 public:
  static constexpr int resting = 20, held = 30;  // the orders of what lies beside the work, and of what is in the hand
  Ref<Tool> due;
  Callback<> whenDueIsTaken;
  bool keepsTidy = false;  // any other also flies back when it is let go, without a cross

  void Guard(Rect area, const std::vector<Ref<Tool>>& tools);
  Sequence SendBack(Ref<Tool>);  // there it can be taken again

 private:
  void Take(Ref<Tool>);
  Sequence KeepOut(Ref<Tool>, Rect area);

  Ref<Marks> marks_ = Child("Marks");
};

#endif
