// What a frame can do besides drawing flat shapes.
#ifndef ENGINE_DRAW_FRAME_H
#define ENGINE_DRAW_FRAME_H

#include "engine/draw/shade_map.h"

namespace engine::draw {

// What is drawn onto this target meanwhile makes one picture, and its first part covers all. Where the target shows
// that already, nothing is drawn.
void DrawTogether(Texture target, const std::function<void()>& draw);
float Redrawn();     // the share of the target's pixels, the last time
void DrawAllAnew();  // the next time, as if no target showed anything yet

void Copy(Texture picture);  // over the whole of what is aimed at, with its first row above

// ---- Toys

// What has been drawn since Begin is the scenery: shadows fall on it, and the toys stand before it. With them it takes
// the place of all that was on the target.
void DrawStage(std::span<const Figure>, const Lighting&, const Shading&);
void HideBehindToys(bool);  // what is drawn from now on
void LeaveStage();          // the screen shows none any more
float RedrawnOfStage();     // the share of the screen's pixels, in the last frame

// A toy as a picture of its own, which is drawn in its turn like any other, and made anew when the toy has changed.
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

void ForgetFrame();  // before its context goes

}  // namespace engine::draw
#endif
