// Rows of dominoes draw a figure. Shoot the ball at them, if need be by way of a wall: four in five must fall. After a
// miss they stand up again. Night falls with the first one, and the figure shines. Each row plays a scale as it falls,
// and who looks on follows it. A star waits where the row begins: hit there, it flies along and ends in fireworks. The
// last domino sets something off. A category of its own, and six levels of the main collection.
#include <numbers>

#include "engine/looks.h"
#include "engine/messages.h"
#include "engine/time.h"
#include "engine/toy.h"
#include "foundation/res_manager.h"
#include "game/game_config.h"
#include "game/game_modes.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/props/own_room.h"
#include "levels/toolkit/touch/gestures.h"
#include "puzzles/domino/ball.h"
#include "puzzles/domino/domino_item.h"
#include "puzzles/domino/painting.h"
#include "puzzles/scale.h"
#include "puzzles/whole_record.h"
#include "ui/InGameView/in_game_view.h"

namespace Domino {
namespace {

constexpr float winningShare = 0.8f;
constexpr int lastGuidedLevel = 2;  // the main collection begins with it
constexpr int levelOfLowDominoes = 54;
constexpr Seconds patience = 4s, patienceWithTheRest = 2.5s;
constexpr float starReach = 0.55f;                     // from its middle to that of a ball that touches it
constexpr float leastFace = 0.5f, largestFace = 1.5f;  // the room around its middle

Vec HueOf(Color color) { return Vec(color.r, color.g, color.b) - Vec(1, 1, 1) * ((color.r + color.g + color.b) / 3); }

// A toy that looks on. It hops out of the way of a ball that was just shot, but later it stands firm.
struct DominoObstacle : Component {
  Ref<Collider> collider_ = object.Get<Collider>();
  Ref<Toy> toy_ = Child("Toy");
  Lasting whenShot_ = SetTriggerAt(GameConfig::EVENT::DOMINO_RUSH, true);
  Lasting whenReset_ = SetTriggerAt(GameConfig::EVENT::REPLAY, true);
  Lasting whenHit_ = SetTriggerAt(GameConfig::EVENT::DOMINO_COLLISION, false);
  Lasting whenFalling_ = Listen(GameConfig::EVENT::DOMINO_FALL, {this, &DominoObstacle::Hop});
  Tween hop_;

  Lasting SetTriggerAt(const char* message, bool isTrigger) {
    return Listen(message, {this, [=, this] { collider_->SetTrigger(isTrigger); }});
  }

  void WhenMet(Ref<Collider> other) override {
    if (!other.Get<Ball>()) return;
    PlaySound("boing");
    Hop();
  }

  void Sway(int beat) {
    constexpr float sway = 16;
    toy_.LocalRotateTo({.z = beat % 2 ? sway : -sway}, 0.2s, Ease::InOutSine);
  }

  void Hop() {
    if (hop_.IsRunning()) return;
    hop_ = toy_.LocalMoveTo({.y = 0.6}, 0.2s).Relative().ThereAndBack().OnEnd({this, [this] { toy_->Squash(0.2); }});
  }

  Sequence LeapTo(Vec place) {
    constexpr Seconds up = 0.45s;
    hop_.Stop();
    collider_->SetEnabled(false);
    PlaySound("swish");
    toy_.LocalMoveTo({.y = 2}, up, Ease::OutQuad).ThereAndBack();
    co_await object.MoveTo(place, 2 * up, Ease::InOutSine);
    toy_->Squash(0.25);
  }
};
COMPONENT(DominoObstacle);

struct LevelDataMgr : BaseController {
  const std::string ownRoom_ = FromScene("room", std::string());
  const OwnRoom room_{object, ownRoom_.empty() ? "PlayRoom" : ownRoom_};
  Node items_ = Child("Items"), start_ = Child("Start"), onlooker_ = Child("Onlooker");
  Node face_ = Child("Face"), portraits_ = Child("Portraits");
  Ref<FlatMesh> chalk_ = Child("Chalk"), painting_ = Child("Painting");
  Ref<Ball> ball_ = Child("Ball");
  Node stars_ = Child("Stars"), star_ = Child("Star"), sling_ = Child("Guide").Create("Sling");
  Node dusk_ = Child("Dusk"), night_;  // over the room, and over the cloth

