// Paper fold: a sheet with dotted lines. A tap folds over the part of the sheet beyond a line, and a tap on a flap
// unfolds the flap. If the order is right, the flaps make a picture. The puzzle has its own category, and nine levels
// in the main collection.
#include "data/global.h"
#include "engine/assets/scene.h"
#include "engine/collider.h"
#include "engine/line.h"
#include "game/game_config.h"
#include "game/game_modes.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/touch/waiting_taps.h"
#include "puzzles/fold/paper.h"
#include "puzzles/whole_record.h"

namespace Fold {
namespace {

constexpr float foldSpeed = 600;  // degrees per second
constexpr int firstOfCategory = 1, firstOfCollection = 5;
const std::string spriteBundlePath = GameConfig::PATH::FOLDPAPER_LEVEL_PATH;

ResManager::Sprite LoadPicture(const std::string& name) {
  return inside::LoadSprite(spriteBundlePath + name + ".png", inside::IfMissing::Fine);
}

std::string InTurn(const std::vector<std::string>& names, int level) {
  return names[size_t(std::abs(level)) % names.size()];
}

struct FoldMgr : BaseController {
  Node allRoot_ = Child("AllRoot"), lineRoot_ = Child("LineRoot"), areas_ = Child("Areas");
  Node portrait_ = Child("Portrait"), halo_ = Child("Halo");
  Ref<Paper> lying_ = Child("Model"), flaps_ = Child("Flaps"), flap_ = Child("Flap");
  Ref<Particles> stars_ = Child("Stars");

  const int currentLevel_ = FromScene("currentLevel", firstOfCategory);
  // A flap takes (180 - offsetAngle_) / foldSpeed seconds to fold over.
  const float offsetAngle_ = FromScene("offsetAngle", 2.f);
  const std::vector<std::string> patterns_ = FromScene("patterns"), tables_ = FromScene("tables");
  const std::string table_ = FromScene("table", InTurn(tables_, currentLevel_));
  // Name of the drawing on the table that completes the picture, or "".
  const std::string motif_ = FromScene("motif", std::string());
  Ref<Puppet> onlooker_ = object.Child("Table").CreateFrom(table_).Child("Onlooker").Get<Puppet>();

  const bool isInCollection_ = GameController::CurrentGameCategory() == GameCategoryEnum::CalmoGame;
  const float lineWidth_ = isInCollection_ ? 0.061f : 0.041f;

  // Settings for testing new sheets
  const bool isTesting_ = FromScene("isTesting", false);  // a win doesn't end the level
  const bool isCantWin_ = FromScene("isCantWin", false);  // the order of the folds isn't checked
  // The level file to load; with -1, foldDataId and mainTextName choose the sheet and its print
  const int loadLevelIndex_ = FromScene("loadLevelIndex", -1);
  const bool inGenerateMask_ = FromScene("inGenerateMask", false);
  FoldLevelData level_{FromScene("foldDataId", std::string("Test")), FromScene("mainTextName", std::string("1"))};

  Sheet sheet_;
  Print print_;
  bool canFold_ = false;
  WaitingTaps<Vec> waiting_;  // taps made while a flap is turning
  int mistakes_ = 0;
  Lasting guide_;

  Sequence Play() override {
    halo_.SetParent(Child("Table").Child("Top"));  // behind the objects on the table
    SetPlayMode(GameController::CurrentGameCategory());
    InitLevelData(isTesting_ ? loadLevelIndex_ : currentLevel_);
    EnableTouchInput();
    SetCanFold(true);
    if (inGenerateMask_) GenerateMask();
    co_return;
  }

  void SetPlayMode(GameCategoryEnum category) {
    MainCamera()->SetBackground("#FFE5C3");
    MainCamera()->SetSize(6);
    if (category == GameCategoryEnum::CalmoGame) return;
    if (category != GameCategoryEnum::PaperFold) return GameController::LogUnsupported("PaperFold", category);
    ViewController::ShowView("InGameView");
    SoundMgr::PlayLevelBGM("paperfold_bgm");
  }

  // ---- The sheet. If its files are broken, it has no fold lines.

