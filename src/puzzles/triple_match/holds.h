// Lets several callers pause something at the same time: the settings and a prop can both stop the clock. The clock
// continues when the last handle is destroyed.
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
