// The regions of a face or a belly, and pupils that follow a tool.
#ifndef LEVELS_CARE_FACE_MODEL_H
#define LEVELS_CARE_FACE_MODEL_H

#include "levels/toolkit/guide/dotted_lines.h"
#include "levels/toolkit/model/svg_shapes.h"

// The regions are drawn in a file named after the model, such as "hangoverModel.txt". Its canvas is 12 units wide,
// centred on the origin of the model's parent.
//   face_->Init(GameData::hangoverModelName);
//   face_->SetPupil(Child("PupilLeft"), Child("PupilRight"));
//   face_->InitFollowingTool(towel_);
class Base2dModelInfoScript : public Component {
 public:
  static constexpr float ModelScale = 12;
  std::string ModelName;
  ModelSvgHelper svgHelper;  // empty if the file is missing or broken
  DotLiHelper dotLiHelper;

  // This version neither loads the regions nor calls the callback. LoadedModelInfoScript does both.
  virtual void Init(std::string_view modelName, Callback<> callback = {});
  void AnalysisModelSvg(Callback<> loaded = {});

  // ---- Convert a rectangle on the canvas to a position and a scale relative to the model's parent
  Vec GetObjLocalPositionWithRect(Rect) const;
  Vec GetObjScaleWithRect(Rect) const;

  // ---- Pupils. They follow the target by themselves, and move along with the head.

  // Largest offsets of the pupils from their start position: {up, down} and {left, right}
  Vec PupilMoveTopToBottomBoundary{0.04, 0.04}, PupilMoveLeftToRightBoundary{0.1, 0.1};
  void SetPupil(Node left, Node right) { SetPupil({left, right}); }
  void SetPupil(const std::vector<Node>& eyes);
  void InitFollowingTool(Node target);
  void ClearFollowing();  // the pupils jump back to their start position
  // Moves the pupils one step towards the tool's last position. `speed` is a smoothing time: the higher, the slower.
  void Following(bool moveImmediately, float speed);

 protected:
  struct Pupil {
    Node node;
    Vec origin, velocity;
  };
  Vec FromCanvas(Vec point) const;
  // Size of `boundary_` as a multiple of the cheek region. This factor grows with the camera's view.
  static float TimesOfFace() { return MainCamera()->Size() / 3.92f * 1.5f; }

  std::vector<Pupil> pupils_;
  Rect boundary_;  // the pupils reach their limits if the tool is `width` beside the eyes, or `height` above or below
  Node target_;
  bool needsFollowing_ = false;

 private:
  Vec CanvasSize() const;
  void EveryPhysicsStep(Seconds) override;

  float gaze_ = FromScene("gaze", 1);  // above 1, the pupils reach their limits at a shorter distance of the tool
  Vec pupilsCentre_;
  Vec targetSeenAt_;
  Seconds step_ = 0.02s;  // duration of the last physics step
};

// Loads the regions in Init. All levels use this class.
class LoadedModelInfoScript : public Base2dModelInfoScript {
 public:
  void Init(std::string_view modelName, Callback<> callback = {}) override;
};
using BellyButtonModelInfoScript = LoadedModelInfoScript;
using BlackGirlModelInfoScript = LoadedModelInfoScript;
using BookwormModelInfoScript = LoadedModelInfoScript;
using SuZuiNvHaiModelInfoScript = LoadedModelInfoScript;

#endif
