#include "engine/run/posted.h"

#include <deque>
#include <mutex>
#include <thread>

#include "engine/objects/object.h"

namespace engine {

namespace {

std::mutex mutex;
std::deque<std::function<void()>> posted;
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
  std::thread([work = std::move(work), then = std::move(then)]() mutable {
    inside::Guard(work);
    if (then) Post(std::move(then));  // what it holds is freed on the main thread
  }).detach();
}

}  // namespace engine
