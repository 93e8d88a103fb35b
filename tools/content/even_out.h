// Makes invisible changes to an image that halve its compressed size.
#ifndef CONTENT_EVEN_OUT_H
#define CONTENT_EVEN_OUT_H

#include "engine/assets/drawing.h"

namespace content {

// Replaces pixels by a neighbour that looks the same. Fully transparent and fully opaque pixels stay so.
void EvenOut(engine::Page&);

}  // namespace content
#endif
