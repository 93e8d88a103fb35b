// A simulated second hand that disturbs the player. Its thumb rests at the edges of the screen. Its forefinger taps,
// drags and flicks nodes, often to an edge, and presses the buttons over the level: settings, album, hint and skip.
// After a while it closes the screens that it has opened, and it closes some ads before they end. The same seed gives
// the same touches.
#ifndef PLAY_SECOND_HAND_H
#define PLAY_SECOND_HAND_H

#include <random>

#include "engine/engine.h"

namespace play {

using namespace engine;

class SecondHand : public Component {
 public:
  void Join(unsigned seed);  // starts the second hand, which plays beside the script from the next frame on
  int Gestures() const { return gestures_; }
  static bool HasOpenedScreen();
  void Leave() { isLeaving_ = true; }  // stops as soon as no screen is open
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

  // ---- Random numbers. The second hand has its own generator, so that it doesn't change the game's random choices.
  // The numbers are the same with every standard library.
  int Int(int least, int most) { return least + int(random_() % unsigned(most - least + 1)); }
  bool Toss() { return Int(0, 1); }
  Vec Anywhere();
  Vec AtEdge();
  std::optional<Vec> Somewhere();  // a point without a widget; empty if the first attempt finds none
  std::optional<Vec> OnNode();

  std::mt19937 random_;
  Awaitable thumb_, forefinger_;
  int gestures_ = 0;
  bool isLeaving_ = false;
};

std::vector<Node> NodesInReach();  // nodes that respond to touches and can be reached
bool IsOutOfReach(Node);           // responds to touches, but is outside the screen or behind a button

}  // namespace play
#endif
