#include "play/script.h"

#include <cmath>
#include <filesystem>
#include <fstream>
#include <map>
#include <set>
#include <sstream>

#include "data/engine_setting.h"
#include "data/translations.h"
#include "engine/assets/drawing.h"
#include "engine/assets/package.h"
#include "engine/body.h"
#include "engine/camera.h"
#include "engine/controls.h"
#include "engine/coverage.h"
#include "engine/geometry.h"
#include "engine/inside.h"
#include "engine/log.h"
#include "engine/puppets/puppets.h"
#include "play/game.h"
#include "play/guard.h"
#include "play/pile.h"
#include "play/random_fingers.h"
#include "play/skill.h"
#include "play/stage.h"

namespace play {

namespace {

struct Failure {
  std::string message;
};

constexpr Seconds patience = 20s;  // of somebody who waits for a thing
constexpr Seconds longestRub = 90s;
constexpr Seconds afterwards = 0.5s;  // what goes wrong just after the last line counts, too
constexpr Seconds outcome = 4.5s;     // for which a player watches a throw
constexpr size_t mostTries = 40;
constexpr float slowly = 900;  // pixels a second
constexpr float inDoubt = 6;   // pixels a frame, of a finger that tries whether it still has its thing

bool IsNumber(const std::string& word) {
  char* end = nullptr;
  std::strtof(word.c_str(), &end);
  return !word.empty() && *end == 0;
}

std::vector<std::string> SplitWords(const std::string& text) {
  std::vector<std::string> words;
  for (size_t i = 0; i < text.size();) {
    if (text[i] == '#') break;
    if (std::isspace((unsigned char)text[i])) {
      i++;
      continue;
    }
    bool isQuoted = text[i] == '"';
    size_t begin = i + isQuoted, end = isQuoted ? text.find('"', begin) : text.find_first_of(" \t\r", begin);
    end = std::min(end, text.size());
    words.push_back(text.substr(begin, end - begin));
    i = end + isQuoted;
  }
  return words;
}

// Where the picture shows a thing, before the level has moved it.
std::optional<Vec> HomeOf(const std::string& scene, const std::string& name) {
  Drawing drawing;
  if (!Unpack(inside::ReadBytes(scene + ".scene"), drawing)) return {};
  auto found = std::ranges::find(drawing.things, name, &DrawnThing::name);
  if (found == drawing.things.end()) return {};
  Vec home = found->position;
  for (int above = found->parent; above >= 0; above = drawing.things[above].parent)
    home += drawing.things[above].position;
  return home;
}

class Player {
 public:
  Player(const Script& script, Hand& hand) : script_(script), hand_(hand) {}

  void Do(const Line& line) {
    words_ = line.words;
    std::string verb = words_.front();
    words_.erase(words_.begin());
    static const std::map<std::string, void (Player::*)()> verbs = {
        {"tap", &Player::Tap},         {"drag", &Player::Drag},       {"rub", &Player::Rub},
        {"hold", &Player::Hold},       {"trace", &Player::Trace},     {"turn", &Player::Turn},
        {"pull", &Player::Pull},       {"slide", &Player::Slide},     {"swipe", &Player::Swipe},
        {"pinch", &Player::Pinch},     {"spread", &Player::Spread},   {"see", &Player::See},
        {"gone", &Player::Gone},       {"ad", &Player::Ad},           {"wait", &Player::Wait},
        {"won", &Player::Won},         {"called", &Player::Called},   {"category", &Player::Category},
        {"open", &Player::Open},       {"picture", &Player::Picture}, {"hint", &Player::Hint},
        {"step", &Player::Step},       {"kept", &Player::Kept},       {"language", &Player::Language},
        {"fumble", &Player::Fumble},   {"only", &Player::Only},       {"steer", &Player::Joystick},
        {"guard", &Player::Guard},     {"hunt", &Player::Hunt},       {"dodge", &Player::Dodge},
        {"sling", &Player::Sling},     {"flap", &Player::Flap},       {"pick", &Player::Pick},
        {"match", &Player::Match},     {"type", &Player::Type},       {"hours", &Player::Hours},
        {"restart", &Player::Restart}, {"win", &Player::Win},         {"follow", &Player::Follow},
        {"fit", &Player::Fit},         {"seek", &Player::Seek}};
    auto found = verbs.find(verb);
    if (found == verbs.end()) throw Failure{"nobody knows the word " + verb};
    mayFail_ = line.mayFail;
    auto deed = [&] { (this->*found->second)(); };
    if (EndsWith("until", "won")) Try([&] { RepeatUntilWon(deed); });
    else if (EndsWith("until", "gone")) Try([&] { RepeatUntilGone(deed); });
    else if (words_.size() > 2 && words_.back() == "times") Try([&] { RepeatSoOften(deed); });
    else Try(deed);
  }

