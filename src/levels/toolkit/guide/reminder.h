// A step that waits shows what it waits for.
#ifndef LEVELS_TOOLKIT_GUIDE_REMINDER_H
#define LEVELS_TOOLKIT_GUIDE_REMINDER_H

#include "game/level.h"
#include "ui/widgets/guide_hand.h"

struct NextMove {
  Node thing;                 // that the player takes; none while the level waits for nothing
  Vec offset;                 // of the thing, in the world; none: a tap
  Node over;                  // or a picture, over whatever is left of which the thing is rubbed
  Vec grip;                   // where the finger takes the thing, seen from its middle
  std::optional<float> done;  // how far a long step is: while that stands still, carrying the thing about doesn't help
  std::optional<Seconds> time;  // of the hand's way, where it has to be quick
};

// When nothing has helped for some seconds, a hand makes the next move, also after a try that failed. It goes as soon
// as something helps. A tool also stirs, at once, when a finger touches what only that tool can take. Whoever waits for
// a `Tool`, a `ContactSet` or a film that is peeled off has it already. All else takes a line:
//   Lasting reminder = Remind([this] { return NextMove{due_, mouth_.Position() - due_.Position()}; });
//   Lasting reminder = Remind([this] { return NextMove{.thing = brush_, .over = dirt_}; });
Lasting Remind(std::function<NextMove()> next);  // asked a few times a second
Lasting ShowMove(const NextMove&);               // at once, and as long as it is kept
void LeadHand(Ref<GuideHand>, const NextMove&);  // so does one that is shown already, on a screen

// On a level in which no hand shows anything
class NoReminderHand : public Component {};

Node HandleOf(Node part);  // what the player takes to work with it: the brush that has these bristles

#endif
