// The list of a category's levels, in pages. Finished levels can be played again.
#include "data/game_setup.h"
#include "engine/messages.h"
#include "foundation/engine_extension.h"
#include "game/ads_play_controller.h"
#include "game/game_record_manager.h"
#include "game/level_table.h"
#include "game/services.h"
#include "game/sound_mgr.h"
#include "game/ui_extension.h"
#include "game/view.h"
#include "ui/widgets/tile_list.h"

namespace {

using GameController::GameWhere;
using LevelTable::Gallery;

// Colours of the table behind each jigsaw, used in turn.
constexpr const char* jigsawTables[] = {"#8EA6BE", "#F092A7", "#C49F84"};

// The part of a paper-fold level file that this list needs: the picture on the folded sheet, and its position.
struct FoldedPaper {
  std::string MainTextName;
  float OffsetX = 512, OffsetY = 512;  // middle of the picture on the sheet, in pixels
  RECORD(MainTextName, OffsetX, OffsetY)
};

struct LevelSelectView : View {
  Ref<Button> home_ = Child("BackHome");
  Ref<TileList> levels_ = Child("Levels");
  Node dots_ = Child("DotRoot");
  bool isBannerActive_ = false;

  GameCategoryEnum category_ = GameController::CurrentGameCategory();
  Gallery gallery_ = LevelTable::CategorySettings(category_).gallery;
  std::vector<std::string> levelIds_ = GameData::LevelIds(category_);
  int next_ = MarksNextLevel() ? UserData::GetCategoryNextLevel(category_) : 0;

  void Init(const ViewArguments& data) override {
    int levelCount = std::min(data.Get<int>(0), int(levelIds_.size()));
    levels_->Init(levelCount, {this, &LevelSelectView::ShowLevel});
    levels_->Pages()->JumpTo(GameData::PageIndex);
    levels_->TurnBySwipes();
    levels_->ShowDots(dots_);
    SoundMgr::StopSound();
  }

  void Show() override {
    home_->OnClick({this, &LevelSelectView::OnBtnBackHome});
    banner_ = AdsPlayController::KeepBanner({this, &LevelSelectView::AdjustForBanner});
  }

  // Moves the list up and makes it a little smaller while there is a banner below.
  void AdjustForBanner(bool isActive) {
    if (std::exchange(isBannerActive_, isActive) == isActive) return;
    auto lift = [isActive](Node node, float way) { EngineExtension::AddLocalPositionY(node, isActive ? way : -way); };
    levels_.SetScale(isActive ? 0.94f : 1);
    lift(levels_, 77);
    lift(dots_, 11);
  }

  void OnBtnBackHome() {
    Callback<> leave(this, [this] {
      Close();
      GameController::EnterHome();
    });
    QZCommon::UIExtension::TransitionsBlack(leave);
  }

  // ---- Levels

  void ShowLevel(Ref<Tile> tile, int place) {
    int level = place + 1;
    const std::string id = levelIds_[place];
    bool isMain = category_ == GameCategoryEnum::CalmoGame, isNext = level == next_;
    bool isOpen = UserData::GetLevelUnlockCategoryLevelId(GameController::CurrentCategoryId(), id);
    bool isFinished = UserData::GetCategoryLevelFinished(GameController::CurrentCategoryId(), id);
    tile->SetState(isNext       ? Tile::State::Next
                   : isFinished ? Tile::State::Done
                   : isOpen     ? Tile::State::Open
                   : isMain     ? Tile::State::ForAd
                                : Tile::State::Closed);
    if (isMain) tile->SetLevel(level, id, 2);
    else if (!isOpen && !isNext) tile->KeepSecret();
    else if (!isOpen || !ShowPicture(tile, level, id)) ShowNumber(tile, level);
    if (GameSetup::appConfig().InDebugMode) tile->SetName(id);
    bool canEnter = isOpen || isNext || GameSetup::appConfig().InDebugMode;
    if (canEnter) tile->OnTap({this, [=, this] { EnterLevel(id, GameWhere::levelList); }});
    else if (isMain) tile->OnTap({this, [=, this] { OfferLevel(level, id); }});
  }

  void ShowNumber(Ref<Tile> tile, int level) const {
    const char* usual = level == next_ ? "#BA7F45" : "#FFFFFF";
    tile->SetTitle(std::to_string(level), category_ == GameCategoryEnum::PolySphere ? "#B97573" : usual);
  }

  // Whether to mark the next level: not in the main collection (the home screen does that), nor in a finished gallery.
  bool MarksNextLevel() const {
    return category_ != GameCategoryEnum::CalmoGame &&
           !(gallery_ != Gallery::None && UserData::IsCategoryAllFinished(category_));
  }

  // Returns false if there is no picture of this level.
  bool ShowPicture(Ref<Tile> tile, int level, const std::string& id) {
    switch (gallery_) {
      case Gallery::Jigsaws: {
        const int number = LevelTable::NumberIn(id).value_or(0);
        tile->SetColor(jigsawTables[number % std::size(jigsawTables)]);
        tile.Child("Item").SetScale(0.85f);  // shows the table around the jigsaw
        return tile->SetItem("Main/Sprite/Jigsaw/" + std::to_string(number) + ".jpg");
      }
      case Gallery::FoldedPapers: tile->SetColor("#FFF3DC"); return ShowFoldedPaper(tile, id);
      case Gallery::Records: Run(ShowRecord(tile, level, GameController::CurrentCategoryId() + "_" + id)); return true;
      case Gallery::None: break;
    }
    return false;
  }

  // Shows the picture that was taken when the player finished the level.
  Sequence ShowRecord(Ref<Tile> tile, int level, std::string name) {
    draw::Picture record = co_await GameRecordManager::GetRecordBefore(name);
    if (!tile) co_return;
    if (record) tile->SetPicture(record);
    else ShowNumber(tile, level);
  }

  static bool ShowFoldedPaper(Ref<Tile> tile, const std::string& id) {
    constexpr float sheet = 1024;
    FoldedPaper paper;
    FromJson(ResManager::Load<Json>("Main/Json/Fold/" + id + ".json"), paper);
    if (!tile->SetItem("Main/Sprite/FoldPaper/" + paper.MainTextName + ".png")) return false;
    tile.Child("Item").SetScale(1.3f);  // enlarged, because most of the sheet is empty
    tile->CentreItem({paper.OffsetX / sheet, paper.OffsetY / sheet});
    return true;
  }

  void OfferLevel(int level, const std::string& id) {
    Callback<> unlock(this, [=, this] {
      UserData::SetLevelUnlockCategoryLevelId(GameController::CurrentCategoryId(), id);
      EnterLevel(id, GameWhere::watchVideoUnlock);
    });
    ViewController::ShowView("AdsUnlockLevelView", false, {unlock, level, id});
  }

  void EnterLevel(const std::string& id, GameWhere where) {
    Callback<> enter(this, [=] {
      GameController::gameFromWhere = where;
      ViewController::CloseView("LevelSelectView");
      GameController::SelectLevel(id);
    });
    QZCommon::UIExtension::TransitionsBlack(enter);
  }
};
COMPONENT(LevelSelectView);

}  // namespace
