// The process behind a Tween. A "way" is one run from the start value to the target value, or back.
#ifndef ENGINE_RUN_TWEEN_PROCESS_H
#define ENGINE_RUN_TWEEN_PROCESS_H

#include "engine/node.h"
#include "engine/run/process.h"

namespace engine::inside {

float EasedProgress(Ease, float progress);
float ProgressOnCurve(const std::vector<Vec>& curve, float progress);

struct TweenProcess : Process {
  static std::shared_ptr<TweenProcess> Of(const Tween&);  // null if the tween is empty
  Tween Start(Node changed, Node owner, Seconds);         // `this` must already be owned by a shared_ptr

  std::int64_t Now() const;  // the current frame in real time if isInRealTime is set, else in game time
  std::int64_t At() const;   // frames since it began
  void GoFrom(std::int64_t at);
  // Total number of frames, including the delay; for an endless tween, up to the end of the first way
  double LastFrame() const;
  void Step();
  void Place(double at);  // sets the state that the tween has after this many frames, which may be a fraction
  void Complete();
  void BackToStart();
  bool Revive();  // lets a tween that has ended run again; false if its nodes are destroyed
  void Tie(Node& tie, Node node);
  virtual void ReckonTime() {}  // calculates the duration of a tween that was given a speed

  Node changed, owner;
  std::int64_t firstFrame = 0;  // the frame in which it began
  int frames = 0, delay = 0;
  int ways = 1;  // 0: endless
  int way = 0;
  Ease ease{};
  bool isThereAndBack = false, isInRealTime = false;
  bool hasStart = false;  // the start value is known
  bool isPaused = false;
  bool isPart = false;  // part of a timeline, which calls Place instead of Step
  bool isListed = false, isCompleting = false;

  struct RareOptions {  // rarely used options
    std::function<bool()> isOwnerAlive;
    Callback<> onStep, onEnd;
    std::vector<Vec> curve;
  };
  RareOptions& More() { return options ? *options : *(options = std::make_unique<RareOptions>()); }
  std::unique_ptr<RareOptions> options;

 protected:
  virtual void ReadStart() {}
  virtual void Set(float progress) = 0;  // the eased progress: 0 to 1, and slightly beyond with an ease like OutBack
  virtual void PutBack() { Set(0); }
  virtual void ChangeWay(int /*next*/) {}  // called before `way` changes to `next`
  virtual void WhenRevived() {}
  void WhenEnded() override;
  void WhenStopped() override { Leave(); }

 private:
  bool HasBegun();                        // starts the tween if necessary; false if it was stopped
  void Show(int passed, float progress);  // `passed` ways are complete; `progress` is the progress of the current one
  void Count(int by);
  void Enter();
  void Leave();
};

void CallSafely(const Callback<>&);

}  // namespace engine::inside
#endif
