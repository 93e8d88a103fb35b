// Work in the background, and functions that other threads run on the main thread.
#ifndef ENGINE_RUN_POSTED_H
#define ENGINE_RUN_POSTED_H

#include <functional>

namespace engine {

// Runs a function on the main thread at the start of the next frame. Functions run in the order of posting; those that
// are posted meanwhile still run in the same frame.
void Post(std::function<void()>);
void RunPosted();
bool IsMainThread();

// Runs `work` on a new thread, then `then` on the main thread in a later frame.
void InBackground(std::function<void()> work, std::function<void()> then = {});
void FinishBackgroundWork();  // waits until no background thread is running

}  // namespace engine
#endif
