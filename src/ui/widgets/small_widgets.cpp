#include "ui/widgets/small_widgets.h"

#include <numbers>

#include "data/global.h"
#include "engine/draw/cut.h"
#include "engine/draw/sprite.h"
#include "engine/messages.h"
#include "foundation/engine_extension.h"
#include "services/outside.h"

using inside::Object;

// ---- Other sizes on other screens

namespace {

// What is stretched over its parent keeps its frame along one side only, away from the edge that it hangs on.
void KeepStretchedFrame(Ref<Area> area, Vec scale, float by) {
  Rect inside = area->Inside();
  Vec pivot(-inside.x / inside.width, -inside.y / inside.height);
  auto isAt = [](float share, float place) { return std::abs(share - place) < 0.01f; };
  if (isAt(pivot.y, 1)) area->SetSize({.y = inside.height * scale.y / by});
  else if (isAt(pivot.x, 0) || isAt(pivot.x, 0.5f)) area->SetSize({.x = inside.width * scale.x / by});
}

bool IsStretched(Node thing) {
  const Object& object = Object::Must(thing);
  return object.across == inside::Anchor::Both && object.up == inside::Anchor::Both;
}

}  // namespace

ScreenAdaptor::ScreenAdaptor(bool knowsModels) : now_(Choose(FromScene("knowsIpadModels", knowsModels))) {
  now_.scale /= GetAdaptionScale();
}

float ScreenAdaptor::GetAdaptionScale() const {
  if (onlyAdaptorIOS_) return 1;
  Rect screen = Screen();
  Vec display = The<Device>().Resolution().value_or(Vec(screen.width, screen.height));
  return std::nearbyint(display.y / screen.height * screen.width) / display.x;
}

ScreenAdaptor::Fit ScreenAdaptor::Choose(bool knowsModels) const {
  float tall = Screen().height / Screen().width;
  Fit usual{FromScene("iphone8Scale", 1), FromScene("iphone8Offset", Vec())};
  Fit high{FromScene("iphoneXScale", 1), FromScene("iphoneXOffset", Vec())};
  Fit tablet{FromScene("ipadScale", 1), FromScene("ipadOffset", Vec())};
  Fit between{FromScene("androidIpadScale", 1), FromScene("androidIpadOffset", Vec())};
  if (tall > 2) return high;
  if (tall < 1.4f) return tablet;
  if (knowsAndroidPads_) return tall <= 1.7f ? between : usual;
  bool isNarrowIpad = The<Device>().DeviceModel().find("iPad") != std::string::npos ||
                      (Screen().width == 1640 && Screen().height == 2360);
  return knowsModels && isNarrowIpad ? tablet : usual;
}

void IOSAdaptorHelper::HandleAdaptor(float scale, Vec offset) {
  const float across = onlyY_ ? 1 : scale, up = onlyX_ ? 1 : scale;
  object.SetLocalPosition(oriPos_ + offset);
  if (type_ == AdaptorType::Size) {
    area_->SetSize({.x = oriSize_.x * across, .y = oriSize_.y * up});
    return;
  }
  if (type_ == AdaptorType::KeepSizeScale) {
    if (IsStretched(object) && !onlyX_ && !onlyY_) KeepStretchedFrame(area_, oriVector_, scale);
    else area_->SetSize({.x = oriSize_.x / across, .y = oriSize_.y / up});
  }
  object.SetScale({.x = oriVector_.x * across, .y = oriVector_.y * up});
}
COMPONENT(IOSAdaptorHelper);

CameraIOSAdaptor::CameraIOSAdaptor() : ScreenAdaptor(true) {
  constexpr float pixelsPerUnit = 200;
  Ref<Camera> camera = object.Add<Camera>();
  camera->SetSize(camera->Size() / Scale());
  object.SetPosition(object.Position() - Offset() / pixelsPerUnit);
}
COMPONENT(CameraIOSAdaptor);

AboveBanner::AboveBanner() : whenBannerChanges_(Listen<bool>("ShowBanner", {this, &AboveBanner::Adjust})) {
  Adjust(Global::IsBannerActive);
}

void AboveBanner::Adjust(bool isBannerShown) {
  if (std::exchange(isRaised_, isBannerShown) == isBannerShown) return;
  EngineExtension::AddLocalPositionY(object, isBannerShown ? by_ : -by_);
}
COMPONENT(AboveBanner);

// ---- A lever

void ImageDrap::SetImageDragCallback(Callback<> left, Callback<> right, Callback<> stop) {
  left_ = std::move(left);
  right_ = std::move(right);
  stop_ = std::move(stop);
}