 private:
  template <class F> void RepeatSoOften(F deed) {
    const std::vector<std::string> words(words_.begin(), words_.end() - 2);
    for (int left = int(Number(words.size())); left > 0 && !IsWon(); left--) {
      words_ = words;
      deed();
    }
  }

  // "Pins/*" is another one each time.
  template <class F> void RepeatUntilWon(F deed) {
    const std::vector<std::string> words(words_.begin(), words_.end() - 2);
    for (size_t tries = 0; !IsWon(); tries++) {
      if (tries == mostTries) throw Failure{"it is still not won after many tries"};
      words_ = words;
      for (std::string& word : words_) {
        std::vector<std::string> all = Expand(word);
        word = all[tries % all.size()];
      }
      deed();
      Until(outcome, IsWon);
    }
  }

  template <class F> void RepeatUntilGone(F deed) {
    words_.resize(words_.size() - 2);
    const std::vector<std::string> words = words_;
    const Node thing = Shown(words[0]);
    for (size_t tries = 0; !Until(0.6s, [&] { return !thing || !thing.IsShown(); }); tries++) {
      if (tries == mostTries) throw Failure{"it is still there after many tries"};
      words_ = words;
      deed();
    }
  }

  template <class F> void Try(F deed) {
    if (!mayFail_) return deed();
    try {
      if (!IsOver()) deed();
    } catch (const Failure& failure) {
      passedOver_.insert(failure.message);
      if (hand_.IsDown()) hand_.Lift();
    }
  }

  // ---- What players do

  void Tap() {
    if (EndsWith("until", "upright")) return TapUntilUpright();
    for (size_t i = 0; i < words_.size(); i++) {
      if (IsNumber(words_[i])) {
        TapOn(Spot(i));
        i += NumbersOfPoint() - 1;
      } else {
        for (const std::string& name : Expand(words_[i])) Try([&] { Ready(name), TapOn(*place_); });
      }
    }
  }

  void TapUntilUpright() {
    for (const std::string& word : std::span(words_).first(words_.size() - 2))
      for (const std::string& name : IsWon() ? std::vector<std::string>() : Expand(word))
        Try([&] { SetUpright(name); });
  }

  // The level may be content before all are upright.
  void SetUpright(const std::string& name) {
    if (IsWon()) return;
    Node thing = Shown(name);
    for (size_t taps = 0; thing && !IsWon() && AngleBetween(thing.Angles(), {}) > 1; taps++) {
      if (taps == mostTries) throw Failure{name + " is still not upright after many taps"};
      TapOn(PointOf(thing));
      hand_.Wait(0.15s);
    }
  }

  void TapOn(Vec point) {
    Touch(point);
    hand_.Wait(0.1s);
    hand_.Lift();
    hand_.Wait(0.15s);
  }

  void Pick() {
    WaitUntilToysRest();
    for (const std::string& kind : words_) PickOne(kind);
  }

  void PickOne(const std::string& kind) {
    if (!Until(patience, [&] { return (place_ = WhereToPick(kind)).has_value(); }))
      throw Failure{"no " + kind + " lies free"};
    TapOn(*place_);
  }

  void Match() {
    const Node cards = Shown(Word(0));
    hand_.Wait(0.5s);
    for (WaitUntilToysRest(); !KindsOn(cards).empty(); WaitUntilToysRest()) {
      const std::vector<std::string> kinds = NextPicks(KindsOn(cards));
      if (kinds.empty()) throw Failure{"nothing can be picked"};
      for (const std::string& kind : kinds)
        if (auto place = WhereToPick(kind)) TapOn(*place);  // unless another has rolled over it
    }
  }

  void Seek() {
    constexpr float longestStroke = 700;  // pixels
    if (Word(1) != "in") throw Failure{"it goes: seek A in B"};
    const Node card = Shown(words_[0]);
    if (card.ChildCount() == 0) throw Failure{words_[0] + " shows nothing"};
    const std::string name = Word(2) + "/" + card.Child(0).Name();
    const Vec middle = Screen().Centre();
    auto way = [&] { return middle.x - PointOf(Shown(name)).x; };
    for (size_t strokes = 0; std::abs(way()) > middle.x - 100; strokes++) {
      if (strokes == mostTries) throw Failure{name + " is still out of sight after many strokes"};
      const Vec stroke(std::clamp(way(), -longestStroke, longestStroke), 0);
      Touch(middle - stroke / 2);
      hand_.MoveTo(middle + stroke / 2);
      hand_.Lift();
    }
    Ready(name), TapOn(*place_);
  }

