// Images that brushes wipe away or paint in, such as dirt and foam.
#ifndef ENGINE_COVERAGE_H
#define ENGINE_COVERAGE_H

#include "engine/draw/drawable.h"
#include "engine/inside.h"

namespace engine {

namespace inside {
class OpacityMap;
struct Box;
struct TexelGrid;
struct Shape;
struct Sprite;
struct Stroke;
void UseBrushes();
}  // namespace inside

// An image that brushes wipe away or paint in. By default, all visible nodes with a Brush work on it. A disabled layer
// stays visible as it is, and brushes have no effect on it.
class CoverageLayer : public Drawable {
 public:
  CoverageLayer();
  ~CoverageLayer() override;

  void BeginWiping(Seconds delay = {});    // shows the whole image; brushes can wipe it away after the delay
  void BeginPainting(Seconds delay = {});  // hides the whole image; brushes can paint it in after the delay
  // Wipes or paints the rest. The image still fades, but the functions below return the final values at once.
  void Finish(Seconds fade = 0.3s);

  float AlphaRatio() const;  // visible fraction of the image, 0 to 1
  int AlphaCount() const;    // number of visible texels; 0 once the last one is wiped away
  // Fraction of the image whose alpha differs from that of the complete image by at most this tolerance
  float MatchRatio(float tolerance = 0.1f) const;
  // bounds of the largest patch that brushes still have to wipe or paint, in world space
  Rect LargestRemainingPatch() const;

 private:
  friend class Brush;
  void Begin(bool isThere, Seconds delay);
  void Fill(bool isThere);
  void EndFading();
  inside::OpacityMap& Opacity() const;
  inside::TexelGrid Place() const;

  void CopyFrom(const Component& original) override;
  void Draw(const DrawStyle&) override;
  std::vector<std::uint8_t> Seen(const inside::Box&) const;
  bool ReplacesPicture() const override { return true; }

  int texels_ = FromScene("texels", 0);             // texels along the longer side; 0: chosen by the size of the image
  float threshold_ = FromScene("threshold", 0.5f);  // a texel counts as visible from this alpha on
  float inside_ = FromScene("inside", 0.5f);  // only texels with at least this alpha in the original image are counted
  bool isPaintedIn_ = FromScene("startsEmpty", false);
  // The state that the layer was last filled with: the complete image (true) or nothing. If the node gets a new image,
  // the new image starts in the same state.
  bool isFilled_ = !isPaintedIn_;
  bool isReady_ = true;  // whether brushes have an effect
  Awaitable wait_;

  // The texels as they were when Finish was called, and their remaining visibility, from 1 to 0
  mutable std::vector<std::uint8_t> fading_;
  float fadingAlpha_ = 0;
  Tween fade_;

  mutable std::shared_ptr<const inside::Sprite> picture_;  // the image for which opacity_ was made
  mutable std::unique_ptr<inside::OpacityMap> opacity_;
  draw::Texture texture_;
};

// While a brush is visible, it paints a stroke from its last position to its present one in every frame.
class Brush : public Component {
 public:
  Brush();
  ~Brush() override;

  void SetRadius(float radius) { radius_ = radius; }
  void SetHardness(float hardness) { hardness_ = hardness; }
  // Prints this image instead of a round spot, in its original size and with the brush's rotation
  void SetStamp(std::string_view picture);

 private:
  friend void inside::UseBrushes();
  void WhenHidden() override { last_ = {}; }
  void CopyFrom(const Component& original) override;
  std::optional<Vec> Tip();
  void Paint();
  void Paint(const inside::Stroke&, const CoverageLayer&) const;
  void Print(Vec from, Vec to, const CoverageLayer&) const;
  bool Reaches(Node layer) const;

  float radius_ = FromScene("radius", 0.5f);      // in world units
  float hardness_ = FromScene("hardness", 0.5f);  // the soft edge begins at this fraction of the radius
  bool isFinger_ = FromScene("isFinger", false);  // the brush is at the player's finger instead of at its node
  // Names of the layers that the brush works on, or of their parents; empty: works on all layers
  std::vector<std::string> layers_ = FromScene("paints", std::vector<std::string>());
  std::shared_ptr<const inside::Sprite> stamp_;
  std::shared_ptr<const inside::Shape> stampShape_;
  std::optional<Vec> last_;
  int finger_ = 0;    // index of the finger that painted last
  float rubbed_ = 0;  // distance moved since Stroke::rub was last applied, in brush radii
};

}  // namespace engine
#endif
