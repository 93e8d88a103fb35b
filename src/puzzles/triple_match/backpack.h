// The data of the backpack, which has seven slots: where a picked toy goes, and whether there is room.
#ifndef PUZZLES_TRIPLE_MATCH_BACKPACK_H
#define PUZZLES_TRIPLE_MATCH_BACKPACK_H

#include <algorithm>
#include <array>
#include <optional>
#include <string>
#include <vector>

namespace TripleMatch {

constexpr int slotCount = 7, triple = 3;

// Items can be of any type. Items of the same name are kept next to each other.
template <class T> class Backpack {
 public:
  struct BackpackItem {
    std::string name;
    T item;
  };
  using Slots = std::array<std::optional<BackpackItem>, slotCount>;

  const Slots& AllSlots() const { return slots_; }
  std::vector<T> Items() const {  // from left to right
    std::vector<T> items;
    for (const auto& slot : slots_)
      if (slot) items.push_back(slot->item);
    return items;
  }
  int Count(std::string_view name) const {
    return int(std::ranges::count_if(slots_, [&](const auto& slot) { return slot && slot->name == name; }));
  }
  int GetBlankCount() const { return slotCount - int(Items().size()); }
  bool IsFull() const {  // all slots are taken, and no three items can merge
    return std::ranges::all_of(slots_, [this](const auto& slot) { return slot && Count(slot->name) < triple; });
  }

  // Inserts the item behind the last one of its name, or behind all. Returns its slot; empty if there is no room.
  std::optional<int> Insert(const std::string& name, T item) {
    CloseGaps();
    if (slots_.back()) return {};
    int place = slotCount - GetBlankCount();
    for (int i = 0; i < slotCount; i++)
      if (slots_[i] && slots_[i]->name == name) place = i + 1;
    std::shift_right(slots_.begin() + place, slots_.end(), 1);
    slots_[place] = BackpackItem{name, std::move(item)};
    return place;
  }

  // The slots of the first three items of this name for which isReady(item, slot) is true.
  std::optional<std::array<int, triple>> FindTriple(std::string_view name, auto isReady) const {
    std::array<int, triple> found;
    for (int i = 0, count = 0; i < slotCount; i++) {
      if (slots_[i] && slots_[i]->name == name && isReady(slots_[i]->item, i)) found[count++] = i;
      if (count == triple) return found;
    }
    return {};
  }

  bool Remove(const T& item) {  // leaves a gap until CloseGaps
    auto found = std::ranges::find_if(slots_, [&](const auto& slot) { return slot && slot->item == item; });
    if (found != slots_.end()) found->reset();
    return found != slots_.end();
  }
  void CloseGaps() {
    std::ranges::stable_partition(slots_, [](const auto& slot) { return slot.has_value(); });
  }

  // The kinds of items in the backpack that still need more items for a triple, from left to right. Leaves out kinds
  // whose missing items don't fit into the backpack.
  struct Lack {
    std::string name;
    int count;
  };
  std::vector<Lack> Lacks() const {
    std::vector<Lack> lacks;
    for (const auto& slot : slots_) {
      if (!slot || (!lacks.empty() && lacks.back().name == slot->name)) continue;
      if (int need = triple - Count(slot->name); need > 0 && need <= GetBlankCount())
        lacks.push_back({slot->name, need});
    }
    return lacks;
  }

 private:
  Slots slots_;
};

}  // namespace TripleMatch
#endif
