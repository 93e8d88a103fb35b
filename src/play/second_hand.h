// The other hand at the glass, and whoever it belongs to. Its thumb rests at the edges, its forefinger taps, drags and
// flicks things away, half of them to an edge, and presses the buttons over the level: settings, album, hint and skip.
// What it has opened it closes again after a while; an ad sometimes too early. The same seed brings the same fingers.
#ifndef PLAY_SECOND_HAND_H
#define PLAY_SECOND_HAND_H

#include <random>

#include "engine/engine.h"

namespace play {

using namespace engine;

class SecondHand : public Component {
 public:
  void Join(unsigned seed);  // from the next frame on it plays beside the script
  int Gestures() const { return gestures_; }
  static bool HasOpenedScreen();
  void Leave() { isLeaving_ = true; }  // soon: when no screen is open any more
  bool IsGone() const;

 private:
  void WhenDestroyed() override;

  Sequence UseThumb();
  Sequence UseForefinger();

  // ---- Gestures of the forefinger
  Sequence Tap();
  Sequence Mash();
  Sequence Drag();
  Sequence Flick();
  Sequence FlickToEdge();
  Sequence PressButton();

  Sequence Touch(Vec point);
  Sequence FlickFrom(Vec point, Vec goal);
  Sequence GoBack(bool watchesAds);
  Sequence Pause(Seconds least, Seconds most);

  // ---- Chance: not that of the game, which deals what it always does, and the same with every library
  int Whole(int least, int most) { return least + int(chance_() % unsigned(most - least + 1)); }
  bool Toss() { return Whole(0, 1); }
  Vec Anywhere();
  Vec AtEdge();
  std::optional<Vec> Somewhere();  // where no button is
  std::optional<Vec> OnThing();

  std::mt19937 chance_;
  Awaitable thumb_, forefinger_;
  int gestures_ = 0;
  bool isLeaving_ = false;
};

std::vector<Node> ThingsInReach();  // that feel touches
bool IsOutOfReach(Node);            // it would feel a touch, but is beyond the screen or behind a button

}  // namespace play
#endif