  void InitLevelData(int levelIndex) {
    if (levelIndex == -1 || ReadLevel(levelIndex)) {
      LoadLevelConfig(level_.FoldDataId);
      LoadPrint(levelIndex);
    }
    for (int area = 0; area < sheet_.AreaCount(); area++) {
      AddDottedLine(lineRoot_, std::to_string(area));
      areas_.Create("Area" + std::to_string(area + 1)).Add<CircleCollider>();
    }
    ShowSheet();
  }

  bool ReadLevel(int index) {
    const std::string file = GameConfig::Config::FoldFolder + ("/Level_" + std::to_string(index) + ".json");
    FoldLevelData read;
    if (!ReadWhole(file, read)) return false;
    if (!ParseColor(read.FrontColor)) return LogError(file + " has no valid colour"), false;
    level_ = read;
    return true;
  }

  void LoadLevelConfig(const std::string& id) {
    if (id.empty()) return;
    const std::string file = spriteBundlePath + "FoldData/" + id + "/FoldData_" + id + ".json";
    if (!ResManager::IsExist(file)) return LogError("没有该Fold折法数据文件 --> " + id + " (there is no " + file + ")");
    FoldJsonData data;
    if (!ReadWhole(file, data)) return;
    if (std::string fault = FaultOf(data); !fault.empty()) return LogError(file + ": " + fault);
    sheet_ = Sheet(data);
  }

  void LoadPrint(int levelIndex) {
    print_ = {.front = level_.FrontColor.c_str(),
              .picture = LoadPicture(level_.MainTextName),
              .pattern = inside::LoadSprite(InTurn(patterns_, levelIndex)),
              .covers = sheet_.CoversOf(-1)};
    if (print_.picture) MakePortrait();
    else
      LogError("Level " + std::to_string(levelIndex) + "的MainTex加载失败 (there is no picture " + level_.MainTextName +
               ")");
    const std::string& id = sheet_.Data().FoldDataId;
    const std::string mask = "FoldData/" + id + "/" + id + "_Mask_";
    for (int number = 1; number <= sheet_.AreaCount(); number++) {  // the last area needs no mask, as no flap covers it
      print_.masks.push_back(LoadPicture(number < sheet_.AreaCount() ? mask + std::to_string(number) : "1px"));
      print_.creases.push_back(sheet_.Crease(number - 1));
    }
  }

  void MakePortrait() {
    Node picture = portrait_.Create("Picture");
    picture.SetSprite(spriteBundlePath + level_.MainTextName + ".png");
    picture.SetScale(2 * sheetSize / picture.SpriteSize().x);
  }

  Ref<Line> AddDottedLine(Node parent, const std::string& name) {
    Ref<Line> line = parent.Create(name).Add<Line>();
    line->SetWidth(lineWidth_);
    line->SetColor(inside::Between(print_.front, Color("#4A3560"), 0.55f));
    line->SetDashes({.every = 0.24f, .speed = 0.15f, .fraction = 0.55f});
    return line;
  }

  void ShowSheet() {
    flap_.Hide();
    print_.isWorn.clear(), print_.isOpen.clear();
    for (int area = 0; area < sheet_.AreaCount(); area++) {
      print_.isWorn.push_back(!sheet_.IsLocked(area));
      print_.isOpen.push_back(sheet_.IsOpen(area));
    }
    Lay(sheet_.AllPieces());
    for (int area = 0; area < sheet_.AreaCount(); area++) {
      const Segment line = sheet_.DottedLine(area);
      lineRoot_.Child(area).Get<Line>()->SetPoints({line.start, line.end});
      for (Node group : {lineRoot_, areas_}) group.Child(area).Show(sheet_.IsOpen(area));
    }
  }

  // Splits the pieces into the sheet and its flaps, because the dotted lines are drawn between them.
  void Lay(const Pieces& pieces) {
    const auto firstFlap = std::ranges::find_if(pieces, [](const Piece& piece) { return piece.turns > 0; });
    lying_->Lay(print_, {pieces.begin(), firstFlap});
    flaps_->Lay(print_, {firstFlap, pieces.end()});
  }

  // ---- Taps. On the first sheet, a hand shows where to tap next; on other sheets, only after two mistakes.

