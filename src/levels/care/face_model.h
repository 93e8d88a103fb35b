// A face, or a belly: where its regions are, pictures that lie on them, and pupils that follow a tool.
#ifndef LEVELS_CARE_FACE_MODEL_H
#define LEVELS_CARE_FACE_MODEL_H

#include "levels/toolkit/guide/dotted_lines.h"
#include "levels/toolkit/model/svg_shapes.h"

// Its regions are drawn in a file of their own, which is called like the model: "hangoverModel.txt". That canvas is 12
// units across, around the origin of the model's parent. The fades of pictures are those of every level.
//   face_->Init(GameData::hangoverModelName);
//   face_->SetPupil(Child("PupilLeft"), Child("PupilRight"));
//   face_->InitFollowingTool(towel_);
class Base2dModelInfoScript : public LevelCallbacks {
 public:
  static constexpr float ModelScale = 12, ModelSpriteScale = 2.5;
  std::string ModelName;
  ModelSvgHelper svgHelper;  // empty if the file is missing or broken
  DotLiHelper dotLiHelper;

  virtual void Init(std::string_view modelName, Callback<> callback = {});  // reads nothing, and calls nobody
  void AnalysisModelSvg(Callback<> loaded = {});

  // ---- Rectangles of the canvas, in the model's parent
  Vec GetObjLocalPositionWithRect(Rect) const;
  Vec GetObjScaleWithRect(Rect) const;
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

  // ---- Pupils. They go along with the head that they are part of, and take their steps by themselves.
  Vec PupilMoveTopToBottomBoundary{0.04, 0.04}, PupilMoveLeftToRightBoundary{0.1, 0.1};  // how far, each way
  void SetPupil(Node left, Node right) { SetPupil({left, right}); }
  void SetPupil(const std::vector<Node>& eyes);
  void InitFollowingTool(Node target);
  void ClearFollowing();                              // they are back at once
  void Following(bool moveImmediately, float speed);  // a step towards where the tool was last; more speed is slower
  void PauseFollowing() { needsFollowing_ = false; }
  void ResumeFollowing() { needsFollowing_ = true; }
  void RaiseUpLeft() { RaiseUp(0); }
  void RaiseUpRight() { RaiseUp(1); }
  void Following(Vec offset);  // by their share of this way of the tool

 private:
  struct Pupil {
    Node thing;
    Vec origin, velocity;
    Awaitable raising;
  };
  Vec CanvasSize() const;
  Vec FromCanvas(Vec point) const;
  Node Lay(std::string_view path, Node obj, std::string imgName, Rect, const Laying&);
  void EveryPhysicsStep(Seconds) override;
  void RaiseUp(size_t pupil);

  float gaze_ = FromScene("gaze", 1);  // large eyes get to their limits so many times sooner
  std::vector<Pupil> pupils_;
  Vec pupilsCentre_;
  Rect boundary_;  // a tool's way across it is the whole way of the pupils
  Vec ratio_;
  Node target_;
  Vec targetSeenAt_;
  Seconds step_ = 0.02s;  // the last one
  bool needsFollowing_ = false;
};

// The models of the levels read their regions at once.
class LoadedModelInfoScript : public Base2dModelInfoScript {
 public:
  void Init(std::string_view modelName, Callback<> callback = {}) override;
};
using BellyButtonModelInfoScript = LoadedModelInfoScript;
using BlackGirlModelInfoScript = LoadedModelInfoScript;
using BookwormModelInfoScript = LoadedModelInfoScript;
using SuZuiNvHaiModelInfoScript = LoadedModelInfoScript;

#endif
