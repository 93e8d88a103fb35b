// Something that several may hold up at once, as the settings and a prop both stop the clock. It goes on when the last
// of them lets go.
#ifndef PUZZLES_TRIPLE_MATCH_HOLDS_H
#define PUZZLES_TRIPLE_MATCH_HOLDS_H

#include "engine/engine.h"

namespace TripleMatch {

class Holds {
 public:
  Lasting Take() {
    ++*count_;
    return Lasting([count = count_] { --*count; });
  }
  bool Any() const { return *count_ > 0; }

 private:
  std::shared_ptr<int> count_ = std::make_shared<int>();
};

}  // namespace TripleMatch
#endif
