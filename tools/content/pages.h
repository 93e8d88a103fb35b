// Packs rectangles, such as sprites, onto as few texture pages as possible.
#ifndef CONTENT_PAGES_H
#define CONTENT_PAGES_H

#include <vector>

namespace content {

struct Spot {
  int width = 0, height = 0;   // set by the caller
  int page = 0, x = 0, y = 0;  // set by PutOnPages; x and y from the page's upper left corner
};

void PutOnPages(std::vector<Spot>&);

}  // namespace content
#endif
