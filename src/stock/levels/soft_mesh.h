// Deformable images: skin that wobbles under a finger, and a mask that folds up. No level uses them yet.
#ifndef STOCK_LEVELS_SOFT_MESH_H
#define STOCK_LEVELS_SOFT_MESH_H

#include "engine/draw/drawable.h"
#include "engine/engine.h"

// Draws the node's image on a grid of "cells" by "cells" with movable vertices. Vertices are in local space, row by row
// from the lower left corner.
class MeshFilter : public Drawable {
 public:
  MeshFilter();
  const std::vector<Vec>& Vertices() const { return vertices_; }
  const std::vector<Vec>& Normals() const { return normals_; }  // point towards the viewer while the mesh is flat
  void SetVertices(std::vector<Vec>);

 private:
  void Draw(const DrawStyle&) override;
  bool ReplacesPicture() const override { return true; }

  int cells_ = std::max(int(FromScene("cells", 16)), 1);
  std::vector<Vec> vertices_, normals_;
  draw::Mesh mesh_;
};

// Soft skin: a press pushes it along, and it springs back.
class MeshChangeDemo : public Component {
 public:
  void ChangeMesh(Vec point, float forceX, float forceY);  // applies one press at a world position
  bool cheekPosition(Vec originP) const;                   // whether the point lies in the capsule around the mouth
  void SetActiveDelay();                                   // disables the component after two seconds

  Vec hitPoint, swipeVelocities;  // in world space; a zero hitPoint means no press
  bool isStop = false;
  float changeForceX = FromScene("changeForceX", 10.f), changeForceY = FromScene("changeForceY", 10.f);
  float springForce = FromScene("springForce", 20.f), damping = FromScene("damping", 5.f);
  float distance = FromScene("distance", 0.1f);  // radius of a press
  float uniformScaleRate = FromScene("uniformScaleRate", 0.f);

  // Centres of the soft areas, in local space. If the list is empty, the area around mouthCenterPosition, a point in
  // world space, is soft.
  std::vector<Vec> centerPosition = FromScene("centerPosition", std::vector<Vec>());
  Vec mouthCenterPosition = FromScene("mouthCenterPosition", Vec());
  float radius = FromScene("radius", 0.f), height = FromScene("height", 0.f);
  Node meshTransform = object;  // node whose local space is used for presses

 private:
  void EveryPhysicsStep(Seconds) override;
  bool IsSoftAt(Vec) const;

  Ref<MeshFilter> mesh_ = object.Add<MeshFilter>();
  float uniformScale_ = object.Scale().x;
  std::vector<Vec> origin_ = mesh_->Vertices(), velocities_ = std::vector<Vec>(origin_.size());
};

// A sheet whose part below the pivot folds up. The longer deltaPosition is, the further it folds.
class MaskMeshChange : public Component {
 public:
  void Init();
  // Called once, when the sheet is folded far enough
  void SetCompletedCallback(Callback<> callback) { completed_ = std::move(callback); }
  void ChangeMesh();
  bool CheckCompleteness() const;
  static Vec VerticalPoint(Vec point, Vec lStart, Vec direction);  // nearest point on the line
  static void ProjectFunc(Vec p1, Vec p2, Vec target);  // logs the target's distance from the line through p1 and p2

  Node centerCubeObj = object.Child("Pivot");
  Vec deltaPosition;  // how far the player has pulled the sheet
  bool canChange = true;
  float maxDistance = FromScene("maxDistance", 0.05f);  // squared distance that a vertex must move to complete the fold
  float maxAngle = FromScene("maxAngle", 170.f), minScale = FromScene("minScale", 0.3f);

 private:
  void EveryFrame(Seconds) override;

  Ref<MeshFilter> mesh_;
  std::vector<Vec> origin_, display_;
  Callback<> completed_;
};

#endif
