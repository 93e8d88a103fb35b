// Accessories for faces, and pupils that are moved by code. No level uses them.
#ifndef STOCK_LEVELS_DRESSED_FACE_H
#define STOCK_LEVELS_DRESSED_FACE_H

#include "levels/care/face_model.h"

class DressedModelInfoScript : public Base2dModelInfoScript {
 public:
  static constexpr float ModelSpriteScale = 2.5;
  std::vector<Vec> GetObjFourPositionWithRect(Rect) const;  // top left corner first, then clockwise

  // ---- Images on the face: copies of `obj` beside the model, each in front of the previous ones
  struct Laying {
    bool isMirror = false;       // mirrored; "left" in its name becomes "right"
    bool isTransparent = false;  // invisible until it is faded in
    std::optional<int> sortingOrder;
  };
  Node CreateImage(std::string_view path, Node obj, std::string imgName, Rect, Laying);  // scaled to fill the rectangle
  Node CreateImageSupportFlip(std::string_view path, Node obj, std::string imgName, Rect, Laying);  // can be peeled off

  // ---- Positions encoded in image names, like "lash_10_30_20_60.png". If a field isn't a number, the functions return
  // a default.
  static Rect GetRectWithName(std::string_view imgName);
  static Vec GetEarringFixPos(std::string_view imgName);
  static Vec GetNecklaceFixPos(std::string_view imgName);
  static std::vector<Vec> GetSunglassesFixPos(std::string_view imgName);

  // ---- Pupils
  void PauseFollowing() { needsFollowing_ = false; }
  void ResumeFollowing() { needsFollowing_ = true; }
  void RaiseUpLeft() { RaiseUp(0); }
  void RaiseUpRight() { RaiseUp(1); }
  using Base2dModelInfoScript::Following;
  void Following(Vec offset);  // moves the pupils in proportion to the tool's movement

 private:
  Node Lay(std::string_view path, Node obj, std::string imgName, Rect, const Laying&);
  void RaiseUp(size_t pupil);
};

#endif
