// A box that comes from the right, throws out one thing or a few at each tap, and leaves when it is empty.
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
  Sequence Pour(Finger finger);  // one at a tap; as long as the finger stays there, one after the other

  // What peeps out can be taken by itself. One that is let go there was only tapped, and hops out.
  void LetPeep();
  Node Next() const;                // what a finger on the box takes; the box itself, once it is empty
  bool GiveOut(Ref<Item> item);     // whether it was in there
  bool HearOfDrop(Ref<Item> item);  // whether it does

  Sequence Throw(Ref<Item> item);      // to where there is room
  Tween Shrink(Ref<Item> item) const;  // to the size in which it lies about

  void ShootAll();  // for testers: all lie in the middle at once

 private:
  void DrawDebug() override;
  Ref<Item> TakeOut();
  Sequence LeaveIfEmpty();
  Vec FreeSpot();
  float SizeOutside(Ref<Item> item) const;

  float squeeze_ = FromScene("squeeze", 0.95);
  Vec middle_ = FromScene("middle", Vec(0, 0.16));  // of where things land
  Vec randomRadius_ = FromScene("randomRadius", Vec(2, 2));
  int handful_ = FromScene("handful", 1);        // so many at each tap
  float tallest_ = FromScene("tallest", 100.f);  // what is taller lies there smaller
  Ease leaveEase_ = FromScene("leaveEase", Ease::OutQuad);
  Ref<BoxCollider> collider_ = object.Add<BoxCollider>();

  struct Packed {
    Ref<Item> item;
    Node parent;
  };
  std::vector<Packed> packed_;
  size_t thrown_ = 0;
  std::vector<Vec> landed_;
  bool isLeaving_ = false;
};

#endif
