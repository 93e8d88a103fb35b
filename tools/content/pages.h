// Finds places for many rectangles on few pages.
#ifndef CONTENT_PAGES_H
#define CONTENT_PAGES_H

#include <vector>

namespace content {

struct Spot {
  int width = 0, height = 0;   // what it needs
  int page = 0, x = 0, y = 0;  // where it got it, from the upper left corner of its page
};

void PutOnPages(std::vector<Spot>&);

}  // namespace content
#endif
