// Keeps physics bodies on the screen, however wide it is.
#ifndef LEVELS_TOOLKIT_PROPS_SIDE_WALLS_H
#define LEVELS_TOOLKIT_PROPS_SIDE_WALLS_H

#include "engine/engine.h"

// Attach it to the level. It moves the nodes "LeftWall" and "RightWall" to just outside the left and right edges of the
// screen. Both need a box collider. The settings "leftWall" and "rightWall" can name other nodes.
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
