#include "play/random_fingers.h"

#include <random>

#include "engine/camera.h"
#include "engine/collider.h"
#include "engine/touch/fingers.h"
#include "play/game.h"
#include "play/stage.h"

namespace play {

namespace {

constexpr int second = 1;  // the finger beside that of the hand

bool FeelsTouches(Node thing) {
  Ref<Collider> collider = thing && thing.IsShown() ? thing.Get<Collider>() : nullptr;
  return collider && collider->IsEnabled();
}

class Child {
 public:
  Child(Hand& hand, unsigned seed) : hand_(hand), chance_(seed) {}

  void DoSomething() {
    static constexpr void (Child::* gestures[])() = {&Child::Tap,  &Child::Tap,  &Child::Flick, &Child::Flick,
                                                     &Child::Drag, &Child::Mash, &Child::UseTwo};
    (this->*gestures[Whole(0, std::size(gestures) - 1)])();
    Pause(6);
  }

 private:
  void Tap() {
    if (!Press()) return;
    Pause(6);
    hand_.Lift();
  }

  // It is lifted at full speed.
  void Flick() {
    if (!Press()) return;
    int frames = Whole(1, 12);
    Vec step = (Anywhere() - hand_.Point()) / frames;
    for (int i = 1; i < frames; i++) hand_.Nudge(step);
    hand_.Flick(step);
  }

  void Drag() {
    if (!Press()) return;
    for (int turns = Whole(1, 3); turns > 0; turns--) Move();
    Pause(6);
    hand_.Lift();
  }

  // On one spot or all over. Some are over before the game has seen them begin.
  void Mash() {
    bool isOneSpot = Toss();
    Vec point = Somewhere();
    for (int taps = Whole(3, 8); taps > 0; taps--) {
      if (!isOneSpot) point = Somewhere();
      if (!IsFree(point)) continue;
      if (Toss()) {
        hand_.Press(point);
        hand_.Lift();
      } else {
        PressFinger(second, point);
        LiftFinger(second);
        hand_.Wait(0s);
      }
    }
  }

  // The second comes while the first holds something, and either may go first.
  void UseTwo() {
    if (!Press()) return;
    if (Toss()) Move();
    if (Vec point = Somewhere(); IsFree(point)) PressFinger(second, point);
    Move();
    bool isSecondLast = Toss();
    if (isSecondLast) hand_.Lift();
    if (Toss()) MoveFinger(second, Somewhere());
    Pause(4);
    LiftFinger(second);
    if (isSecondLast) return hand_.Wait(0s);
    Move();
    hand_.Lift();
  }

  bool Press() {
    Vec point = Somewhere();
    if (IsFree(point)) hand_.Press(point);
    return hand_.IsDown();
  }

  void Move() {
    Vec goal = Somewhere();
    hand_.MoveTo(goal, Whole(2000, 8000));
  }

  void Pause(int mostFrames) {
    for (int frames = Whole(0, mostFrames); frames > 0; frames--) hand_.Wait(0s);
  }

  // ---- Places

  static bool IsFree(Vec point) { return !WidgetAt(point); }

  Vec Somewhere() { return Toss() ? OnThing() : Anywhere(); }
  Vec Anywhere() { return {Whole(2, Screen().width - 2), Whole(2, Screen().height - 2)}; }

  Vec OnThing() {
    std::vector<Ref<Collider>> things = Scene().All<Collider>();
    std::erase_if(things, [](Node thing) { return !FeelsTouches(thing); });
    std::optional<Vec> point = things.empty() ? std::nullopt : WhereToTouch(things[Whole(0, things.size() - 1)], true);
    return point ? *point : Anywhere();
  }

  // ---- Chance: not that of the game, which deals what it always does, and the same with every library

  int Whole(int least, int most) { return least + int(chance_() % unsigned(most - least + 1)); }
  bool Toss() { return Whole(0, 1); }

  Hand& hand_;
  std::mt19937 chance_;
};

// "Balls/4" stands for all balls, as "Balls/*" does: which one is needed depends on what has happened.
std::vector<Node> ThingsMeantBy(const std::string& word) {
  size_t slash = word.rfind('/');
  bool isOneOfMany = slash != word.npos && word.find_first_not_of("*0123456789", slash + 1) == word.npos;
  bool isNumber = word.find_first_not_of("-.0123456789") == word.npos;
  Node thing = isNumber ? Node() : Find(isOneOfMany ? word.substr(0, slash) : word);
  if (!thing) return {};
  return isOneOfMany ? thing.Children() : std::vector{thing};
}

}  // namespace

void Fumble(Hand& hand, int gestures, unsigned seed) {
  Child child(hand, seed);
  for (int i = 0; i < gestures && !IsOver(); i++) child.DoSomething();
}

bool IsOutOfReach(Node thing) { return FeelsTouches(thing) && !WhereToTouch(thing, true); }

std::vector<Node> ThingsInReach(std::span<const std::string> names) {
  std::vector<Node> things;
  for (const std::string& name : names)
    for (Node thing : ThingsMeantBy(name))
      if (!std::ranges::count(things, thing) && FeelsTouches(thing) && !IsOutOfReach(thing)) things.push_back(thing);
  return things;
}

}  // namespace play
