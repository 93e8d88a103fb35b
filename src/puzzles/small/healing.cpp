/*
 * Fades in a whole picture and sweeps a light over a mended one, both within healTime, so that
 * they end together when started together.
 */
#include "puzzles/small/healing.h"

constexpr Seconds healTime = 0.9s;

Tween Heal(Node whole) {
  whole.Show();
  return whole.FadeTo(1, healTime).From(0.f);
}

void RunLightOver(Node mended) {
  constexpr int aboveAll = 100;
  const Rect box = mended.Bounds();
  Node gleam = mended.Parent().CreateFrom("Gleam"), light = gleam.Child("Light");
  light.ShowInside(mended);
  light.SetOrder(aboveAll);
  const Rect band = light.Bounds();
  light.SetScale(box.width * 1.5f / band.width);
  light.SetAngles({.z = 20});
  // Measured after scaling and tilting, so the light starts just below the picture and ends just
  // above it.
  const float reach = light.Bounds().height / 2, x = box.Centre().x;
  light.MoveTo({x, box.y + box.height + reach}, healTime, Ease::InOutSine).From({x, box.y - reach});
  gleam.Destroy(healTime);
}
