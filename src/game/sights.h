// What the player looks at in a level: whoever has a face, and what moves or has just changed. What is laid over the
// level keeps clear of it.
#ifndef GAME_SIGHTS_H
#define GAME_SIGHTS_H

#include <unordered_map>
#include <vector>

#include "engine/node.h"

class Sights {
 public:
  Sights();                                     // remembers how all stands
  void Look();                                  // who is there now, and what is no longer as it was
  float HiddenBy(engine::Rect onScreen) const;  // 0: nothing; each face counts 1, a part of one less

 private:
  struct Pose {
    engine::Rect place;  // on the screen
    const void* sprite;
  };
  struct Sight {
    engine::Rect place;
    bool isFace;
  };
  template <class F> static void ForEachSeen(F);

  std::unordered_map<const void*, Pose> before_;
  std::vector<Sight> now_;
};
#endif
