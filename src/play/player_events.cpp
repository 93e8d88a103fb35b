// What players see, and what happens to them, as "see", "won" and "restart" say it.
#include <cmath>

#include "data/engine_setting.h"
#include "data/translations.h"
#include "engine/camera.h"
#include "engine/controls.h"
#include "play/game.h"
#include "play/player.h"
#include "play/random_fingers.h"
#include "play/stage.h"

namespace play {

// ---- What players see

void Player::See() {
  Node thing = Shown(Word(0));
  if (words_.size() < 2) return;
  auto hasText = [&] { return thing && TextOf(thing) == words_[1]; };
  if (!Until(patience, hasText)) throw Failure{"it says \"" + (thing ? TextOf(thing) : "") + "\""};
}

void Player::Gone() {
  auto isGone = [&] {
    Node thing = Find(Word(0));
    return !thing || !thing.IsShown();
  };
  if (!Until(patience, isGone)) throw Failure{"it is still there"};
}

void Player::Ad() {
  bool isWatched = Word(0) == "watched";
  if (!isWatched && words_[0] != "closed") throw Failure{"an ad is watched or closed"};
  LeaveAd(isWatched);
}

void Player::LeaveAd(bool isWatched) {
  Node ad = Shown("AdForm");
  if (isWatched) hand_.Wait(3.2s);
  Touch(Ready(isWatched ? "AdForm/Continue" : "AdForm/Close"));
  hand_.Lift();
  if (!Until(patience, [&] { return !ad; })) throw Failure{"the ad stays"};
  hand_.Wait(0.2s);
}

void Player::Won() {
  if (Until(patience, hasFumbled_ ? IsOver : IsWon) || mayFail_) return;  // random fingers are allowed to lose
  std::string message = "the level is not won";
  for (const std::string& reason : passedOver_) message += "\n  passed over: " + reason;
  throw Failure{message};
}

void Player::Called() {
  if (!Until(patience, [this] { return TimesCalled() > calls_; })) throw Failure{"nobody has called"};
  calls_ = TimesCalled();
}

// These three are taken by whoever wants them.
void Player::Picture() {
  for (const std::string& name : words_)
    if (PlaceInTile(Shown(name)).width <= 0) throw Failure{"nothing is to be seen of " + name};
}

void Player::Hint() {
  for (const std::string& name : words_)
    if (!Find(name)) throw Failure{name + ": there is no such thing"};
}

void Player::Step() { Number(0); }

// ---- What they do besides

void Player::Wait() { hand_.Wait(Seconds(Number(0))); }

void Player::Type() {
  if (!Until(patience, TextInput::IsWanted)) throw Failure{"nobody waits for letters"};
  TextInput::Type(Word(0));
  hand_.Wait(0.5s);
}

void Player::Win() {
  if (!Until(patience, [] { return !RunningLevel().empty(); })) throw Failure{"no level is played"};
  const Script script = ReadScriptOf(RunningLevel());
  Player player(script, hand_);
  for (const Line& line : script.lines) player.Do(line);
}

void Player::Fumble() {
  int gestures = Number(0), seed = Number(1);
  std::vector<Node> needed = ThingsInReach(std::span(words_).subspan(2));
  play::Fumble(hand_, gestures, seed);
  hasFumbled_ = true;
  if (Node ad = Find("AdForm"); ad && ad.IsShown()) LeaveAd(true);  // they have asked for it
  for (Node thing : needed)
    if (!Until(patience, [&] { return IsOver() || !IsOutOfReach(thing); }))
      throw Failure{thing.Name() + " is out of reach: " + WhatIsAbove(thing)};
}

void Player::Only() {
  if (words_ != std::vector<std::string>{"from", "the", "start"}) throw Failure{"it goes: only from the start"};
}

// ---- What the game begins with

void Player::Category() {
  if (!StartInCategory(Word(0), Word(1))) throw Failure{"there is no such level"};
}

void Player::Open() {
  std::string screen = Word(0);
  if (!play::Open(screen, {words_.begin() + 1, words_.end()})) throw Failure{"there is no such screen"};
}

void Player::Kept() {
  if (IsNumber(Word(1))) EngineSetting::SetInt(words_[0], int(Number(1)));
  else EngineSetting::SetString(words_[0], words_[1]);
}

void Player::Language() { LocalizationManager::ChooseLanguage(Word(0)); }

void Player::Hours() { LetTimePass(std::llround(Number(0) * 3600) * 1s); }

void Player::Restart() {
  StartAnew();
  if (!Until(patience, IsStarted)) throw Failure{"the game does not start"};
}

}  // namespace play
