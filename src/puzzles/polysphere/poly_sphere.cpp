// A picture has burst into a cloud of pieces. The player rotates the cloud until the pieces form the picture again.
#include "data/global.h"
#include "data/user_data.h"
#include "engine/line.h"
#include "engine/looks.h"
#include "engine/random.h"
#include "foundation/res_manager.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/props/own_room.h"
#include "puzzles/polysphere/poly_data.h"
#include "puzzles/polysphere/touch_rotate.h"
#include "ui/InGameView/in_game_view.h"

namespace PolySphere {
namespace {

constexpr const char* colors[] = {"#E4AD92", "#72AF97", "#92B4D5", "#EEC3B1"};
constexpr float unitsPerPixel = 0.006, largestScale = 2;
constexpr float progressFillMaxValue = 6.9, progressFillHeight = 0.54;
constexpr float guideOffsetHeight = 120;  // pixels

enum class Lesson { None, Sideways, UpAndDown, AllAround };

struct PolySphereController : BaseController {
  Node figure_ = Child("Figure"), canvasParent_ = Child("CanvasParent"), progressObj_ = Child("Progress");
  Ref<TouchRotate> canvas_ = Child("Canvas");
  Ref<Line> progressFill_ = Child("Fill");
  const std::vector<std::string> rooms_ = FromScene("rooms");
  const std::string ownRoom_ = FromScene("room", std::string());
  OwnRoom room_;
  Ref<InGameView> overlay_ = ViewController::GetView<InGameView>("InGameView");
  const std::string currentLevelId_ = FromScene("PolySphere", GameController::CurrentLevelId());
  const int currentLevel_ = GameData::IndexOf(GameCategoryEnum::PolySphere, currentLevelId_);
  bool isOwnCategory_ = false;
  // Whether the player has finished the lesson before: this level, or in the main collection the first poly-sphere
  // level.
  bool isLevelFinished_ = false;
  bool isShowProgress_ = false;
  Lasting guide_;
  PendingAnswer<bool> solved_;

  Sequence Play() override {
    SetPlayMode(GameController::CurrentGameCategory());
    room_ = {object, ownRoom_.empty() ? rooms_[size_t(currentLevel_ - 1) % rooms_.size()] : ownRoom_};
    const std::string file = "Main/Svg/PolyData/" + currentLevelId_ + ".bytes";
    const std::optional<PolyData> picture = DeserializeMeshData(ResManager::Load<std::string>(file));
    if (!picture || picture->pieces.empty()) co_return LogError(file + " contains no picture");
    OfferHint();
    Scatter(*picture);
    canvas_->fixedVerticalDirection = !isLevelFinished_ && LessonOfLevel() == Lesson::Sideways;
    canvas_->fixedHorizontalDirection = !isLevelFinished_ && LessonOfLevel() == Lesson::UpAndDown;
    canvas_->Init({this, [this] { solved_.Give(true); }});
    canvas_->SetTouchDownAndTouchUpCallback({this, &PolySphereController::DismissPolySphereGuide}, {});
    canvas_->GetProgress({this, &PolySphereController::UpdateProgress});
    co_await DoStartAnimation(ScaleFor(*picture));
    if (isShowProgress_) ShowProgress();
    if (!isLevelFinished_) ShowPolySphereGuide();
    canvas_->StartTouch();
    Lasting reminder = Remind([this] { return TurnRound(); });
    co_await solved_.Ask();
    co_await DelaySuccess();
  }

  void SetPlayMode(GameCategoryEnum category) {
    isOwnCategory_ = category == GameCategoryEnum::PolySphere;
    isLevelFinished_ = UserData::GetCategoryLevelFinished(GameController::CurrentCategoryId(),
                                                          isOwnCategory_ ? currentLevelId_ : "Polysphere_doughnut");
    MainCamera()->SetSize(9);
    MainCamera()->SetBackground(colors[size_t(currentLevel_ - 1) % std::size(colors)]);
    SoundMgr::PlayLevelBGM("polysophere_bgm");
  }

  Lesson LessonOfLevel() const {
    if (!isOwnCategory_) return currentLevelId_ == "doughnut" ? Lesson::Sideways : Lesson::None;
    return currentLevel_ <= int(Lesson::AllAround) ? Lesson(currentLevel_) : Lesson::None;
  }

  // ---- The cloud

  // Each piece gets a random depth. The farther it is from the centre, the larger the range.
  void Scatter(const PolyData& picture) {
    const Vec middle = Vec(picture.boxMinX + picture.boxMaxX, picture.boxMinY + picture.boxMaxY) / 2;
    for (int i = 0; const CustomMeshData& data : picture.pieces) {
      draw::Mesh mesh{.vertices = {}, .triangles = {data.triangles.begin(), data.triangles.end()}};
      for (Vec vertex : data.vertices) mesh.vertices.push_back({.position = vertex, .color = data.fillColor});
      const Vec place = data.center - middle;
      Node piece = canvas_.Create(std::to_string(i));
      piece.Add<FlatMesh>()->SetMesh(std::move(mesh));
      piece.SetLocalPosition({place.x, place.y, Random::Float(-1, 1) * Length(place)});
      piece.SetLayer(Layer::Mid);
      piece.SetOrder(i++);
    }
    canvasParent_.SetScale({unitsPerPixel, unitsPerPixel, unitsPerPixel});
    canvasParent_.SetLocalAngles({180, 0, 0});  // the picture's y points down
  }

