// Wiping away, and painting in.
#ifndef ENGINE_COVERAGE_H
#define ENGINE_COVERAGE_H

#include "engine/draw/drawable.h"
#include "engine/inside.h"

namespace engine {

namespace inside {
class Coat;
struct Box;
struct Lattice;
struct Shape;
struct Sprite;
struct Stroke;
void UseBrushes();
}  // namespace inside

// A picture that brushes wipe away or paint in. A brush is a "Brush" of the scene, and works while it is shown.
// Switched off, the picture stays as it is and brushes pass over it.
class CoverageLayer : public Drawable {
 public:
  CoverageLayer();
  ~CoverageLayer() override;

  void BeginWiping(Seconds delay = {});    // all of it is there, and from then on brushes wipe it away
  void BeginPainting(Seconds delay = {});  // nothing of it is there, and from then on brushes paint it in
  void Finish(Seconds fade = 0.3s);        // the rest: it counts as done at once, and the eye sees it follow softly

  float AlphaRatio() const;                        // how much of it is there, 0 to 1
  int AlphaCount() const;                          // the same in texels: 0 once the last one is gone
  float MatchRatio(float tolerance = 0.1f) const;  // how much of it looks as it does when all of it is there
  Rect WhatIsLeft() const;                         // for brushes to do: around the largest patch, in the world

 private:
  friend class Brush;
  void Begin(bool isThere, Seconds delay);
  void Fill(bool isThere);
  void EndFading();
  inside::Coat& TheCoat() const;
  inside::Lattice Place() const;

  void CopyFrom(const Component& original) override;
  void Draw(const DrawStyle&) override;
  std::vector<std::uint8_t> Seen(const inside::Box&) const;
  bool ReplacesPicture() const override { return true; }

  int texels_ = FromScene("texels", 0);             // on its longer side; 0: as many as its picture needs
  float threshold_ = FromScene("threshold", 0.5f);  // a texel is there when its alpha is at least this,
  float inside_ = FromScene("inside", 0.5f);        // and it counts where the picture itself has at least this
  bool isPaintedIn_ = FromScene("startsEmpty", false);
  bool isFilled_ = !isPaintedIn_;  // when it began
  bool isReady_ = true;            // for brushes
  Awaitable wait_;

  mutable std::vector<std::uint8_t> fading_;  // what was there when it was finished, and how much of that is still seen
  float fadingAlpha_ = 0;
  Tween fade_;

  mutable std::shared_ptr<const inside::Sprite> picture_;  // that the coat was made for
  mutable std::unique_ptr<inside::Coat> coat_;
  draw::Texture texture_;
};

// It paints from where it was to where it is, as long as it is shown.
class Brush : public Component {
 public:
  Brush();
  ~Brush() override;

  void SetRadius(float radius) { radius_ = radius; }
  void SetHardness(float hardness) { hardness_ = hardness; }
  void SetStamp(std::string_view picture);  // it prints this, as large as it is and turned like the brush

 private:
  friend void inside::UseBrushes();
  void WhenHidden() override { last_ = {}; }
  void CopyFrom(const Component& original) override;
  std::optional<Vec> Tip();
  void Paint();
  void Paint(const inside::Stroke&, const CoverageLayer&) const;
  void Print(Vec from, Vec to, const CoverageLayer&) const;
  bool Reaches(Node layer) const;

  float radius_ = FromScene("radius", 0.5f);      // in the world
  float hardness_ = FromScene("hardness", 0.5f);  // the edge is soft from this share of the radius on
  bool isFinger_ = FromScene("isFinger", false);  // it is where the player's finger is
  std::vector<std::string> paints_ = FromScene("paints", std::vector<std::string>());  // none named: all under it
  std::shared_ptr<const inside::Sprite> stamp_;
  std::shared_ptr<const inside::Shape> stampShape_;
  std::optional<Vec> last_;
  int finger_ = 0;    // that has painted last
  float rubbed_ = 0;  // how far it has gone since it last rubbed
};

}  // namespace engine
#endif
