// Work that other threads hand to the game.
#ifndef ENGINE_RUN_POSTED_H
#define ENGINE_RUN_POSTED_H

#include <functional>

namespace engine {

// Runs at the start of the next frame, in the order of posting; what is posted meanwhile still runs in that frame.
void Post(std::function<void()>);
void RunPosted();
bool IsMainThread();

// On a thread of its own; `then` runs in a later frame.
void InBackground(std::function<void()> work, std::function<void()> then = {});
void FinishBackgroundWork();  // waits for all of it

}  // namespace engine
#endif
