// Runs actions on the main thread. Servers, ads and notifications report from threads of their own.
#ifndef FOUNDATION_ENGINE_MAIN_THREAD_DISPATCHER_H
#define FOUNDATION_ENGINE_MAIN_THREAD_DISPATCHER_H

#include "foundation/singleton.h"

// A coroutine that has not started yet. The dispatcher starts and owns it. For Sequence Load(const Component&,
// std::string), pass
//   [path](const Component& host) { return Load(host, path); }
using HostedSequence = std::function<Sequence(const Component& host)>;

class EngineMainThreadDispatcher : public Singleton<EngineMainThreadDispatcher> {
 public:
  // Callable from any thread. Actions run in the next frame, in the order of the calls; actions that they add run in
  // the same frame. Delayed actions wait for DelayLaunch, and run after the other actions of their frame.
  static void Enqueue(std::function<void()> action, bool delayed);
  static void Enqueue(std::function<void()> action, Seconds delay, bool delayed);
  static void Enqueue(HostedSequence sequence, bool delayed);

  bool DelayLaunch = false;  // set once the game has launched

 private:
  void EveryFrame(Seconds) override;
  void Begin(const HostedSequence& sequence) { Run(sequence(*this)); }
};

#endif