  void SetCanFold(bool canFold) {
    canFold_ = canFold;
    areas_.Show(canFold);
    guide_.Stop();
    if (!canFold) return;
    PlaceSpots();
    Guide();
    // Handles the taps that were made while a flap was turning. They can't unfold a flap: the player hadn't seen yet
    // where the flaps would lie.
    while (const auto point = waiting_.Next([this](Vec) { return canFold_; })) TryFold(*point);
  }

  // Places the points that the guide hand and play scripts tap. A tap anywhere else in the area counts, too.
  void PlaceSpots() {
    for (int area = 0; area < sheet_.AreaCount(); area++) {
      if (!sheet_.IsOpen(area)) continue;
      const auto [middle, radius] = sheet_.SpotOf(area);
      Ref<CircleCollider> spot = areas_.Child(area).Get<CircleCollider>();
      spot.SetPosition(middle);
      spot->SetRadius(radius);
    }
  }

  // Folding the areas in the order of their numbers always wins. The hand appears only if all folds so far were in this
  // order.
  void Guide() {
    const bool isFirst = currentLevel_ == (isInCollection_ ? firstOfCollection : firstOfCategory);
    const std::vector<int>& folds = sheet_.Folds();
    const int next = int(folds.size());
    const bool isOnTheWay = std::ranges::is_sorted(folds) && (folds.empty() || folds.back() == next - 1);
    if ((isFirst || mistakes_ > 1) && isOnTheWay && !sheet_.IsAllFolded())
      guide_ = ShowTapGuide(Child("Guide"), areas_.Child(next).Position(), 0.3);
  }

  // Folds the area at the finger, even if a flap lies on it. If there is no area left to fold, unfolds the flap.
  void HandleFingerDown(const Finger& finger) override {
    const Vec point = finger.WorldPoint();
    if (!canFold_) waiting_.Add(point);
    else if (!TryFold(point)) TryUnfold(point);
  }

  bool TryFold(Vec point) {
    const std::optional<int> area = sheet_.AreaAt(point);
    if (!area || sheet_.WasFoldedAway(point)) return false;
    PlaySound("cardboard", 1, true);
    RealCutModel(*area + 1);
    return true;
  }

  void TryUnfold(Vec point) {
    const int fold = sheet_.FoldAt(point);
    if (fold == 0) return;
    PlaySound("cardboard", 1, true);
    Run(UnfoldDownTo(fold));
  }

  void RealCutModel(int areaOrder) {
    if (canFold_) Run(FoldOver(areaOrder - 1));
  }

  void GenerateMask() {
    for (int areaOrder = sheet_.AreaCount(); areaOrder > 0; areaOrder--) RealCutModel(areaOrder);
  }

  // ---- Folding and unfolding

  Sequence FoldOver(int area) {
    SetCanFold(false);
    sheet_.CutModel(area);
    co_await TurnLastFold(0, 180);
    ShowSheet();
    if (sheet_.IsAllFolded()) co_await CheckSuccess();
    else SetCanFold(true);
  }

  Sequence UnfoldDownTo(int fold) {
    SetCanFold(false);
    while (std::ssize(sheet_.Folds()) >= fold) {
      co_await TurnLastFold(180, 0);
      sheet_.Unfold();
    }
    ShowSheet();
    SetCanFold(true);
  }

  // A part of another dotted line that turns along with the flap, and its position when the flap is folded over
  struct CarriedLine {
    Ref<Line> line;
    Segment landing;
  };

  Sequence TurnLastFold(float from, float to) {
    Pieces staying, turning;
    for (const Piece& piece : sheet_.AllPieces())
      (piece.fold == std::ssize(sheet_.Folds()) ? turning : staying).push_back(piece);
    ShowSheet();
    Lay(staying);
    auto turnTo = [=, this, carried = CarryLines()](float angle) { ShowFlap(turning, carried, angle); };
    turnTo(from);
    flap_.Show();
    co_await Change(this, from, to, Seconds((180 - offsetAngle_) / foldSpeed), turnTo).Eased(Ease::Linear);
  }

