#include "levels/care/face_model.h"

#include "engine/geometry.h"
#include "engine/store/formats.h"
#include "foundation/res_manager.h"
#include "foundation/str.h"
#include "levels/toolkit/peel/flip.h"

namespace {

constexpr float usualCanvas = 3000;

// How far the pupils go up, and down
const std::map<std::string_view, Vec> pupilLimits = {{GameData::hangoverModelName, {0.016, 0.064}},
                                                     {GameData::blainModelName, {0.032, 0.032}},
                                                     {GameData::bookwormModelName, {0, 0.064}},
                                                     {GameData::EarPierceGirlModelName, {0.032, 0.04}},
                                                     {GameData::VagrantModelName, {0.032, 0.032}},
                                                     {GameData::BlackGirlModelName, {0.032, 0.032}},
                                                     {GameData::HairyFaceGirlModelName, {0.032, 0.032}},
                                                     {GameData::MermaidModelName, {0.024, 0.048}},
                                                     {GameData::SpriteModelName, {0, 0.064}}};

// The last fields of a name that has so many, or more if it may
std::vector<float> NumbersIn(std::string_view name, size_t count, size_t fields, bool mayHaveMore = false) {
  name = name.substr(0, name.find('.'));
  size_t has = std::ranges::count(name, '_') + 1;
  if (has < fields || (has > fields && !mayHaveMore)) return {};
  std::vector<float> numbers(count);
  for (std::string_view rest = name; count > 0; rest = rest.substr(0, rest.rfind('_'))) {
    auto number = ParseNumber(rest.substr(rest.rfind('_') + 1));
    if (!number) {
      LogError("The picture " + std::string(name) + " has no place: a field of its name is no number");
      return {};
    }
    numbers[--count] = float(*number);
  }
  return numbers;
}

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

std::vector<Vec> Base2dModelInfoScript::GetObjFourPositionWithRect(Rect rect) const {
  float right = rect.x + rect.width, bottom = rect.y + rect.height;
  return {FromCanvas({rect.x, rect.y}), FromCanvas({right, rect.y}), FromCanvas({right, bottom}),
          FromCanvas({rect.x, bottom})};
}

Node Base2dModelInfoScript::Lay(std::string_view path, Node obj, std::string imgName, Rect rect, const Laying& how) {
  Node copy = object.Parent().CreateCopy(obj);
  copy.Show();
  copy.SetSprite(path);
  copy.SetLocalPosition(GetObjLocalPositionWithRect(rect));
  if (how.isMirror) {
    imgName = Str::Replace({"left"}, "right", imgName);
    copy.SetLocalAngles({0, 180, 0});
  }
  copy.SetName(imgName);
  if (how.isTransparent) copy.SetAlpha(0);
  if (how.sortingOrder) copy.SetOrder(*how.sortingOrder);
  return copy;
}

Node Base2dModelInfoScript::CreateImage(std::string_view path, Node obj, std::string imgName, Rect rect, Laying how) {
  Node copy = Lay(path, obj, std::move(imgName), rect, how);
  Vec size = GetObjScaleWithRect(rect), drawn = copy.SpriteSize();
  if (drawn.x > 0 && drawn.y > 0) copy.SetScale({size.x / drawn.x, size.y / drawn.y, 1});
  return copy;
}

Node Base2dModelInfoScript::CreateImageSupportFlip(std::string_view path, Node obj, std::string imgName, Rect rect,
                                                   Laying how) {
  Node copy = Lay(path, obj, std::move(imgName), rect, how);
  copy.SetScale({1 / ModelSpriteScale, 1 / ModelSpriteScale, 1});
  copy.Add<FlipScript>()->FoldAround(GetObjScaleWithRect(rect));
  return copy;
}

// ---- Names

Rect Base2dModelInfoScript::GetRectWithName(std::string_view imgName) {
  std::vector<float> n = NumbersIn(imgName, 4, 5, true);
  return n.empty() ? Rect{0, 0, 1, 1} : Rect{n[0], n[2], n[1] - n[0], n[3] - n[2]};
}

Vec Base2dModelInfoScript::GetEarringFixPos(std::string_view imgName) {
  std::vector<float> n = NumbersIn(imgName, 2, 4);
  return n.empty() ? Vec() : Vec(n[0], n[1]);
}

Vec Base2dModelInfoScript::GetNecklaceFixPos(std::string_view imgName) {
  std::vector<float> n = NumbersIn(imgName, 1, 2);
  return n.empty() ? Vec() : Vec(0, n[0]);
}

std::vector<Vec> Base2dModelInfoScript::GetSunglassesFixPos(std::string_view imgName) {
  std::vector<float> n = NumbersIn(imgName, 4, 5);
  n.resize(4);
  return {{n[2], n[3]}, {n[0], n[1]}};
}

// ---- Pupils

void Base2dModelInfoScript::SetPupil(const std::vector<Node>& eyes) {
  pupils_.clear();
  if (eyes.empty()) return;
  Vec least = eyes[0].Position(), most = least;
  for (Node eye : eyes) {
    pupils_.push_back({eye, eye.LocalPosition(), {}, {}});
    least = {std::min(least.x, eye.Position().x), std::min(least.y, eye.Position().y)};
    most = {std::max(most.x, eye.Position().x), std::max(most.y, eye.Position().y)};
  }
  targetSeenAt_ = pupilsCentre_ = (least + most) / 2;
}

void Base2dModelInfoScript::InitFollowingTool(Node target) {
  const float times = MainCamera()->Size() / 3.92f * 1.5f;
  const Vec size = GetObjScaleWithRect(svgHelper.maskCheekRect) * times;
  const Vec &across = PupilMoveLeftToRightBoundary, &up = PupilMoveTopToBottomBoundary;
  boundary_ = Rect::Around(GetObjLocalPositionWithRect(svgHelper.maskCheekRect), {size.x, size.y});
  ratio_ = Vec(size.x > 0 ? (across.x + across.y) / size.x : 0, size.y > 0 ? (up.x + up.y) / size.y : 0) * times;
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
    float share = size > 0 ? std::clamp(way * gaze_ / size, -1.f, 1.f) : 0;
    return share * (share < 0 ? back : forth);
  };
  const Vec way = targetSeenAt_ - pupilsCentre_;
  const Vec &across = PupilMoveLeftToRightBoundary, &up = PupilMoveTopToBottomBoundary;
  const Vec offset(travel(way.x, boundary_.width, across.x, across.y), travel(way.y, boundary_.height, up.y, up.x));
  const Seconds smoothing(speed * (offset == Vec() ? 1 : Length(offset)));
  for (auto& [thing, origin, velocity, raising] : pupils_) {
    if (!thing) continue;
    Vec wanted = thing.Parent().ToWorld(origin) + offset;
    thing.SetPosition(moveImmediately ? wanted
                                      : Follow(thing.Position(), wanted, velocity, smoothing, step_, topSpeed));
  }
}

void Base2dModelInfoScript::ClearFollowing() {
  needsFollowing_ = false;
  target_ = {};
  targetSeenAt_ = pupilsCentre_;
  for (auto& [thing, origin, velocity, raising] : pupils_) {
    velocity = {};
    raising.Stop();
    if (thing) thing.SetLocalPosition(origin);
  }
}

void Base2dModelInfoScript::RaiseUp(size_t pupil) {
  PauseFollowing();
  if (pupil < pupils_.size() && pupils_[pupil].thing)
    pupils_[pupil].raising = pupils_[pupil].thing.MoveTo({0, 0.03}, 0.2s).Relative();
}

void Base2dModelInfoScript::Following(Vec offset) {
  if (!target_) return;
  auto isWithin = [](float at, float from, float size) { return at >= from && at <= from + size; };
  const Vec at = target_.Position();
  const Vec way(isWithin(at.x, boundary_.x, boundary_.width) ? offset.x * ratio_.x : 0,
                isWithin(at.y, boundary_.y, boundary_.height) ? offset.y * ratio_.y : 0);
  for (const Pupil& pupil : pupils_)
    if (pupil.thing) pupil.thing.SetPosition(pupil.thing.Position() + way);
}
COMPONENT(LoadedModelInfoScript);
