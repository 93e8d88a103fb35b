#include "levels/toolkit/rub/rubbed_layer.h"

#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/reminder.h"

namespace {

using Layers = std::vector<Ref<CoverageLayer>>;

float Covered(const Layers& layers) {
  float sum = 0;
  for (Ref<CoverageLayer> layer : layers) sum += layer->AlphaRatio();
  return sum;
}

float Left(Ref<CoverageLayer> layer, bool isOff) { return isOff ? layer->AlphaRatio() : 1 - layer->AlphaRatio(); }

bool AreDone(const Layers& layers, bool isOff, float fraction) {
  return std::ranges::all_of(layers, [=](Ref<CoverageLayer> layer) {
    float now = layer->AlphaRatio();
    return isOff ? now < fraction || now == 0 : now > fraction || now == 1;
  });
}

}  // namespace

Sequence RubbedLayer::RubbedOff(float left, Rubbing how) { return Rubbed(true, left, std::move(how)); }
Sequence RubbedLayer::RubbedIn(float fraction, Rubbing how) { return Rubbed(false, fraction, std::move(how)); }

Sequence RubbedLayer::Rubbed(bool isOff, float fraction, Rubbing how) {
  Layers layers{layer_};
  for (Ref<RubbedLayer> other : how.also) layers.push_back(other->layer_);
  for (Ref<CoverageLayer> layer : layers) {
    if (isOff) layer->BeginWiping(how.after);
    else layer->BeginPainting(how.after);
  }
  Lasting current = how.with ? how.with->MakeCurrent() : Lasting();
  Lasting reminder = Remind([&] {
    auto next = std::ranges::find_if(layers, [=](auto layer) { return !AreDone({layer}, isOff, fraction); });
    return next == layers.end() ? NextMove() : NextMove{.node = how.with, .over = *next};
  });

  auto tell = [&how] {
    if (how.sound != "none") PlaySound(how.sound);
    how.onProgress();
  };
  float heard = Covered(layers);
  Sequence clearing = ClearSpecks(layers, isOff, how.lastSpecks);
  const Lasting untilTheEnd([&clearing] { clearing.Stop(); });
  for (;;) {
    if (how.with && !how.everyFrame) {
      const Awaitable used = how.with->MovedOrDropped();
      co_await Until([&] { return !used.IsRunning() || !clearing.IsRunning(); });
    }
    if (!clearing.IsRunning()) clearing = ClearSpecks(layers, isOff, how.lastSpecks);
    co_await AtEndOfFrame;  // by then the brushes have painted
    if (AreDone(layers, isOff, fraction)) break;
    for (Ref<CoverageLayer> layer : layers)  // finishes layers whose last traces are too faint to be counted
      if (Left(layer, isOff) == 0) layer->Finish(how.lastSpecks);
    if (std::abs(Covered(layers) - heard) <= how.leastProgress) continue;
    heard = Covered(layers);
    // Plays no sound and calls nothing if the tool is already released, as after a flick.
    if (how.with && !how.with->IsHeld()) continue;
    tell();
  }
  if (how.tellsOfTheEnd) tell();
  for (Ref<CoverageLayer> layer : layers) layer->Finish(how.lastSpecks);
  if (!how.with) co_return;
  const Awaitable lastStroke = After(0.4s, [] {});  // the player may finish the last stroke before the tool leaves
  co_await Until([&] { return !how.with->IsHeld() || !lastStroke.IsRunning(); });
}

// When the player pauses, finishes layers that have only a few specks or gaps left, and then ends.
Sequence RubbedLayer::ClearSpecks(Layers layers, bool isOff, Seconds fade) {
  constexpr float few = 0.03;
  std::vector<float> before(layers.size());
  for (bool hasFinished = false; !hasFinished;) {
    co_await 0.5s;
    for (size_t i = 0; i < layers.size(); i++) {
      const float left = Left(layers[i], isOff);
      if (std::exchange(before[i], left) != left || left == 0 || left > few) continue;
      layers[i]->Finish(fade);
      hasFinished = true;
    }
  }
}
COMPONENT(RubbedLayer);