  void WaitUntilToysRest() {
    const std::vector<Node> toys = BodiesInSpace();
    std::vector<Vec> before;
    int still = 0;
    Until(patience, [&] {
      const std::vector<Vec> now = PlacesOf(toys);
      still = now == std::exchange(before, now) ? still + 1 : 0;
      return still > 12;
    });
  }

  void Drag() {
    struct Errand {
      std::string thing;
      std::vector<std::string> way;  // "home", or "to" and a place
    };
    std::vector<Errand> errands;
    for (auto begin = words_.begin(), end = begin;; begin = end + 1) {
      end = std::find(begin, words_.end(), "and");
      auto to = std::find_if(begin, end, [](auto& word) { return word == "to" || word == "home"; });
      if (to == end || to == begin) throw Failure{"it goes: drag A to B, or drag A home"};
      for (auto word = begin; word != to; word++)
        for (const std::string& name : Expand(*word)) errands.push_back({name, {to, end}});
      if (end == words_.end()) break;
    }
    auto liesFree = [](const Errand& errand) {
      Node thing = Find(errand.thing);
      return thing && thing.IsShown() && WhereToTouch(thing, false);
    };
    while (!errands.empty()) {
      auto next = std::ranges::find_if(errands, liesFree);  // those that lie below others wait for their turn
      if (next == errands.end()) next = errands.begin();
      words_ = next->way;
      Try([&] { DragOne(next->thing); });
      errands.erase(next);
    }
  }

  void DragOne(const std::string& name) {
    Touch(Ready(name));
    Node thing = Find(name);
    if (thing.Get<Body>()) hand_.Wait(0.2s);  // it may rise to the hand first: to lead it back would ram the floor
    for (size_t i = 0; i < words_.size(); i++)
      if ((words_[i] == "to" || words_[i] == "home") && !IsLost(thing)) Steer(thing, Goal(thing, i));
    bool lingers = words_.size() > 2 && words_[words_.size() - 2] == "for";
    hand_.Wait(Seconds(lingers ? Number(words_.size() - 1) : 0.1f));
    hand_.Lift();
    hand_.Wait(0.2s);
  }

  Vec Goal(Node thing, size_t to) {
    if (words_[to] == "home") {
      auto home = HomeOf(SceneOf(script_.name), thing.Name());
      if (!home) throw Failure{"the picture does not show " + thing.Name()};
      return PointInWorld(*home);
    }
    return Spot(to + 1);
  }

  // What doesn't stay there yet may do so once its neighbours have come.
  void Fit() {
    constexpr int mostRounds = 30;
    if (Word(1) != "to") throw Failure{"it goes: fit A to B"};
    const Node group = Shown(words_[0]), places = Shown(Word(2));
    const bool isByKind = EndsWith("by", "kind");
    for (int round = 0; round < mostRounds; round++) {
      bool hasMoved = false;
      for (const Node place : places.Children())
        if (group && place)
          hasMoved |= FitOne(isByKind ? OneOfKind(group, place) : NamedBelow(group, place.Name()), place);
      if (!hasMoved) return;
    }
    throw Failure{"they do not stay in their places"};
  }

  // "Tomato1" is as good as "Tomato2". The one before may still be on its way.
  Node OneOfKind(Node group, Node place) {
    auto kind = [](Node thing) { return thing.Name().substr(0, thing.Name().find_first_of("0123456789")); };
    hand_.Wait(0.1s);
    for (Node thing : group.Children())
      if (kind(thing) == kind(place) && thing.IsShown() && WhereToTouch(thing, false)) return thing;
    return {};
  }

  bool FitOne(Node thing, Node place) {
    const std::optional<Vec> grip = thing && thing.IsShown() ? WhereToTouch(thing, false) : std::nullopt;
    if (!grip) return false;
    const bool isInList = bool(WidgetAt(*grip));  // it leaves that upwards, and is then held by its middle
    const Vec goal = PointOf(place) + (isInList ? Vec() : *grip - PointOf(thing));
    Touch(*grip);
    if (isInList) hand_.MoveTo(*grip + Vec(0, 300));
    hand_.MoveTo(goal);
    hand_.Lift();
    hand_.Wait(0.25s);
    return true;
  }

  static Node NamedBelow(Node group, const std::string& name) {
    for (Node child : group.Children())
      if (Node found = child.Name() == name ? child : NamedBelow(child, name)) return found;
    return {};
  }

