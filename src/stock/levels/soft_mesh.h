// Pictures that give way: skin that wobbles under a finger, and a mask that is lifted. No level uses them yet.
#ifndef STOCK_LEVELS_SOFT_MESH_H
#define STOCK_LEVELS_SOFT_MESH_H

#include "engine/draw/drawable.h"
#include "engine/engine.h"

// Its thing's picture on a net of "cells" by "cells", whose points can be moved. They are in units of the thing, row by
// row from the lower left corner.
class MeshFilter : public Drawable {
 public:
  MeshFilter();
  const std::vector<Vec>& Vertices() const { return vertices_; }
  const std::vector<Vec>& Normals() const { return normals_; }  // towards the viewer while it is flat
  void SetVertices(std::vector<Vec>);

 private:
  void Draw(const Look&) override;
  bool ReplacesPicture() const override { return true; }

  int cells_ = std::max(int(FromScene("cells", 16)), 1);
  std::vector<Vec> vertices_, normals_;
  draw::Mesh mesh_;
};

// Soft skin. A press pushes it along, and it springs back.
class MeshChangeDemo : public Component {
 public:
  void ChangeMesh(Vec point, float forceX, float forceY);  // one press, at that point of the world
  bool cheekPosition(Vec originP) const;                   // it lies in the capsule around the mouth
  void SetActiveDelay();                                   // it wobbles for two more seconds

  Vec hitPoint, swipeVelocities;  // in the world; at zero nobody presses
  bool isStop = false;
  float changeForceX = FromScene("changeForceX", 10.f), changeForceY = FromScene("changeForceY", 10.f);
  float springForce = FromScene("springForce", 20.f), damping = FromScene("damping", 5.f);
  float distance = FromScene("distance", 0.1f);  // that a press reaches
  float uniformScaleRate = FromScene("uniformScaleRate", 0.f);

  // Where it is soft: around these points of the thing or, if there are none, around the mouth, which is in the world
  std::vector<Vec> centerPosition = FromScene("centerPosition", std::vector<Vec>());
  Vec mouthCenterPosition = FromScene("mouthCenterPosition", Vec());
  float radius = FromScene("radius", 0.f), height = FromScene("height", 0.f);
  Node meshTransform = object;  // from which presses are seen

 private:
  void EveryPhysicsStep(Seconds) override;
  bool IsSoftAt(Vec) const;

  Ref<MeshFilter> mesh_ = object.Add<MeshFilter>();
  float uniformScale_ = object.Scale().x;
  std::vector<Vec> origin_ = mesh_->Vertices(), velocities_ = std::vector<Vec>(origin_.size());
};

// A sheet whose part below a pivot is folded up, the further the more it is pulled.
class MaskMeshChange : public Component {
 public:
  void Init();
  void SetCompletedCallback(Callback<> callback) { completed_ = std::move(callback); }  // once: it is far enough
  void ChangeMesh();
  bool CheckCompleteness() const;
  static Vec VerticalPoint(Vec point, Vec lStart, Vec direction);  // the nearest one on that line
  static void ProjectFunc(Vec p1, Vec p2, Vec target);             // logs how far it is from the line through both

  Node centerCubeObj = object.Child("Pivot");
  Vec deltaPosition;  // the pull
  bool canChange = true;
  float maxDistance = FromScene("maxDistance", 0.05f);  // squared
  float maxAngle = FromScene("maxAngle", 170.f), minScale = FromScene("minScale", 0.3f);

 private:
  void EveryFrame(Seconds) override;

  Ref<MeshFilter> mesh_;
  std::vector<Vec> origin_, display_;
  Callback<> completed_;
};

#endif
