// The commands of play scripts for checks and events, such as "see", "won" and "restart".
#include <cmath>

#include "data/engine_setting.h"
#include "data/translations.h"
#include "data/user_data.h"
#include "engine/camera.h"
#include "engine/controls.h"
#include "engine/random.h"
#include "play/game.h"
#include "play/player.h"
#include "play/stage.h"

namespace play {

// ---- Checks

void Player::See() {
  Node node = Shown(Word(0));
  if (words_.size() < 2) return;
  auto hasText = [&] { return node && TextOf(node) == words_[1]; };
  if (!Until(timeout, hasText)) throw Failure{"the text is \"" + (node ? TextOf(node) : "") + "\""};
}

void Player::Gone() {
  auto isGone = [&] {
    Node node = Find(Word(0));
    return !node || !node.IsShown();
  };
  if (!Until(timeout, isGone)) throw Failure{words_[0] + " is still shown"};
}

void Player::Ad() {
  bool isWatched = Word(0) == "watched";
  if (!isWatched && words_[0] != "closed") throw Failure{"expected: ad watched, or ad closed"};
  LeaveAd(isWatched);
}

void Player::LeaveAd(bool isWatched) {
  Node ad = Shown("AdForm");
  if (!isWatched) Ready("AdForm/Close"), hand_.Tap(*place_);
  if (!Until(timeout, [&] { return !ad; })) throw Failure{"the ad doesn't close"};
  hand_.Wait(0.2s);
}

void Player::Won() {
  // After a second hand has played, a lost level is accepted, too.
  if (Until(timeout, isMeddledWith_ ? IsOver : IsWon) || mayFail_) return;
  std::string message = "the level is not won";
  for (const std::string& reason : passedOver_) message += "\n  passed over: " + reason;
  throw Failure{message};
}

void Player::Called() {
  if (!Until(timeout, [this] { return TimesCalled() > calls_; })) throw Failure{"the callback wasn't called"};
  calls_ = TimesCalled();
}

// Picture, Hint and Step only check their arguments. The tool that takes the pictures handles these lines itself.
void Player::Picture() {
  for (const std::string& name : words_)
    if (TileRectOf(Shown(name)).width <= 0) throw Failure{name + " isn't visible in the picture"};
}

void Player::Hint() {
  for (const std::string& name : words_)
    if (!Find(name)) throw Failure{name + " doesn't exist"};
}

void Player::Step() { Number(0); }

// ---- Other actions

void Player::Wait() { hand_.Wait(Seconds(Number(0))); }

void Player::Type() {
  if (!Until(timeout, TextInput::IsWanted)) throw Failure{"no text field is active"};
  TextInput::Type(Word(0));
  hand_.Wait(0.5s);
}

void Player::Win() {
  if (!Until(timeout, [] { return !RunningLevel().empty(); })) throw Failure{"no level is running"};
  const Script script = ReadScriptOf(RunningLevel());
  Player player(script, hand_);
  for (const Line& line : script.lines) player.Do(line);
}

// Plays the following lines in a hurry, until the replay.
void Player::Hurry() {
  haste_ = {.isOn = true, .aimsWithFinger = Number(0) == 1, .lingers = Number(0) == 2};
  UserData::HasShownRate = true;  // keeps the rating dialog from opening before the replay
}

void Player::Meddle() {
  if (!second_) {
    second_ = Scene().Create("SecondHand").Add<SecondHand>();
    second_->Join(int(Number(0)));
    hand_.HoldBackWhile([this] { return second_->HasOpenedScreen(); });
  }
  const bool staysInReach = words_.size() > 2 && words_[2] == "within";
  const std::vector<Node> needed = staysInReach ? NodesInReach() : std::vector<Node>();
  Until(longest, [&, enough = second_->Gestures() + Number(1)] { return IsOver() || second_->Gestures() >= enough; });
  for (Node node : needed)
    if (!Until(timeout, [&] { return IsOver() || !IsOutOfReach(node); }))
      throw Failure{node.Name() + " is out of reach: " + WhatIsAbove(node)};
  isMeddledWith_ = UserData::HasShownRate = true;  // HasShownRate keeps the rating dialog closed, as in Hurry
}

void Player::Alone() {
  second_->Leave();
  if (!Until(timeout, [&] { return second_->IsGone(); }))
    throw Failure{"the screens that the second hand opened don't close"};
  SendAway();
}

void Player::SendAway() {
  if (!second_) return;
  second_.Destroy();
  hand_.HoldBackWhile({});
}

// Uses the replay button of the screen after the level, if there is one.
void Player::Replay() {
  constexpr const char* buttons[] = {"PetGameCompletedView/Replay", "GameFailedView/Replay",
                                     "TapAwayFailedView/Replay"};
  auto findButton = [&] { return std::ranges::find_if(buttons, [](const char* name) { return bool(Find(name)); }); };
  auto button = findButton();
  ForgetWin();
  Random::Seed(std::mt19937_64::default_seed);  // the level makes the same random choices as before
  if (button == std::end(buttons)) RestartLevel();
  auto isRunning = [] {
    Random::Seed(std::mt19937_64::default_seed);
    return !RunningLevel().empty() && !IsOver();
  };
  for (size_t tries = 0; !Until(1s, isRunning); tries++) {  // the button works only after its screen has opened
    button = findButton();                                  // another dialog may have replaced the first
    if (tries == mostTries || (button == std::end(buttons) && !Find("AdForm")))
      throw Failure{"the level doesn't restart"};
    if (Find("AdForm")) LeaveAd(true);
    else Ready(*button), hand_.Tap(*place_);
  }
  isMeddledWith_ = false;
  haste_ = {};
}

void Player::Only() {
  if (words_ != std::vector<std::string>{"from", "the", "start"}) throw Failure{"expected: only from the start"};
}

// ---- The start of the game

void Player::Category() {
  if (!StartInCategory(Word(0), Word(1))) throw Failure{"unknown level"};
}

void Player::Open() {
  std::string screen = Word(0);
  if (!play::Open(screen, {words_.begin() + 1, words_.end()})) throw Failure{"unknown screen \"" + screen + "\""};
}

void Player::Kept() {
  if (IsNumber(Word(1))) EngineSetting::SetInt(words_[0], int(Number(1)));
  else EngineSetting::SetString(words_[0], words_[1]);
}

void Player::Language() { LocalizationManager::ChooseLanguage(Word(0)); }

void Player::Hours() { LetTimePass(std::llround(Number(0) * 3600) * 1s); }

void Player::Restart() {
  RestartGame();
  if (!Until(timeout, IsStarted)) throw Failure{"the game doesn't start"};
}

}  // namespace play
