// Small components for scene files: screen fitting, rotation, draw order, and callbacks when a particle effect ends.
#ifndef STOCK_FOUNDATION_SCENE_COMPONENTS_H
#define STOCK_FOUNDATION_SCENE_COMPONENTS_H

#include "engine/engine.h"

// Calls back when its node's particle effect has ended. To await a single effect, write co_await sparks->Play().
class OnParticlePlayOver : public Component {
 public:
  OnParticlePlayOver();
  void AddPlayOverListener(Callback<> callback) { onPlayOver_.push_back(std::move(callback)); }
  void ClearPlayOverListener() { onPlayOver_.clear(); }

 private:
  void Tell();
  std::vector<Callback<>> onPlayOver_;
};

// Makes the camera show the full width for which the level was designed, also on narrow screens.
class CameraWidthLimit : public Component {
 public:
  Ref<Camera> camera;  // if empty, the camera that the scene names

 private:
  void BeforeFirstFrame() override;
  float baseAspectRatio_ = FromScene("baseAspectRatio", 1125.f / 2436);
  std::string cameraName_ = FromScene("camera", std::string("MainCamera"));
};

class AutoRotateScript : public Component {
  void EveryFrame(Seconds) override;
  float speed_ = FromScene("speed", -40);  // degrees per second
};

// Sets a node's layer and draw order from the scene's settings "RenderSortingLayer" and "MyOrder". A SortOrder that is
// added at run time has no settings: it resets the node to Layer::Default and order 0.
class SortOrder : public Component {
  void BeforeFirstFrame() override;
  Layer layer_ = FromScene("RenderSortingLayer", Layer::Default);
  int order_ = FromScene("MyOrder", 0);
};

// For developers: the space key saves a screenshot in the saved game's folder, at twice the screen's resolution.
class screenshot : public Component {
 public:
  bool TakeAShot = FromScene("TakeAShot", false);

 private:
  void AfterMoves(Seconds) override;
};

#endif
