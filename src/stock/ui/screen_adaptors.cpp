#include "stock/ui/screen_adaptors.h"

#include "engine/objects/object.h"
#include "services/outside.h"

using inside::Object;

namespace {

// Resizes the frame of a node that is stretched over its parent, to make up for the scale `by`: in height if the pivot
// is at the upper edge, in width if it is at the left edge or in the middle.
void KeepStretchedFrame(Ref<ScreenRect> area, Vec scale, float by) {
  Rect inside = area->LocalRect();
  Vec pivot(-inside.x / inside.width, -inside.y / inside.height);
  auto isAt = [](float fraction, float place) { return std::abs(fraction - place) < 0.01f; };
  if (isAt(pivot.y, 1)) area->SetSize({.y = inside.height * scale.y / by});
  else if (isAt(pivot.x, 0) || isAt(pivot.x, 0.5f)) area->SetSize({.x = inside.width * scale.x / by});
}

bool IsStretched(Node node) {
  const Object& object = Object::Must(node);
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
