// A frog has sat down to supper. Its tongue shoots to wherever the player taps. Mosquitoes wait for a finger that comes
// for them; they may dodge the tongue once, and it follows them. Later they come in twos and threes.
#include "data/global.h"
#include "data/remote_config.h"
#include "engine/geometry.h"
#include "engine/random.h"
#include "levels/toolkit/touch/touch_tool.h"
#include "ui/InGameView/in_game_view.h"

namespace {

constexpr Vec tonguePos{0.77, -3.51};
constexpr float shortLength = 4.43, longLength = 6.36, shortReach = 8;  // of the two tongues
constexpr Seconds tongueTime = 0.1s;                                    // each way, and as long it is seen there
constexpr float catchRadius = 1.8f, dodgeDistance = 3;                  // as far as its wings and legs reach
constexpr float maxOffset = 0.23;                                       // of a pupil
constexpr int mostTogether = 3, catchesForOneMore = 3;                  // mosquitoes

// Taps anywhere but on buttons, as points of the world.
class TapCallbackPosScript : public TouchTool {
 public:
  Callback<Vec> aimed;  // a finger comes down there

  void Init(Callback<Vec> tapped) {
    tapCallback_ = std::move(tapped);
    object.Show();
    EnableTouchInput();
  }

 private:
  void HandlePress(const Finger& finger) override {
    aimed(finger.WorldPoint(object.Position().z));
    TouchTool::HandlePress(finger);
  }
  void HandleRelease(const Finger& finger) override {
    if (finger.isTap) tapCallback_(finger.WorldPoint(object.Position().z));
    TouchTool::HandleRelease(finger);
  }
  Callback<Vec> tapCallback_;
};
COMPONENT(TapCallbackPosScript);

// It darts off to a place, slows down, and thinks of another.
class MosquitoFly : public Component {
 public:
  void UpdateMosPos(Callback<Vec> moved) { mosPosCallback_ = std::move(moved); }
  void StopFly() { SetEnabled(false); }
  void GoOn() { SetEnabled(true); }

  void MosquitoDodge() {
    do SetNewTarget();
    while (Length(targetPosition_ - object.Position()) < dodgeDistance);
    for (Ref<Puppet> insect : object.All<Puppet>()) insect->Play("somersaults");
  }

 private:
  void BeforeFirstFrame() override { SetNewTarget(); }

  void SetNewTarget() {
    targetPosition_ = centerPoint_ + Vec(Random::Real(-flyRange_, flyRange_), Random::Real(-flyRange_, flyRange_));
  }

  void EveryFrame(Seconds step) override {
    const Vec way = targetPosition_ - object.Position();
    object.SetPosition(object.Position() + way * std::min(speed_ * step.count(), 1.f));
    object.SetScale({.x = way.x > 0 ? -1 : 1});  // it is drawn looking to the left
    if (Length(targetPosition_ - object.Position()) < changeTargetDistance_) SetNewTarget();
    mosPosCallback_(object.Position());
  }

  float speed_ = FromScene("speed", 2), changeTargetDistance_ = FromScene("changeTargetDistance", 0.2);
  float flyRange_ = FromScene("flyRange", 3);
  Vec centerPoint_ = FromScene("centerPoint", Vec(0, 4)), targetPosition_;
  Callback<Vec> mosPosCallback_;
};
COMPONENT(MosquitoFly);

struct FrogEatMosquitoController : BaseController {
  Node mosquitoPrefab_ = Child("Mosquito"), leftEye_ = Child("leftEye"), rightEye_ = Child("rightEye");
  Node tongueLong_ = Child("Tongue_long"), tongueShort_ = Child("Tongue_short"), boomEffect_ = Child("boomEffect");
  Node mouth_ = Child("OpenMouth"), belly_ = Child("Belly");
  Ref<Puppet> frog_ = Child("Frog");
  Ref<TapCallbackPosScript> taps_ = object.Add<TapCallbackPosScript>();

  const Vec leftEyeOriginalPos_ = leftEye_.LocalPosition(), rightEyeOriginalPos_ = rightEye_.LocalPosition();
  const int targetCount_ = std::max(1, Global::RemoteConfig().FrogEatMosquitoTargetNum);
  Ref<MosquitoFly> mosquito_;
  bool isCaught_ = false;  // the tongue is on its way to it, and back
  Happening<Vec> tapped_;
  int curEatCount_ = 0;

