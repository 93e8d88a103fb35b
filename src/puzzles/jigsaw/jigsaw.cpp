// Jigsaw puzzles on a table with a sleeping animal. They have a category of their own, with a tray, and ten levels in
// the main collection, in which the pieces lie around the frame.
#include "data/global.h"
#include "game/game_modes.h"
#include "game/level_overlay.h"
#include "levels/toolkit/guide/guides.h"
#include "puzzles/jigsaw/jigsaw_games.h"
#include "puzzles/whole_record.h"

namespace Jigsaw {
namespace {

constexpr float cameraSize = 6.6f;
constexpr float jigsawHeight = 0.8f;  // moves the board up, to make room for the tray
constexpr float bannerPixels = 15;    // moves the board up further while a banner is shown
constexpr int guidedLevel = 1;

template <class Record> bool Read(const std::string& name, Record& record) {
  return ReadWhole(GameConfig::Config::JIGSAW_JSON + name + ".json", record);
}

// Whether `count` is a square number, and the layout has a valid mask for each piece
bool IsSquare(const SizeData& layout, int count) {
  auto hasMask = [](const PieceSizeData& piece) { return piece.MaskId >= 0 && piece.MaskId < maskCount; };
  const int side = SideOf(count);
  return count > 0 && side * side == count && std::ssize(layout.Pieces) >= count &&
         std::ranges::all_of(layout.Pieces, hasMask);
}

struct JigsawController : BaseController {
  Node board_ = Child("Board"), lid_ = Child("Lid");
  Ref<Particles> winVFX_ = Child("BG/WinVFX");

  const int currentLevel_ = FromScene("currentLevel", 1);
  const Node guests_ = Child("Guests");
  // The animal that sleeps on the cloth.
  Ref<Puppet> guest_ = guests_.Child(currentLevel_ % guests_.ChildCount()).Get<Puppet>();
  const std::vector<Color> bgColorList_ = FromScene("cloths"), bannerBGColorList_ = FromScene("trays");
  // Names of the sprites for the toys beside the board. Only levels of the main collection have such toys.
  const std::vector<std::string> toys_ = FromScene("toys", std::vector<std::string>());
  // The sets of decorations for the sides of the table. Each level shows the next set, unless its scene names one.
  const Node sides_ = Child("Sides");
  const std::string side_ = FromScene("sides", sides_.Child(currentLevel_ % sides_.ChildCount()).Name());
  const size_t colorIndex_ = size_t(currentLevel_) % bgColorList_.size();
  const Color cloth_ = bgColorList_[colorIndex_], table_ = FromScene("table", Color("#f6cb92"));
  std::string picture_;
  Puzzle puzzle_;
  bool isBannerActive_ = false;
  Lasting banner_;

  Sequence Play() override {
    MainCamera()->SetSize(cameraSize);
    MainCamera()->SetBackground(cloth_);
    Child("Cloth").SetColor(cloth_);
    Child("Table").SetColor(table_);
    guest_.Show();
    for (Node node : sides_.Child(side_).Children()) node.SetSprite("JigsawThings/" + node.Name());
    const GameCategoryEnum category = GameController::CurrentGameCategory();
    if (category == GameCategoryEnum::Jigsaw) co_await PlayWithTray();
    else if (category == GameCategoryEnum::CalmoGame) co_await PlayOnBoard();
    else GameController::LogUnsupported("Jigsaw", category);
  }

  // ---- In the jigsaw category

  Sequence PlayWithTray() {
    Ref<JigsawView> view = ViewController::ShowView(GameConfig::UI::JIGSAW_VIEW).Get<JigsawView>();
    view->SetBannerColor(bannerBGColorList_[colorIndex_]);
    view->SetSkipLevelBtnCallback([] { GameController::SkipLevel(true); });
    SoundMgr::PlayLevelBGM("jigsaw_bgm");
    if (!LoadLevelData(false)) co_return;
    board_.SetLocalPosition({.y = jigsawHeight});
    ShowPictureOn(Child("Lid/Label"));
    lid_.Show();
    Ref<JigsawGame> game = object.Add<JigsawGame>();
    game->Init(puzzle_, view);
    banner_ = Global::FollowBanner({this, &JigsawController::AdjustForBanner});
    if (currentLevel_ == guidedLevel) Run(GuideOutOfTray(view));

    co_await game->Solved();
    co_await FinishAfter(ClearTheTable(view), {picture_});
  }

