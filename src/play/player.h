// Executes the lines of a play script. script.h describes the commands.
#ifndef PLAY_PLAYER_H
#define PLAY_PLAYER_H

#include <set>

#include "engine/node.h"
#include "play/grip.h"
#include "play/script.h"
#include "play/second_hand.h"

namespace play {

class Player {
 public:
  struct Failure {
    std::string message;
  };

  Player(const Script& script, Hand& hand) : script_(script), hand_(hand) {}
  ~Player() { SendAway(); }
  void Do(const Line&);  // throws a Failure if it can't be done

 private:
  using Deed = std::function<void()>;
  using Condition = std::function<bool()>;
  static constexpr Seconds timeout = 20s;  // how long to wait for a node
  static constexpr Seconds longest = 90s;  // how long to rub, steer or guard a node at most
  static constexpr size_t mostTries = 40;
  static constexpr float slowly = 900;  // in phone pixels per second

  // In a hurry the player doesn't wait until everything rests, moves fast, and lifts the finger on arrival.
  struct Haste {
    bool isOn = false;
    bool aimsWithFinger = false;  // holds the node at its edge, and leads the finger, not the node, to the target
    bool lingers = false;         // keeps the finger down and moving after it has led a tool
  };

  void RepeatSoOften(const Deed&);
  void RepeatUntilWon(const Deed&);
  void RepeatUntilGone(const Deed&);
  void Try(const Deed&);

  // ---- Gestures
  void Tap();
  void TapUntilUpright();
  void SetUpright(const std::string& name);
  void TapOn(Vec point);
  void Trace();
  void Follow();
  void FollowHand();
  void Drag();
  void DragOne(const std::string& name);
  void Whisk(Node node);
  Vec Goal(Node node, size_t to);
  void Fit();
  Node OneOfKind(Node group, Node place);
  bool FitOne(Node node, Node place);
  void Rub();
  void RubAllOver(Grip&, Node ground, float margin, int& frames);
  void Hold();
  void Turn();
  void Pull();
  void Slide();
  void Swipe();
  Vec BeginStroke(float length);
  void Pinch();
  void Spread();
  void TwoFingers(float from, float to);

  // ---- Commands that need thinking or quick reactions
  void Pick();
  void PickOne(const std::string& kind);
  void Match();
  void WaitUntilToysRest();
  void Seek();
  void Steer();
  void Guard();
  void Hunt();
  void Dodge();
  void Sling();
  void Flap();

  // ---- Checks and events
  void See();
  void Gone();
  void Ad();
  void LeaveAd(bool isWatched);
  void Won();
  void Called();
  void Picture();
  void Hint();
  void Step();
  void Wait();
  void Type();
  void Win();
  void Hurry();
  void Meddle();
  void Alone();
  void Replay();
  void SendAway();  // removes the second hand
  void Only();
  void Category();
  void Open();
  void Kept();
  void Language();
  void Hours();
  void Restart();

  // ---- Arguments of the line
  bool EndsWith(std::string_view word, std::string_view last) const;
  const std::string& Word(size_t place) const;
  float Number(size_t place) const;
  static bool IsNumber(const std::string& word);
  static size_t NumbersOfPoint();
  Vec Spot(size_t place);
  std::vector<std::string> Expand(const std::string& name);

  // ---- Nodes
  bool Until(Seconds limit, const Condition&);  // returns false if it took too long
  Node Shown(const std::string& name);
  Node Ready(const std::string& name);
  void WaitUntilAllRests();
  void Touch(Node);  // presses a node that Ready has just returned
  void Linger(float radius, Seconds);

  const Script& script_;
  Hand& hand_;
  Haste haste_, hasteOfLine_;  // hasteOfLine_: haste_, but off if the current line needs care (see Aims in player.cpp)
  std::vector<std::string> words_;
  std::optional<Vec> place_;  // where the node that Ready has returned can be touched
  int calls_ = 0;
  Ref<SecondHand> second_;
  bool isMeddledWith_ = false, mayFail_ = false;
  std::set<std::string> passedOver_;  // why lines that may fail were skipped
};

}  // namespace play
#endif