  static float ScaleFor(const PolyData& picture) {
    const float longest = std::max(picture.boxMaxX - picture.boxMinX, picture.boxMaxY - picture.boxMinY);
    return std::min(largestScale, (1000 - longest) / 500 * 0.8f + 1);
  }

  // In a lesson that allows rotation about one axis only, the cloud ends up rotated about that axis only.
  Sequence DoStartAnimation(float scale) {
    Vec angles(145, 30, 170);
    if (LessonOfLevel() == Lesson::Sideways) angles = {90, 140, 90};
    if (LessonOfLevel() == Lesson::UpAndDown) angles = {140, 90, 90};
    canvas_.SetAngles(angles);
    canvas_.ScaleTo({scale, scale, scale}, 1.5s).From({0.2, 0.2, 0.2});
    co_await canvas_.LocalRotateTo(angles + Vec(270, 270, 270), 1.5s).FullTurn();
  }

  // ---- Hints

  void OfferHint() {
    isShowProgress_ = !isOwnCategory_ && !isLevelFinished_;
    if (isShowProgress_ || !overlay_) return;
    overlay_->ShowHintBtnWithCategoryAndLevelId(GameController::CurrentCategory(), GameController::CurrentLevelId(),
                                                {this, &PolySphereController::ShowProgress}, isOwnCategory_);
  }

  void ShowProgress() {
    isShowProgress_ = true;
    progressObj_.Show();
    UpdateProgress(canvas_->Facing());
  }

  void UpdateProgress(float facing) {
    if (!isShowProgress_) return;
    const float width = std::max((1 - facing) / 2 * progressFillMaxValue, progressFillHeight);
    // The line's round ends add half its width on each side.
    progressFill_->SetPoints({{progressFillHeight / 2, 0}, {width - progressFillHeight / 2, 0}});
  }

  void ShowPolySphereGuide() {
    const Lesson lesson = LessonOfLevel();
    if (lesson == Lesson::None) return;
    if (lesson == Lesson::Sideways) guide_ = ShowSlideGuide(object, {-1.11, -0.26}, Slide::Right);
    if (lesson == Lesson::UpAndDown) guide_ = ShowSlideGuide(object, {0.42, 0.87}, Slide::Down);
    if (Global::IsBannerActive) figure_.SetPosition({.y = RoomFor(guideOffsetHeight)});
    if (!overlay_) return;
    if (lesson == Lesson::Sideways) overlay_->ShowPolySphereGuide_Hor();
    else if (lesson == Lesson::UpAndDown) overlay_->ShowPolySphereGuide_Ver();
    else overlay_->ShowPolySphereGuide_Rotate360();
  }

  void DismissPolySphereGuide() {
    guide_.Stop();
    if (overlay_) overlay_->HidePolySphereGuide();
  }

  // If the cloud faces away from the camera, the figure looks whole but isn't solved. The reminder then shows a swipe
  // that turns the cloud to its front.
  NextMove TurnRound() const {
    // `looksWhole`: from this value of Facing() on, the figure looks whole. `overHalfTurn`: length in world units of a
    // swipe that turns the cloud by a little more than 180 degrees.
    constexpr float looksWhole = 0.95, overHalfTurn = 5.9;
    if (canvas_->Facing() < looksWhole) return {};
    const Vec forward = canvas_.DirectionToWorld({0, 0, 1});
    const float tilt = std::atan2(forward.y, forward.x);
    const Vec way = Vec(std::cos(tilt), std::sin(tilt)) * overHalfTurn;
    return {.node = canvas_, .offset = way, .grip = way / -2, .done = canvas_->Facing(), .time = 1.5s};
  }

  static float RoomFor(float pixels) { return pixels / Screen().height * MainCamera()->Size(); }

  // ---- Winning

  Sequence DelaySuccess() {
    const float height = 2.13f + (Global::IsBannerActive ? RoomFor(Global::BannerHeight()) : 0);
    // How far the camera zooms out for the level's tile. On wide screens, 2 would cut off the bottom of the figure.
    const float away = Global::IS_IPHONEX ? 2 : 2.4f;
    const float size = Screen().height / 2436 * away * MainCamera()->Size();
    co_await FinishAfter(Rise(height), {.camera = {{{0, height, -10}, MainCamera().Angles(), size}}});
  }

  Sequence Rise(float height) {
    if (Global::OpenScreenShot()) {
      GameController::TestScreenShot();
      co_await 0.5s;
    }
    progressObj_.Hide();
    room_.Cheer();
    figure_.MoveTo({0, height, 0}, 0.35s);
    co_await 0.36s;
  }
};
COMPONENT(PolySphereController);

}  // namespace
}  // namespace PolySphere