  void Rub() {
    bool hasTool = words_.size() == 3 && words_[1] == "over";
    if (!hasTool && words_.size() != 1) throw Failure{"it goes: rub A over B, or rub B"};
    Node ground = Shown(words_.back()), tool;
    if (hasTool) {
      Touch(Ready(words_[0]));
      tool = Find(words_[0]);
      hand_.Wait(0.1s);
    } else {
      Touch(Ready(words_[0]));
    }
    int frames = 0;
    for (float margin = 0; !IsRubbed(tool, ground); margin = std::min(margin + 130, 400.f))
      RubAllOver(tool, ground, margin, frames);
    hand_.Lift();
    hand_.Wait(0.2s);
  }

  // Up and down in rows, and a little further out each time: nobody knows with which end a tool works.
  void RubAllOver(Node tool, Node ground, float margin, int& frames) {
    Rect place = PlaceOf(ground);
    place = {place.x - margin, place.y - margin, place.width + 2 * margin, place.height + 2 * margin};
    bool isTall = place.height > place.width;
    float length = isTall ? place.width : place.height;
    int rows = std::max(2, int(length / 70));
    for (int row = 0; row <= rows; row++) {
      float at = float(row) / rows;
      for (int end : {row % 2, 1 - row % 2}) {
        Vec goal = isTall ? Vec(place.x + place.width * at, place.y + place.height * end)
                          : Vec(place.x + place.width * end, place.y + place.height * at);
        Vec from = tool ? PointOf(tool) : hand_.Point();
        int steps = std::max(1, int(Length(goal - from) / 45));
        for (int i = 1; i <= steps; i++) {
          if (IsRubbed(tool, ground)) return;
          if (++frames > longestRub.count() * 60) throw Failure{"it is still not done after a long time"};
          Vec want = from + (goal - from) * (float(i) / steps);
          hand_.Nudge(tool ? Lead(tool, want) : want - hand_.Point());
          SeeWhetherItFollows(tool);
        }
      }
    }
  }

  bool IsRubbed(Node tool, Node ground) const {
    if (IsWon() || !ground || !ground.IsShown()) return true;
    return tool != Node() && (!tool || !tool.IsShown() || IsLeftBehind());
  }

  void Hold() {
    Touch(Ready(Word(0)));
    hand_.Wait(Seconds(Number(1)));
    hand_.Lift();
  }

  void Trace() {
    std::vector<std::string> names;
    for (const std::string& word : words_)
      for (const std::string& name : Expand(word)) names.push_back(name);
    if (names.size() < 2) throw Failure{"it goes: trace A B"};
    Touch(Ready(names[0]));
    for (size_t i = 1; i < names.size(); i++) hand_.MoveTo(PlaceOf(Shown(names[i])).Centre(), slowly);
    hand_.Wait(0.1s);
    hand_.Lift();
  }

  void Turn() {
    Node thing = Ready(Word(0));
    float degrees = Number(1);
    Vec middle = PointOf(thing), start = *place_;
    if (Length(start - middle) < 60) {  // its middle can be touched, but nothing is turned there
      Rect place = PlaceOf(thing);
      start = middle - Vec(0, std::max(60.f, std::min(place.width, place.height) * 0.36f));
    }
    Touch(start);
    int steps = std::max(10, int(std::abs(degrees) / 3));
    for (int i = 1; i <= steps; i++)
      hand_.Nudge(TurnedAbout(start, middle, {0, 0, 1}, degrees * i / steps) - hand_.Point());
    hand_.Wait(0.1s);
    hand_.Lift();
  }

  void Pull() {
    Vec way = BeginStroke(500);
    hand_.MoveTo(hand_.Point() + way, slowly);
    hand_.Wait(0.1s);
    hand_.Lift();
  }

  void Slide() {
    constexpr float longestStroke = 450, nearEnough = 10;  // pixels
    if (Word(1) != "until" || Word(3) != "meets") throw Failure{"it goes: slide A until B meets C"};
    const Node thing = Shown(words_[0]);
    auto way = [&] { return PointOf(Shown(Word(4))).x - PointOf(Shown(words_[2])).x; };
    for (size_t strokes = 0; thing && !IsWon() && std::abs(way()) > nearEnough; strokes++) {
      if (strokes == mostTries) throw Failure{"they still don't meet after many strokes"};
      Touch(Ready(words_[0]));
      hand_.MoveTo({std::clamp(hand_.Point().x + std::clamp(way(), -longestStroke, longestStroke), 0.f, Screen().width),
                    hand_.Point().y});
      hand_.Lift();
    }
  }

  void Swipe() {
    Seconds time = 0s;
    if (words_.size() > 2 && words_[words_.size() - 2] == "in") {
      time = Seconds(Number(words_.size() - 1));
      words_.resize(words_.size() - 2);
    }
    Vec way = BeginStroke(700);
    if (time > 0s) hand_.Fling(way, time);
    else hand_.Flick(way);
  }

