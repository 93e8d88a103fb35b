#include "levels/care/face_model.h"

#include "engine/geometry.h"
#include "foundation/res_manager.h"

namespace {

constexpr float usualCanvas = 3000;

// How far each model's pupils can move {up, down}
const std::map<std::string_view, Vec> pupilLimits = {{GameData::hangoverModelName, {0.016, 0.064}},
                                                     {GameData::blainModelName, {0.032, 0.032}},
                                                     {GameData::bookwormModelName, {0, 0.064}},
                                                     {GameData::EarPierceGirlModelName, {0.032, 0.04}},
                                                     {GameData::VagrantModelName, {0.032, 0.032}},
                                                     {GameData::BlackGirlModelName, {0.032, 0.032}},
                                                     {GameData::HairyFaceGirlModelName, {0.032, 0.032}},
                                                     {GameData::MermaidModelName, {0.024, 0.048}},
                                                     {GameData::SpriteModelName, {0, 0.064}}};

}  // namespace

void Base2dModelInfoScript::Init(std::string_view modelName, Callback<>) {
  ModelName = modelName;
  PupilMoveLeftToRightBoundary = {0.08, 0.08};
  if (pupilLimits.contains(modelName)) PupilMoveTopToBottomBoundary = pupilLimits.at(modelName);
}

void LoadedModelInfoScript::Init(std::string_view modelName, Callback<> callback) {
  Base2dModelInfoScript::Init(modelName);
  AnalysisModelSvg(std::move(callback));
}

void Base2dModelInfoScript::AnalysisModelSvg(Callback<> loaded) {
  std::string text = ResManager::Load<std::string>("Main/Svg/" + ModelName + ".txt");
  if (!text.empty()) svgHelper.SetSvgShapeWithSvgName(ReadVectorArt(text).value_or(VectorArt()));
  loaded();
}

// ---- Regions

Vec Base2dModelInfoScript::CanvasSize() const {
  const Rect& all = svgHelper.bgRect;
  return all.width > 0 && all.height > 0 ? Vec(all.width, all.height) : Vec(usualCanvas, usualCanvas);
}

Vec Base2dModelInfoScript::FromCanvas(Vec point) const {
  return Vec(point.x / CanvasSize().x - 0.5f, 0.5f - point.y / CanvasSize().x) * ModelScale;
}

Vec Base2dModelInfoScript::GetObjLocalPositionWithRect(Rect rect) const {
  return FromCanvas({rect.x + rect.width / 2, rect.y + rect.height / 2});
}

Vec Base2dModelInfoScript::GetObjScaleWithRect(Rect rect) const {
  return {rect.width / CanvasSize().x * ModelScale, rect.height / CanvasSize().y * ModelScale, 1};
}

// ---- Pupils

void Base2dModelInfoScript::SetPupil(const std::vector<Node>& eyes) {
  pupils_.clear();
  if (eyes.empty()) return;
  Vec least = eyes[0].Position(), most = least;
  for (Node eye : eyes) {
    pupils_.push_back({eye, eye.LocalPosition(), {}});
    least = {std::min(least.x, eye.Position().x), std::min(least.y, eye.Position().y)};
    most = {std::max(most.x, eye.Position().x), std::max(most.y, eye.Position().y)};
  }
  targetSeenAt_ = pupilsCentre_ = (least + most) / 2;
}

void Base2dModelInfoScript::InitFollowingTool(Node target) {
  const Vec size = GetObjScaleWithRect(svgHelper.maskCheekRect) * TimesOfFace();
  boundary_ = Rect::Around(GetObjLocalPositionWithRect(svgHelper.maskCheekRect), {size.x, size.y});
  target_ = target;
  needsFollowing_ = true;
}

void Base2dModelInfoScript::EveryPhysicsStep(Seconds step) {
  constexpr float slowness = 5;
  step_ = step;
  if (!needsFollowing_ || !target_) return;
  targetSeenAt_ = target_.Position();
  Following(false, slowness);
}

void Base2dModelInfoScript::Following(bool moveImmediately, float speed) {
  constexpr float topSpeed = 1;
  auto travel = [this](float way, float size, float back, float forth) {
    float fraction = size > 0 ? std::clamp(way * gaze_ / size, -1.f, 1.f) : 0;
    return fraction * (fraction < 0 ? back : forth);
  };
  const Vec way = targetSeenAt_ - pupilsCentre_;
  const Vec &across = PupilMoveLeftToRightBoundary, &up = PupilMoveTopToBottomBoundary;
  const Vec offset(travel(way.x, boundary_.width, across.x, across.y), travel(way.y, boundary_.height, up.y, up.x));
  const Seconds smoothing(speed * (offset == Vec() ? 1 : Length(offset)));
  for (auto& [node, origin, velocity] : pupils_) {
    if (!node) continue;
    Vec wanted = node.Parent().ToWorld(origin) + offset;
    node.SetPosition(moveImmediately ? wanted
                                     : SmoothFollow(node.Position(), wanted, velocity, smoothing, step_, topSpeed));
  }
}

void Base2dModelInfoScript::ClearFollowing() {
  needsFollowing_ = false;
  target_ = {};
  targetSeenAt_ = pupilsCentre_;
  for (auto& [node, origin, velocity] : pupils_) {
    velocity = {};
    if (!node) continue;
    node.StopTweens();
    node.SetLocalPosition(origin);
  }
}
COMPONENT(LoadedModelInfoScript);
