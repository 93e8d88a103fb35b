#include "engine/store/worker.h"

namespace engine::inside {

Worker::~Worker() {
  {
    std::lock_guard lock(mutex_);
    isEnding_ = true;
  }
  hasNews_.notify_one();
  if (thread_.joinable()) thread_.join();
}

void Worker::Do(std::function<void()> work) {
  std::lock_guard lock(mutex_);
  work_.push_back(std::move(work));
  if (!thread_.joinable()) thread_ = std::thread([this] { Run(); });
  hasNews_.notify_one();
}

void Worker::Run() {
  std::unique_lock lock(mutex_);
  for (;;) {
    hasNews_.wait(lock, [this] { return isEnding_ || !work_.empty(); });
    if (work_.empty()) return;
    std::function<void()> work = std::move(work_.front());
    work_.pop_front();
    lock.unlock();
    work();
    work = nullptr;  // destroyed without the lock, because destroying what it has captured may take a while
    lock.lock();
  }
}

}  // namespace engine::inside
