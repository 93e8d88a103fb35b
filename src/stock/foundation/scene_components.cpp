#include "stock/foundation/scene_components.h"

#include "engine/draw/scene.h"
#include "engine/run/window.h"
#include "engine/store/files.h"
#include "engine/store/formats.h"
#include "engine/time.h"

OnParticlePlayOver::OnParticlePlayOver() { object.Add<Particles>()->OnEnd({this, &OnParticlePlayOver::Tell}); }
void OnParticlePlayOver::Tell() {
  // Iterates over a copy, as a callback may clear the list
  for (const Callback<>& callback : std::vector(onPlayOver_)) callback();
}
COMPONENT(OnParticlePlayOver);

void CameraWidthLimit::BeforeFirstFrame() {
  float targetAspectRatio = Screen().width / Screen().height;
  if (!camera) camera = CameraNamed(cameraName_);
  camera->SetSize(std::max(baseAspectRatio_ / targetAspectRatio * 7, 7.f));
}
COMPONENT(CameraWidthLimit);

void AutoRotateScript::EveryFrame(Seconds time) {
  object.SetLocalAngles({.z = object.LocalAngles().z + speed_ * time.count()});
}
COMPONENT(AutoRotateScript);

void SortOrder::BeforeFirstFrame() {
  object.SetLayer(layer_);
  object.SetOrder(order_);
}
COMPONENT(SortOrder);

void screenshot::AfterMoves(Seconds) {
  if (!std::exchange(TakeAShot, false) && !WasSpacePressed()) return;
  draw::Texture large = draw::MakeTexture(int(Screen().width) * 2, int(Screen().height) * 2);
  inside::DrawScene(large);
  const std::vector<std::uint8_t> png = draw::ToPng(draw::Read(large));
  draw::Free(large);
  std::string name = "shot_" + WithDecimals(GameTime().count(), 2) + ".png";
  DataFolder().Write(name, std::string(png.begin(), png.end()));
}
COMPONENT(screenshot);
