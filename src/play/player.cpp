#include "play/player.h"

#include <numbers>

#include "engine/camera.h"
#include "engine/inside.h"
#include "engine/log.h"
#include "engine/puppets/puppets.h"
#include "play/game.h"
#include "play/stage.h"

namespace play {

namespace {

// Whether a line needs care, and can't be played in a hurry: most gestures, also a drag that makes a detour or holds
// the node at its target.
bool Aims(const Line& line) {
  constexpr std::string_view quickOnes[] = {"tap", "drag", "rub", "fit"};
  return !std::ranges::count(quickOnes, line.words[0]) || std::ranges::count(line.words, "for") > 0 ||
         std::ranges::count(line.words, "to") > 1 + std::ranges::count(line.words, "and");
}

}  // namespace

void Player::Do(const Line& line) {
  words_ = line.words;
  std::string verb = words_.front();
  words_.erase(words_.begin());
  static const std::map<std::string, void (Player::*)()> verbs = {
      {"tap", &Player::Tap},       {"drag", &Player::Drag},       {"rub", &Player::Rub},
      {"hold", &Player::Hold},     {"trace", &Player::Trace},     {"turn", &Player::Turn},
      {"pull", &Player::Pull},     {"slide", &Player::Slide},     {"swipe", &Player::Swipe},
      {"pinch", &Player::Pinch},   {"spread", &Player::Spread},   {"see", &Player::See},
      {"gone", &Player::Gone},     {"ad", &Player::Ad},           {"wait", &Player::Wait},
      {"won", &Player::Won},       {"called", &Player::Called},   {"category", &Player::Category},
      {"open", &Player::Open},     {"picture", &Player::Picture}, {"hint", &Player::Hint},
      {"step", &Player::Step},     {"kept", &Player::Kept},       {"language", &Player::Language},
      {"meddle", &Player::Meddle}, {"alone", &Player::Alone},     {"replay", &Player::Replay},
      {"only", &Player::Only},     {"steer", &Player::Steer},     {"guard", &Player::Guard},
      {"hunt", &Player::Hunt},     {"dodge", &Player::Dodge},     {"sling", &Player::Sling},
      {"flap", &Player::Flap},     {"pick", &Player::Pick},       {"match", &Player::Match},
      {"type", &Player::Type},     {"hours", &Player::Hours},     {"restart", &Player::Restart},
      {"win", &Player::Win},       {"follow", &Player::Follow},   {"fit", &Player::Fit},
      {"seek", &Player::Seek},     {"hurry", &Player::Hurry}};
  auto found = verbs.find(verb);
  if (found == verbs.end()) throw Failure{"unknown command \"" + verb + "\""};
  mayFail_ = line.mayFail;
  hasteOfLine_ = Aims(line) ? Haste() : haste_;
  auto deed = [&] {
    // The second hand may have used up the free uses of a tool, so that the last tap has opened an ad: wait for its
    // end.
    if (mayFail_ && verb != "ad" && Find("AdForm")) LeaveAd(true);
    (this->*found->second)();
  };
  if (EndsWith("until", "won")) Try([&] { RepeatUntilWon(deed); });
  else if (EndsWith("until", "gone")) Try([&] { RepeatUntilGone(deed); });
  else if (words_.size() > 2 && words_.back() == "times") Try([&] { RepeatSoOften(deed); });
  else Try(deed);
}

// ---- Repetition

void Player::RepeatSoOften(const Deed& deed) {
  const std::vector<std::string> words(words_.begin(), words_.end() - 2);
  for (int left = int(Number(words.size())); left > 0 && !IsWon(); left--) {
    words_ = words;
    deed();
  }
}

// Repeats the line until the level is won. A word such as "Pins/*" means another node in each try.
void Player::RepeatUntilWon(const Deed& deed) {
  constexpr Seconds outcome = 4.5s;  // how long to watch the result of a try
  const std::vector<std::string> words(words_.begin(), words_.end() - 2);
  for (size_t tries = 0; !IsWon(); tries++) {
    if (tries == mostTries) throw Failure{"the level isn't won after many tries"};
    words_ = words;
    for (std::string& word : words_) {
      std::vector<std::string> all = Expand(word);
      word = all[tries % all.size()];
    }
    deed();
    Until(outcome, IsWon);
  }
}

void Player::RepeatUntilGone(const Deed& deed) {
  words_.resize(words_.size() - 2);
  const std::vector<std::string> words = words_;
  const Node node = Shown(words[0]);
  for (size_t tries = 0; !Until(0.6s, [&] { return !node || !node.IsShown(); }); tries++) {
    if (tries == mostTries) throw Failure{words[0] + " is still shown after many tries"};
    words_ = words;
    deed();
  }
}

void Player::Try(const Deed& deed) {
  if (!mayFail_) return deed();
  try {
    // When the level is over, only lines that answer an ad or a "failed" dialog are still played, as the answer may
    // continue the level.
    auto isOnCard = [](const std::string& word) { return word.find("FailedView/") != word.npos; };
    const bool isCardAnswered = std::ranges::any_of(words_, isOnCard) && !IsWon();
    if (isCardAnswered) hand_.Wait(1s);  // the dialog ignores earlier taps
    if (!IsOver() || Find("AdForm") || isCardAnswered) deed();
  } catch (const Failure& failure) {
    passedOver_.insert(failure.message);
    if (hand_.IsDown()) hand_.Lift();
  }
}

// ---- Words

bool Player::IsNumber(const std::string& word) {
  char* end = nullptr;
  std::strtof(word.c_str(), &end);
  return !word.empty() && *end == 0;
}

bool Player::EndsWith(std::string_view word, std::string_view last) const {
  return words_.size() > 2 && words_[words_.size() - 2] == word && words_.back() == last;
}

const std::string& Player::Word(size_t place) const {
  if (place >= words_.size()) throw Failure{"the command needs more arguments"};
  return words_[place];
}

float Player::Number(size_t place) const {
  if (!IsNumber(Word(place))) throw Failure{"expected a number, but found \"" + words_[place] + "\""};
  return std::stof(words_[place]);
}

size_t Player::NumbersOfPoint() { return MainCamera()->Is3D() ? 3 : 2; }

// The screen position of a node or of a point in world space
Vec Player::Spot(size_t place) {
  if (!IsNumber(Word(place))) return ScreenRectOf(Shown(words_[place])).Centre();
  return WorldToScreen({Number(place), Number(place + 1), NumbersOfPoint() == 3 ? Number(place + 2) : 0});
}

std::vector<std::string> Player::Expand(const std::string& name) {
  if (!name.ends_with("/*")) return {name};
  std::string above = name.substr(0, name.size() - 2);
  std::vector<std::string> all;
  for (Node child : Shown(above).Children())
    if (child.IsShown()) all.push_back(above + "/" + child.Name());
  if (all.empty()) throw Failure{above + " has no visible children"};
  return all;
}

// ---- Nodes

bool Player::Until(Seconds limit, const Condition& isTrue) {
  for (int frames = int(limit.count() * 60); !isTrue(); frames--) {
    if (frames <= 0) return false;
    hand_.Wait(0s);
  }
  return true;
}

Node Player::Shown(const std::string& name) {
  Node node;
  auto isShown = [&] { return (node = Find(name)) && node.IsShown(); };
  if (!Until(timeout, isShown)) throw Failure{name + (node ? " is hidden" : " doesn't exist")};
  return node;
}

void Player::WaitUntilAllRests() {
  hand_.Wait(0.2s);
  Until(timeout, inside::DoPuppetsRest);
}

// Waits until the node is visible, at rest, and can be touched. In a hurry, waits 0.2 s first, which even a quick
// finger needs to get to the node.
Node Player::Ready(const std::string& name) {
  const bool hurries = hasteOfLine_.isOn;
  if (hurries) hand_.Wait(0.2s);
  else Until(timeout, inside::DoPuppetsRest);
  Node node = Shown(name);
  Vec before;
  int still = 0, waited = 0;
  auto isReady = [&] {
    waited++;
    if (!node) node = Find(name);
    if (!node || !node.IsShown()) return false;
    Vec now = ScreenPointOf(node);
    still = Length(now - std::exchange(before, now)) < Pixels(hurries ? 4 : 1) ? still + 1 : 0;
    // After two seconds, also accepts nodes that never rest, or whose cover lets touches through.
    bool isPatient = waited < 120;
    if (isPatient && still < (hurries ? 1 : 4)) return false;
    place_ = WhereToTouch(node, !isPatient);
    still = 0;  // if the node is covered, usually waits four frames before the next search
    return place_.has_value();
  };
  if (!Until(timeout, isReady))
    throw Failure{name + " can't be touched: " + (node ? WhatIsAbove(node) : "it was destroyed")};
  return node;
}

// With Haste::lingers, moves the finger around its current point, by up to `radius` pixels of a phone, and back to that
// point.
void Player::Linger(float radius, Seconds time) {
  const Vec point = hand_.Point();
  const int frames = hasteOfLine_.lingers ? int(time.count() * 60) : 0;
  for (int i = 1; i <= frames && !IsOver(); i++) {
    const float angle = std::numbers::pi_v<float> * float(i) / float(frames);
    const Vec way(std::sin(6 * angle), std::sin(8 * angle));
    hand_.Nudge(point + way * (Pixels(radius) * std::sin(angle)) - hand_.Point());
  }
}

void Player::Touch(Node node) { hand_.Press(node && hasteOfLine_.aimsWithFinger ? RimOf(node, *place_) : *place_); }

}  // namespace play
