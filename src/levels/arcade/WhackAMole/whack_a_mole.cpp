// Moles look out of their holes in waves, and a squeaky hammer comes down wherever the player taps. Enough moles must
// be hit before the time is up.
#include <cmath>

#include "engine/random.h"
#include "engine/store/json.h"
#include "game/level.h"
#include "ui/InGameView/in_game_view.h"

namespace {

constexpr Seconds translateTime = 0.45s;  // time until the first mole comes up
constexpr float upHeight = 0.6, downHeight = -1.25;
constexpr Vec hammerOffset{3.5, 1.5};  // end of the hammer's handle, relative to the finger

struct WaveInfo {
  int DigletteSum = 0;           // number of hits until the next wave begins
  int DigletteNumPerEmerge = 0;  // number of moles that come up together
  Seconds EmergeDuration{};      // how long the moles stay up
  Seconds DownDuration{};        // how long the moles take to come up, and to go down
};

void Read(const Json& row, WaveInfo& wave) {
  if (const Json* hits = row.Find("hits")) inside::Read(*hits, wave.DigletteSum);
  if (const Json* atOnce = row.Find("atOnce")) inside::Read(*atOnce, wave.DigletteNumPerEmerge);
  if (const Json* stays = row.Find("stays")) inside::Read(*stays, wave.EmergeDuration);
  if (const Json* moves = row.Find("moves")) inside::Read(*moves, wave.DownDuration);
}

class Diglett : public Component {
 public:
  Callback<> onHit, onSunk;

  bool CanEmerge() const { return canEmerge_; }

  // Raises the mole, even if it is on its way down. A mole that is still up goes down when its earlier timer ends.
  void Emerge(Seconds emergeDuration, Seconds animTime) {
    animTime_ = animTime;
    tweener_.Stop();
    tweener_ = object.LocalMoveTo({.y = upHeight}, animTime).OnEnd({this, [=, this] { Stay(emergeDuration); }});
  }

  void Tease() {
    if (collider_->IsEnabled()) tease_->Play("teases");
  }

  // The hammer takes a moment to come down. A mole whose face can be seen waits for the hammer, even if the mole was
  // already leaving.
  void WaitFor(Vec blow) {
    constexpr float faceShows = -0.7, reach = 1.5;
    if (!canEmerge_ || object.LocalPosition().y < faceShows) return;
    if (Length(blow - object.Position()) > reach) return;
    tweener_.Stop();
    stay_.Stop();
    Stay(0.3s);
  }

 private:
  void BeforeFirstFrame() override {
    collider_->SetEnabled(false);
    object.SetLocalPosition({.y = downHeight});
    for (Node part : {object, Node(tease_), object.Child("Paws"), object.Child("Tongue"), struck_})
      part.MaskInside(object.Parent().Child("Opening"));
  }

  void Stay(Seconds time) {
    collider_->SetEnabled(true);
    stay_ = After(time, [this] { HideDown(); });
  }

  void WhenMet(Ref<Collider> other) override {
    if (other.Tag() != "Hammer" || !canEmerge_) return;
    Run(Hit());
    onHit();
  }

  Sequence Hit() {
    canEmerge_ = false;
    collider_->SetEnabled(false);
    ShowStruck(true);
    stay_.Stop();
    tweener_.Stop();
    tweener_ = object.LocalMoveTo({.y = upHeight}, 0.1s);  // raises a mole that was hit on its way up or down
    co_await RealTime{0.3s};
    HideDown();
  }

  void HideDown() {
    collider_->SetEnabled(false);
    ShowStruck(false);
    tweener_.Stop();
    tweener_ = object.LocalMoveTo({.y = downHeight}, animTime_, Ease::InQuad).OnEnd({this, &Diglett::Rest});
  }

  void Rest() {
    canEmerge_ = true;
    onSunk();
  }

  void ShowStruck(bool isStruck) {
    tease_.Show(!isStruck);
    struck_.Show(isStruck);
    star_.Show(isStruck);
  }

  Ref<Puppet> tease_ = Child("Cheerful");
  Node struck_ = Child("Struck"), star_ = Child("star");
  Ref<CircleCollider> collider_ = object.Add<CircleCollider>();
  Tween tweener_;
  Awaitable stay_;
  Seconds animTime_{};
  bool canEmerge_ = true;
};
COMPONENT(Diglett);

struct DiglettManager : BaseController {
  Node hole_ = Child("Hole"), places_ = Child("Places"), hammer_ = Child("hammer");
  Seconds levelCountDown_ = FromScene("countDown"), emergeIntervalTime_ = FromScene("emergeIntervalTime", 1s);
  std::vector<WaveInfo> waves_ = FromScene("waves");