  void AdjustForBanner(bool isActive) {
    if (std::exchange(isBannerActive_, isActive) == isActive) return;
    const float offsetY = bannerPixels / Screen().height * CameraNamed("UICamera")->Size() * 2;
    board_.SetLocalPosition(board_.LocalPosition() + Vec(0, isActive ? offsetY : -offsetY));
    object.Get<JigsawGame>()->KeepAllInside();
  }

  Sequence GuideOutOfTray(Ref<JigsawView> view) {
    const Ref<NormalViewPieceItem> cell = view->FirstEdgeCell();
    const Vec place = OnScreens(MainCamera()->ToScreen(PlaceOf(cell->GetBindItem())));
    Lasting guide = ShowDragGuide(view, cell.Position(), place);
    co_await Until(IsAnybodyPlaying);
  }

  Sequence ClearTheTable(Node view) {
    co_await Cheer();
    ViewController::CloseView(view);
  }

  // ---- In the main collection

  Sequence PlayOnBoard() {
    if (Ref<LevelOverlay> overlay = LevelOverlay::Find()) {
      overlay->ShowSkipLevelBtn(true, true);
      overlay->SetSkipLevelBtnCallback([] { GameController::SkipLevel(true); });
    }
    const Vec drawnAt = guest_.Position();
    MakeRoom();
    InitTransformData poses;
    if (!LoadLevelData(true) || !LoadPoses(poses)) co_return;
    Ref<NewJigsawGame> game = object.Add<NewJigsawGame>();
    game->Init(puzzle_, poses);
    if (currentLevel_ == guidedLevel) Run(GuideHome(game->GetPieces()[0]));

    co_await game->Solved();
    // Moves the animal down to its position in the drawing: "Well done!" would cover its face at the upper edge.
    guest_.MoveTo(drawnAt, 0.8s, Ease::InOutSine);
    co_await FinishAfter(Cheer(), {picture_});
  }

  static void PutWhere(Node place, Node node) {
    node.SetPosition(place.Position());
    node.SetScale(place.Scale());
  }

  void MakeRoom() {
    PutWhere(Child("GuestAside"), guest_);
    PutWhere(Child("TeaAside"), Child("Tea"));
    Child("Plant").Hide();
    for (int place = 0; const std::string& toy : toys_) Child("Toys").Child(place++).SetSprite("JigsawThings/" + toy);
  }

  Sequence GuideHome(Ref<PieceItem> piece) {
    Lasting guide = ShowDragGuide(object, piece.Position(), PlaceOf(piece));
    co_await Until(IsAnybodyPlaying);
  }

  // ---- In both

  Sequence Cheer() {
    guest_->Play("wakes");
    winVFX_.Show();
    winVFX_->Play();
    co_await PlaySound("magic_effect");
  }

  static Vec PlaceOf(Ref<PieceItem> piece) { return piece.Parent().ToWorld(piece->Place()); }

  // The name of the file made for this puzzle if there is one, else of the file for all puzzles of this size.
  std::string Own(const std::string& kind, int count) const {
    const std::string own = kind + FileOf(count, currentLevel_);
    return ResManager::IsExist(GameConfig::Config::JIGSAW_JSON + own + ".json") ? own : kind + FileOf(count);
  }

  bool LoadLevelData(bool isCalmoGame) {
    JigsawLevel level;
    if (!Read("Level_" + std::to_string(currentLevel_), level)) return false;
    const int count = isCalmoGame ? level.CalmoPieceCount : level.PieceCount;
    if (!Read(Own("", count), puzzle_.layout)) return false;
    if (!IsSquare(puzzle_.layout, count))
      return LogError("No picture can be cut into " + std::to_string(count) + " pieces"), false;
    puzzle_.side = SideOf(count);
    picture_ = GameConfig::PATH::JIGSAW_TEXTURE + level.TexName + ".jpg";
    if (!ResManager::IsExist(picture_)) return ResManager::LogMissing(picture_), false;
    puzzle_.picture = std::make_shared<WholePicture>(picture_);
    ShowPictureOn(Child("Ghost"));
    return true;
  }

  bool LoadPoses(InitTransformData& poses) const {
    const size_t count = size_t(puzzle_.side) * puzzle_.side;
    if (!Read(Own("Pos_", int(count)), poses)) return false;
    if (poses.InitPos.size() >= count && poses.InitEulerAngles.size() >= count) return true;
    return LogError("Some of " + std::to_string(count) + " pieces have no start position"), false;
  }

  void ShowPictureOn(Node node) const { node.Add<PieceFace>()->cutout = {puzzle_.picture}; }
};
COMPONENT(JigsawController);

}  // namespace
}  // namespace Jigsaw
