// Characters that are looked after step by step. No level has one yet: their rules lead their puppets themselves.
#ifndef STOCK_LEVELS_SPINE_MODEL_H
#define STOCK_LEVELS_SPINE_MODEL_H

#include "levels/toolkit/guide/dotted_lines.h"

// Base of the scripts that lead a character and the tool that works on it through their clips.
class BaseSpineModelController : public Component {
 public:
  virtual void Init() {}
  virtual void Release() {}
  virtual void OpenEyes() {}

  Node lineParent;          // of the outlines that show where to work
  DotLiHelper dotLiHelper;  // draws them
  Node LeftPupilObj = object.Child("PupilLeft"), RightPupilObj = object.Child("PupilRight");

 protected:
  Ref<Puppet> model_ = Child("Model"), tool_ = Child("Tool");

  Sequence DelayDismiss(Node thing);  // hides it when the clip that takes its place can be seen

  // A copy of a thing that can be peeled off, with another picture. Mirrored, it is called "right" instead of "left".
  // The rectangle holds its middle, and its size in pixels of which 1024 make 12 units. A transparent one waits for
  // ColorTo.
  Node CreateFlipGameObject(std::string_view sprite, Node obj, std::string imgName, Rect imgRect, bool isMirror,
                            bool isTransparent);
};

#endif
