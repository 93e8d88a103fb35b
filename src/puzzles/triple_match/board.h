// The pile of toys, and the touches on it.
#ifndef PUZZLES_TRIPLE_MATCH_BOARD_H
#define PUZZLES_TRIPLE_MATCH_BOARD_H

#include "data/game_data.h"
#include "puzzles/triple_match/holds.h"
#include "puzzles/triple_match/item.h"
#include "puzzles/triple_match/scene_manager.h"

namespace TripleMatch {

using Items = std::vector<Ref<Item>>;

// All toys are children of this node, also those in the backpack.
class Board : public Component {
 public:
  void Build(GameData::DataSource_LevelTable level, Ref<SceneManager>, bool isFirst, Callback<Ref<Item>> picked);
  Lasting LockClick() { return locks_.Take(); }

  // true: a touch selects the toy that is visible there; false: the highest toy above the touched spot
  bool isFromCamera = FromScene("isFromCamera", true);

  Items GetAllItems() const;  // the toys in the pile
  // Random toys of this name from the pile; empty if there are fewer than `count`.
  Items GetItems(std::string_view name, int count) const;

 private:
  Ref<Item> CreateItem(const CsvRow& row, float size);

  void EveryFrame(Seconds) override;
  void HandleFingerDown(const Finger&) override;
  void HandleFingerUpdate(const Finger&) override;
  void HandleFingerUp(const Finger&) override;
  void Touch(Ref<Item>);
  Ref<Item> ItemUnder(const Finger&) const;
  Ref<Item> ItemHeldBy(const Finger&) const;
  Ref<Item> ItemNear(Vec screenPoint) const;
  void Select(Ref<Item>);

  float checkRadius_ = FromScene("checkRadius", 0.1);
  Holds locks_;
  Ref<Item> selected_, begunOn_;
  Callback<Ref<Item>> picked_;
};

}  // namespace TripleMatch
#endif
