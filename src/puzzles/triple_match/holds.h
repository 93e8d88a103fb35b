// Counts the holds on something that several callers may pause at once: the settings and a prop can both stop the
// clock. It continues when the last handle is destroyed.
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
