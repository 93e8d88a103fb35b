// The picture of the scenery, the shadows on it and the solid toys. A thrifty device keeps it from frame to frame, and
// draws anew only the patches in which something has changed. Large patches get rough edges and hasty light, which are
// mended tile by tile in frames that have little else to do. In a frame that has too much to do, toys and shadows that
// have hardly moved stay behind. Any other device draws all of it smoothly each time.
#ifndef ENGINE_DRAW_STAGE_H
#define ENGINE_DRAW_STAGE_H

#include <map>

#include "engine/draw/batches.h"
#include "engine/draw/quality.h"
#include "engine/draw/shade_map.h"

namespace engine::draw {

class Stage {
 public:
  struct Setting {
    Lens lens;
    Color background;
    Lighting lighting;
    Shading shading;
    Quality quality = draw::quality;
    bool operator==(const Setting&) const = default;
  };

  void Update(const Setting&, Batches& scenery, std::span<const Figure>, bool isThrifty);
  const Surface& Picture() const { return *picture_; }
  float Redrawn() const { return redrawn_; }  // the share of its pixels, by the last update
  std::span<const Box> Changed() const { return changed_; }

 private:
  struct Actor {
    Placed placed;
    Figure casting;  // as it is in the shade map
    ShadeMap::Shadow shadow;
    bool isThere = true;
  };

  // A toy, or its shadow, that the picture shows where it no longer is
  struct Move {
    Actor* actor;
    const Figure* to;
    bool isOfShadow;
    float urgency;  // from 1 on it can't wait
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
  std::optional<Surface> picture_, backdrop_;  // the second is the scenery alone
  std::shared_ptr<const Surface> smooth_;      // what is drawn on before it comes into the picture
  std::optional<ShadeMap> shade_;
  std::vector<Batches::Mark> scenery_;
  std::map<std::uint32_t, Actor> actors_;  // as they are in the picture
  std::vector<Box> patches_;               // that have changed
  Box shadows_;                            // around those that have changed
  std::vector<Box> rough_;                 // tiles
  std::vector<Box> changed_;               // by the last update
  float redrawn_ = 0;
};

}  // namespace engine::draw
#endif
