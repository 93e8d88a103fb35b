// A thread that does one thing after the other, so that no frame waits for a disk or the net.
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
  ~Worker();                            // does what is left
  void Do(std::function<void()> work);  // it must not throw

 private:
  void Run();

  std::mutex mutex_;
  std::condition_variable hasNews_;
  std::deque<std::function<void()>> work_;
  bool isEnding_ = false;
  std::thread thread_;  // begins with the first work
};

}  // namespace engine::inside
#endif