  // The finger goes down. Brings the way that lies before it.
  Vec BeginStroke(float length) {
    if (words_.size() > 2 && (words_[1] == "to" || words_[1] == "by")) {
      Touch(Ready(words_[0]));
      return words_[1] == "to" ? Spot(2) - hand_.Point() : Vec(Number(2), Number(3));
    }
    static const std::map<std::string, Vec> ways = {
        {"down", {0, -1}}, {"up", {0, 1}}, {"left", {-1, 0}}, {"right", {1, 0}}};
    auto way = ways.find(words_.empty() ? "" : words_.back());
    if (way == ways.end()) throw Failure{"which way? up, down, left, right, to somewhere or by so many pixels"};
    if (words_.size() > 1) Touch(Ready(words_[0]));
    else WaitUntilAllRests(), hand_.Press(Screen().Centre() - way->second * (length / 2));
    return way->second * length;
  }

  void Joystick() {
    constexpr float lean = 260, fingerSpeed = 40, nearEnough = 30;  // pixels; pixels a frame
    const bool isOver = Word(1) == "over";
    if (!isOver && words_[1] != "to") throw Failure{"it goes: steer A to B, or steer A over B"};
    const Node thing = Shown(words_[0]), group = isOver ? Shown(Word(2)) : Node();
    auto wayToGo = [&]() -> std::optional<Vec> {
      if (!thing || IsOver()) return {};
      if (isOver) return WayToNearest(thing, group);
      Vec way = Spot(2) - PointOf(thing);
      return Length(way) > nearEnough ? std::optional(way) : std::nullopt;
    };
    const Vec middle(Screen().width / 2, Screen().height / 4);
    WaitUntilAllRests();
    Touch(middle);
    for (int frames = 0; std::optional<Vec> way = wayToGo(); frames++) {
      if (frames > longestRub.count() * 60) throw Failure{"it is still not there after a long time"};
      Vec step = middle + *way * (lean / std::max(Length(*way), lean / 2)) - hand_.Point();
      hand_.Nudge(step * (fingerSpeed / std::max(Length(step), fingerSpeed)));
    }
    hand_.Lift();
  }

  static std::optional<Vec> WayToNearest(Node thing, Node group) {
    std::optional<Vec> shortest;
    for (Node part : group.Children())
      if (Vec way = PointOf(part) - PointOf(thing); part.IsShown() && (!shortest || Length(way) < Length(*shortest)))
        shortest = way;
    return shortest;
  }

  void Guard() {
    if (Word(1) != "with") throw Failure{"it goes: guard A with B"};
    const Node ward = Shown(words_[0]), shield = Ready(Word(2));
    Touch(shield);
    play::Guard(hand_, ward, shield, words_.size() > 3 ? Seconds(Number(4)) : longestRub);
    hand_.Lift();
  }

  void Hunt() {
    constexpr Seconds reaction = 0.25s;
    if (!Until(patience, [&] { return IsOver() || WhereToHunt(Word(0)); })) throw Failure{"none shows itself"};
    hand_.Wait(reaction);
    if (const std::optional<Vec> place = WhereToHunt(Word(0)); place && !IsOver()) TapOn(*place);
    hand_.Wait(0.15s);  // to see what came of it
  }

  void Dodge() {
    const Node wheel = Shown(Word(0));
    Touch(Screen().Centre());
    if (!Until(patience, [&] { return !wheel || IsWon() || IsClearBelow(wheel); })) throw Failure{"there is no gap"};
    hand_.Lift();
    hand_.Wait(0.3s);
  }

  void Sling() {
    constexpr float drawn = 240;  // pixels
    if (Word(1) != "at") throw Failure{"it goes: sling A at B"};
    const Node thing = Shown(words_[0]);
    const std::optional<Vec> way = WayToNearest(thing, Shown(Word(2)));
    if (!way) return;
    Touch(PointOf(thing));
    hand_.MoveTo(hand_.Point() - Unit(*way) * drawn, slowly);
    hand_.Wait(0.3s);
    hand_.Lift();
  }

  void Flap() {
    if (Word(1) != "through") throw Failure{"it goes: flap A through B"};
    play::Flap(hand_, Shown(words_[0]), Shown(Word(2)), words_.size() > 3 ? Seconds(Number(4)) : longestRub);
  }

  void Pinch() { TwoFingers({300, 300}, {60, 60}); }
  void Spread() { TwoFingers({60, 60}, {300, 300}); }
  void TwoFingers(Vec from, Vec to) {
    WaitUntilAllRests();
    hand_.PressTwo(words_.empty() ? Screen().Centre() : PlaceOf(Shown(words_[0])).Centre(), from);
    hand_.MoveApart(to);
    hand_.Lift();
  }

