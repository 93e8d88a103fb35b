// One tube of the water sort on the screen: lifting, pouring, filling. The rules are in tube_board.h.
#ifndef LEVELS_SORTING_WATER_SORT_WATER_TUBE_H
#define LEVELS_SORTING_WATER_SORT_WATER_TUBE_H

#include "game/level.h"
#include "levels/sorting/tube_board.h"

class TubeScript : public Component {
 public:
  int tubeIndex = 0;

  void InitTubeWithData(const SortTube& tube, int order);
  bool IsAtRest() const { return isAtRest_; }  // false while the tube pours or is being filled

  Awaitable SelectedAnimation();
  Awaitable UnSelectedAnimation();
  // Pours the top band into `target`, and ends when the tube is back in its place. `order` is its draw order meanwhile.
  Sequence PullWaterAnimation(Ref<TubeScript> target, int order);
  Sequence ReceivingWater(int count, int color);

 private:
  struct Band {
    Node body;
    int color, slots;
  };  // a band's body is drawn down to the tube's bottom, behind the bands below it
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
  Node leftLip_ = Child("LeftLip"), rightLip_ = Child("RightLip");  // pivots: the tube tilts about one of its lips
  Node aboveLeft_ = Child("AboveLeft"), aboveRight_ = Child("AboveRight");  // where another tube's lip is held to pour
  std::vector<Node> bandBodies_ = waters_.Children();  // from back to front; the lowest band uses the last one
  Ref<Particles> sparkle_ = Child("Finish");

  std::vector<Band> bands_;  // from top to bottom
  int capacity_ = 0, restingOrder_ = 0;
  Vec home_;
  Awaitable lift_;
  bool isAtRest_ = true, isFilling_ = false;

  Vec lastPlace_, lastSpeed_;         // position and velocity of the water in the last frame
  float swing_ = 0, swingSpeed_ = 0;  // angle of the water surface in degrees, and its speed
};

#endif
