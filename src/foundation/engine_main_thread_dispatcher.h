// Work that waits for the main thread: what is told by servers, ads and notices arrives on threads of its own.
#ifndef FOUNDATION_ENGINE_MAIN_THREAD_DISPATCHER_H
#define FOUNDATION_ENGINE_MAIN_THREAD_DISPATCHER_H

#include "foundation/singleton.h"

// A waiting function that has not begun yet, and will belong to the manager that begins it:
//   [path](const Component& host) { return Load(host, path); }      for Sequence Load(const Component&, std::string)
using HostedSequence = std::function<Sequence(const Component& host)>;

class EngineMainThreadDispatcher : public Singleton<EngineMainThreadDispatcher> {
 public:
  // From any thread. It runs in the next frame, in the order of the calls; what it adds still runs in that frame.
  // Delayed work waits for DelayLaunch, and runs after the other work of its frame.
  static void Enqueue(std::function<void()> action, bool delayed);
  static void Enqueue(std::function<void()> action, Seconds delay, bool delayed);
  static void Enqueue(HostedSequence sequence, bool delayed);

  bool DelayLaunch = false;  // set for good when the game has launched

 private:
  void EveryFrame(Seconds) override;
  void Begin(const HostedSequence& sequence) { Run(sequence(*this)); }
};

#endif
