// Peeling pictures off: stickers, posters, tape, masks.
#ifndef ENGINE_PEEL_H
#define ENGINE_PEEL_H

#include "engine/draw/drawable.h"
#include "engine/inside.h"

namespace engine {

namespace inside {
struct Sprite;
}

// A picture that folds back from the corner that the player draws it away from. Let go early it springs back; drawn
// far enough it comes off. The player takes it by its collider, also in passing, or by a touch anywhere. Only while it
// is switched on can it be taken; by its collider also while it springs back. One that is tapped lifts its corner
// there.
class Peel : public Drawable {
 public:
  enum class Corner { LeftTop, RightTop, LeftBottom, RightBottom };

  Peel();
  bool IsOff() const { return isOff_; }
  void SetBackPicture(std::string_view picture);
  void SetSpeed(float speed) { speed_ = speed; }  // of the corner, when the finger's is 1
  void SetArea(Rect area) { area_ = area; }       // that folds, in units of its thing; empty: its whole picture

  // It stays as it is, also in the hand: no finger takes it, moves it or lets it go.
  void SetFrozen(bool isFrozen) { isFrozen_ = isFrozen; }

  void ShowFolded(Vec displacement);  // of its corner, in the world, until a finger takes it

  // Each takes the place of the one before.
  void OnPress(Callback<> then) { press_ = std::move(then); }
  void OnRelease(Callback<bool> then) { release_ = std::move(then); }  // true: it comes off
  void OnSpringBack(Callback<> then) { springBack_ = std::move(then); }
  void OnComeOff(Callback<> then) { comeOff_ = std::move(then); }

 protected:
  Peel(bool isTakenAnywhere, Seconds fade, float comesOffAt = 1.2f);  // unless the scene says otherwise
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
  void TellOff();

  void Draw(const DrawStyle&) override;
  bool ReplacesPicture() const override { return travel_ != Vec() || isOff_; }
  Rect Sheet() const;

  Rect area_ = FromScene("area", Rect());
  float speed_ = FromScene("speed", 1);
  float comesOffAt_;  // so many of its widths or heights away
  std::vector<Corner> barred_ = FromScene("barred", std::vector<Corner>());
  bool isTakenAnywhere_;
  bool isStrip_ = FromScene("isStrip", false);  // it comes off steeply, like wallpaper
  Seconds fade_;                                // of what has come off
  std::shared_ptr<const inside::Sprite> back_;  // none: paper through which the picture shimmers

  Corner corner_ = Corner::LeftTop;
  Vec travel_;  // of the corner, in units of its thing
  Vec finger_;
  bool isHeld_ = false, isOff_ = false, isTold_ = false, isFrozen_ = false;
  float alpha_ = 1;
  std::optional<int> restingOrder_;  // while it lies above the others
  Sequence motion_;
  Callback<> press_, springBack_, comeOff_;
  Callback<bool> release_;
};

}  // namespace engine
#endif
