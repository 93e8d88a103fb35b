// Base for characters that are treated step by step. No level uses it yet: levels control their puppets themselves.
#ifndef STOCK_LEVELS_SPINE_MODEL_H
#define STOCK_LEVELS_SPINE_MODEL_H

#include "levels/toolkit/guide/dotted_lines.h"

// Base of scripts that control the animations of a character and of the tool that treats it.
class BaseSpineModelController : public Component {
 public:
  virtual void Init() {}
  virtual void Release() {}
  virtual void OpenEyes() {}

  Node lineParent;          // parent of the dotted outlines that show where to work
  DotLiHelper dotLiHelper;  // draws the outlines
  Node LeftPupilObj = object.Child("PupilLeft"), RightPupilObj = object.Child("PupilRight");

 protected:
  Ref<Puppet> model_ = Child("Model"), tool_ = Child("Tool");

  Sequence DelayDismiss(Node node);  // hides the node a moment later, when the clip that replaces it is visible

  // Creates a peelable copy of `obj` with another image. If mirrored, "left" in its name becomes "right". imgRect holds
  // its centre, and its size in pixels (1024 pixels are 12 units). A transparent copy stays invisible until ColorTo is
  // called.
  Node CreateFlipGameObject(std::string_view sprite, Node obj, std::string imgName, Rect imgRect, bool isMirror,
                            bool isTransparent);
};

#endif