  void Follow() {
    hand_.Wait(1.5s);  // for whatever still slides or shrinks
    TapOn(PointOf(Shown(Word(0))));
  }

  void Type() {
    if (!Until(patience, TextInput::IsWanted)) throw Failure{"nobody waits for letters"};
    TextInput::Type(Word(0));
    hand_.Wait(0.5s);
  }

  void Win() {
    if (!Until(patience, [] { return !RunningLevel().empty(); })) throw Failure{"no level is played"};
    const Script script = ReadScriptOf(RunningLevel());
    Player player(script, hand_);
    for (const Line& line : script.lines) player.Do(line);
  }

  void Fumble() {
    int gestures = Number(0), seed = Number(1);
    std::vector<Node> needed = ThingsInReach(std::span(words_).subspan(2));
    play::Fumble(hand_, gestures, seed);
    hasFumbled_ = true;
    if (Node ad = Find("AdForm"); ad && ad.IsShown()) LeaveAd(true);  // they have asked for it
    for (Node thing : needed)
      if (!Until(patience, [&] { return IsOver() || !IsOutOfReach(thing); }))
        throw Failure{thing.Name() + " is out of reach: " + WhatIsAbove(thing)};
  }

  void Only() {
    if (words_ != std::vector<std::string>{"from", "the", "start"}) throw Failure{"it goes: only from the start"};
  }

  // ---- What players see

  void See() {
    Node thing = Shown(Word(0));
    if (words_.size() < 2) return;
    auto hasText = [&] { return thing && TextOf(thing) == words_[1]; };
    if (!Until(patience, hasText)) throw Failure{"it says \"" + (thing ? TextOf(thing) : "") + "\""};
  }

  void Gone() {
    auto isGone = [&] {
      Node thing = Find(Word(0));
      return !thing || !thing.IsShown();
    };
    if (!Until(patience, isGone)) throw Failure{"it is still there"};
  }

  void Ad() {
    bool isWatched = Word(0) == "watched";
    if (!isWatched && words_[0] != "closed") throw Failure{"an ad is watched or closed"};
    LeaveAd(isWatched);
  }

  void LeaveAd(bool isWatched) {
    Node ad = Shown("AdForm");
    if (isWatched) hand_.Wait(3.2s);
    Touch(Ready(isWatched ? "AdForm/Continue" : "AdForm/Close"));
    hand_.Lift();
    if (!Until(patience, [&] { return !ad; })) throw Failure{"the ad stays"};
    hand_.Wait(0.2s);
  }

  void Wait() { hand_.Wait(Seconds(Number(0))); }
  void Won() {
    if (Until(patience, hasFumbled_ ? IsOver : IsWon) || mayFail_) return;  // random fingers are allowed to lose
    std::string message = "the level is not won";
    for (const std::string& reason : passedOver_) message += "\n  passed over: " + reason;
    throw Failure{message};
  }
  void Called() {
    if (!Until(patience, [this] { return TimesCalled() > calls_; })) throw Failure{"nobody has called"};
    calls_ = TimesCalled();
  }

  void Category() {
    if (!StartInCategory(Word(0), Word(1))) throw Failure{"there is no such level"};
  }
  void Open() {
    std::string screen = Word(0);
    if (!play::Open(screen, {words_.begin() + 1, words_.end()})) throw Failure{"there is no such screen"};
  }

  // These three are taken by whoever wants them.
  void Picture() {
    for (const std::string& name : words_)
      if (PlaceInTile(Shown(name)).width <= 0) throw Failure{"nothing is to be seen of " + name};
  }
  void Hint() {
    for (const std::string& name : words_)
      if (!Find(name)) throw Failure{name + ": there is no such thing"};
  }
  void Step() { Number(0); }

  void Kept() {
    if (IsNumber(Word(1))) EngineSetting::SetInt(words_[0], int(Number(1)));
    else EngineSetting::SetString(words_[0], words_[1]);
  }

  void Language() { LocalizationManager::ChooseLanguage(Word(0)); }

  void Hours() { LetTimePass(std::llround(Number(0) * 3600) * 1s); }

  void Restart() {
    StartAnew();
    if (!Until(patience, IsStarted)) throw Failure{"the game does not start"};
  }

  // ---- Words

