// A box that comes from the right, throws out one thing at each tap, and leaves when it is empty.
#ifndef LEVELS_STORAGE_ITEM_BOX_H
#define LEVELS_STORAGE_ITEM_BOX_H

#include "levels/storage/put_away_board.h"

class ItemBox : public Component {
 public:
  // They come along from where they are, behind its picture, and are thrown in this order.
  void Fill(const std::vector<Ref<Item>>& items);
  void FillAtRandom(std::vector<Ref<Item>> items);  // the same, in any order
  Tween ComeIn(Seconds, Ease = {});
  Sequence Tap();
  void ShootAll();  // for testers: all lie in the middle at once

 private:
  void DrawDebug() override;
  Sequence RemindOfTap();
  Ref<Item> TakeOut();
  Sequence Throw(Ref<Item> item);

  float squeeze_ = FromScene("squeeze", 0.95);
  Vec middle_ = FromScene("middle", Vec(0, 0.16));  // of where things land
  float randomRadius_ = FromScene("randomRadius", 2);
  float apart_ = FromScene("apart", 0);  // in a row, so far from one to the next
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
