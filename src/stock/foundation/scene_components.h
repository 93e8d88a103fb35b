// Small components for scenes: they fit things to the screen, turn them, or tell when sparks have burnt out.
#ifndef STOCK_FOUNDATION_SCENE_COMPONENTS_H
#define STOCK_FOUNDATION_SCENE_COMPONENTS_H

#include "engine/engine.h"

// On the thing that has the effect. Who only waits for one effect writes: co_await sparks->Play();
class OnParticlePlayOver : public Component {
 public:
  OnParticlePlayOver();
  void AddPlayOverListener(Callback<> callback) { onPlayOver_.push_back(std::move(callback)); }
  void ClearPlayOverListener() { onPlayOver_.clear(); }

 private:
  void Tell();
  std::vector<Callback<>> onPlayOver_;
};

// Shows the whole width that the level was drawn for, also on narrow screens.
class CameraWidthLimit : public Component {
 public:
  Ref<Camera> camera;  // none: the one that its scene names

 private:
  void BeforeFirstFrame() override;
  float baseAspectRatio_ = FromScene("baseAspectRatio", 1125.f / 2436);
  std::string cameraName_ = FromScene("camera", std::string("MainCamera"));
};

class AutoRotateScript : public Component {
  void EveryFrame(Seconds) override;
  float speed_ = FromScene("speed", -40);  // degrees a second
};

// The same as the words "layer" and "order", for things made at run time.
class SortOrder : public Component {
  void BeforeFirstFrame() override;
  Layer layer_ = FromScene("RenderSortingLayer", Layer::Default);
  int order_ = FromScene("MyOrder", 0);
};

// For developers: the space key writes a large picture of the game into the player's folder.
class screenshot : public Component {
 public:
  bool TakeAShot = FromScene("TakeAShot", false);

 private:
  void AfterMoves(Seconds) override;
};

#endif
