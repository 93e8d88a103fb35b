// Wiping away, and painting in.
#ifndef ENGINE_COVERAGE_H
#define ENGINE_COVERAGE_H

#include "engine/draw/drawable.h"
#include "engine/inside.h"

namespace engine {

namespace inside {
class Coat;
struct Sprite;
struct Stroke;
void UseBrushes();
}

// A picture that brushes wipe away or paint in. A brush is a "Brush" of the scene, and works while it is shown.
// Switched off, the picture stays as it is and brushes pass over it.
class CoverageLayer : public Drawable {
 public:
  CoverageLayer();
  ~CoverageLayer() override;

  void WipeOff(Seconds later = {});       // all of it is there, and from then on brushes wipe it away
  void PaintIn(Seconds later = {});       // nothing of it is there, and from then on brushes paint it in
  void Finish();                          // the rest at once
  float AlphaRatio() const;               // how much of it is there, 0 to 1
  int AlphaCount() const;                 // the same in texels: 0 once the last one is gone

 private:
  friend class Brush;
  void Begin(bool isThere, Seconds later);
  void TakePicture() const;
  void Paint(const inside::Stroke&);

  void Draw(const Look&) override;
  bool ReplacesPicture() const override { return true; }

  int texels_ = FromScene("texels", 0);   // on its longer side; 0: as many as its picture needs
  float threshold_ = FromScene("threshold", 0.5f);  // a texel is there if it has at least this alpha
  float inside_ = FromScene("inside", 0.5f);        // it is looked at if the picture itself has at least this
  bool isPaintedIn_ = FromScene("startsEmpty", false);
  bool isReady_ = true;                   // for brushes
  Awaitable wait_;
  mutable std::shared_ptr<const inside::Sprite> picture_;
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

 private:
  friend void inside::UseBrushes();
  void WhenHidden() override { last_ = {}; }
  void Paint();
  bool Reaches(Node layer) const;

  float radius_ = FromScene("radius", 0.5f);        // in the world
  float hardness_ = FromScene("hardness", 0.5f);    // the edge is soft from this share of the radius on
  std::vector<std::string> paints_ = FromScene("paints", std::vector<std::string>());  // none named: all under it
  std::optional<Vec> last_;
};

}  // namespace engine
#endif