  const bool isTesting_ = FromScene("isTesting", false);  // for makers of tables: it is never won
  const int currentLevel_ = FromScene("currentLevel", 1);
  std::vector<Color> cloths_ = FromScene("cloths");
  const std::vector<std::string> guests_ = FromScene("guests");
  std::vector<ItemData> itemDatas_;
  int fallenItemCount_ = 0;
  std::vector<Ref<DominoItem>> poked_;  // by a finger, while others fell
  bool isWellAimed_ = false, isStarAway_ = false;
  Vec followed_;  // the domino that the star is above
  Seconds followedAt_{};
  int note_ = -1;  // that was played last
  float faceSize_ = 0;

  Sequence Play() override {
    SetPlayMode();
    if (!InitLevelConfig()) co_return;
    PaintCloth();
    if (ownRoom_.empty()) Furnish();
    PrepareNight();
    while (true) {
      co_await TakeShot();
      EnableTouchInput();
      co_await ball_->Cor_ResultCheck();
      DismissTouchInput();
      if (IsWin()) break;
      SetUpItems();
      LetItBeNight(false);
      ball_->RollHome();
      co_await ball_->Cor_WaitForIntervalTime({this, [this] { ball_->ResetState(); }});
    }
    if (!isTesting_) co_await FellTheRest();
    Send(GameConfig::EVENT::GAMEWIN);
    if (isTesting_) co_return;
    Run(Gleam());
    Run(CrownFigure());
    Run(Fireworks());
    co_await 2.4s;  // the figure is looked at
    co_await FinishAfter(RealTime{0.05s});
  }

  void SetPlayMode() {
    const GameCategoryEnum category = GameController::CurrentGameCategory();
    if (category == GameCategoryEnum::CalmoGame) return;
    if (category != GameCategoryEnum::Domino) return GameController::LogUnsupported("Domino", category);
    Ref<InGameView> view = ViewController::GetView<InGameView>("InGameView");
    view->SetTitleColor("#FFFFFF");
    view->SetSkipLevelBtnCallback([] { GameController::SkipLevel(); });
  }

  // In the playroom cloths and guests take turns, but a cloth that is like the figure is passed over.
  void Furnish() {
    Vec figure;
    for (const ItemData& data : itemDatas_) figure += HueOf(data.FallEndColor);
    std::ranges::rotate(cloths_, cloths_.begin() + currentLevel_ % std::ssize(cloths_));
    auto cloth = std::ranges::find_if(cloths_, [&](Color one) { return Dot(HueOf(one), figure) < 0; });
    Child("Cloth").SetColor(cloth == cloths_.end() ? cloths_[0] : *cloth);
    size_t next = size_t(currentLevel_) * 2;
    for (Ref<Toy> guest : Child("Guests").All<Toy>()) guest->SetName(guests_[next++ % guests_.size()]);
  }

  // It is only chalk, until they have fallen.
  void PaintCloth() {
    Painting painting = PaintingFor(itemDatas_);
    painting_->SetMesh(painting.mesh);
    for (draw::Vertex& corner : painting.mesh.vertices) corner.color = Color(1, 1, 1, corner.color.a);
    chalk_->SetMesh(std::move(painting.mesh));
    face_.SetLocalPosition(painting.face);
    faceSize_ = painting.roomForFace;
  }

  // Night falls with the first domino, so that all that lie shine.
  void PrepareNight() {
    const Node cloth = Child("Cloth");
    night_ = cloth.Parent().CreateCopy(cloth);
    night_.SetIndex(cloth.Index() + 1);
    night_.SetColor("#312e8a");
    for (Node shade : {night_, dusk_}) shade.SetAlpha(0);
  }

