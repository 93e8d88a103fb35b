// Rows of dominoes form a figure. The player shoots a ball at the start of the first row, if necessary off a wall. If
// fewer than four in five dominoes fall, all stand up again. The puzzle has its own category, and six levels in the
// main collection.
#include <numbers>

#include "engine/messages.h"
#include "engine/toy.h"
#include "foundation/res_manager.h"
#include "game/game_config.h"
#include "game/game_modes.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/props/own_room.h"
#include "puzzles/domino/ball.h"
#include "puzzles/domino/domino_item.h"
#include "puzzles/whole_record.h"
#include "ui/InGameView/in_game_view.h"

namespace Domino {
namespace {

constexpr float winningFraction = 0.8f;
// In levels up to this one, the guide hand appears at once. Level 2 is the first one with dominoes in the main
// collection.
constexpr int lastGuidedLevel = 2;
constexpr int levelOfLowDominoes = 54;
constexpr Seconds patience = 4s;

Vec HueOf(Color color) { return Vec(color.r, color.g, color.b) - Vec(1, 1, 1) * ((color.r + color.g + color.b) / 3); }

// A toy on the table. A ball that was just shot passes through it, and makes it hop. After the ball's first bounce the
// toy is solid.
struct DominoObstacle : Component {
  Ref<Collider> collider_ = object.Get<Collider>();
  Ref<Toy> toy_ = Child("Toy");
  Lasting whenShot_ = SetTriggerAt(GameConfig::EVENT::DOMINO_RUSH, true);
  Lasting whenReset_ = SetTriggerAt(GameConfig::EVENT::REPLAY, true);
  Lasting whenHit_ = SetTriggerAt(GameConfig::EVENT::DOMINO_COLLISION, false);
  Tween hop_;

  Lasting SetTriggerAt(const char* message, bool isTrigger) {
    return Listen(message, {this, [=, this] { collider_->SetTrigger(isTrigger); }});
  }

  void WhenMet(Ref<Collider> other) override {
    if (!other.Get<Ball>() || hop_.IsRunning()) return;
    hop_ = toy_.LocalMoveTo({.y = 0.6}, 0.2s).Relative().ThereAndBack().OnEnd({this, [this] { toy_->Squash(0.2); }});
  }
};
COMPONENT(DominoObstacle);

struct LevelDataMgr : BaseController {
  const std::string ownRoom_ = FromScene("room", std::string());
  const OwnRoom room_{object, ownRoom_.empty() ? "PlayRoom" : ownRoom_};
  Node items_ = Child("Items"), start_ = Child("Start");
  Node sling_ = Child("Guide").Create("Sling");
  Ref<Ball> ball_ = Child("Ball");

  const bool isTesting_ = FromScene("isTesting", false);  // for testing new tables: a win doesn't end the level
  const int currentLevel_ = FromScene("currentLevel", 1);
  std::vector<Color> cloths_ = FromScene("cloths");
  const std::vector<std::string> guests_ = FromScene("guests");
  std::vector<ItemData> itemDatas_;
  int fallenItemCount_ = 0;

  Sequence Play() override {
    SetPlayMode();
    if (!InitLevelConfig()) co_return;
    if (ownRoom_.empty()) Furnish();
    while (true) {
      co_await TakeShot();
      co_await ball_->Cor_ResultCheck();
      if (IsWin()) break;
      SetUpItems();
      co_await ball_->Cor_WaitForIntervalTime({this, [this] { ball_->ResetState(); }});
    }
    Send(GameConfig::EVENT::GAMEWIN);
    if (isTesting_) co_return;
    room_.Cheer();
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

  // In the playroom, cloths and toys change from level to level. Cloths in a colour like the figure's are skipped.
  void Furnish() {
    Vec figure;
    for (const ItemData& data : itemDatas_) figure += HueOf(data.FallEndColor);
    std::ranges::rotate(cloths_, cloths_.begin() + currentLevel_ % std::ssize(cloths_));
    auto cloth = std::ranges::find_if(cloths_, [&](Color one) { return Dot(HueOf(one), figure) < 0; });
    Child("Cloth").SetColor(cloth == cloths_.end() ? cloths_[0] : *cloth);
    size_t next = size_t(currentLevel_) * 2;
    for (Ref<Toy> guest : Child("Guests").All<Toy>()) guest->SetKind(guests_[next++ % guests_.size()]);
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
      return LogError(file + " isn't a valid list of dominoes"), false;
    SetUpItems();
    return true;
  }

  void SetUpItems() {
    for (Node item : items_.Children()) item.Destroy();
    fallenItemCount_ = 0;
    for (int number = 1; const ItemData& data : itemDatas_) {
      Node item = items_.CreateFrom("DominoItem");
      item.SetName("DominoItem" + std::to_string(number++));
      if (currentLevel_ == levelOfLowDominoes) item.SetScale({1, 0.7, 0.7});
      item.Get<DominoItem>()->Stand(data, {this, &LevelDataMgr::CountFallen});
    }
  }

  void CountFallen() {
    if (++fallenItemCount_ < std::ssize(itemDatas_)) ball_->RefreshCheckTimer();
  }

  bool IsWin() const { return float(fallenItemCount_) / float(itemDatas_.size()) >= winningFraction; }

  // ---- The shot. A ring marks where to hit, and a hand shows how to pull.

  Sequence TakeShot() {
    start_.SetPosition(items_.Child(0).ToWorld({0, 0, -0.25}));
    start_.Show();
    Child("Ready").Show();
    Sequence guiding = Guide(currentLevel_ <= lastGuidedLevel ? 0s : patience);
    co_await ball_->Launched();
    guiding.Stop();
    Child("Ready").Hide();
    start_.Hide();
  }

  // Shows the hand whenever nobody has touched the screen for a while, and at once to a player who only taps.
  Sequence Guide(Seconds quiet) {
    for (;; quiet = patience) {
      co_await Until([this, isQuiet = WatchForQuiet(quiet)] {
        return isQuiet() || (!IsAnybodyPlaying() && ball_->IsJustPoked());
      });
      const Vec aim = ball_->AimAt(start_.Position(), items_.Child(0).DirectionToWorld({0, 0, 1}));
      // The camera is tilted: a finger that moves down the screen pulls the ball back by only this fraction of the
      // distance.
      const float slant = sling_.Parent().DirectionToWorld({0, 1}).z;
      sling_.SetLocalAngles({.z = -std::atan2(aim.x * slant, aim.z) * 180 / std::numbers::pi_v<float>});
      const Lasting hand = ShowSlideGuide(sling_, {0, -0.55}, Slide::Down, 0.26), way = ball_->ShowShot(aim);
      co_await Until(IsAnybodyPlaying);
    }
  }
};
using DominoController = LevelDataMgr;  // the name of the component in Domino.json
COMPONENT(DominoController);

}  // namespace
}  // namespace Domino
