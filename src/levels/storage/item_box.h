// A box that slides in from the right, throws out one item at each tap, and leaves when it is empty.
#ifndef LEVELS_STORAGE_ITEM_BOX_H
#define LEVELS_STORAGE_ITEM_BOX_H

#include "levels/storage/put_away_board.h"

class ItemBox : public Component {
 public:
  // Puts the items into the box, which throws them out in this order. They move along with the box, so their draw order
  // must already be behind the box's image.
  void Fill(const std::vector<Ref<Item>>& items);
  void FillAtRandom(std::vector<Ref<Item>> items);  // like Fill, but in random order
  Tween ComeIn(Seconds, Ease = {});
  Sequence Tap();
  void ShootAll();  // for testers: puts all items in the middle at once

 private:
  void DrawDebug() override;
  Sequence RemindOfTap();
  Ref<Item> TakeOut();
  Sequence Throw(Ref<Item> item);

  float squeeze_ = FromScene("squeeze", 0.95);
  Vec middle_ = FromScene("middle", Vec(0, 0.16));  // the centre of the area where items land
  float randomRadius_ = FromScene("randomRadius", 2);
  float apart_ = FromScene("apart", 0);  // distance between neighbours, if the items land in a row
  Ease leaveEase_ = FromScene("leaveEase", Ease::OutQuad);
  Ref<BoxCollider> collider_ = object.Add<BoxCollider>();

  struct Packed {
    Ref<Item> item;
    Node parent;
  };
  std::vector<Packed> packed_;
  size_t thrown_ = 0;
  bool isLeaving_ = false;
};

#endif
