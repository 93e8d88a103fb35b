// The commands of play scripts that need thinking or quick reactions, such as "match" and "guard".
#include "engine/camera.h"
#include "engine/geometry.h"
#include "play/game.h"
#include "play/guard.h"
#include "play/pile.h"
#include "play/player.h"
#include "play/skill.h"
#include "play/stage.h"

namespace play {

namespace {

// Returns the offset on the screen to the nearest visible child, or nothing if no child is shown.
// Steer and Sling take an empty result to mean that no target is left.
std::optional<Vec> WayToNearest(Node node, Node group) {
  std::optional<Vec> shortest;
  for (Node part : group.Children())
    if (Vec way = ScreenPointOf(part) - ScreenPointOf(node);
        part.IsShown() && (!shortest || Length(way) < Length(*shortest)))
      shortest = way;
  return shortest;
}

}  // namespace

// ---- Piles of toys

void Player::Pick() {
  WaitUntilToysRest();
  for (const std::string& kind : words_) PickOne(kind);
}

void Player::PickOne(const std::string& kind) {
  // The condition also stores the spot in place_, so the tap uses the very place that ended the
  // wait.
  if (!Until(timeout, [&] { return (place_ = WhereToPick(kind)).has_value(); }))
    throw Failure{"no free \"" + kind + "\" in the pile"};
  TapOn(*place_);
}

void Player::Match() {
  const Node cards = Shown(Word(0));
  hand_.Wait(0.5s);
  // The cards are read anew each round, so a toy skipped below is planned for again if its kind is
  // still on them.
  for (WaitUntilToysRest(); !KindsOn(cards).empty(); WaitUntilToysRest()) {
    const std::vector<std::string> kinds = NextPicks(KindsOn(cards));
    if (kinds.empty()) throw Failure{"nothing can be picked"};
    for (const std::string& kind : kinds)
      if (auto place = WhereToPick(kind)) TapOn(*place);  // skips a toy that another one has covered meanwhile
  }
}

void Player::WaitUntilToysRest() {
  const std::vector<Node> toys = Bodies3D();
  std::vector<Vec> before;
  int still = 0;
  Until(timeout, [&] {
    const std::vector<Vec> now = PlacesOf(toys);
    // Counts successive checks without movement, and any change starts again at 0. It takes 13
    // equal checks in a row, and after the timeout the caller simply goes on.
    still = now == std::exchange(before, now) ? still + 1 : 0;
    return still > 12;
  });
}

void Player::Seek() {
  const float longestStroke = Pixels(700);
  if (Word(1) != "in") throw Failure{"expected: seek A in B"};
  const Node card = Shown(words_[0]);
  if (card.ChildCount() == 0) throw Failure{words_[0] + " shows nothing"};
  const std::string name = Word(2) + "/" + card.Child(0).Name();
  const Vec middle = Screen().Centre();
  auto way = [&] { return middle.x - ScreenPointOf(Shown(name)).x; };
  // Ends once the node is at least 100 pixels inside the screen's edge. With a middle of 540 and
  // the node at 1500, the way is -960, cut to -700, so the finger moves from 890 to 190.
  for (size_t strokes = 0; std::abs(way()) > middle.x - Pixels(100); strokes++) {
    if (strokes == mostTries) throw Failure{name + " is still out of sight after many strokes"};
    const Vec stroke(std::clamp(way(), -longestStroke, longestStroke), 0);
    hand_.Press(middle - stroke / 2);
    hand_.MoveTo(middle + stroke / 2);
    hand_.Lift();
  }
  Ready(name), TapOn(*place_);
}

// ---- Games of skill

void Player::Steer() {
  const float lean = Pixels(260), nearEnough = Pixels(30), fingerSpeed = Pixels(40);  // `fingerSpeed` is per frame
  const bool isOver = Word(1) == "over";
  if (!isOver && words_[1] != "to") throw Failure{"expected: steer A to B, or steer A over B"};
  const Node node = Shown(words_[0]), group = isOver ? Shown(Word(2)) : Node();
  // An empty result ends the steering. With "over" that takes a finished level or no visible
  // child, as reaching one child isn't enough.
  auto wayToGo = [&]() -> std::optional<Vec> {
    if (!node || IsOver()) return {};
    if (isOver) return WayToNearest(node, group);
    Vec way = Spot(2) - ScreenPointOf(node);
    return Length(way) > nearEnough ? std::optional(way) : std::nullopt;
  };
  const Vec middle(Screen().width / 2, Screen().height / 4);
  WaitUntilAllRests();
  hand_.Press(middle);
  for (int frames = 0; std::optional<Vec> way = wayToGo(); frames++) {
    if (frames > longest.count() * 60)
      throw Failure{words_[0] + " hasn't reached its target after " + std::to_string(int(longest.count())) + " s"};
    // The finger leans 260 pixels from the middle towards the target, but less when the way is
    // under 130: a way of 50 gives a lean of 100.
    Vec step = middle + *way * (lean / std::max(Length(*way), lean / 2)) - hand_.Point();
    // Moves at most 40 pixels per frame. A shorter step is taken whole, and the lower bound avoids
    // dividing by zero.
    hand_.Nudge(step * (fingerSpeed / std::max(Length(step), fingerSpeed)));
  }
  hand_.Lift();
  if (isOver && IsWon() && node && WayToNearest(node, group))
    throw Failure{"the level is won, but " + words_[2] + " still has visible children"};
}

void Player::Guard() {
  if (Word(1) != "with") throw Failure{"expected: guard A with B"};
  const Node ward = Shown(words_[0]), shield = Ready(Word(2));
  Touch(shield);
  // The seconds are the fifth word, as in "guard A with B for 20".
  play::Guard(hand_, ward, shield, words_.size() > 3 ? Seconds(Number(4)) : longest);
  hand_.Lift();
}

void Player::Hunt() {
  constexpr Seconds reaction = 0.25s;
  if (!Until(timeout, [&] { return IsOver() || WhereToHunt(Word(0)); })) throw Failure{words_[0] + " doesn't appear"};
  hand_.Wait(reaction);
  // Looks again, because the target may have moved or vanished during the reaction time.
  if (const std::optional<Vec> place = WhereToHunt(Word(0)); place && !IsOver()) TapOn(*place);
  hand_.Wait(0.15s);  // time to see the result
}

void Player::Dodge() {
  const Node wheel = Shown(Word(0));
  hand_.Press(Screen().Centre());
  // The finger stays down until the gap comes, as lifting it is the move. A vanished wheel or a
  // won level ends the wait, too.
  if (!Until(timeout, [&] { return !wheel || IsWon() || IsClearBelow(wheel); }))
    throw Failure{"the wheel never has a gap at its lower side"};
  hand_.Lift();
  hand_.Wait(0.3s);
}

void Player::Sling() {
  const float drawn = Pixels(240);
  if (Word(1) != "at") throw Failure{"expected: sling A at B"};
  const Node node = Shown(words_[0]);
  const std::optional<Vec> way = WayToNearest(node, Shown(Word(2)));
  if (!way) return;
  hand_.Press(ScreenPointOf(node));
  // Draws back by the same length however far the target is: for one straight above, the finger
  // moves 240 pixels down.
  hand_.MoveTo(hand_.Point() - Unit(*way) * drawn, slowly);
  hand_.Wait(0.3s);
  hand_.Lift();
}

void Player::Flap() {
  if (Word(1) != "through") throw Failure{"expected: flap A through B"};
  play::Flap(hand_, Shown(words_[0]), Shown(Word(2)), words_.size() > 3 ? Seconds(Number(4)) : longest);
}

}  // namespace play
