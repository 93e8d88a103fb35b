// Keeps the most recently used objects in memory, so that they needn't be loaded again.
#ifndef ENGINE_STORE_LATEST_H
#define ENGINE_STORE_LATEST_H

#include <memory>
#include <vector>

namespace engine::inside {

template <class T> class Latest {
 public:
  explicit Latest(size_t most) : most_(most) {}
  void Keep(std::shared_ptr<T> used) {
    std::erase(kept_, used);
    kept_.push_back(std::move(used));
    if (kept_.size() > most_) kept_.erase(kept_.begin());
  }

 private:
  size_t most_;
  std::vector<std::shared_ptr<T>> kept_;
};

}  // namespace engine::inside
#endif
