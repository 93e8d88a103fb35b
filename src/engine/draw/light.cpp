/*
 * Picks the light and the shadow style that count, and turns them into the renderer's settings for
 * a view. Light and Shadows objects enter a list when constructed and leave it when destroyed; the
 * newest one that is shown and enabled wins. ShadowStyleFor takes its direction from LightingFor,
 * so that shading and shadows agree.
 */
#include "engine/draw/light.h"

#include "engine/draw/quality.h"
#include "engine/inside.h"
#include "engine/room.h"

namespace engine {

namespace {

std::vector<Light*> lights;
std::vector<Shadows*> shadows;

template <class T> T* NewestShown(const std::vector<T*>& all) {
  auto found = std::find_if(all.rbegin(), all.rend(),
                            [](T* one) { return one->object && one->object.IsShown() && one->IsEnabled(); });
  return found == all.rend() ? nullptr : *found;
}

}  // namespace

Light::Light()
    : color(FromScene("color", Color())), intensity(FromScene("intensity", 1)), shadow(FromScene("shadow", 1)) {
  lights.push_back(this);
}
Light::~Light() { std::erase(lights, this); }

Ref<Light> Light::Shining() {
  Light* light = NewestShown(lights);
  return light ? Ref<Light>(light) : nullptr;
}
COMPONENT(Light);

Shadows::Shadows() {
  style.color = FromScene("color", style.color);
  style.floor = FromScene("floor", style.floor);
  if (inside::SettingOf(*this, "wall")) style.wall = float(FromScene("wall"));
  style.reach = FromScene("reach", style.reach);
  style.onToys = FromScene("onToys", style.onToys);
  shadows.push_back(this);
}
Shadows::~Shadows() { std::erase(shadows, this); }

Shadows::Style Shadows::Current() {
  Shadows* newest = NewestShown(shadows);
  return newest ? newest->style : Style();
}
COMPONENT(Shadows);

draw::Lighting inside::LightingFor(const draw::View& view) {
  Ref<Light> light = Light::Shining();
  if (!light || draw::quality.lightCount == 0) return {};
  // ToView subtracts the origin again, so only a direction remains: the reverse of the light's z
  // axis, in view space.
  Vec toSun = view.ToView(view.origin - Compose({}, light.Angles(), {1, 1, 1}).z);
  return {toSun, light->color, light->intensity};
}

draw::ShadowStyle inside::ShadowStyleFor(const draw::View& view, int rows) {
  const Shadows::Style style = Shadows::Current();
  draw::ShadowStyle shadows{.floor = style.floor, .color = style.color, .onToys = style.onToys};
  // Resolution 0 halves the rows, and 1 keeps them.
  shadows.rows = std::max(rows * (draw::quality.shadowResolution + 1) / 2, 1);
  shadows.isSoft = draw::quality.shadows == draw::Quality::All;
  if (draw::quality.shadows == draw::Quality::None) shadows.color.a = shadows.onToys = 0;
  // Height is now measured towards -z, so a wall at z = 5 lies at height -5.
  if (style.wall) shadows.up = {0, 0, -1}, shadows.floor = -*style.wall;
  if (Ref<Light> light = Light::Shining()) shadows.color.a *= light->shadow;

  Vec down = view.origin - view.ToWorld(LightingFor(view).toSun);
  float steep = -Dot(down, shadows.up);
  Vec aside = down + shadows.up * steep;
  // The shift per unit of height: light that falls by 0.8 and drifts by 0.6 gives 0.75. `reach`
  // limits it for flat light, and 1e-3 prevents a division by zero.
  if (float far = Length(aside); far > 1e-4f)
    shadows.aside = aside / far * std::min(far / std::max(steep, 1e-3f), style.reach);
  return shadows;
}

}  // namespace engine
