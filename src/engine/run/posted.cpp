#include "engine/run/posted.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <utility>

#include "engine/objects/object.h"

namespace engine {

namespace {

std::mutex mutex;
std::deque<std::function<void()>> posted;
int workers = 0;  // number of background threads
std::condition_variable hasNoWorkers;
const std::thread::id mainThread = std::this_thread::get_id();

}  // namespace

void Post(std::function<void()> work) {
  std::lock_guard lock(mutex);
  posted.push_back(std::move(work));
}

void RunPosted() {
  for (;;) {
    std::function<void()> work;
    {
      std::lock_guard lock(mutex);
      if (posted.empty()) return;
      work = std::move(posted.front());
      posted.pop_front();
    }
    inside::Guard(work);
  }
}

bool IsMainThread() { return std::this_thread::get_id() == mainThread; }

void InBackground(std::function<void()> work, std::function<void()> then) {
  std::lock_guard lock(mutex);
  std::thread([work = std::move(work), then = std::move(then)]() mutable {
    inside::Guard(std::exchange(work, nullptr));
    if (then) Post(std::move(then));  // moved, so that everything it has captured is freed on the main thread
    std::lock_guard lock(mutex);
    if (--workers == 0) hasNoWorkers.notify_all();
  }).detach();
  workers++;
}

void FinishBackgroundWork() {
  std::unique_lock lock(mutex);
  hasNoWorkers.wait(lock, [] { return workers == 0; });
}

}  // namespace engine
