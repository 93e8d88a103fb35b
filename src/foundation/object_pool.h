// Spare objects, kept for the next one who needs such a thing.
#ifndef FOUNDATION_OBJECT_POOL_H
#define FOUNDATION_OBJECT_POOL_H

#include <stdexcept>

#include "engine/engine.h"

// Hands its items out in turn, and makes another when all are in use.
template <class T> class ObjectPool {
 public:
  ObjectPool(std::function<T()> factoryFunc, int initialSize) : factoryFunc_(std::move(factoryFunc)) {
    for (int i = 0; i < initialSize; i++) list_.push_back({factoryFunc_()});
  }

  T GetItem() {
    for (size_t i = 0; i < list_.size(); i++) {
      lastIndex_ = (lastIndex_ + 1) % list_.size();
      if (!list_[lastIndex_].isUsed) return Consume(list_[lastIndex_]);
    }
    return Consume(list_.emplace_back(factoryFunc_()));
  }
  void ReleaseItem(const T& item) {
    for (Container& container : list_)
      if (container.item == item) container.isUsed = false;
  }
  void ReleaseAllItem() {  // things are hidden, too
    for (Container& container : list_) {
      if constexpr (std::same_as<T, Node>)
        if (container.isUsed) container.item.Hide();
      container.isUsed = false;
    }
  }

  int Count() const { return int(list_.size()); }
  int CountUsedItems() const { return int(std::ranges::count(list_, true, &Container::isUsed)); }

 private:
  struct Container {
    T item;
    bool isUsed = false;
  };
  T Consume(Container& container) {
    container.isUsed = true;
    return container.item;
  }

  std::function<T()> factoryFunc_;
  std::vector<Container> list_;
  size_t lastIndex_ = 0;
};

// Copies of things. They stand beside their original, and go with it.
namespace GameObjectPool {

void WarmPool(Node prefab, int size, bool isActive);  // in place of the pool that it has
Node CreateObject(Node prefab, Vec position = {}, Vec angles = {});
void ReleaseObject(Node copy);  // hides it; a thing of no pool, too
void ReleaseAllObject(Node prefab);
void ShowLog();  // how many copies are in use

}  // namespace GameObjectPool

namespace QZCommon::UGUI::Collections {

// The one given back last is the first to go out again.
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

// Empty lists that have room already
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

#endif
