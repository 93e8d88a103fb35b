// Stickers, posters, tape and masks that the player peels off.
#ifndef ENGINE_PEEL_H
#define ENGINE_PEEL_H

#include "engine/draw/drawable.h"
#include "engine/inside.h"

namespace engine {

namespace inside {
struct Sprite;
}

// An image that the player peels off: it folds back from the corner that is dragged inwards. Released early, it springs
// back; dragged far enough, it comes off. The player grabs it by touching its collider or sliding a finger onto it or,
// with "anywhere": true, from anywhere on the screen. A tap on the collider briefly lifts the nearest corner, to show
// how it works. A disabled Peel can't be grabbed.
class Peel : public Drawable {
 public:
  enum class Corner { LeftTop, RightTop, LeftBottom, RightBottom };

  Peel();
  bool IsOff() const { return isOff_; }
  void SetBackPicture(std::string_view picture);
  void SetSpeed(float speed) { speed_ = speed; }  // how fast the corner moves, relative to the finger
  void SetArea(Rect area) { area_ = area; }       // the part that folds, in local space; empty: the whole image

  // A frozen sheet keeps its shape: fingers can neither grab, fold nor release it.
  void SetFrozen(bool isFrozen) { isFrozen_ = isFrozen; }

  // Moves the corner by this much from its rest position, in world space, until the player grabs it
  void ShowFolded(Vec displacement);

  // Each of these replaces the previous callback.
  void OnPress(Callback<> then) { press_ = std::move(then); }
  // The callback gets true if the sheet will come off
  void OnRelease(Callback<bool> then) { release_ = std::move(then); }
  void OnSpringBack(Callback<> then) { springBack_ = std::move(then); }
  void OnComeOff(Callback<> then) { comeOff_ = std::move(then); }

 protected:
  // Arguments: default values for settings that the scene doesn't set
  Peel(bool isTakenAnywhere, Seconds fade, float comesOffAt = 1.2f);
  void BeforeFirstFrame() override;

 private:
  void CopyFrom(const Component& original) override { CopyFields(original, &Peel::back_, &Peel::speed_, &Peel::area_); }
  void HandleFingerDown(const Finger&) override;
  void HandleFingerUpdate(const Finger&) override;
  void HandleFingerUp(const Finger&) override;
  bool KeepsFinger() const override { return isHeld_ && !isTakenAnywhere_; }
  bool IsTakenBy(const Finger&) const;
  void Take();
  void Travel(Vec displacement);
  Sequence LiftCorner(Vec tapped);
  Sequence SpringBack();
  Sequence ComeOff();
  Sequence Fade();
  void ReportOff();

  void Draw(const DrawStyle&) override;
  bool ReplacesPicture() const override { return travel_ != Vec() || isOff_; }
  Rect Sheet() const;

  Rect area_ = FromScene("area", Rect());
  float speed_ = FromScene("speed", 1);
  float comesOffAt_;  // how far the corner must be dragged until the sheet comes off, as a multiple of the sheet's size
  std::vector<Corner> barred_ = FromScene("barred", std::vector<Corner>());
  bool isTakenAnywhere_;
  bool isStrip_ = FromScene("isStrip", false);  // when it comes off, it folds almost vertically, like wallpaper
  Seconds fade_;                                // how long the sheet takes to fade after it has come off
  // Image on the back of the sheet; empty: light paper through which the front is faintly visible
  std::shared_ptr<const inside::Sprite> back_;

  Corner corner_ = Corner::LeftTop;
  Vec travel_;  // displacement of the corner in local space
  Vec finger_;
  bool isHeld_ = false, isOff_ = false, isReported_ = false, isFrozen_ = false;
  float alpha_ = 1;
  // The node's draw order before it was grabbed; only set while the node is in front of the others
  std::optional<int> restingOrder_;
  Sequence motion_;
  Callback<> press_, springBack_, comeOff_;
  Callback<bool> release_;
};

}  // namespace engine
#endif
