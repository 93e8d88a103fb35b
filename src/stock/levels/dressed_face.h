// What a face could wear, and eyes that are led by hand. No level has either.
#ifndef STOCK_LEVELS_DRESSED_FACE_H
#define STOCK_LEVELS_DRESSED_FACE_H

#include "levels/care/face_model.h"

class DressedModelInfoScript : public Base2dModelInfoScript {
 public:
  static constexpr float ModelSpriteScale = 2.5;
  std::vector<Vec> GetObjFourPositionWithRect(Rect) const;  // the left top corner first, then clockwise

  // ---- Pictures on them: copies of `obj` beside the model, each in front of those before it
  struct Laying {
    bool isMirror = false;       // it is called "right" instead of "left"
    bool isTransparent = false;  // until it is faded in
    std::optional<int> sortingOrder;
  };
  Node CreateImage(std::string_view path, Node obj, std::string imgName, Rect, Laying);             // fills its region
  Node CreateImageSupportFlip(std::string_view path, Node obj, std::string imgName, Rect, Laying);  // to be peeled off

  // ---- Places in the names of pictures: "lash_10_30_20_60.png". A name with a field that is no number has none.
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
  void Following(Vec offset);  // by their share of this way of the tool

 private:
  Node Lay(std::string_view path, Node obj, std::string imgName, Rect, const Laying&);
  void RaiseUp(size_t pupil);
};

#endif
