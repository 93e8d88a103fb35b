// Advances the game by one frame of 1/60 s, with or without a window.
#ifndef ENGINE_RUN_FRAME_H
#define ENGINE_RUN_FRAME_H

namespace engine {

// Waits for all background work first, so the game runs in the same way on every machine, however busy that is.
void NextFrameOfGame();
void NextFrameAtOnce();  // doesn't wait for background work: for the game in a window

}  // namespace engine
#endif
