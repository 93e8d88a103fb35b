// A frog eats mosquitoes. Its tongue shoots to each point that the player taps, but half of the mosquitoes dodge.
#include "data/global.h"
#include "data/remote_config.h"
#include "engine/geometry.h"
#include "engine/random.h"
#include "levels/toolkit/touch/finger_follower.h"
#include "levels/toolkit/touch/strokes.h"
#include "ui/InGameView/in_game_view.h"

namespace {

// Root of both tongues: their angle and length are measured from here, and a caught mosquito is
// drawn back to it.
constexpr Vec tonguePos{0.77, -3.51};
// Lengths of both tongues as drawn; range of the short one
constexpr float shortLength = 4.43, longLength = 6.36, shortReach = 8;
constexpr Seconds tongueTime = 0.1s;  // time for the way out, and the same for the way back
// How close to the mosquito a tap must be to hit it, and how far away its new target must at least
// be when it dodges.
constexpr float catchRadius = 1, dodgeDistance = 3;
constexpr float maxOffset = 0.23;  // how far a pupil can move from the middle of its eye

// Reports taps in world coordinates, except those on buttons.
class TapCallbackPosScript : public FingerFollower {
 public:
  void Init(Callback<Vec> tapped) {
    tapCallback_ = std::move(tapped);
    object.Show();
    EnableTouchInput();
  }

 private:
  void HandleRelease(const Finger& finger) override {
    // The screen point is projected onto the plane at this object's depth, to be comparable with
    // the mosquito's position.
    if (HasTapped(finger)) tapCallback_(finger.WorldPoint(object.Position().z));
  }
  Callback<Vec> tapCallback_;
};
COMPONENT(TapCallbackPosScript);

// Flies to random points, slower at the end. While a finger is down, the mosquito stays still, so that slow taps hit
// it, too.
class MosquitoFly : public Component {
 public:
  // Must be called before the first frame of flight, as EveryFrame calls the callback without a
  // check.
  void UpdateMosPos(Callback<Vec> moved) { mosPosCallback_ = std::move(moved); }
  // Without this, EveryFrame would go on setting position and scale, against the tweens that pull
  // the mosquito into the mouth.
  void StopFly() { SetEnabled(false); }

  void MosquitoDodge() {
    // Draws again until the target is far enough away. This needs a flight range that has such a
    // point: with a range of 3, the corners are 4.24 from the centre, so even a mosquito in the
    // middle finds one.
    do SetNewTarget();
    while (Length(targetPosition_ - object.Position()) < dodgeDistance);
    body_->Play("somersaults");
  }

 private:
  void BeforeFirstFrame() override { SetNewTarget(); }

  void SetNewTarget() {
    // A point in a square around the centre: by default, x from -3 to 3 and y from 1 to 7.
    targetPosition_ = centerPoint_ + Vec(Random::Float(-flyRange_, flyRange_), Random::Float(-flyRange_, flyRange_));
  }

  void EveryFrame(Seconds step) override {
    if (!Fingers().empty()) return;
    const Vec way = targetPosition_ - object.Position();
    // Covers a share of the remaining way, which is why the flight slows down: with speed 2 and a
    // step of 0.05 s, a tenth. The limit of 1 keeps a long frame from overshooting the target.
    object.SetPosition(object.Position() + way * std::min(speed_ * step.count(), 1.f));
    object.SetScale({.x = way.x > 0 ? -1 : 1});  // the drawing looks to the left
    // The steps shrink with the distance, so coming this close has to count as arriving.
    if (Length(targetPosition_ - object.Position()) < changeTargetDistance_) SetNewTarget();
    mosPosCallback_(object.Position());
  }

  Ref<Puppet> body_ = Child("Insect");
  float speed_ = FromScene("speed", 2), changeTargetDistance_ = FromScene("changeTargetDistance", 0.2);
  float flyRange_ = FromScene("flyRange", 3);
  Vec centerPoint_ = FromScene("centerPoint", Vec(0, 4)), targetPosition_;
  Callback<Vec> mosPosCallback_;
};
COMPONENT(MosquitoFly);

// Runs one shot after another: a tap is judged at once, then the tongue shows the result.
// mosquito_ is null from the moment one is swallowed until the next one is created.
struct FrogEatMosquitoController : BaseController {
  Node mosquitoPrefab_ = Child("Mosquito"), leftEye_ = Child("leftEye"), rightEye_ = Child("rightEye");
  Node tongueLong_ = Child("Tongue_long"), tongueShort_ = Child("Tongue_short"), boomEffect_ = Child("boomEffect");
  Node mouth_ = Child("OpenMouth");
  Ref<Puppet> frog_ = Child("Frog");
  Ref<TapCallbackPosScript> taps_ = object.Add<TapCallbackPosScript>();

