/*
 * Keeps a list with one pool of copies for each prefab, and adds to ObjectPool what nodes need:
 * making the copies, placing, showing and hiding them. Every access goes through Pools(), so the
 * pools of destroyed prefabs are gone before a search begins.
 */
#include "foundation/object_pool.h"

#include "foundation/texts.h"

namespace {

struct PrefabPool {
  Node prefab;
  ObjectPool<Node> copies;
};

// Returns all pools, after removing those whose prefab was destroyed.
std::vector<PrefabPool>& Pools() {
  static std::vector<PrefabPool> pools;
  std::erase_if(pools, [](const PrefabPool& pool) { return !pool.prefab; });
  return pools;
}

ObjectPool<Node>* Find(Node prefab) {
  auto found = std::ranges::find(Pools(), prefab, &PrefabPool::prefab);
  // The second call of Pools() finds nothing more to erase, so `found` stays valid.
  return found == Pools().end() ? nullptr : &found->copies;
}

}  // namespace

void GameObjectPool::WarmPool(Node prefab, int size, bool isActive) {
  // Captures by value, since the pool keeps this function and calls it again whenever all copies
  // are in use.
  auto make = [=] {
    Node copy = prefab.Parent().CreateCopy(prefab);
    copy.Show(isActive);
    return copy;
  };
  std::erase_if(Pools(), [=](const PrefabPool& pool) { return pool.prefab == prefab; });
  Pools().push_back({prefab, {make, size}});
}

Node GameObjectPool::CreateObject(Node prefab, Vec position, Vec angles) {
  if (!Find(prefab)) WarmPool(prefab, 1, true);
  Node copy = Find(prefab)->GetItem();
  copy.SetPosition(position);
  copy.SetAngles(angles);
  copy.Show();
  return copy;
}

void GameObjectPool::ReleaseObject(Node copy) {
  copy.Hide();
  // A copy doesn't know its pool, so each pool is asked; those without it change nothing.
  for (PrefabPool& pool : Pools()) pool.copies.ReleaseItem(copy);
}

void GameObjectPool::ReleaseAllObject(Node prefab) {
  if (ObjectPool<Node>* copies = Find(prefab)) copies->ReleaseAllItem();
}

void GameObjectPool::ShowLog() {
  for (const PrefabPool& pool : Pools())
    Log(TextFormatter::Format(
        "“游戏对象池”  预制体名称：{0}  {1}个在被使用，共有{2}个 (of these copies, so many are in use, of so many)",
        pool.prefab.Name(), pool.copies.CountUsedItems(), pool.copies.Count()));
}
