// For what does something in every frame, but is no thing of the scene.
#ifndef FOUNDATION_THREADS_H
#define FOUNDATION_THREADS_H

// What is called in every frame, when all that moves has moved. It leaves the list by itself when it goes.
struct IUpdate {
  virtual ~IUpdate();
  virtual void OnUpdate() = 0;
};

namespace ThreadManager {

void AddUpdate(IUpdate* item);  // twice is once
void RemoveUpdate(IUpdate* item);

}  // namespace ThreadManager

#endif