  Ref<InGameView> view_;
  std::vector<Ref<Diglett>> digletts_;
  std::vector<Ref<Puppet>> hammers_;
  Seconds emergeTimer_{};
  int hitNum_ = 0, levelDigletteSum_ = 0;
  bool isEmerge_ = false;

  Sequence Play() override {
    DigHoles();
    for (const WaveInfo& wave : waves_) levelDigletteSum_ += wave.DigletteSum;
    view_ = ViewController::GetView<InGameView>("InGameView");
    view_->ShowDiglettUI(levelDigletteSum_);
    view_->ShowCountDown(int(levelCountDown_.count()));
    SoundMgr::PlayLevelBGM("whackmole_bgm");
    EnableTouchInput();

    co_await translateTime;
    ChooseDiglettEmerge();
    while (!IsOver()) {
      const Seconds before = GameTime();
      co_await NextFrame;
      Pass(GameTime() - before);
    }
    DismissTouchInput();
    if (!HasWon()) co_return Fail();
    co_await FinishAfter(RealTime{0.8s});
    SoundMgr::PlayBGM();
  }

  bool HasWon() const { return hitNum_ >= levelDigletteSum_; }
  bool IsOver() const { return HasWon() || levelCountDown_ <= 0s; }

  void Release() override { SoundMgr::PlayBGM(); }

  void DigHoles() {
    for (Node place : places_.Children()) {
      Node hole = place.CreateCopy(hole_);
      hole.SetPosition(place.Position());
      Ref<Diglett> diglett = digletts_.emplace_back(hole.Child("Mole").Add<Diglett>());
      diglett->onHit = {this, &DiglettManager::HitDiglett};
      diglett->onSunk = {this, [this] { isEmerge_ = false; }};
    }
    hole_.Destroy();
  }

  // ---- The clock and the waves

  void Pass(Seconds time) {
    if (HasWon()) return;
    levelCountDown_ -= time;
    view_->UpdateCountDown(int(std::lrint(levelCountDown_.count())));
    if (!isEmerge_ && (emergeTimer_ += time) >= emergeIntervalTime_) ChooseDiglettEmerge();
  }

  void ChooseDiglettEmerge() {
    isEmerge_ = true;
    emergeTimer_ = 0s;
    const WaveInfo& wave = CurrentWave();
    Random::Shuffle(digletts_);
    for (int left = wave.DigletteNumPerEmerge; Ref<Diglett> diglett : digletts_)
      if (diglett->CanEmerge() && left-- > 0) diglett->Emerge(wave.EmergeDuration, wave.DownDuration);
  }

  const WaveInfo& CurrentWave() const {
    for (int passNum = 0; const WaveInfo& wave : waves_)
      if (hitNum_ < (passNum += wave.DigletteSum)) return wave;
    return waves_.back();
  }

  // ---- The hammer

  void HandleFingerDown(const Finger& finger) override {
    Run(Swing(finger));
    IgnoreFinger();  // so that a second thumb can strike before the first one is lifted
  }

  Sequence Swing(Finger finger) {
    if (CollidersAt(finger.position).empty()) co_return;
    const int hitsBefore = hitNum_;
    for (Ref<Diglett> diglett : digletts_) diglett->WaitFor(finger.WorldPoint());
    Ref<Puppet> hammer = IdleHammer();
    hammer.SetPosition(finger.WorldPoint() + hammerOffset);
    hammer.Show();
    PlaySound("hammer", 1, true);
    co_await hammer->Play("Hammer");
    hammer.Hide();
    if (hitNum_ == hitsBefore)
      for (Ref<Diglett> diglett : digletts_) diglett->Tease();
  }

  Ref<Puppet> IdleHammer() {
    for (Ref<Puppet> hammer : hammers_)
      if (!hammer.IsShown()) return hammer;
    return hammers_.emplace_back(object.CreateCopy(hammer_).Get<Puppet>());
  }

  void HitDiglett() {
    if (IsOver()) return;
    view_->UpdateProgress(++hitNum_);
    PlaySound("ah");
  }

  void Fail() {
    view_->UpdateCountDown(0);
    ViewController::CloseView(view_);
    ViewController::ShowView("GameFailedView");
  }
};
COMPONENT(DiglettManager);

}  // namespace
