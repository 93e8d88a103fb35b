/*
 * Shows, rubs, paints and glues the nails of a salon, layer by layer. Start picks the visible
 * layers from a table; the other methods fetch one layer across the nails in child order. Rubbing
 * and painting run on the first nail's layer, with the other nails linked to it, so one awaited
 * sequence covers the whole hand.
 */
#include "levels/makeup/nails.h"

#include <cmath>
#include <map>
#include <ranges>

namespace {

using enum NailSalonStep;

// Layers that a step doesn't list are hidden. `None` has no entry, so starting it makes `at`
// throw.
const std::map<NailSalonStep, std::vector<std::string>> layersSeen = {
    {RemoveDirty, {"Long", "Dirt"}}, {TrimNail, {"Cut", "Long"}},   {Manicure, {"Filed", "Cut"}},
    {BuffNail, {"Clean", "Filed"}},  {NailWithGlue, {"Clean"}},     {PatchNail, {"Clean", "Glue"}},
    {ColorPolish, {"White", "Red"}}, {GoldPolish, {"Red", "Gold"}}, {TopPolish, {"Red", "Gold", "Coat"}},
};

}  // namespace

void Nails::Start(NailSalonStep step) {
  curStep_ = step;
  for (Node nail : object.Children())
    for (Node layer : nail.Children()) layer.Show(std::ranges::count(layersSeen.at(step), layer.Name()) > 0);
}

std::vector<Node> Nails::All(std::string_view layer) const {
  std::vector<Node> all;
  for (Node nail : object.Children()) all.push_back(nail.Child(layer));
  return all;
}

void Nails::ShowNails(std::string_view layer, bool areShown) const {
  for (Node nail : All(layer)) nail.Show(areShown);
}

// Takes the name by value, as a coroutine may outlive the caller's string.
Sequence Nails::RubbedOff(std::string layer, float left, float silent) {
  const std::vector<Node> nails = All(layer);
  std::vector<float> heard(nails.size(), 1);
  Rubbing how = OnAllFingers(layer);
  how.sound = "none";
  how.onProgress = {this, [&] {
                      for (size_t i = 0; i < nails.size(); i++) {
                        // With `silent` at 0.1, a change from 0.30 to 0.25 is heard, but one from
                        // 0.12 to 0.08 isn't.
                        const float now = nails[i].Get<CoverageLayer>()->AlphaRatio();
                        if (std::exchange(heard[i], now) != now && now > silent) PlaySound("paint");
                      }
                    }};
  // One float above `left`, so that a ratio of exactly `left` is already below the limit.
  co_await nails.front().Add<RubbedLayer>()->RubbedOff(std::nextafter(left, 1.f), how);
}

Sequence Nails::PaintedIn(std::string_view layer, float fraction, Ref<Tool> brush) {
  return All(layer).front().Add<RubbedLayer>()->RubbedIn(std::nextafter(fraction, 0.f), OnAllFingers(layer, brush));
}

Rubbing Nails::OnAllFingers(std::string_view layer, Ref<Tool> with) const {
  Rubbing how{.with = with, .after = 0.3s, .sound = "paint"};
  for (Node nail : All(layer) | std::views::drop(1)) how.also.push_back(nail.Add<RubbedLayer>());
  return how;
}

bool Nails::CheckGlue(Vec nozzle) {
  std::vector<Node> bare = All("Clean");
  std::erase_if(bare, [](Node nail) { return nail.Parent().Child("Glue").IsShown(); });
  Node nail = NailAt(nozzle, bare, 1.5);  // a larger hit area, as the opening of the nozzle is hard to see
  // A miss still returns true when no bare nail was left to hit.
  if (!nail) return bare.empty();
  nail.Parent().Child("Glue").Show();
  PlaySound("foam");
  // `bare` was counted before this drop, so 1 means that the last nail has just got its glue.
  return bare.size() == 1;
}
COMPONENT(Nails);

Node NailAt(Vec point, const std::vector<Node>& nails, float times, Vec more) {
  for (Node nail : nails)
    if (Rect::Around(nail.Position(), nail.SpriteSize() * times + more).Contains(point)) return nail;
  return {};
}
