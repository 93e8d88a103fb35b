// Spare objects, kept for the next one who needs such a thing.
#ifndef FOUNDATION_OBJECT_POOL_H
#define FOUNDATION_OBJECT_POOL_H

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

#endif
