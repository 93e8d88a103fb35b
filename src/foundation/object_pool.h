// Pools of reusable objects.
#ifndef FOUNDATION_OBJECT_POOL_H
#define FOUNDATION_OBJECT_POOL_H

#include "engine/engine.h"

// Returns its free items in rotation, and makes a new item when all are in use.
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
  void ReleaseAllItem() {  // also hides the items if they are nodes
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

// Pools of copies of a node. The copies are siblings of the prefab, and are destroyed with their parent. A pool ends
// with its prefab.
namespace GameObjectPool {

void WarmPool(Node prefab, int size, bool isActive);  // replaces the prefab's present pool
Node CreateObject(Node prefab, Vec position = {}, Vec angles = {});
void ReleaseObject(Node copy);  // hides the copy, also if it belongs to no pool
void ReleaseAllObject(Node prefab);
void ShowLog();  // logs how many copies of each prefab are in use

}  // namespace GameObjectPool

#endif
