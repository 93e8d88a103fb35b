#include "stock/levels/dressed_face.h"

#include "engine/store/formats.h"
#include "foundation/str.h"
#include "stock/levels/level_parts.h"

namespace {

// Parses the last `count` numbers of a name. Returns nothing if the name doesn't have `fields` fields, separated by
// "_". With mayHaveMore, more fields are allowed.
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

std::vector<Vec> DressedModelInfoScript::GetObjFourPositionWithRect(Rect rect) const {
  float right = rect.x + rect.width, bottom = rect.y + rect.height;
  return {FromCanvas({rect.x, rect.y}), FromCanvas({right, rect.y}), FromCanvas({right, bottom}),
          FromCanvas({rect.x, bottom})};
}

Node DressedModelInfoScript::Lay(std::string_view path, Node obj, std::string imgName, Rect rect, const Laying& how) {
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

Node DressedModelInfoScript::CreateImage(std::string_view path, Node obj, std::string imgName, Rect rect, Laying how) {
  Node copy = Lay(path, obj, std::move(imgName), rect, how);
  Vec size = GetObjScaleWithRect(rect), drawn = copy.SpriteSize();
  if (drawn.x > 0 && drawn.y > 0) copy.SetScale({size.x / drawn.x, size.y / drawn.y, 1});
  return copy;
}

Node DressedModelInfoScript::CreateImageSupportFlip(std::string_view path, Node obj, std::string imgName, Rect rect,
                                                    Laying how) {
  Node copy = Lay(path, obj, std::move(imgName), rect, how);
  copy.SetScale({1 / ModelSpriteScale, 1 / ModelSpriteScale, 1});
  FoldAround(copy.Add<FlipScript>(), GetObjScaleWithRect(rect));
  return copy;
}

// ---- Positions in image names

Rect DressedModelInfoScript::GetRectWithName(std::string_view imgName) {
  std::vector<float> n = NumbersIn(imgName, 4, 5, true);
  return n.empty() ? Rect{0, 0, 1, 1} : Rect{n[0], n[2], n[1] - n[0], n[3] - n[2]};
}

Vec DressedModelInfoScript::GetEarringFixPos(std::string_view imgName) {
  std::vector<float> n = NumbersIn(imgName, 2, 4);
  return n.empty() ? Vec() : Vec(n[0], n[1]);
}

Vec DressedModelInfoScript::GetNecklaceFixPos(std::string_view imgName) {
  std::vector<float> n = NumbersIn(imgName, 1, 2);
  return n.empty() ? Vec() : Vec(0, n[0]);
}

std::vector<Vec> DressedModelInfoScript::GetSunglassesFixPos(std::string_view imgName) {
  std::vector<float> n = NumbersIn(imgName, 4, 5);
  n.resize(4);
  return {{n[2], n[3]}, {n[0], n[1]}};
}

void DressedModelInfoScript::RaiseUp(size_t pupil) {
  PauseFollowing();
  if (pupil < pupils_.size() && pupils_[pupil].node) pupils_[pupil].node.MoveTo({0, 0.03}, 0.2s).Relative();
}

void DressedModelInfoScript::Following(Vec offset) {
  if (!target_) return;
  auto isWithin = [](float at, float from, float size) { return at >= from && at <= from + size; };
  const Vec at = target_.Position(), &across = PupilMoveLeftToRightBoundary, &up = PupilMoveTopToBottomBoundary;
  const Vec ratio(boundary_.width > 0 ? (across.x + across.y) / boundary_.width : 0,
                  boundary_.height > 0 ? (up.x + up.y) / boundary_.height : 0);
  const Vec way(isWithin(at.x, boundary_.x, boundary_.width) ? offset.x * ratio.x * TimesOfFace() : 0,
                isWithin(at.y, boundary_.y, boundary_.height) ? offset.y * ratio.y * TimesOfFace() : 0);
  for (const Pupil& pupil : pupils_)
    if (pupil.node) pupil.node.SetPosition(pupil.node.Position() + way);
}
COMPONENT(DressedModelInfoScript);