  void ShowFlap(const Pieces& turning, const std::vector<CarriedLine>& carried, float angle) {
    const int area = sheet_.Folds().back();
    const Turn turn{sheet_.Crease(area), angle};
    print_.ink = InkAfter(float(sheet_.Folds().size()) - 1 + angle / 180);
    flap_->Lay(print_, turning, turn);
    lineRoot_.Child(area).Show(angle < 90);
    for (const auto& [line, landing] : carried) {
      line->SetPoints({turn.Seen(landing.start), turn.Seen(landing.end)});
      line.Show(angle < 90);
    }
  }

  // The opacity of those parts of the print that no flap will cover. They appear only with the last two folds, because
  // a coloured patch on a pale print would look odd.
  float InkAfter(float folds) const {
    const float all = float(sheet_.AreaCount()), first = std::max(all - 2, 0.f);
    return std::pow(std::max(folds - first, 0.f) / (all - first), 2.f);
  }

  std::vector<CarriedLine> CarryLines() {
    for (Node line : flap_.Children()) line.Destroy();  // removes the lines of the last turn
    Sheet before = sheet_;
    before.Unfold();
    const Segment crease = sheet_.Crease(sheet_.Folds().back());
    std::vector<CarriedLine> carried;
    for (int area = 0; area < sheet_.AreaCount(); area++) {
      if (!before.IsOpen(area)) continue;
      const Segment was = before.DottedLine(area), is = sheet_.DottedLine(area);
      for (Segment end : {Segment{was.start, is.start}, Segment{is.end, was.end}})
        if (end.start != end.end)
          carried.push_back({AddDottedLine(flap_, "Carried"), {crease.Mirrored(end.start), crease.Mirrored(end.end)}});
    }
    return carried;
  }

  // ---- All folded

  Sequence CheckSuccess() {
    if (isTesting_ && isCantWin_) {
      SetCanFold(true);
    } else if (sheet_.IsRight()) {
      if (isTesting_) co_return co_await Reveal();
      co_await FinishAfter(Reveal());
    } else {
      mistakes_++;
      PlaySound("error");
      onlooker_->Play("doubts");
      co_await Shake(MainCamera(), 0.3f, 0.5s);
      waiting_.Forget();
      co_await UnfoldDownTo(1);
    }
  }

  // The picture rises from the sheet, which flies away.
  Sequence Reveal() {
    PlaySound("magic_effect", 1, true);
    onlooker_->Play("cheers");
    stars_->Play();
    print_.glow = 0.23f;
    Run(SendSheetAway());
    halo_.Show();
    halo_.FadeTo(1, 0.6s).From(0.f).Delay(0.5s);
    if (!motif_.empty()) ShowMotif(Child("Table").Child(motif_));
    portrait_.Show();
    portrait_.ScaleTo(0.7f, 0.7s, Ease::OutBack);
    co_await portrait_.MoveTo(PlaceOfPortrait(), 0.5s);
    co_await portrait_.ScaleTo(0.65f, 0.5s).ThereAndBack();
    Log("Success");
  }

  // Shows the motif on the table. Until now it was hidden, because it is larger than the sheet and would have been
  // visible around the sheet.
  void ShowMotif(Node motif) {
    motif.Show();
    motif.FadeTo(1, 0.3s).From(0.f);
    motif.MoveTo({.y = AboveBanner()}, 0.5s).Relative();
  }

  Sequence SendSheetAway() {
    co_await allRoot_.MoveTo({.y = 2}, 0.4s);
    allRoot_.MoveTo({.y = -10}, 0.7s);
    allRoot_.LocalRotateTo({.z = 120}, 0.7s);
  }

  // The position at which the portrait's motif is centred, above the middle of the screen.
  Vec PlaceOfPortrait() const {
    const Vec offset(level_.OffsetX, level_.OffsetY);
    const Vec motif = offset == Vec() ? Vec() : ImageToWorldPosition(offset, printPixels, printPixels);
    return motif * -1.4f + Vec(0, 1.5f + AboveBanner(), -2);
  }

  static float AboveBanner() { return Global::IsBannerActive ? 120 / Screen().height * MainCamera()->Size() : 0; }
};
COMPONENT(FoldMgr);

}  // namespace
}  // namespace Fold
