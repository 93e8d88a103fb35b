// The pile of toys, and the finger that looks through it.
#ifndef PUZZLES_TRIPLE_MATCH_BOARD_H
#define PUZZLES_TRIPLE_MATCH_BOARD_H

#include "data/game_data.h"
#include "puzzles/triple_match/holds.h"
#include "puzzles/triple_match/item.h"
#include "puzzles/triple_match/scene_manager.h"

namespace TripleMatch {

using Items = std::vector<Ref<Item>>;

// All toys are below its thing, also those in the backpack.
class Board : public Component {
 public:
  void Build(GameData::DataSource_LevelTable level, Ref<SceneManager>, bool isFirst, Callback<Ref<Item>> picked);
  Lasting LockClick() { return locks_.Take(); }

  // False: what lies highest above the touched spot is taken.
  bool isFromCamera = FromScene("isFromCamera", true);

  Items GetAllItems() const;                               // that are not in the backpack
  Items GetItems(std::string_view name, int count) const;  // any so many of them; none if there aren't so many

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
