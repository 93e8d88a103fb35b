// Base class of levels in which the player drags scattered items to their places.
#ifndef LEVELS_STORAGE_PUT_AWAY_BOARD_H
#define LEVELS_STORAGE_PUT_AWAY_BOARD_H

#include "foundation/edges.h"
#include "levels/toolkit/carry/own_places.h"
#include "levels/toolkit/carry/picker.h"

// An item to be put away. It also stands for the place where it belongs, which is its position in the drawing.
struct Item : Component {
  Vec initPos = FromScene("initPos", Vec());                  // start position; default: where it is first picked up
  Vec initEulerAngles = FromScene("initEulerAngles", Vec());  // start rotation
  Ref<Item> place;  // the place that this item occupies, given as the item that belongs there

  // Offset from the item's pivot to the point that snaps to a place. The scene gives the offset in image heights: 0.5
  // if the pivot is at the bottom, -0.5 if it is at the top. So items of different heights can take each other's
  // places.
  Vec shift = Vec(0, object.SpriteSize().y) * float(FromScene("shift", 0.f));

  // ---- The place that belongs to this item
  Vec targetSize = FromScene("targetSize", Vec());  // size of its drop area; default: a little larger than the item
  Vec finalPos = object.LocalPosition(), originScale = object.Scale();
  Rect finalRect;                  // the drop area: an item that is dropped in here has found the place
  Rect picture = object.Bounds();  // the bounds of the item at this place, in world space
  int originOrder = 0;
  std::string typeName;   // items of one type can take each other's places; empty: the item only fits its own
  bool isTaken = false;   // an item is there, or on its way
  bool isFinish = false;  // an item is there
};

// Base class of the put-away levels. A level overrides the steps in which it differs.
//
// The scene has a node "Objects" at the origin, with the items as its children. A child without an image only groups
// items. Nodes before "Objects" are drawn behind the items, and nodes after it in front of all but the held item. Some
// words in names have a meaning:
//   "Cup_PerPos_1"  goes to the nearest free place of a "Cup"
//   ".._ByOrder_1"  goes to the first free place instead, in the order of the nodes
//   "SpoonsGroup"   its items can be dropped anywhere over the whole group
//   "Collider"      doesn't block touches
class PutAwayBoard : public BaseController {
 public:
  explicit PutAwayBoard(std::string_view objects = "Objects");
  Sequence Play() override;  // PutAllAway, and then the win; override it to add an opening or an ending

 protected:
  // ---- The main steps

  // PutAllAway calls ScanItems, FlyToStart and AllInPlace. A level that begins in another way calls them itself.
  Sequence PutAllAway();
  void ScanItems();
  void FlyToStart(Ref<Item> item);
  // Replaces ScanItems and FlyToStart: puts all items at their start positions at once, and lets the player pick them
  // up.
  void LayOut();
  Sequence AllInPlace();

  // ---- The steps of one drag, in this order
  virtual void Touch(Node other, const Finger& finger);   // called for nodes that aren't items; picks up nothing
  virtual bool Slides(Ref<Item>) const { return false; }  // whether the item only slides sideways, and isn't lifted
  virtual void PickUp(Ref<Item> item);
  virtual void Carried(Ref<Item>) {}           // called at every move, and once more before the drop
  virtual void PutDown(Ref<Item> item);        // called at every drop, whether or not a place accepts the item
  virtual Ref<Item> PlaceFor(Ref<Item> item);  // returns the place that accepts the item here, or null
  // Called if no place accepts the item. The item stays where it is, unless it covers a place or was only tapped.
  virtual void Missed(Ref<Item> item);
  virtual Sequence MoveToTarget(Ref<Item> item, Ref<Item> place);
  virtual bool IsDone(Ref<Item> place) const { return place->isFinish; }

  // ---- When every item lies on a place but some places are wrong, those items shake as a hint.
  virtual bool IsOnAPlace(Ref<Item> item) const;

  // ---- Helpers for the steps
  Ref<Item> PlaceBelow(Ref<Item> item) const;  // the first place of its type that the item is over, free or taken
  static void Occupy(Ref<Item> item, Ref<Item> place);  // also frees the item's old place; `place` may be null
  // Drops the item over the rim of a mug or drawer, and calls Praise when the item is in.
  Sequence DropInFrom(Vec above, Ref<Item> item, Ref<Item> place);
  virtual OwnPlaces PlacesFor(Ref<Item> item) const;  // the areas that the item may not cover now
  void KeepPlacesFree(Ref<Item> item);                // sends the item back if it covers a place, or was only tapped
  Sequence HandsOff(Awaitable);                       // disables touch input until the move has ended
  void BringToFront(Node node) { node.SetOrder(topOrder_++); }
  void Praise(bool again = false);  // plays `rightSound_`, and the onlooker's clip "cheers"
  void DrawDebug() override;

  // ---- Settings, to be changed before the level begins
  void RaiseFromTheSpot();  // held items rise from where they lie, and can be dragged all over the screen
  SoundName rightSound_ = "put_right";
  Seconds glide_ = 0.3s;       // duration of each glide towards a place
  bool praisesAtDrop_ = true;  // calls Praise at the drop; else the level calls it
  float lift_ = Picker::UsualHeight() + float(FromScene("lift", 0.f));

  Node objects_;
  std::vector<Ref<Item>> items_;
  Ref<Picker> picker_ = object.Add<Picker>();

 private:
  void Drop(Node node);
  Sequence SinkBack(Ref<Item> item);
  Ref<Item> AddItem(Node node, Vec touchSize, Vec usualTarget);
  std::vector<Node> Misplaced() const;

  Ease moveEase_ = FromScene("moveEase", Ease::InQuad);
  Seconds moveDuration_ = FromScene("moveDuration", 0.6s);
  Seconds scaleDuration_ = FromScene("scaleDuration", 0.6s);
  Seconds rotateDuration_ = FromScene("rotateDuration", 0.6s);
  float moveSpeed_ = FromScene("moveSpeed", 0);        // units per second; replaces the durations if it isn't 0
  float rectScale_ = FromScene("rectScale", 1.2);      // size of the drop areas, relative to their items
  float groupMargin_ = FromScene("groupMargin", 0.5);  // added to the drop areas of items in a group, in units
  std::string onlooker_ = FromScene("onlooker", "");   // name of a puppet that watches the player

  int topOrder_ = 0;
};

#endif