  void LetItBeNight(bool isNight) {
    for (Node shade : {night_, dusk_}) shade.FadeTo(isNight, 1s);
    Child("Spot").FadeTo(isNight ? 0.2 : 1, 1s);
  }

  // ---- The dominoes

  bool InitLevelConfig() {
    SoundMgr::ResetDominoPlayCount();
    const std::string name = "Level_" + std::to_string(currentLevel_);
    const std::string file = GameConfig::Config::DominoFolder + ("/" + name + ".json");
    if (!ResManager::IsExist(file))
      return LogError("没有该Domino关卡数据文件 --> " + name + " (there is no " + file + ")"), false;
    const Json items = ResManager::Load<Json>(file);
    if (items.Items().empty() || !std::ranges::all_of(items.Items(), IsWhole<ItemData>) || !FromJson(items, itemDatas_))
      return LogError(file + " is no list of whole dominoes"), false;
    SetUpItems();
    return true;
  }

  void SetUpItems() {
    for (Node item : items_.Children()) item.Destroy();
    fallenItemCount_ = 0;
    poked_.clear();
    isWellAimed_ = isStarAway_ = false;
    note_ = -1;
    for (int number = 1; const ItemData& data : itemDatas_) {
      Node item = items_.CreateFrom("DominoItem");
      item.SetName("DominoItem" + std::to_string(number++));
      if (currentLevel_ == levelOfLowDominoes) item.SetScale({1, 0.7, 0.7});
      item.Get<DominoItem>()->Stand(data, {this, [this, place = data.ItemPos] { CountFallen(place); }});
    }
  }

  void CountFallen(Vec place) {
    const bool wasDecided = IsWin();
    if (fallenItemCount_ == 0) {
      isWellAimed_ |= IsStarWithin(starReach);
      LetItBeNight(true);
    }
    if (isWellAimed_ || place == itemDatas_[0].ItemPos) isStarAway_ = true;
    Follow(place);
    if (++fallenItemCount_ < std::ssize(itemDatas_)) ball_->RefreshCheckTimer();
    Accompany(place);
    if (IsWin() && !wasDecided) Rejoice();
    TipThePoked();
  }

  // Whoever sees that no row leads to an eye needn't wait for the last one to fall.
  void HandleFingerDown(const Finger& finger) override {
    IgnoreFinger();
    constexpr float height = 0.25f, reach = 0.6f;
    const std::optional<Vec> place = MainCamera()->RayThrough(finger.position).AtHeight(height);
    if (!place) return;
    for (Ref<DominoItem> item : items_.All<DominoItem>())
      if (item->Stands() && Length(item.Position() + Vec(0, height) - *place) < reach) poked_.push_back(item);
    TipThePoked();
  }

  void TipThePoked() {
    if (!IsWin()) return;
    for (Ref<DominoItem> item : std::exchange(poked_, {})) item->FallByItself();
  }

  // From the lowest note to the highest, however long the row is.
  void Accompany(Vec place) {
    constexpr float lean = 8;  // degrees, for a unit
    const int note = (fallenItemCount_ - 1) * int(std::size(scale)) / int(itemDatas_.size());
    if (std::exchange(note_, note) == note) return;
    PlaySound(scale[note]);
    if (isWellAimed_) ScatterStars(place);
    onlooker_.LocalRotateTo({.z = -lean * place.x}, 0.4s);
    for (Ref<DominoObstacle> guest : Child("Guests").All<DominoObstacle>()) guest->Sway(note);
  }

  // It waits before the row. Whoever hits it sends it along at once, and else the row takes it along when it comes by.
  void PlaceStar() {
    const Vec place = items_.Child(0).ToWorld({0, 0, -0.35});
    start_.SetPosition(place);
    start_.Show();
    star_.SetPosition(place + Vec(0, 0.3));
    star_.Show();
  }

