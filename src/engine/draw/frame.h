// Drawing functions that only the engine uses: redrawing what has changed, copying textures, and toys.
#ifndef ENGINE_DRAW_FRAME_H
#define ENGINE_DRAW_FRAME_H

#include "engine/draw/shadow_map.h"

namespace engine::draw {

// Collects all that `draw` draws onto this target, and then redraws only the regions that differ from the last time.
// The first pass must cover the whole target.
void DrawTogether(Texture target, const std::function<void()>& draw);
float Redrawn();     // fraction of the target's pixels that the last DrawTogether redrew
void DrawAllAnew();  // makes the next DrawTogether redraw its whole target

void Copy(Texture picture);  // fills the whole viewport; the texture's first row is at the top

// ---- Toys

// Renders a 3D stage. All that was drawn since Begin becomes the scenery: shadows fall on it, and toys stand in front
// of it. The result replaces the target's old content.
void DrawStage(std::span<const Figure>, const Lighting&, const ShadowStyle&);
void HideBehindToys(bool);  // whether toys hide what is drawn from now on
void LeaveStage();          // frees the screen's 3D stage; call it when the screen shows no toys any more
float RedrawnOfStage();     // fraction of the stage's pixels that the last frame redrew

// A toy that is rendered to its own texture, so that it can be drawn like a sprite, in the 2D draw order. It is only
// rendered again when it has changed.
class Cutout {
 public:
  Cutout();
  Cutout(const Cutout&) = delete;
  ~Cutout();
  void Draw(const Figure&, const Lighting&, float alpha, bool isGrey, std::span<const Mask>);

 private:
  void Make();

  std::optional<Placed> placed_;
  Lens lens_;
  Lighting lighting_;
  Texture texture_;
};

void ForgetFrame();  // call it before the OpenGL context is closed

}  // namespace engine::draw
#endif