  Sequence Play() override {
    Ref<InGameView> view = ViewController::GetView<InGameView>("InGameView");
    view->ShowFrogEatMosquitoUI(targetCount_);
    taps_->Init({this, [this](Vec place) { tapped_.Tell(place); }});
    taps_->aimed = {this, [this](Vec place) {
                      if (IsNearMosquito(place)) mosquito_->StopFly();
                    }};
    taps_->touchUpCallback = {this, [this] {
                                if (mosquito_ && !isCaught_) mosquito_->GoOn();
                              }};

    while (true) {
      if (!mosquito_) co_await UpdateMosquitoObj();
      if (!co_await CheckIsEatMosquito(co_await tapped_.Next())) continue;
      isCaught_ = true;
      mosquito_->StopFly();
      curEatCount_ += Company();
      view->UpdateFrogEatMosquitoProgress(curEatCount_);
      if (curEatCount_ == targetCount_) break;
      co_await ShootTongue(mosquito_.Position());
    }
    taps_->Unload();
    co_await FinishAfter(EatUp());
  }

  Sequence UpdateMosquitoObj() {
    co_await 0.3s;
    mosquito_ = object.CreateCopy(mosquitoPrefab_).Add<MosquitoFly>();
    mosquito_.SetPosition(Vec(Random::Whole(-2, 2), Random::Whole(2, 6)));
    mosquito_.Child("Friend2").Show(Company() >= 2);
    mosquito_.Child("Friend3").Show(Company() >= 3);
    mosquito_.Show();
    mosquito_->UpdateMosPos({this, [this](Vec place) {
                               UpdateEyePosition(place, leftEye_, leftEyeOriginalPos_);
                               UpdateEyePosition(place, rightEye_, rightEyeOriginalPos_);
                             }});
  }

  static void UpdateEyePosition(Vec mosquitoPos, Node eye, Vec originalPos) {
    eye.SetLocalPosition(originalPos + Unit(mosquitoPos - eye.Position()) * maxOffset);
  }

  // Whoever has dodged the tongue is caught by the next, which follows at once.
  Answer<bool> CheckIsEatMosquito(Vec tapPos) {
    const bool isHit = IsNearMosquito(tapPos);
    if (!isHit || Dodges()) co_await ShootTongue(tapPos);
    co_return isHit;
  }

  int Company() const {  // that flies together and is caught at once
    return std::min({1 + curEatCount_ / catchesForOneMore, mostTogether, targetCount_ - curEatCount_});
  }

  bool IsNearMosquito(Vec place) const {
    return mosquito_ && !isCaught_ && Length(mosquito_.Position() - place) < catchRadius;
  }

  bool Dodges() {
    if (Random::Whole(0, 100) >= 50) return false;
    mosquito_->GoOn();
    mosquito_->MosquitoDodge();
    return true;
  }

  Sequence ShootTongue(Vec tapPos) {
    const Vec way = tapPos - tonguePos;
    const bool isFar = Length(way) > shortReach;
    const Node tongue = isFar ? tongueLong_ : tongueShort_;
    tongue.SetAngles({.z = SignedAngle({0, 1}, way)});
    mouth_.Show();
    co_await tongue.ScaleTo({.y = Length(way) / (isFar ? longLength : shortLength)}, tongueTime);

    Flash(tapPos);
    PlaySound(isCaught_ ? SoundName("frog") : SoundName("boing"));
    co_await tongueTime;
    if (isCaught_) {
      mosquito_.MoveTo(tonguePos, tongueTime);
      mosquito_.ScaleTo({.y = 0}, tongueTime);
    }
    co_await tongue.ScaleTo({.y = 0}, tongueTime);

    mouth_.Hide();
    frog_->Play(isCaught_ ? "gulps" : "wobbles");
    if (!std::exchange(isCaught_, false)) co_return;
    std::exchange(mosquito_, nullptr).Destroy();
    belly_.ScaleTo(1 + 0.4f * float(curEatCount_) / float(targetCount_), 0.3s, Ease::OutBack);
  }

  Sequence EatUp() {
    co_await ShootTongue(mosquito_.Position());
    co_await frog_->Play("sighs");
  }

  void Flash(Vec place) {
    boomEffect_.Show();
    boomEffect_.SetPosition(place);
    boomEffect_.ScaleTo(1, 0.1s).From(0.5f);
    boomEffect_.FadeTo(0, 0.1s, Ease::Linear).From(1).Delay(tongueTime);
  }
};
COMPONENT(FrogEatMosquitoController);

}  // namespace
