// Moles look out of their holes, wave after wave, and a squeaky hammer comes down wherever the player taps. There must
// be enough hits before the clock has run out, but it is wound up again for whoever still hits some. After half of them
// the moles come in disguise. Before that one has stolen something, which flies home when it is struck.
#include <cmath>

#include "engine/random.h"
#include "engine/store/json.h"
#include "game/level.h"
#include "ui/InGameView/in_game_view.h"

namespace {

constexpr Seconds translateTime = 0.45s;  // before the first mole
constexpr Seconds extraTime = 15s;
constexpr float upHeight = 0.6, downHeight = -1.25;
constexpr int hitsBeforeTheft = 3;
constexpr Vec hammerOffset{3.5, 1.5};  // from the finger to the end of the handle

struct WaveInfo {
  int DigletteSum = 0;           // hits that pass it
  int DigletteNumPerEmerge = 0;  // moles at once
  Seconds EmergeDuration{};      // for which they stay up
  Seconds DownDuration{};        // of their way up, and down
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
  Callback<Vec> onLoot;  // it had to let go of that there

  bool CanEmerge() const { return canEmerge_; }

  // Also from halfway down. One that is still up keeps its earlier time to leave.
  void Emerge(Seconds emergeDuration, Seconds animTime) {
    animTime_ = animTime;
    star_.Hide();
    tweener_.Stop();
    tweener_ = object.LocalMoveTo({.y = upHeight}, animTime).OnEnd({this, [=, this] { Stay(emergeDuration); }});
  }

  void Disguise() { disguise_.Show(); }
  void CarryLoot() { loot_.Show(); }
  bool HasLoot() const { return loot_.IsShown(); }

  // From wherever it is, and it stays up.
  Sequence Cheer(Seconds wait) {
    co_await RealTime{wait};
    canEmerge_ = false;
    for (Node gone : {disguise_, loot_, star_}) gone.Hide();
    ShowStruck(false);
    stay_.Stop();
    collider_->SetEnabled(false);
    tweener_.Stop();
    tweener_ = object.LocalMoveTo({.y = upHeight}, 0.3s, Ease::OutBack);
    tease_->Play("cheers", Looping);
  }

  void Tease() {
    if (collider_->IsEnabled()) tease_->Play("teases");
  }

  // Who taps on a face that is still to be seen, or already, has it: it waits for the hammer, which takes a moment.
  void WaitFor(Vec blow) {
    constexpr float faceShows = -0.7, reach = 1.5;
    if (!canEmerge_ || collider_->IsEnabled() || object.LocalPosition().y < faceShows) return;
    if (Length(blow - object.Position()) > reach) return;
    tweener_.Stop();
    Stay(0.3s);
  }

 private:
  void BeforeFirstFrame() override {
    collider_->SetEnabled(false);
    star_.SetParent(object.Parent());  // there it stays when the mole sinks
    overHead_ = star_.LocalPosition().y + upHeight;
    object.SetLocalPosition({.y = downHeight});
    for (Node part : {object, disguise_, loot_, Node(tease_), object.Child("Paws"), object.Child("Glee"),
                      object.Child("Tongue"), struck_})
      part.ShowInside(object.Parent().Child("Opening"));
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
    if (HasLoot()) onLoot(loot_.Position());
    loot_.Hide();
    ShowStruck(true);
    star_.SetLocalPosition({.y = overHead_});
    star_.Show();
    twinkling_.Stop();
    twinkling_ = After(1s, [this] { star_.Hide(); });
    stay_.Stop();
    tweener_.Stop();
    tweener_ = object.LocalMoveTo({.y = upHeight}, 0.1s);  // it may have been on its way
    co_await RealTime{0.3s};
    star_.LocalMoveTo({.y = overHead_ - 1}, animTime_);
    HideDown();
  }

  void HideDown() {
    collider_->SetEnabled(false);
    tweener_.Stop();
    tweener_ = object.LocalMoveTo({.y = downHeight}, animTime_, Ease::InQuad).OnEnd({this, &Diglett::Rest});
  }

  void Rest() {
    ShowStruck(false);
    disguise_.Hide();  // it is high, and would look out of the hole
    loot_.Hide();
    canEmerge_ = true;
    onSunk();
  }

  void ShowStruck(bool isStruck) {
    tease_.Show(!isStruck);
    struck_.Show(isStruck);
  }

