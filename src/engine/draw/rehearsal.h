// A software driver makes machine code for each shader, and for each kind of texture and target that it is used with,
// when it first draws so. That would keep the first level of each kind waiting, so a speck is drawn ahead in each of
// the usual ways.
#ifndef ENGINE_DRAW_REHEARSAL_H
#define ENGINE_DRAW_REHEARSAL_H

namespace engine::draw {

// One short step at each call, between frames. False: none is left, or the device needs none.
bool RehearseNext();

}  // namespace engine::draw
#endif
