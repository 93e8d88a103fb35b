// The game goes on by one frame of 1/60 second at a time, in a window and without one.
#ifndef ENGINE_RUN_FRAME_H
#define ENGINE_RUN_FRAME_H

namespace engine {

// What was begun in the background is finished first, so the game goes the same way on every machine, however busy.
void NextFrameOfGame();
void NextFrameAtOnce();  // for those who watch: it waits for nothing

}  // namespace engine
#endif
