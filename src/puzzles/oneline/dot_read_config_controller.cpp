/*
 * Builds a one-line figure from its level file and answers the game's events and buttons. Play
 * prepares the view, the point radius and the listeners, then LoadLevel removes the old figure and
 * has LoadLevelData check the new one before anything is drawn. The checked solution in
 * tipPointIndexList_ drives both the points and the tips, and stays empty when there is no valid
 * figure. The stroke itself is in dotManager_, whose IsWin decides whether undo, replay and tips
 * still act. At the win, the colours brighten first, and GameWin then zooms out.
 */
#include "puzzles/oneline/dot_read_config_controller.h"

#include "engine/bodies/convex.h"
#include "engine/geometry.h"
#include "engine/looks.h"
#include "game/ads_play_controller.h"
#include "game/game_config.h"
#include "game/game_modes.h"

namespace Dot {
namespace {

using namespace GameConfig::EVENT;

constexpr SoundName music = "one_line_bgm";
constexpr float unitsPerPixel = 9.5f / canvasWidth;
constexpr int firstGuideDot = 14, secondGuideDot = 20;
constexpr float shimmer = 0.35f;  // alpha of the colour areas before the figure is finished
constexpr float recordFieldOfView = 60;

struct Colors {
  // A row that gives only four colours gets an arrow in the line's colour, because the initialiser
  // reads the line set just before it.
  Color background, hint, point, line, arrow = line;
};

// Levels count from 1 and the five rows repeat: level 5 gets the last row, level 6 the first
// again.
Colors RowOf(int level) {
  const Colors rows[] = {{"#f5efdd", "#dad5c5", "#ba81ff", "#a065e7"},
                         {"#e3f1d7", "#ccdabf", "#fd6e4c", "#ec5c3a"},
                         {"#daeafa", "#e1e1e1", "#7bc41a", "#77bc1c"},
                         {"#fff0d1", "#ecdcbb", "#ff7c8e", "#f57587"},
                         {"#f3e7ff", "#ddd1e9", "#8888fa", "#8181ee"}};
  return rows[size_t(level - 1) % std::size(rows)];
}

// Only the plain point follows the level's colours. Star and Ball leave the point colour empty,
// since DrawPoint sets it for plain points alone and takes it from RowOf.
Colors ColorsOf(E_DotPoint_SpriteType look, int level) {
  switch (look) {
    case E_DotPoint_SpriteType::Heart: return RowOf(4);
    case E_DotPoint_SpriteType::Star: return {"#ffdecb", "#ffffff", {}, "#fffb8a", "#ffd051"};
    case E_DotPoint_SpriteType::Ball: return {RowOf(4).background, RowOf(5).hint, {}, RowOf(5).line};
    default: return RowOf(level);
  }
}

// The grid maps a number, written as text, to a pair of pixels: "14": [435, 1430] gives (435,
// 1430). A missing number or an entry of another form gives nothing, so callers must check before
// they use the result.
std::optional<Vec> PixelOf(int pointIndex) {
  const Json* said = GameData::DotPositionJsonData().Find(std::to_string(pointIndex));
  std::vector<int> pixel;
  if (!said || !FromJson(*said, pixel) || pixel.size() != 2) return std::nullopt;
  return Vec(pixel[0], pixel[1]);
}

}  // namespace

Sequence DotReadConfigController::Play() {
  SetPlayMode(GameController::CurrentGameCategory());
  dotManager_->SetPointRadius(dotPointPrefab_.Child("Sprite").SpriteSize().x / 2 * dotPointPrefab_.Scale().x);
  // DOT_TIP goes straight to ShowTipPoint and so respects canShowTip_, whereas the button of the
  // main collection goes through Hint, which sets it first.
  listening_ = {Listen(DOT_TIP, {this, &DotReadConfigController::ShowTipPoint}),
                Listen(GAMEFAIL, {this, &DotReadConfigController::ResetState}),
                Listen(GAMEWIN, {this, &DotReadConfigController::ShowColours}),
                Listen(SHOW_WIN_VIEW, {this, &DotReadConfigController::GameWin})};
  co_await LoadLevel(currentLevel_);
}

void DotReadConfigController::SetPlayMode(GameCategoryEnum category) {
  MainCamera()->SetSize(7);
  SoundMgr::PlayLevelBGM(music);
  category_ = category;
  inGameView_ = ViewController::GetView<InGameView>("InGameView");
  if (category == GameCategoryEnum::CalmoGame) {
    // InWorld adds this offset to every position, so it has to be set before LoadLevel places the
    // points. Play keeps that order.
    heightOffset_ = 0.28f;
    if (!inGameView_) return;
    inGameView_->ShowHintBtnWithCategoryAndLevelId(GameController::CurrentCategory(), GameController::CurrentLevelId(),
                                                   {this, &DotReadConfigController::Hint}, false);
  } else if (category == GameCategoryEnum::OneLine) {
    inGameView_->UpdateDotTipCount(UserData::OneLineTipCount);
    inGameView_->SetUndoBtnCallback({this, &DotReadConfigController::UndoGame});
    inGameView_->SetReplayBtnCallback({this, &DotReadConfigController::ReplayGame});
    inGameView_->SwapUndoAndReplayPosition();
    inGameView_->ShowUndoBtn(true);
    inGameView_->ShowReplayBtn(true);
    inGameView_->ShowDotTipButton();
    inGameView_->SetTitleColor("#6A80BC");
  } else {
    GameController::LogUnsupported("OneLine", category);
  }
}

void DotReadConfigController::WhenDestroyed() {
  if (category_ == GameCategoryEnum::CalmoGame) SoundMgr::PlayBGM();
}

// ---- The figure

Sequence DotReadConfigController::LoadLevel(int levelIndex) {
  dotManager_->Clear();
  points_.clear();
  tipPointIndexList_.clear();
  for (Node group : {dotRoot_, lining_, areas_, details_})
    for (Node part : group.Children()) part.Destroy();
  // The old parts get a frame to go before new ones are added to the same groups, often under the
  // same names, such as "Point_14".
  co_await NextFrame;
  canShowTip_ = true;
  nowShowedNum_ = 0;
  // LoadLevelData takes the colours and the guide from currentLevel_, so this comes before the
  // call.
  currentLevel_ = levelIndex;
  LoadLevelData("Dot/Level_" + std::to_string(levelIndex));
}

void DotReadConfigController::LoadLevelData(const std::string& levelPath) {
  bg_.SetColor(ColorsOf(pointSpriteType_, currentLevel_).background);
  const auto level = GameController::LoadLocalDatasSync<DotLevelModel>(levelPath);
  if (!level) return;
  const std::vector<int> solution = SolutionOf(level->Links);
  // PlacePoint and UpdateDot use each position of the solution without a check, so one number
  // without a grid position rejects the whole figure. A missing file, by contrast, ends the
  // loading without a message.
  if (solution.empty() || !std::ranges::all_of(solution, [](int point) { return PixelOf(point).has_value(); }))
    return LogError(levelPath + " isn't a valid stroke through grid points");
  tipPointIndexList_ = solution;
  UpdateDot(*level);
  DrawColours(*level);
  if (currentLevel_ == 1 &&
      !UserData::GetCategoryLevelFinished(GameController::CurrentCategoryId(), GameController::CurrentLevelId()))
    dotManager_->SetGuideInfo(firstGuideDot, secondGuideDot);
}

void DotReadConfigController::UpdateDot(const DotLevelModel& level) {
  const Colors colors = ColorsOf(pointSpriteType_, currentLevel_);
  dotManager_->SetLineColor(colors.line, colors.hint);
  // Points come before links, because each link takes its ends from points_.
  for (int point : tipPointIndexList_) DrawPoint(point);
  const Stroke stroke(level.Links);
  // HintLineDrawer knows a link by its index in Links(), so the lines must be added in exactly
  // this order, from the same stroke that dotManager_ receives.
  for (const Link& link : stroke.Links()) {
    const Vec start = points_[link.start].Position(), end = points_[link.end].Position();
    hintLineDrawer_->DrawHintLine(start, end, link.isOneWay ? DrawArrow(start, end) : Node(),
                                  link.isDouble ? DrawDoubleLine(start, end) : nullptr);
  }
  dotManager_->InitData(stroke, points_);
}

Vec DotReadConfigController::InWorld(Vec pixel) const {
  // Pixels count downwards and world units upwards, hence the reversed subtraction for y. The
  // canvas middle lands on (0, heightOffset_), and the right edge is 4.75 units from it.
  return {(pixel.x - canvasMiddle.x) * unitsPerPixel, heightOffset_ + (canvasMiddle.y - pixel.y) * unitsPerPixel};
}

// The number must have a grid position. The point isn't entered in points_; DrawPoint does that
// for the points of the figure, while those of DrawAllDot stay out of it.
Ref<DotPoint> DotReadConfigController::PlacePoint(int pointIndex) const {
  Node point = dotRoot_.CreateCopy(dotPointPrefab_);
  point.SetName("Point_" + std::to_string(pointIndex));
  point.SetPosition(InWorld(*PixelOf(pointIndex)));
  return point.Get<DotPoint>();
}

void DotReadConfigController::DrawPoint(int pointIndex) {
  // A solution may pass a point several times, but the point is drawn once.
  if (points_.contains(pointIndex)) return;
  Ref<DotPoint> point = points_[pointIndex] = PlacePoint(pointIndex);
  if (pointSpriteType_ == E_DotPoint_SpriteType::Point) point->SetColor(RowOf(currentLevel_).point);
  else point->ChangeSprite(pointSpriteType_);
  point.ScaleTo(dotPointPrefab_.Scale(), 1s).From(0.f);
}

void DotReadConfigController::DrawAllDot() {
  for (int point = 0; point < std::ssize(GameData::DotPositionJsonData().AllMembers()); point++)
    if (PixelOf(point)) PlacePoint(point);
}

Node DotReadConfigController::DrawArrow(Vec start, Vec end) const {
  Node arrow = dotRoot_.CreateCopy(arrowPrefab_);
  arrow.SetPosition((start + end) / 2);
  // The angle is measured from straight down, so an arrow on a link that runs straight down isn't
  // turned.
  arrow.SetAngles({.z = SignedAngle({0, -1}, end - start)});
  arrow.Child("Head").SetColor(ColorsOf(pointSpriteType_, currentLevel_).arrow);
  return arrow;
}

Ref<DoubleLine> DotReadConfigController::DrawDoubleLine(Vec start, Vec end) const {
  Ref<DoubleLine> badge = dotRoot_.CreateCopy(doubleLinePrefab_).Get<DoubleLine>();
  badge.SetPosition((start + end) / 2);
  const Colors row = RowOf(currentLevel_);
  badge->SetColor(row.hint, row.background, row.line);
  return badge;
}

// ---- The figure's colours

void DotReadConfigController::DrawColours(const DotLevelModel& level) const {
  for (const Patch& area : level.Areas) {
    DrawPatch({"#ffffff", area.Corners}, lining_);  // white behind the area, so that the cloth doesn't show through
    DrawPatch(area, areas_);
  }
  for (const Patch& paint : level.Paints) DrawPatch(paint, details_);
  for (const Spot& spot : level.Spots) {
    Node disc = details_.CreateCopy(object.Child(spot.IsEye ? "Stock/Eye" : "Stock/Spot"));
    disc.SetPosition(InWorld(spot.Middle));
    // The radius is in pixels and the sprite's size in world units: a radius of 20 makes the disc
    // 40 * unitsPerPixel wide, whatever the size of the sprite.
    disc.SetScale(2 * spot.Radius * unitsPerPixel / disc.SpriteSize().x);
    disc.SetColor(spot.Color);
  }
  lining_.FadeTo(1, 1s).From(0.f);
  areas_.FadeTo(shimmer, 1s).From(0.f);
  details_.SetAlpha(0);
}

// Cuts the outline into triangles and fills them with one colour. Corners are converted to the
// parent's space first, since the mesh is created below that node.
void DotReadConfigController::DrawPatch(const Patch& patch, Node parent) const {
  std::vector<Vec> corners;
  draw::Mesh mesh;
  for (Vec pixel : patch.Corners) {
    corners.push_back(parent.ToLocal(InWorld(pixel)));
    mesh.vertices.push_back({.position = corners.back(), .color = patch.Color});
  }
  // The pieces hold positions but the mesh needs indices, so each corner is looked up among the
  // originals. This works only while the pieces reuse those corners exactly; of two equal corners
  // the first is taken, which looks the same.
  for (const std::vector<Vec>& triangle : inside::ConvexPieces(corners, 3))
    for (Vec corner : triangle) mesh.triangles.push_back(std::ranges::find(corners, corner) - corners.begin());
  parent.Create("Patch").Add<FlatMesh>()->SetMesh(std::move(mesh));
}

// ---- Buttons. They do nothing once the figure is finished.

void DotReadConfigController::UndoGame() {
  if (!dotManager_->IsWin()) dotManager_->Undo();
}

Sequence DotReadConfigController::ReplayGame() {
  if (dotManager_->IsWin()) co_return;
  co_await AdsPlayController::StartPlayInterstitial(INTERSTITIAL_PLACE::ReplayInGame);
  // ResetState checks for a win again, which matters because time passes while the ad is awaited.
  ResetState();
}

void DotReadConfigController::ResetState() {
  if (dotManager_->IsWin()) return;
  dotManager_->ResetState();
  Send(REPLAY);
}

// Allows a tip even when all numbers have been told; the stroke is then cleared, but no number is
// added.
void DotReadConfigController::Hint() {
  canShowTip_ = true;
  Run(ShowTipPoint());
}

Sequence DotReadConfigController::ShowTipPoint() {
  if (!canShowTip_ || tipPointIndexList_.empty() || dotManager_->IsWin()) co_return;
  if (category_ == GameCategoryEnum::OneLine) {
    // In the puzzle's own category a tip costs one from the stock. With an empty stock the player
    // has to complete an ad instead, and the stock stays at zero.
    if (UserData::OneLineTipCount > 0) UserData::OneLineTipCount = UserData::OneLineTipCount - 1;
    else if (!co_await AdsPlayController::StartPlayRewarded(REWARDED_PLACE::OneLine_Tip)) co_return;
    inGameView_->UpdateDotTipCount(UserData::OneLineTipCount);
  }
  ResetState();
  co_await NumberPoints();
}

// Each tip numbers half of the points.
Sequence DotReadConfigController::NumberPoints() {
  // Blocks further tips while the numbers appear, so a second press during that time neither costs
  // a tip nor clears the stroke.
  canShowTip_ = false;
  auto isLeft = [this] { return nowShowedNum_ < tipPointIndexList_.size(); };
  // Half is rounded up: of eleven points, the first tip tells 1 to 6, and the second ends after 11
  // because none is left. A win stops the telling early.
  for (size_t told = 0; told < (tipPointIndexList_.size() + 1) / 2 && isLeft() && !dotManager_->IsWin(); told++) {
    // The index is read before the increment, so the number shown is one higher: index 0 gets 1. A
    // point that the solution passes twice collects both numbers.
    Ref<DotPoint> point = points_[tipPointIndexList_[nowShowedNum_++]];
    point->AddTipIndex(int(nowShowedNum_));
    point->ShowTip();
    PlaySound("show_hint", 1, true);
    co_await tipInterval_;
  }
  canShowTip_ = isLeft();
}

// ---- The end

void DotReadConfigController::ShowColours() {
  // The one-second fade from DrawColours may still be running and would work against this one, so
  // it is stopped first.
  for (Node group : {areas_, details_}) group.StopTweens(), group.FadeTo(1, 0.3s);
}

Sequence DotReadConfigController::GameWin() {
  // A repeated event must not zoom out and finish the level a second time.
  if (std::exchange(isWin_, true)) co_return;
  // The angle follows the screen's height: 60 at 2436 pixels, 30 at 1218.
  const float fieldOfView = Screen().height / 2436 * recordFieldOfView;
  co_await FinishAfter(StepBack(), {.camera = {{.position = recordCameraPos_,
                                                .angles = MainCamera().Angles(),
                                                .size = fieldOfView,
                                                .isOrthographic = false}}});
}

// Zooms out and scales the room up by as much: the room looks as before, and the figure becomes a small part of it.
Sequence DotReadConfigController::StepBack() {
  constexpr float size = 11.5f;
  const float banner = Global::IsBannerActive ? Global::BannerHeight() / 200 : 0;
  const Vec camera(0, -0.9f - banner, -10);
  room_->Play("opens");
  // The ratio needs the camera's size before SizeTo changes it. From 7 to 11.5 the room grows
  // about 1.64 times, while the figure, which isn't part of the room, shrinks to about 61 percent
  // on screen.
  room_.ScaleTo(size / MainCamera()->Size(), 0.5s);
  room_.MoveTo({.y = camera.y}, 0.5s);
  bg_.MoveTo({0, -0.9, 0}, 0.5s);
  bg_.ScaleTo({25, 25, 1}, 0.5s);
  MainCamera().MoveTo(camera, 0.5s).EndWith(object);
  // All moves take half a second, so waiting for this one covers the others too.
  co_await MainCamera()->SizeTo(size, 0.5s).EndWith(object);
}

COMPONENT(DotReadConfigController);

}  // namespace Dot