  // The pupils' offsets are added to these resting places, so they don't add up from frame to
  // frame.
  const Vec leftEyeOriginalPos_ = leftEye_.LocalPosition(), rightEyeOriginalPos_ = rightEye_.LocalPosition();
  // At least 1, because Play compares the count with the target only after a shot: with 0, the
  // first catch would make it 1, and the two would never be equal.
  const int targetCount_ = std::max(1, Global::RemoteConfig().FrogEatMosquitoTargetNum);
  Ref<MosquitoFly> mosquito_;
  Event<Vec> tapped_;
  int curEatCount_ = 0;

  Sequence Play() override {
    Ref<InGameView> view = ViewController::GetView<InGameView>("InGameView");
    view->ShowFrogEatMosquitoUI(targetCount_);
    taps_->Init({this, [this](Vec place) { tapped_.Tell(place); }});

    while (true) {
      if (!mosquito_) co_await UpdateMosquitoObj();
      const Vec tapPos = co_await tapped_.Next();
      // Decided before the tongue moves, so nothing that the mosquito does during the shot changes
      // the result.
      const bool isCaught = CheckIsEatMosquito(tapPos);
      if (isCaught) view->UpdateFrogEatMosquitoProgress(++curEatCount_);
      Sequence shot = ShootTongue(tapPos, isCaught);
      if (curEatCount_ == targetCount_) break;  // so that the level ends while the frog still swallows
      // After a catch, the shot ends by clearing mosquito_, and the check at the top of the loop
      // relies on that to bring a new one.
      co_await shot;
    }
    taps_->Unload();
    co_await FinishAfter(0.5s);
  }

  Sequence UpdateMosquitoObj() {
    co_await 0.3s;
    // The flying script is added to the copy, so the original in the scene stays where it is.
    mosquito_ = object.CreateCopy(mosquitoPrefab_).Add<MosquitoFly>();
    mosquito_.SetPosition(Vec(Random::Int(-2, 2), Random::Int(2, 6)));
    mosquito_.Show();
    mosquito_->UpdateMosPos({this, [this](Vec place) {
                               UpdateEyePosition(place, leftEye_, leftEyeOriginalPos_);
                               UpdateEyePosition(place, rightEye_, rightEyeOriginalPos_);
                             }});
  }

  static void UpdateEyePosition(Vec mosquitoPos, Node eye, Vec originalPos) {
    // Only the direction matters: the pupil sits at the full offset however near the mosquito is.
    eye.SetLocalPosition(originalPos + Unit(mosquitoPos - eye.Position()) * maxOffset);
  }

  // Returns false for a dodge as well as for a miss, so ShootTongue treats both alike. A tap
  // exactly 1 away is a miss.
  bool CheckIsEatMosquito(Vec tapPos) {
    if (Length(mosquito_.Position() - tapPos) >= catchRadius) return false;
    const bool dodges = Random::Int(0, 100) < 50;
    if (dodges) mosquito_->MosquitoDodge();
    return !dodges;
  }

  Sequence ShootTongue(Vec tapPos, bool isCaught) {
    const Vec way = tapPos - tonguePos;
    // A tap at a distance of 8 still uses the short tongue, stretched to 8 / 4.43 = 1.81. At 9,
    // the long one takes over, at 9 / 6.36 = 1.42.
    const bool isFar = Length(way) > shortReach;
    const Node tongue = isFar ? tongueLong_ : tongueShort_;
    // The tongues are drawn pointing up, so the angle is measured from the y axis.
    tongue.SetAngles({.z = SignedAngle({0, 1}, way)});
    mouth_.Show();
    co_await tongue.ScaleTo({.y = Length(way) / (isFar ? longLength : shortLength)}, tongueTime);

    Flash(tapPos);
    if (isCaught) {
      PlaySound("frog");
      mosquito_->StopFly();
      // Starts at the tip of the tongue, as the mosquito itself may be up to 1 away from the tap.
      // It takes as long as the tongue's way back, so both reach the mouth together.
      mosquito_.MoveTo(tonguePos, tongueTime).From(tapPos);
      mosquito_.ScaleTo({.y = 0}, tongueTime);
    } else {
      PlaySound("boing");
    }
    co_await tongue.ScaleTo({.y = 0}, tongueTime);

    mouth_.Hide();
    frog_->Play(isCaught ? "gulps" : "wobbles");
    // Clears the reference as it destroys the node, so that Play sees that a new mosquito is due.
    if (isCaught) std::exchange(mosquito_, nullptr).Destroy();
  }

  void Flash(Vec place) {
    boomEffect_.Show();
    boomEffect_.SetPosition(place);
    // One node serves all the flashes, so each starts again from a fixed size and full opacity,
    // whatever the last one left.
    boomEffect_.ScaleTo(1, 0.1s).From(0.5f);
    boomEffect_.FadeTo(0, 0.1s, Ease::Linear).From(1);
  }
};
COMPONENT(FrogEatMosquitoController);

}  // namespace
