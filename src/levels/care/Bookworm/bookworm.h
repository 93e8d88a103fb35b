// Base class of the seven levels in which the player looks after the bookworm. She is drawn in a scene of her own.
#ifndef LEVELS_CARE_BOOKWORM_BOOKWORM_H
#define LEVELS_CARE_BOOKWORM_BOOKWORM_H

#include "game/camera_helper.h"
#include "levels/care/face_model.h"
#include "levels/toolkit/carry/tool.h"
#include "levels/toolkit/touch/early_touches.h"

namespace Pose {
constexpr auto madeUp = "zhayan/2zhayan_daifaku";
constexpr auto tired = "2_xilian/14xilian_xiacizhengyan";
constexpr auto tiredWithClosedEyes = "2_xilian/13xilian_xiacibiyan";
constexpr auto freshWithClosedEyes = "zhayan/4zhayan_suyanbiyan";
constexpr auto fresh = "3_mianno/1_fumianmohou_rest";
}  // namespace Pose

// Creates the girl in the level's node "Seat". The level's nodes "OnSkin" and "OnFace" become part of her head, behind
// and in front of her eyes.
class BookwormLevel : public BaseController {
 protected:
  void SitDown(std::string_view modelName, std::string_view pose);
  Sequence React(std::string clip);
  void PlayWaterSplash();  // plays the sound after a short delay, when the water has landed

  // Waits for a tap or a stroke near the place, or anywhere on the node `on`. Returns at once if the player has already
  // tapped there since the last call. Otherwise a hand shows the place.
  Sequence TappedNear(Vec place, float near, Node on = {});
  Sequence Fetch(Ref<Tool>, Vec from, Vec to);
  Sequence SendAway(Ref<Tool>);
  void Outline(float left, float top, float right, float bottom);
  Node Circle(Vec centre, float across);

  Sequence PeelOffAndWin(Node mask);  // she beams as soon as the mask comes off

  Node world_ = Child("World");
  Ref<Puppet> girl_;
  Ref<SuZuiNvHaiModelInfoScript> face_ = Child("Seat");

 private:
  Node Dots(const Outlines&);

  Ref<EarlyTouches> early_ = object.Add<EarlyTouches>();
};

#endif
