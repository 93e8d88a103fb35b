// Shows the next move to players who don't find it by themselves.
#ifndef LEVELS_TOOLKIT_GUIDE_REMINDER_H
#define LEVELS_TOOLKIT_GUIDE_REMINDER_H

#include "game/level.h"
#include "ui/widgets/guide_hand.h"

struct NextMove {
  Node node;   // the object to pick up; empty while the level waits for nothing
  Vec offset;  // how far to drag it, in world units; zero: a tap
  Node over;   // instead of `offset`: an image to rub with the object; the hand moves over what is left of it
  Vec grip;    // where the finger grabs the object, relative to its centre
  // Progress of a long step. If it is set, moving the object doesn't count as progress.
  std::optional<float> done;
  std::optional<Seconds> time;  // duration of the hand's movement, if it has to be quick
};

// When the player has made no progress for some seconds, a hand shows the next move, until there is progress. If a
// touch picks up nothing, the tool whose turn it is shakes at once. Tool::BringTo, BringToOneOf and TouchAll call
// Remind themselves, and so do RubbedLayer, ContactSet and PeeledOff. For other steps, the level calls it:
//   Lasting reminder = Remind([this] { return NextMove{due_, mouth_.Position() - due_.Position()}; });
//   Lasting reminder = Remind([this] { return NextMove{.node = brush_, .over = dirt_}; });
Lasting Remind(std::function<NextMove()> next);  // `next` is called a few times a second
Lasting ShowMove(const NextMove&);               // shows the hand at once, until the handle is destroyed
void LeadHand(Ref<GuideHand>, const NextMove&);  // makes an existing hand show the move, also one on a UI screen

// Attach it to a level in which Remind must not show a hand.
class NoReminderHand : public Component {};

Node HandleOf(Node part);  // the node that the player drags to use this part: for bristles, their brush

#endif
