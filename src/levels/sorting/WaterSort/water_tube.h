// One tube of the water sort as it is seen: lifting, pouring, filling. The rules are in tube_board.h.
#ifndef LEVELS_SORTING_WATER_SORT_WATER_TUBE_H
#define LEVELS_SORTING_WATER_SORT_WATER_TUBE_H

#include "game/level.h"
#include "levels/sorting/tube_board.h"

class TubeScript : public Component {
 public:
  int tubeIndex = 0;

  void InitTubeWithData(const SortTube& tube, int order);
  bool IsAtRest() const { return isAtRest_; }  // else it pours or is filled

  Awaitable SelectedAnimation();
  Awaitable UnSelectedAnimation();
  Sequence PullWaterAnimation(Ref<TubeScript> target, int order);  // pours its top band, and ends when it is back
  Sequence ReceivingWater(int count, int color);

 private:
  struct Band {
    Node body;
    int color, slots;
  };  // its body reaches down to the bottom
  void AddBand(int color);
  bool PoursToTheLeft(Ref<TubeScript> target) const;
  void Level(const float surfaces[4], Seconds time);
  void TiltToPour(Node lip, float side, Seconds time);
  void TiltTo(Node lip, float angle, Seconds time);
  Sequence PourTopBand(Node lip, float side);
  Sequence Flow(Node stream, Color color, float fall, float lastFall, Seconds time);
  Sequence FlyHome(Node lip, Vec lipHome);
  void ShowSurface(bool isUpright);
  float StreamLength(int added) const;
  int FilledSlots() const;
  void EveryFrame(Seconds) override;

  Node body_ = Child("Body"), waters_ = Child("Waters");
  Node leftLip_ = Child("LeftLip"), rightLip_ = Child("RightLip");          // it leans about one of them,
  Node aboveLeft_ = Child("AboveLeft"), aboveRight_ = Child("AboveRight");  // and holds that above another tube
  std::vector<Node> bandBodies_ = waters_.Children();                       // the last one in front
  Ref<Particles> sparkle_ = Child("Finish");

  std::vector<Band> bands_;  // from the top
  int capacity_ = 0, restingOrder_ = 0;
  Vec home_;
  Awaitable lift_;
  bool isAtRest_ = true, isFilling_ = false;

  Vec lastPlace_, lastSpeed_;         // in units a second
  float swing_ = 0, swingSpeed_ = 0;  // of the surface, in degrees
};

#endif
