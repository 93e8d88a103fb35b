// Per-frame updates for objects that aren't components of the scene.
#ifndef FOUNDATION_THREADS_H
#define FOUNDATION_THREADS_H

// After AddUpdate, OnUpdate is called in every frame, when all nodes have moved. The destructor ends these calls.
struct IUpdate {
  virtual ~IUpdate();
  virtual void OnUpdate() = 0;
};

namespace ThreadManager {

void AddUpdate(IUpdate* item);  // adding an item twice has no further effect
void RemoveUpdate(IUpdate* item);

}  // namespace ThreadManager

#endif
