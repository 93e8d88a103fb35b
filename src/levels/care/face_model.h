// A face, or a belly: where its regions are, and pupils that follow a tool.
#ifndef LEVELS_CARE_FACE_MODEL_H
#define LEVELS_CARE_FACE_MODEL_H

#include "levels/toolkit/guide/dotted_lines.h"
#include "levels/toolkit/model/svg_shapes.h"

// Its regions are drawn in a file of their own, which is called like the model: "hangoverModel.txt". That canvas is 12
// units across, around the origin of the model's parent.
//   face_->Init(GameData::hangoverModelName);
//   face_->SetPupil(Child("PupilLeft"), Child("PupilRight"));
//   face_->InitFollowingTool(towel_);
class Base2dModelInfoScript : public Component {
 public:
  static constexpr float ModelScale = 12;
  std::string ModelName;
  ModelSvgHelper svgHelper;  // empty if the file is missing or broken
  DotLiHelper dotLiHelper;

  virtual void Init(std::string_view modelName, Callback<> callback = {});  // reads nothing, and calls nobody
  void AnalysisModelSvg(Callback<> loaded = {});

  // ---- Rectangles of the canvas, in the model's parent
  Vec GetObjLocalPositionWithRect(Rect) const;
  Vec GetObjScaleWithRect(Rect) const;

  // ---- Pupils. They go along with the head that they are part of, and take their steps by themselves.
  Vec PupilMoveTopToBottomBoundary{0.04, 0.04}, PupilMoveLeftToRightBoundary{0.1, 0.1};  // how far, each way
  void SetPupil(Node left, Node right) { SetPupil({left, right}); }
  void SetPupil(const std::vector<Node>& eyes);
  void InitFollowingTool(Node target);
  void ClearFollowing();                              // they are back at once
  void Following(bool moveImmediately, float speed);  // a step towards where the tool was last; more speed is slower

 protected:
  struct Pupil {
    Node thing;
    Vec origin, velocity;
  };
  Vec FromCanvas(Vec point) const;
  static float TimesOfFace() { return MainCamera()->Size() / 3.92f * 1.5f; }  // so much larger is the boundary

  std::vector<Pupil> pupils_;
  Rect boundary_;  // a tool's way across it is the whole way of the pupils
  Node target_;
  bool needsFollowing_ = false;

 private:
  Vec CanvasSize() const;
  void EveryPhysicsStep(Seconds) override;

  float gaze_ = FromScene("gaze", 1);  // large eyes get to their limits so many times sooner
  Vec pupilsCentre_;
  Vec targetSeenAt_;
  Seconds step_ = 0.02s;  // the last one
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