  bool EndsWith(std::string_view word, std::string_view last) const {
    return words_.size() > 2 && words_[words_.size() - 2] == word && words_.back() == last;
  }
  const std::string& Word(size_t place) const {
    if (place >= words_.size()) throw Failure{"a word is missing"};
    return words_[place];
  }
  float Number(size_t place) const {
    if (!IsNumber(Word(place))) throw Failure{words_[place] + " is no number"};
    return std::stof(words_[place]);
  }

  static size_t NumbersOfPoint() { return MainCamera()->IsInSpace() ? 3 : 2; }

  // Where a thing or a point of the world is seen
  Vec Spot(size_t place) {
    if (!IsNumber(Word(place))) return PlaceOf(Shown(words_[place])).Centre();
    return PointInWorld({Number(place), Number(place + 1), NumbersOfPoint() == 3 ? Number(place + 2) : 0});
  }

  std::vector<std::string> Expand(const std::string& name) {
    if (!name.ends_with("/*")) return {name};
    std::string above = name.substr(0, name.size() - 2);
    std::vector<std::string> all;
    for (Node child : Shown(above).Children())
      if (child.IsShown()) all.push_back(above + "/" + child.Name());
    if (all.empty()) throw Failure{"there is nothing in " + above};
    return all;
  }

  // ---- Things

  template <class F> bool Until(Seconds limit, F isTrue) {
    for (int frames = int(limit.count() * 60); !isTrue(); frames--) {
      if (frames <= 0) return false;
      hand_.Wait(0s);
    }
    return true;
  }

  Node Shown(const std::string& name) {
    Node thing;
    auto isShown = [&] { return (thing = Find(name)) && thing.IsShown(); };
    if (!Until(patience, isShown)) throw Failure{name + (thing ? " is hidden" : ": there is no such thing")};
    return thing;
  }

  void WaitUntilAllRests() {
    hand_.Wait(0.2s);
    Until(patience, inside::DoPuppetsRest);
  }

  // It is there, stands still, and would feel a touch.
  Node Ready(const std::string& name) {
    Until(patience, inside::DoPuppetsRest);
    Node thing = Shown(name);
    Vec before;
    int still = 0, waited = 0;
    auto isReady = [&] {
      waited++;
      if (!thing) thing = Find(name);
      if (!thing || !thing.IsShown()) return false;
      Vec now = PointOf(thing);
      still = Length(now - std::exchange(before, now)) < 1 ? still + 1 : 0;
      bool isPatient = waited < 120;  // what never stops, or lies below what lets touches through
      if (isPatient && still < 4) return false;
      place_ = WhereToTouch(thing, !isPatient);
      still = 0;  // what is covered isn't looked at again in every frame
      return place_.has_value();
    };
    if (!Until(patience, isReady))
      throw Failure{name + " can't be touched: " + (thing ? WhatIsAbove(thing) : "it is gone")};
    return thing;
  }

  void Touch(Node) { Touch(*place_); }
  void Touch(Vec point) {
    framesFollowed_ = framesLeftBehind_ = 0;
    hand_.Press(point);
  }

  // ---- A thing in the hand. People look at the thing, not at their finger: it may run ahead, or hang above.

  bool HasFollowed() const { return framesFollowed_ > 4; }  // not just by chance, while it was lifted
  bool IsLeftBehind() const { return framesLeftBehind_ > 12; }
  bool IsAway(Node thing) const { return !thing || !thing.IsShown() || IsLeftBehind(); }
  bool IsLost(Node thing) const { return HasFollowed() && IsAway(thing); }  // the level has taken it: people let go

  Vec Lead(Node thing, Vec want) {
    if (IsAway(thing)) return want - hand_.Point();
    last_ = PointOf(thing), asked_ = (want - last_) * 0.7f;
    if (HasFollowed() && framesLeftBehind_ > 0)
      asked_ = asked_ * std::min(1.f, inDoubt / std::max(Length(asked_), 1.f));
    return asked_;
  }

  void SeeWhetherItFollows(Node thing) {
    if (!thing || Length(asked_) < 4) return;
    Vec moved = PointOf(thing) - last_;
    bool follows = Dot(moved, asked_) > 0.15f * Dot(asked_, asked_);
    if (HasFollowed() && Length(moved) > 3 * Length(asked_)) follows = false;  // it flies by itself
    framesFollowed_ += follows;
    framesLeftBehind_ = follows ? 0 : framesLeftBehind_ + 1;
  }

  void Steer(Node thing, Vec goal) {
    Vec from = PointOf(thing), way = goal - from;
    int frames = std::max(15, int(Length(way) / 1600 * 60));
    for (int i = 1; i <= frames + 40 && !IsLost(thing); i++) {
      float share = std::min(1.f, float(i) / frames);
      share = share * share * (3 - 2 * share);
      bool isThere = IsAway(thing) || Length(PointOf(thing) - goal) < 5;
      if (i > frames && isThere) break;
      hand_.Nudge(Lead(thing, from + way * share));
      SeeWhetherItFollows(thing);
    }
  }

