// Pools of reusable objects of any type.
#ifndef STOCK_FOUNDATION_POOLS_H
#define STOCK_FOUNDATION_POOLS_H

#include <functional>
#include <memory>
#include <stdexcept>
#include <vector>

namespace QZCommon::UGUI::Collections {

// A pool that returns the most recently recycled element first.
template <class T> class Pool {
 public:
  using Element = std::shared_ptr<T>;
  using Action = std::function<void(T&)>;
  explicit Pool(Action actionOnGet = {}, Action actionOnRecycle = {})
      : actionOnGet_(std::move(actionOnGet)), actionOnRecycle_(std::move(actionOnRecycle)) {}

  Element Get() {
    if (stack_.empty()) stack_.push_back(std::make_shared<T>()), count_++;
    Element element = std::move(stack_.back());
    stack_.pop_back();
    if (actionOnGet_) actionOnGet_(*element);
    return element;
  }
  void Recycle(Element element) {
    if (!stack_.empty() && stack_.back() == element)
      throw std::logic_error("Internal error. Trying to destroy object that is already released to pool.");
    if (actionOnRecycle_) actionOnRecycle_(*element);
    stack_.push_back(std::move(element));
  }
  void Clear() { stack_.clear(), count_ = 0; }

  int count() const { return count_; }
  int inactiveCount() const { return int(stack_.size()); }
  int activeCount() const { return count_ - inactiveCount(); }

 private:
  Action actionOnGet_, actionOnRecycle_;
  std::vector<Element> stack_;
  int count_ = 0;
};

// A pool of empty lists that keep their capacity.
template <class T> class ListPool {
 public:
  using List = std::shared_ptr<std::vector<T>>;
  static List Get() { return Lists().Get(); }
  static void Recycle(List list) { Lists().Recycle(std::move(list)); }

 private:
  static Pool<std::vector<T>>& Lists() {
    static Pool<std::vector<T>> lists({}, [](std::vector<T>& list) { list.clear(); });
    return lists;
  }
};

}  // namespace QZCommon::UGUI::Collections

// One pool per type.
class GenericObjectPool {
 public:
  template <class T> static std::shared_ptr<T> Get() { return pool_<T>.Get(); }
  template <class T> static void Return(std::shared_ptr<T> spare) { pool_<T>.Recycle(std::move(spare)); }

 private:
  template <class T> static inline QZCommon::UGUI::Collections::Pool<T> pool_;
};

#endif