  Ref<Puppet> tease_ = Child("Cheerful");
  Node disguise_ = Child("Disguise"), loot_ = Child("Loot"), struck_ = Child("Struck"), star_ = Child("star");
  Ref<CircleCollider> collider_ = object.Add<CircleCollider>();
  Tween tweener_;
  Awaitable stay_, twinkling_;
  Seconds animTime_{};
  float overHead_ = 0;
  bool canEmerge_ = true;
};
COMPONENT(Diglett);

struct DiglettManager : BaseController {
  Node hole_ = Child("Hole"), places_ = Child("Places"), hammer_ = Child("hammer");
  Seconds levelCountDown_ = FromScene("countDown"), emergeIntervalTime_ = FromScene("emergeIntervalTime", 1s);
  std::vector<WaveInfo> waves_ = FromScene("waves");

  Ref<Puppet> farewell_ = Child("Farewell");
  Node stolen_ = Child("Stolen");  // at home
  Ref<InGameView> view_;
  std::vector<Ref<Diglett>> digletts_;
  std::vector<Ref<Puppet>> hammers_;
  Seconds emergeTimer_{};
  int hitNum_ = 0, levelDigletteSum_ = 0;
  int hitsBefore_ = 0;  // when the clock was wound up last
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
    Run(SayGoodbye());
    co_await FinishAfter(RealTime{0.8s});
    SoundMgr::PlayBGM();
  }

  // All of them look out, one after the other, and nobody is cross.
  Sequence SayGoodbye() {
    stolen_.Show();
    std::ranges::sort(digletts_, {}, [](Node mole) { return mole.Parent().Position().x; });
    for (Seconds wait = 0.4s; Ref<Diglett> diglett : digletts_) Run(diglett->Cheer(wait += 0.06s));
    co_await 0.4s;
    PlaySound("pop_3");
    co_await 0.4s;
    farewell_->Play("ends");
    PlaySound("swish");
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
      diglett->onLoot = {this, [this](Vec place) { Run(BringHome(place)); }};
      diglett->onSunk = {this, [this] { isEmerge_ = false; }};
    }
    hole_.Destroy();
  }

  // ---- The clock and the waves

  void Pass(Seconds time) {
    if (HasWon()) return;
    levelCountDown_ -= time;
    if (levelCountDown_ <= 0s && std::exchange(hitsBefore_, hitNum_) < hitNum_) WindUpClock();
    view_->UpdateCountDown(int(std::lrint(levelCountDown_.count())));
    if (!isEmerge_ && (emergeTimer_ += time) >= emergeIntervalTime_) ChooseDiglettEmerge();
  }

  void WindUpClock() {
    levelCountDown_ += extraTime;
    PlaySound("put_right");
    view_->clock.ScaleTo(1.3f, 0.2s, Ease::OutQuad).ThereAndBack(4);
  }

  void ChooseDiglettEmerge() {
    isEmerge_ = true;
    emergeTimer_ = 0s;
    const WaveInfo& wave = CurrentWave();
    Random::Shuffle(digletts_);
    for (int left = wave.DigletteNumPerEmerge; Ref<Diglett> diglett : digletts_)
      if (diglett->CanEmerge() && left-- > 0) {
        if (2 * hitNum_ >= levelDigletteSum_) diglett->Disguise();
        if (IsTimeForTheft()) diglett->CarryLoot();
        diglett->Emerge(wave.EmergeDuration, wave.DownDuration);
      }
  }

  bool IsTimeForTheft() const {
    return hitNum_ >= hitsBeforeTheft && !stolen_.IsShown() &&
           std::ranges::none_of(digletts_, [](Ref<Diglett> mole) { return mole->HasLoot(); });
  }

  Sequence BringHome(Vec from) {
    const Vec home = stolen_.Position();
    const int order = stolen_.Order();
    stolen_.SetPosition(from);
    stolen_.SetOrder(9);
    stolen_.Show();
    PlaySound("magic");
    stolen_.RotateTo({.z = 720}, 0.9s);
    stolen_.ScaleTo(1.5f, 0.45s).ThereAndBack();
    co_await stolen_.MoveTo(home, 0.9s).StraightThrough({{(from.x + home.x) / 2, std::max(from.y, home.y) + 2}});
    stolen_.SetLocalAngles(Vec());
    stolen_.SetOrder(order);
    PlaySound("put_right");
  }

  const WaveInfo& CurrentWave() const {
    for (int passNum = 0; const WaveInfo& wave : waves_)
      if (hitNum_ < (passNum += wave.DigletteSum)) return wave;
    return waves_.back();
  }

  // ---- The hammer

  void HandleFingerDown(const Finger& finger) override {
    Run(Swing(finger));
    IgnoreFinger();  // two thumbs take turns, and one comes down before the other is up
  }

  Sequence Swing(Finger finger) {
    if (Pick(finger.position).empty()) co_return;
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