bool ImageDrap::HandleDragBegin(const Finger& finger) {
  startX_ = finger.position.x - finger.swipe.x;
  return true;
}

void ImageDrap::HandleDrag(const Finger& finger) {
  if (finger.position.x != startX_) Tilt(finger.position.x > startX_ ? 1 : -1);
}

void ImageDrap::Tilt(int side) {
  if (std::exchange(side_, side) == side) return;
  constexpr float rotateZ = 15;
  object.StopMoving();
  object.LocalRotateTo({.z = -rotateZ * float(side)}, 0.25s);
  Callback<> tilted = side < 0 ? left_ : side > 0 ? right_ : stop_;
  tilted();
}
COMPONENT(ImageDrap);

// ---- Lists

// A list that gives way at its end has to be pulled on. One that doesn't stays exactly there.
bool ScrollViewHelper::IsPulled() const {
  constexpr float far = 30;
  return Way() == length_ || Way() > length_ + far;
}

void ScrollViewHelper::HandleDrag(const Finger& finger) {
  ScrollView::HandleDrag(finger);
  callback1(IsPulled());
}

void ScrollViewHelper::HandleDragEnd(const Finger& finger) {
  bool wasPulled = IsPulled();
  ScrollView::HandleDragEnd(finger);
  callback1(false);
  if (wasPulled) callback2();
}
COMPONENT(ScrollViewHelper);
COMPONENT(ScrollViewNevigation);

// ---- Pictures

void ExtendImage::Draw(const Look& look) {
  Object& thing = Object::Must(object);
  if (!thing.sprite || !mask_) return;
  inside::OnTexture outline = inside::OnGpu(*thing.sprite), picture = inside::OnGpu(*mask_);
  Rect area = thing.sprite->Area();
  float cell = width - off, all = cell * float(culumn);
  Rect part{(vec.x * cell + offset2.x - center.x + area.x) / all,
            (vec.y * cell + offset2.y + center.y - area.y - area.height) / all, area.width / all, area.height / all};
  part = {picture.part.x + part.x * picture.part.width, picture.part.y + part.y * picture.part.height,
          part.width * picture.part.width, part.height * picture.part.height};
  std::vector<draw::Mask> masks(look.masks.begin(), look.masks.end());
  masks.push_back({.shape = inside::Corners(thing.World(), area, outline.part), .picture = outline.texture});
  draw::Draw({.picture = picture.texture, .veil = look.veil, .isGrey = look.isGreyed},
             inside::Corners(thing.World(), area, part, look.color), masks);
}
COMPONENT(ExtendImage);

void ImageGradient::Show(std::vector<Key> keys, float angle) {
  keys.resize(std::min<size_t>(keys.size(), 5));
  keys_ = std::move(keys);
  angle_ = angle;
}

// Between two keys a colour changes evenly along the way, so each band between them is one shape.
void ImageGradient::Draw(const Look& look) {
  Object& thing = Object::Must(object);
  if (!thing.sprite || keys_.empty()) return;
  Rect area = thing.sprite->Area();
  float turn = angle_ * std::numbers::pi_v<float> / 180;
  Vec way(std::cos(turn), std::sin(turn)), across(-way.y, way.x);
  float length = std::abs(way.x) * area.width + std::abs(way.y) * area.height;
  Vec start = area.Centre() - way * (length / 2);
  auto timeAt = [&](Vec point) { return ((point.x - start.x) * way.x + (point.y - start.y) * way.y) / length; };

  inside::OnTexture picture = inside::OnGpu(*thing.sprite);
  draw::Shape rest = inside::Corners({}, area, picture.part);
  for (size_t i = 0; i <= keys_.size() && !rest.empty(); i++) {
    const Key &from = keys_[i == 0 ? 0 : i - 1], &to = keys_[std::min(i, keys_.size() - 1)];
    Vec end = start + way * (length * to.time);
    const bool isLast = i == keys_.size();
    draw::Shape band = isLast ? rest : draw::LeftOf(end, end + across, rest);
    rest = isLast ? draw::Shape() : draw::LeftOf(end + across, end, rest);
    const float apart = to.time - from.time;
    for (draw::Vertex& corner : band) {
      float share = apart > 0 ? std::clamp((timeAt(corner.position) - from.time) / apart, 0.f, 1.f) : 1;
      corner.color = inside::Between(from.color, to.color, share);
      corner.color.a *= look.color.a;
      corner.position = thing.World().Point(corner.position);
    }
    draw::Draw({.picture = picture.texture, .veil = look.veil, .isGrey = look.isGreyed}, band, look.masks);
  }
}
COMPONENT(ImageGradient);
