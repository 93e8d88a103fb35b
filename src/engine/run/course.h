// What all changes over time have in common: when they run, and with what they end.
#ifndef ENGINE_RUN_COURSE_H
#define ENGINE_RUN_COURSE_H

#include "engine/node.h"
#include "engine/run/process.h"

namespace engine::inside {

float EasedShare(Ease, float share);
float SharesOfCurve(const std::vector<Vec>& curve, float share);

struct Course : Process {
  static std::shared_ptr<Course> Of(const Tween&);  // nothing if it never began
  Tween Start(Node changed, Node owner, Seconds);   // `this` must be shared already

  std::int64_t Now() const;  // the frame of its clock
  std::int64_t At() const;   // how many frames it has run
  void GoFrom(std::int64_t at);
  double LastFrame() const;  // its delay included; of one without end: the first way's
  void Step();
  void Place(double at);  // where it would be after so many frames, also parts of one
  void Complete();
  void BackToStart();
  bool Revive();  // one that has ended begins to run again, if its things are there
  void Tie(Node& tie, Node thing);
  virtual void ReckonTime() {}  // of one that was given a speed

  Node changed, owner;
  std::int64_t zero = 0;  // the frame in which it began
  int frames = 0, delay = 0;
  int ways = 1;  // 0: without end
  int way = 0;
  Ease ease{};
  bool isThereAndBack = false, isInRealTime = false;
  bool hasStart = false;  // its start values are known
  bool isPaused = false;
  bool isPart = false;  // of a timeline, which places it
  bool isListed = false, isCompleting = false;

  struct Asides {  // what only few have
    std::function<bool()> isOwnerAlive;
    Callback<> onStep, onEnd;
    std::vector<Vec> curve;
  };
  Asides& More() { return asides ? *asides : *(asides = std::make_unique<Asides>()); }
  std::unique_ptr<Asides> asides;

 protected:
  virtual void ReadStart() {}
  virtual void Set(float share) = 0;  // 0 to 1, and a little beyond where the ease swings
  virtual void PutBack() { Set(0); }
  virtual void ChangeWay(int /*next*/) {}  // `way` is over
  virtual void WhenRevived() {}
  void WhenEnded() override;
  void WhenStopped() override { Leave(); }

 private:
  bool HasBegun();                     // or does so now
  void Show(int passed, float share);  // so many ways are over, and so much of the next
  void Count(int by);
  void Enter();
  void Leave();
};

void CallSafely(const Callback<>&);

}  // namespace engine::inside
#endif
