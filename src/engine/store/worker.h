// A thread that runs tasks one after the other, so that no frame waits for the disk or the network.
#ifndef ENGINE_STORE_WORKER_H
#define ENGINE_STORE_WORKER_H

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

namespace engine::inside {

class Worker {
 public:
  ~Worker();                            // finishes the remaining tasks first
  void Do(std::function<void()> work);  // `work` must not throw

 private:
  void Run();

  std::mutex mutex_;
  std::condition_variable hasNews_;
  std::deque<std::function<void()>> work_;
  bool isEnding_ = false;
  std::thread thread_;  // started with the first task
};

}  // namespace engine::inside
#endif
