// One tube of the water sort as it is seen: lifting, pouring, filling. The rules are in tube_board.h.
#ifndef LEVELS_SORTING_WATER_SORT_WATER_TUBE_H
#define LEVELS_SORTING_WATER_SORT_WATER_TUBE_H

#include "game/level.h"
#include "levels/sorting/tube_board.h"

class TubeScript : public Component {
 public:
  int tubeIndex = 0;

  void InitTubeWithData(const SortTube& tube, int order);
  bool IsAtRest() const { return isAtRest; }  // else it takes no taps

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
  void Level(const float surfaces[4], Seconds time);
  void Tip(Node lip, float side, Seconds time);
  void Lean(Node lip, float angle, Seconds time);
  Sequence Flow(Node stream, Color color, float fall, float lastFall, Seconds time);
  void ShowSurface(bool isUpright);
  float Fall(int added) const;
  int totalWaterNum() const;
  void Rest(bool yes);
  Sequence Close();
  Sequence Open();
  void EveryFrame(Seconds) override;

  Node tube_parent_trans = Child("Body"), waters_trans = Child("Waters"), cork = Child("Cork");
  Node left_up_trans = Child("LeftLip"), right_up_trans = Child("RightLip");      // it leans about one of them,
  Node leftTubeTrans = Child("AboveLeft"), rightTubeTrans = Child("AboveRight");  // and holds that above another tube
  std::vector<Node> water_obj_list = waters_trans.Children();                     // the last one in front
  Ref<Particles> finishParticleSystem = Child("Finish");

  std::vector<Band> bands;  // from the top
  int curTubeMaxWater = 0, originOrder = 0;
  const float corkPosY = cork.LocalPosition().y;
  Vec tubeOriginPos;
  Awaitable lift;
  bool isAtRest = true, isFilling = false;

  Vec lastPlace, lastSpeed;         // in units a second
  float swing = 0, swingSpeed = 0;  // of the surface, in degrees
};

#endif