  // A ball that meets only the star, and no domino behind it, has hit the row, too.
  void WatchStar() {
    constexpr float past = 1.1f;
    const Ref<SpaceBody> ball = ball_.Get<SpaceBody>();
    if (ball->Type() != BodyType::Dynamic) return;
    const bool isRolling = Length(ball->Velocity()) > 0;
    if (isRolling && IsStarWithin(starReach)) isWellAimed_ = true;
    if (isWellAimed_ && !(isRolling && IsStarWithin(past))) PushFirst(items_.Child(0).Get<DominoItem>());
  }

  bool IsStarWithin(float reach) const { return Length(ball_.Position() - star_.Position()) < reach; }

  void PushFirst(Ref<DominoItem> first) {
    if (!first->Stands()) return;
    const Vec way = first.Position() - start_.Position();
    first->FallDown(way / Length(way), ItemFallForce * 1.5f);
    ball_->RefreshCheckTimer();
  }

  // Where rows part, it stays with one until that has ended.
  void Follow(Vec place) {
    constexpr float near = 0.5f;
    constexpr Seconds rest = 0.25s;
    if (Length(place - followed_) > near && GameTime() < followedAt_ + rest) return;
    followed_ = place;
    followedAt_ = GameTime();
  }

  void EveryFrame(Seconds passed) override {
    if (fallenItemCount_ == 0) WatchStar();
    if (!isStarAway_) return;
    constexpr float haste = 8;
    const Vec goal = items_.ToWorld(followed_) + Vec(0, 1);
    star_.SetPosition(star_.Position() + (goal - star_.Position()) * std::min(1.f, haste * passed.count()));
  }

  // The star is the first of them, and the only one if the ball has missed it.
  Sequence Fireworks() {
    constexpr std::pair<Vec, const char*> fireworks[] = {
        {{-1.2, 1, 3}, "#8fe3ff"}, {{1.3, 1, 3.8}, "#ffb3cf"}, {{0.1, 1, 1}, "#c8f59a"}, {{-1.4, 1, 4.4}, "#dcbcff"}};
    isStarAway_ = false;
    if (!isWellAimed_) {
      PlaySound("swish");
      co_await star_.MoveTo({0, 1, 1}, 0.6s, Ease::InOutSine);
    }
    star_.Hide();
    Explode(star_.Position(), "#ffe27a");
    if (!isWellAimed_) co_return;
    for (auto [place, color] : fireworks) {
      co_await 0.35s;
      Explode(place, color);
    }
  }

  void Explode(Vec place, Color color) {
    Ref<Particles> firework = object.CreateCopy(Child("Firework")).Get<Particles>();
    firework.SetPosition(place);
    firework->SetColor(color);
    firework->Play();
    PlaySound("Star_1");
  }

  void ScatterStars(Vec place) {
    Ref<Particles> stars = object.CreateCopy(stars_).Get<Particles>();
    stars.SetPosition(items_.ToWorld(place) + Vec(0, 0.5));
    stars->Play();
    stars.Destroy(2s);
  }

  // Once more along the whole figure
  Sequence Gleam() {
    PlaySound("magic");
    for (Ref<DominoItem> item : items_.All<DominoItem>()) {
      Run(item->Gleam());
      co_await NextFrame;
    }
  }

  // Some rooms have goals: there the toys find their places in the figure, such as a star on a tree.
  Sequence CrownFigure() {
    onlooker_.Get<Puppet>()->OnEvent({this, [](std::string sound) { PlaySound(SoundName::Named(sound)); }});
    room_.Cheer();
    dusk_.FadeTo(0, 0.6s);  // so that they are seen; but on the cloth it stays night
    Child("Seam").FadeTo(0.4, 0.6s);
    const Node goals = object.Child("Goals");
    if (!goals) co_return;
    for (Node goal : goals.Children()) {
      Run(Place(Child("Guests/" + goal.Name()).Get<DominoObstacle>(), goal));
      co_await 0.5s;
    }
  }