  const Script& script_;
  Hand& hand_;
  std::vector<std::string> words_;
  std::optional<Vec> place_;  // where the thing that is ready can be touched
  Vec last_, asked_;
  int framesLeftBehind_ = 0;  // the finger has moved, and the thing has not followed
  int framesFollowed_ = 0;    // since the finger went down
  int calls_ = 0;
  bool hasFumbled_ = false, mayFail_ = false;
  std::set<std::string> passedOver_;  // why lines that may fail did so
};

std::string PlayLines(const Script& script, Hand& hand, const BeforeLine& beforeLine, bool startsLevel) {
  std::string error;
  ListenToLog([&](LogLevel level, const std::string& text) {
    if (level == LogLevel::Error && error.empty()) error = text;
    return level >= LogLevel::Warning;
  });
  int number = script.lines.empty() ? 1 : script.lines[0].number;
  std::string text = "the beginning";
  try {
    if (script.lines.empty()) throw Failure{"there is no play script, or nothing in it"};
    if (startsLevel && !Start(script.name)) throw Failure{"the level does not start"};
    Player player(script, hand);
    for (const Line& line : script.lines) {
      number = line.number, text = line.text;
      if (beforeLine) beforeLine(line);
      player.Do(line);
      if (&line == &script.lines.back()) hand.Wait(afterwards);
      if (!error.empty()) throw Failure{"an error in the log: " + error};
      if (std::string sound = StraySound(); !sound.empty())
        throw Failure{"the looping sound " + sound + " does not stop"};
    }
  } catch (const Failure& failure) {
    ListenToLog({});
    return script.file + ":" + std::to_string(number) + ": " + text + ": " + failure.message;
  }
  ListenToLog({});
  return {};
}

}  // namespace

bool BeginsByItself(const Script& script) {
  const std::string& first = script.lines.empty() ? "" : script.lines[0].words[0];
  return first != "category" && first != "open" && first != "restart";
}

std::string FindScript(const std::string& name) {
  if (name.ends_with(".play")) return name;
  auto found = AllScripts().find(name);
  return found == AllScripts().end() ? name + ".play" : found->second;
}

const std::map<std::string, std::string>& AllScripts() {
  static const auto scripts = [] {
    std::map<std::string, std::string> all;
    std::ifstream list(LIST_OF_SCRIPTS);  // each test asks, and to search the tree takes longer than most plays
    for (std::string file; std::getline(list, file);) all.emplace(std::filesystem::path(file).stem(), file);
    return all;
  }();
  return scripts;
}

Script ReadScript(const std::string& file) {
  Script script = ScriptFrom((std::ostringstream() << std::ifstream(file).rdbuf()).str(), file);
  script.name = std::filesystem::path(file).stem();
  return script;
}

Script ScriptFrom(const std::string& lines, const std::string& origin) {
  Script script{.file = origin};
  std::istringstream in(lines);
  int number = 0;
  for (std::string text; std::getline(in, text);) {
    number++;
    std::vector<std::string> words = SplitWords(text);
    if (!words.empty()) script.lines.push_back({number, text.substr(0, text.find(" #")), words});
  }
  return script;
}

Script ReadScriptOf(const std::string& name) {
  if (name.ends_with(".play") || AllScripts().contains(name)) return ReadScript(FindScript(name));
  std::string level = LevelNamed(name);
  Script script = ReadScript(FindScript(AllScripts().contains(level) ? level : SceneOf(level)));
  script.name = level;
  return script;
}

std::string LevelNamed(const std::string& name) {
  if (KindOf(name) == name) return name;
  for (const auto& [level, file] : AllScripts())
    if (level != name && SceneOf(level) == name) return level;
  return KindOf(name).empty() ? name : KindOf(name);
}

bool Begin(const std::string& name) {
  if (!KindOf(name).empty() || inside::IsInPackage(name + ".scene")) return Start(LevelNamed(name));
  Script script = ReadScriptOf(name);
  if (BeginsByItself(script)) return Start(script.name);
  script.lines.resize(1);
  Hand hand([] {});
  std::string failure = Play(script, hand);
  if (!failure.empty()) LogError(failure);
  return failure.empty();
}

std::string Play(const Script& script, Hand& hand, BeforeLine beforeLine) {
  return PlayLines(script, hand, beforeLine, !script.name.empty() && BeginsByItself(script));
}

std::string PlayOn(const Script& script, Hand& hand) { return PlayLines(script, hand, {}, false); }

}  // namespace play
