// Merges two images into one texture: a face with an eyebrow or make-up. No level uses it yet.
#ifndef STOCK_LEVELS_MERGED_TEXTURES_H
#define STOCK_LEVELS_MERGED_TEXTURES_H

#include "engine/draw/gpu.h"
#include "engine/engine.h"

// A texture of 1024 x 1024 pixels. Merge replaces its contents.
class MergedTexture {
 public:
  static constexpr int size = 1024;
  using Picture = std::shared_ptr<const inside::Sprite>;
  static Picture Named(const std::string& path);  // "" returns null

  MergedTexture() = default;
  MergedTexture(const MergedTexture&) = delete;
  ~MergedTexture();
  operator draw::Texture() const { return texture_; }

  // Draws the main image over the whole texture, and the second one into `place`, whose y counts from the top.
  void Merge(const Picture& main, const Picture& second, Rect place = {0, 0, size, size}, bool isMirror = false);

 private:
  draw::Texture texture_;
};

// Merges two images that cover the same area.
struct CreateEyebrowMaskTextureScript : Component {
  void DoCreateEyebrowMaskTextureAction() { finalTexture.Merge(mainTex, secondTex); }

  MergedTexture::Picture mainTex = MergedTexture::Named(FromScene("mainTex", ""));
  MergedTexture::Picture secondTex = MergedTexture::Named(FromScene("secondTex", ""));
  MergedTexture finalTexture;
};

// Two textures, each merged from a main image and a smaller second one. The second image may be mirrored, or drawn
// alone.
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