  Sequence Place(Ref<DominoObstacle> toy, Node goal) {
    co_await toy->LeapTo(goal.Position());
    if (goal.Tag() == "Mouth") co_return co_await IsEaten(toy);
    ScatterStars(items_.ToLocal(goal.Position()));
    PlaySound("put_right");
  }

  Sequence IsEaten(Node toy) {
    Ref<Particles> crumbs = Child("Crumbs");
    crumbs.SetPosition(toy.Position());
    for (float left : {0.75f, 0.45f, 0.f}) {
      PlaySound("eat", 1, true);
      crumbs->Play();
      co_await toy.ScaleTo(left, 0.12s);
      co_await 0.2s;
    }
  }

  // An eye or a heart that no row leads to is the last. A tap tips it, or it falls by itself.
  Sequence FellTheRest() {
    constexpr Seconds longest = 3s;  // one may lean on a guest
    const std::vector<Ref<DominoItem>> items = items_.All<DominoItem>();
    const auto left = std::ranges::find_if(items, [](Ref<DominoItem> item) { return item->Stands(); });
    if (left != items.end()) {
      Child("Guide").SetPosition(left->Position());
      const Lasting hand = ShowTapGuide(Child("Guide"), {}, 0.26);
      co_await Until(TappedOrAfter(patienceWithTheRest));
    }
    for (Ref<DominoItem> item : items)
      if (item->FallByItself()) co_await 0.15s;
    const Seconds late = GameTime() + longest;
    auto isLying = [](Ref<DominoItem> item) { return item->IsLying(); };
    co_await Until([&] { return GameTime() > late || std::ranges::all_of(items, isLying); });
  }

  // There is time for it until the last one lies. Some figures have a face of their own.
  void Rejoice() {
    room_.Cheer();
    for (Ref<DominoObstacle> guest : Child("Guests").All<DominoObstacle>()) guest->Hop();
    painting_.ColorTo("#ffffffe6", 0.5s);
    if (const Node portrait = portraits_.Child("Level_" + std::to_string(currentLevel_))) {
      portrait.Show();
      portrait.ScaleTo(1, 0.5s, Ease::OutBack).From(0.f);
      return;
    }
    if (faceSize_ < leastFace) return;
    face_.Show();
    face_.ScaleTo(1.5f * std::min(faceSize_, largestFace), 0.5s, Ease::OutBack).From(0.f);
  }

  bool IsWin() const { return float(fallenItemCount_) / float(itemDatas_.size()) >= winningShare; }

  // ---- The shot. A ring shows where to hit, and on the first tables a hand how to pull.

  Sequence TakeShot() {
    PlaceStar();
    Child("Ready").Show();
    Sequence guiding = Guide(currentLevel_ <= lastGuidedLevel ? 0s : patience);
    co_await ball_->Launched();
    guiding.Stop();
    Child("Ready").Hide();
    start_.Hide();
  }

  // The hand comes when nobody has pulled for a while, and again after that; and at once to whoever has only tapped. It
  // pulls away from the star.
  Sequence Guide(Seconds quiet) {
    for (;; quiet = patience) {
      co_await Until(
          [this, isQuiet = Untouched(quiet)] { return isQuiet() || (!IsAnybodyPlaying() && ball_->IsJustPoked()); });
      const Vec aim = star_.Position() - ball_.Position();
      sling_.SetLocalAngles({.z = -std::atan2(aim.x, aim.z) * 180 / std::numbers::pi_v<float>});
      const Lasting hand = ShowSlideGuide(sling_, {0, -0.55}, Slide::Down, 0.26),
                    way = ball_->PointAt(star_.Position());
      co_await Until(IsAnybodyPlaying);
    }
  }
};
using DominoController = LevelDataMgr;  // other puzzles have one of that name
COMPONENT(DominoController);

}  // namespace
}  // namespace Domino
