// Things lie about, and each is dragged back to its place.
#ifndef LEVELS_STORAGE_PUT_AWAY_BOARD_H
#define LEVELS_STORAGE_PUT_AWAY_BOARD_H

#include "foundation/edges.h"
#include "levels/toolkit/carry/own_places.h"
#include "levels/toolkit/carry/picker.h"

// A thing to be put away. Its place is where the picture shows it.
struct Item : Component {
  Vec initPos = FromScene("initPos", Vec());  // where it lies at first; unless it is said, where a hand first finds it
  Vec initEulerAngles = FromScene("initEulerAngles", Vec());  // and how it is turned there
  Ref<Item> place;                                            // whose place it has taken

  // From its pivot to the point that counts, in heights of its picture: 0.5 for what has its pivot at its foot, -0.5
  // for what hangs from it. So things of different heights can take each other's places.
  Vec shift = Vec(0, object.SpriteSize().y) * float(FromScene("shift", 0.f));

  // Its place
  Vec targetSize = FromScene("targetSize", Vec());  // unless it is said, a little larger than the item
  Vec finalPos = object.LocalPosition(), originScale = object.Scale();
  Rect finalRect;                  // what is let go in here has found it
  Rect picture = object.Bounds();  // its place as it is drawn, in the world
  int originOrder = 0;
  std::string typeName;   // things of one type may take each other's places; empty: only its own will do
  bool isTaken = false;   // something lies there or is on its way
  bool isFinish = false;  // something lies there
};

// Base of the put-away levels. A level that differs overrides the step in which it does.
//
// The scene has "Objects" at the origin, and the things in it. One without a picture only holds others. What
// is drawn before "Objects" lies behind them, and what is drawn after it in front of all but the one in the hand.
// Words in a name say more:
//   "Cup_PerPos_1"  goes to the nearest free place of a "Cup"
//   ".._ByOrder_1"  and such places are filled in the order of the picture
//   "SpoonsGroup"   what it holds may be let go anywhere over the whole group
//   "Collider"      the finger passes through
class PutAwayBoard : public BaseController {
 public:
  explicit PutAwayBoard(std::string_view objects = "Objects");
  Sequence Play() override;  // only PutAllAway. A level with an opening or an ending has them around it

 protected:
  // ---- The course of play
  // ScanItems, FlyToStart and AllInPlace. A level whose things begin otherwise takes them singly
  Sequence PutAllAway();
  void ScanItems();
  void FlyToStart(Ref<Item> item);
  void LayOut();  // in place of these two: all lies at its start at once, and can be taken
  Sequence AllInPlace();

  // ---- The steps of one move, in their order
  virtual void Touch(Node other, const Finger& finger);   // that is no item: this finger has had its turn
  virtual bool Slides(Ref<Item>) const { return false; }  // it isn't lifted, and only goes sideways
  virtual void PickUp(Ref<Item> item);
  virtual void Carried(Ref<Item>) {}           // at every move, and before it is let go
  virtual void PutDown(Ref<Item> item);        // it is let go, wherever that is
  virtual Ref<Item> PlaceFor(Ref<Item> item);  // whose place it may take here; nothing: none
  virtual void Missed(Ref<Item> item);         // on free ground it stays; one that was only tapped sinks back
  virtual Sequence MoveToTarget(Ref<Item> item, Ref<Item> place);
  virtual bool IsDone(Ref<Item> place) const { return place->isFinish; }

  // ---- When nothing lies about any more, and it isn't over: what lies on a wrong place stirs
  virtual bool IsOnAPlace(Ref<Item> item) const;

  // ---- What steps are made of
  Ref<Item> PlaceBelow(Ref<Item> item) const;           // the first one of its type that it is over, taken or not
  static void Occupy(Ref<Item> item, Ref<Item> place);  // the one that it had is free again; no place: only that
  Sequence DropInFrom(Vec above, Ref<Item> item, Ref<Item> place);  // over the rim of a mug, and praised when down
  virtual OwnPlaces PlacesFor(Ref<Item> item) const;                // as it finds them now
  void KeepPlacesFree(Ref<Item> item);  // it goes back if it is in the way of others, or was only tapped
  Sequence HandsOff(Awaitable);         // nothing can be taken until that is over
  void BringToFront(Node thing) { thing.SetOrder(topOrder_++); }
  void Praise(bool again = false);  // the right sound, and the onlooker "cheers"
  void DrawDebug() override;

  // ---- What a level sets before it begins
  void RaiseFromTheSpot();  // things rise from where they lie, and go all over the screen
  SoundName rightSound_ = "put_right";
  Seconds glide_ = 0.3s;       // into its place
  bool praisesAtDrop_ = true;  // else the level does, when it likes
  float lift_ = Picker::UsualHeight() + float(FromScene("lift", 0.f));

  Node objects_;
  std::vector<Ref<Item>> items_;
  Ref<Picker> picker_ = object.Add<Picker>();

 private:
  void Drop(Node thing);
  Sequence SinkBack(Ref<Item> item);
  Ref<Item> AddItem(Node thing, Vec touchSize, Vec usualTarget);
  std::vector<Node> Misplaced() const;

  Ease moveEase_ = FromScene("moveEase", Ease::InQuad);
  Seconds moveDuration_ = FromScene("moveDuration", 0.6s);
  Seconds scaleDuration_ = FromScene("scaleDuration", 0.6s);
  Seconds rotateDuration_ = FromScene("rotateDuration", 0.6s);
  float moveSpeed_ = FromScene("moveSpeed", 0);        // units a second, in place of the durations
  float rectScale_ = FromScene("rectScale", 1.2);      // how much larger than an item its place is
  float groupMargin_ = FromScene("groupMargin", 0.5);  // the same for things in a group, in units
  std::string onlooker_ = FromScene("onlooker", "");   // the name of a puppet

  int topOrder_ = 0;
};

#endif
