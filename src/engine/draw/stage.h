// Renders the scenery, the shadows on it and the solid toys into one image. Usually all of it is redrawn in each frame.
// In a window without a GPU ("thrifty"), the image is kept, and only patches that have changed are redrawn. Large
// patches are first drawn with rough edges, and crowded ones with simple lighting on small toys. Such patches are
// refined tile by tile in later frames that have little else to do. If a frame has too much work, toys and shadows that
// have hardly moved are updated later.
#ifndef ENGINE_DRAW_STAGE_H
#define ENGINE_DRAW_STAGE_H

#include <map>

#include "engine/draw/batches.h"
#include "engine/draw/quality.h"
#include "engine/draw/shadow_map.h"

namespace engine::draw {

class Stage {
 public:
  struct Setting {
    Lens lens;
    Color background;
    Lighting lighting;
    ShadowStyle shading;
    Quality quality = draw::quality;
    bool operator==(const Setting&) const = default;
  };

  void Update(const Setting&, Batches& scenery, std::span<const Figure>, bool hasNoGpu);
  const Surface& Picture() const { return *picture_; }
  float Redrawn() const { return redrawn_; }  // fraction of the pixels that the last update redrew
  std::span<const Box> Changed() const { return changed_; }

 private:
  struct Actor {
    Placed placed;
    Figure casting;  // the figure as it was when its shadow was last drawn
    ShadowMap::Shadow shadow;
    bool isThere = true;
  };

  // An update that is due, because a toy has moved since it or its shadow was drawn.
  struct Move {
    Actor* actor;
    const Figure* to;
    bool isOfShadow;
    float urgency;  // at 1 or more, the update can't be postponed
  };

  void Reset(const Setting&);
  void NoteScenery(std::vector<Batches::Mark>);
  void RedrawScenery(Batches&);
  std::vector<Move> NoteFigures(std::span<const Figure>);
  void Follow(std::vector<Move>);
  void Follow(const Move&);
  void NoteToy(const Actor&);
  void NoteShadow(const Actor&);
  void RedrawShadows();
  void AddPatch(Box);
  std::vector<const Placed*> SolidIn(const Box&) const;
  int TrianglesIn(const Box&) const;
  int TrianglesInPatches() const;
  float PixelsInPatches() const;
  float Work() const;
  bool IsCheap() const;
  void AddRoughTiles();
  void Redraw(const Box&, bool isSmooth);
  void DrawSolid(const Box&, bool isForNow) const;
  void NoteRough(const Box&);

  std::optional<Setting> setting_;
  std::optional<Surface> picture_, backdrop_;  // backdrop_ is the scenery without toys and shadows
  std::shared_ptr<const Surface> smooth_;      // anti-aliased; what is drawn on it is copied to picture_
  std::optional<ShadowMap> shade_;
  std::vector<Batches::Mark> scenery_;
  std::map<std::uint32_t, Actor> actors_;  // toys as they appear in picture_
  std::vector<Box> patches_;               // to be redrawn in this update
  Box shadows_;                            // bounding box of all shadows that have changed
  std::vector<Box> rough_;                 // tiles that must be redrawn in better quality
  std::vector<Box> changed_;               // redrawn by the last update
  float redrawn_ = 0;
};

}  // namespace engine::draw
#endif
