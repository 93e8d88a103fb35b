// A parallel loop.
#ifndef CONTENT_PARALLEL_H
#define CONTENT_PARALLEL_H

#include <atomic>
#include <exception>
#include <mutex>
#include <thread>
#include <vector>

namespace content {

// Calls `work` with every number below `count` on up to `threads` threads, and returns when all calls are done. An
// exception stops the loop early and is rethrown here.
void ForEach(int count, int threads, auto work) {
  std::atomic<int> next = 0;
  std::exception_ptr thrown;
  std::once_flag isFirst;
  auto run = [&] {
    try {
      for (int i; (i = next++) < count;) work(i);
    } catch (...) {
      std::call_once(isFirst, [&] { thrown = std::current_exception(); });
      next = count;
    }
  };
  {
    std::vector<std::jthread> others;
    for (int i = 1; i < threads && i < count; i++) others.emplace_back(run);
    run();
  }
  if (thrown) std::rethrow_exception(thrown);
}

}  // namespace content
#endif
