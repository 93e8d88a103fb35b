// What tools draw over a picture: a ruler in world units, names, colliders.
#ifndef PLAY_OVERLAY_H
#define PLAY_OVERLAY_H

namespace play {

void DrawGrid();
void DrawNames();
void DrawColliders();

}  // namespace play
#endif
