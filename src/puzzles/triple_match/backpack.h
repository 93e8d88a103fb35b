// The seven slots below the pile, without their picture: where a toy goes, and when there is no room left.
#ifndef PUZZLES_TRIPLE_MATCH_BACKPACK_H
#define PUZZLES_TRIPLE_MATCH_BACKPACK_H

#include <algorithm>
#include <array>
#include <optional>
#include <string>
#include <vector>

namespace TripleMatch {

constexpr int slotCount = 7, triple = 3;

// It holds anything that has a name. Things of one name stand next to each other.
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
  bool IsFull() const {  // and no three are about to merge
    return std::ranges::all_of(slots_, [this](const auto& slot) { return slot && Count(slot->name) < triple; });
  }

  // Behind the last of its name, else behind all. Brings its slot; nothing if there is no room.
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

  // The slots of the first three of that name that are ready, as isReady(item, slot) says.
  std::optional<std::array<int, triple>> FindTriple(std::string_view name, auto isReady) const {
    std::array<int, triple> found;
    for (int i = 0, count = 0; i < slotCount; i++) {
      if (slots_[i] && slots_[i]->name == name && isReady(slots_[i]->item, i)) found[count++] = i;
      if (count == triple) return found;
    }
    return {};
  }

  bool Remove(const T& item) {  // it leaves a gap
    auto found = std::ranges::find_if(slots_, [&](const auto& slot) { return slot && slot->item == item; });
    if (found != slots_.end()) found->reset();
    return found != slots_.end();
  }
  void CloseGaps() {
    std::ranges::stable_partition(slots_, [](const auto& slot) { return slot.has_value(); });
  }

  // What would complete a triple and still has room, from left to right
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
