// Keeps tools away from the work until it is their turn. Every tool can be picked up at any time, but only the tool
// that is due may enter the work area.
#ifndef LEVELS_CLEANING_WORK_AREA_H
#define LEVELS_CLEANING_WORK_AREA_H

#include "levels/toolkit/carry/tool.h"
#include "levels/toolkit/guide/marks.h"

// Attach it to the level. A tool that enters the area out of its turn flies back, and the level's "Marks" show a cross.
//   work_->Guard(rug_.Bounds(), {roller_, sponge_});
//   work_->due = roller_;
class WorkArea : public Component {
 public:
  static constexpr int resting = 20, held = 30;  // draw orders of idle tools and of the held tool
  Ref<Tool> due;
  Callback<> whenDueIsTaken;
  // Tools that aren't due also fly back when they are dropped outside the area, without a cross.
  bool keepsTidy = false;

  void Guard(Rect area, const std::vector<Ref<Tool>>& tools);
  Sequence SendBack(Ref<Tool>);  // puts the tool back, and lets the player pick it up again

 private:
  void Take(Ref<Tool>);
  Sequence KeepOut(Ref<Tool>, Rect area);

  Ref<Marks> marks_ = Child("Marks");
};

#endif
