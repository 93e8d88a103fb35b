// Brushes paint when everything has moved.
#ifndef ENGINE_PAINT_BRUSHES_H
#define ENGINE_PAINT_BRUSHES_H

namespace engine::inside {

void UseBrushes();  // step 10 of the frame

}  // namespace engine::inside
#endif
