// Takes from a page what nobody sees, so that it packs to half its size.
#ifndef CONTENT_EVEN_OUT_H
#define CONTENT_EVEN_OUT_H

#include "engine/assets/drawing.h"

namespace content {

// Pixels that look like one beside them become like it. What is clear stays clear, and what is solid stays solid.
void EvenOut(engine::Page&);

}  // namespace content
#endif
