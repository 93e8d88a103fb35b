// A child has got hold of the phone: taps, flicks, drags, mashing and a second finger, half of them aimed at things
// that can be touched. They keep off buttons and screens. The same seed brings the same fingers.
#ifndef PLAY_RANDOM_FINGERS_H
#define PLAY_RANDOM_FINGERS_H

#include <span>

#include "engine/node.h"
#include "play/hand.h"

namespace play {

void Fumble(Hand&, int gestures, unsigned seed);  // some four in a second; fewer if the level is over before

bool IsOutOfReach(Node);  // it would feel a touch, but is beyond the screen or behind a button
std::vector<Node> ThingsInReach(std::span<const std::string> names);  // words that name nothing are passed over

}  // namespace play
#endif
