// One texture made of two pictures: a face, and an eyebrow or some make-up on it. No level uses it yet.
#ifndef STOCK_LEVELS_MERGED_TEXTURES_H
#define STOCK_LEVELS_MERGED_TEXTURES_H

#include "engine/draw/gpu.h"
#include "engine/engine.h"

// It has 1024 pixels each way, and lasts until the next one takes its place.
class MergedTexture {
 public:
  static constexpr int size = 1024;
  using Picture = std::shared_ptr<const inside::Sprite>;
  static Picture Named(const std::string& path);  // "": none

  MergedTexture() = default;
  MergedTexture(const MergedTexture&) = delete;
  ~MergedTexture();
  operator draw::Texture() const { return texture_; }

  // The main one fills it. The second lies over that, in a place whose y counts from the upper edge.
  void Merge(const Picture& main, const Picture& second, Rect place = {0, 0, size, size}, bool isMirror = false);

 private:
  draw::Texture texture_;
};

// Both pictures show the same frame.
struct CreateEyebrowMaskTextureScript : Component {
  void DoCreateEyebrowMaskTextureAction() { finalTexture.Merge(mainTex, secondTex); }

  MergedTexture::Picture mainTex = MergedTexture::Named(FromScene("mainTex", ""));
  MergedTexture::Picture secondTex = MergedTexture::Named(FromScene("secondTex", ""));
  MergedTexture finalTexture;
};

// Two layers, each with a smaller second picture. That may be mirrored, and may stand alone.
struct MergeTextureDiffSizeScript : Component {
  void DoMergeFirstLayerTextureAction(float x, float y, float width, float height, bool isMirror, bool isUseMainTex) {
    finalTexture.Merge(isUseMainTex ? mainTex : nullptr, secondTex, {x, y, width, height}, isMirror);
  }
  void DoMergeSecondLayerTextureAction(float x, float y, float width, float height, bool isMirror, bool isUseMainTex) {
    finalTexture2.Merge(isUseMainTex ? mainTex2 : nullptr, secondTex2, {x, y, width, height}, isMirror);
  }

  MergedTexture::Picture mainTex = MergedTexture::Named(FromScene("mainTex", ""));
  MergedTexture::Picture secondTex = MergedTexture::Named(FromScene("secondTex", ""));
  MergedTexture::Picture mainTex2 = MergedTexture::Named(FromScene("mainTex2", ""));
  MergedTexture::Picture secondTex2 = MergedTexture::Named(FromScene("secondTex2", ""));
  MergedTexture finalTexture, finalTexture2;
};

#endif
