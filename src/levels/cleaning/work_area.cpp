/*
 * Watches each guarded tool and sends it back when it goes where it may not. Guard starts one
 * endless KeepOut per tool; all compare with the shared `due`, which the level can change while
 * they run.
 */
#include "levels/cleaning/work_area.h"

void WorkArea::Guard(Rect area, const std::vector<Ref<Tool>>& tools) {
  for (Ref<Tool> tool : tools) {
    tool->SetTouchDownAndTouchUpCallback({this, [this, tool] { Take(tool); }},
                                         {this, [tool] { tool.SetOrder(resting); }});
    Run(KeepOut(tool, area));
  }
}

void WorkArea::Take(Ref<Tool> tool) {
  tool.SetOrder(held);
  tool.SetIndex(tool.Parent().ChildCount() - 1);  // a tool that is dropped on another one lies in front of it
  if (tool == due) whenDueIsTaken();
}

Sequence WorkArea::KeepOut(Ref<Tool> tool, Rect area) {
  tool->EnableTouchInput();
  for (;;) {
    const bool isLetGo = co_await tool->MovedOrDropped();
    if (tool == due) continue;
    const bool intrudes = !isLetGo && area.Contains(tool.Position());
    if (intrudes) marks_->PlayWrongAnimation();
    // Waiting here keeps the loop from judging the moves of a tool that is flying back.
    if (intrudes || (isLetGo && keepsTidy)) co_await SendBack(tool);
  }
}

Sequence WorkArea::SendBack(Ref<Tool> tool) {
  co_await tool->PutBack();
  tool.SetOrder(resting);
  tool->EnableTouchInput();
}
