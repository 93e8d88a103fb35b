// What moves by itself stays on the screen, however wide that is.
#ifndef LEVELS_TOOLKIT_PROPS_SIDE_WALLS_H
#define LEVELS_TOOLKIT_PROPS_SIDE_WALLS_H

#include "engine/engine.h"

// On the level: two of its things stand just beside the screen. Their boxes say how thick they are.
//   "SideColliderAdapter": {}, "LeftWall, RightWall": { "BoxCollider": { "size": [6, 60] } }
class SideColliderAdapter : public Component {
 public:
  SideColliderAdapter();

 private:
  const std::string left_ = FromScene("leftWall", std::string("LeftWall"));
  const std::string right_ = FromScene("rightWall", std::string("RightWall"));
  Ref<BoxCollider> leftWall_ = Child(left_), rightWall_ = Child(right_);
};

#endif
