#include "engine/puppets/poked.h"

#include <array>

#include "engine/collider.h"
#include "engine/draw/drawable.h"
#include "engine/puppets/puppets.h"

namespace engine::inside {

namespace {

using Words = std::span<const std::string_view>;
constexpr std::array<std::string_view, 7> glad{"EyesGlad", "Glad", "Happy", "Joy", "Glee", "Laugh", "Giggle"};
constexpr std::array<std::string_view, 2> shut{"EyesClosed", "EyesShut"};
constexpr std::array<std::string_view, 9> open{"EyesOpen", "Eyes",    "Awake", "Calm", "Watching",
                                               "Waiting",  "Hopeful", "Smile", "Open"};
constexpr std::array<std::string_view, 2> asleep{"Asleep", "Dozing"};

// Among its parts, and theirs
Node Find(Node whole, Words names, bool isShown) {
  for (Node part : whole.Children())
    if (part.IsShown() == isShown && std::ranges::find(names, part.Name()) != names.end()) return part;
  for (Node part : whole.Children())
    if (Node found = part.IsShown() ? Find(part, names, isShown) : Node()) return found;
  return {};
}

bool IsWorkedOn(Node character) {
  return !character.All<Collider>().empty() ||
         std::ranges::any_of(character.All<Drawable>(), [](Ref<Drawable> drawn) { return drawn->ReplacesPicture(); });
}

Motion Squash(std::initializer_list<Key> keys) { return {.keys = keys}; }
Key Grown(float at, float wide, float high) { return {at, {.grow = {wide, high, 1}}}; }

Motion Seen(size_t part, bool isSeen, float from, float to) {
  return {.part = part, .keys = {{0, {}}, {from, {.isSeen = isSeen}}, {to, {}}}};
}

}  // namespace

Clip PokedClip(Node character, const std::function<size_t(Node)>& partOf) {
  Clip clip{.name = std::string(poked), .lasts = 0.6};
  const Node laughing = Find(character, glad, false), closed = Find(character, shut, false);
  const Node eyes = laughing ? laughing : closed;
  const Node opened = eyes ? Find(eyes.Parent(), open, true) : Node();
  if (eyes && (laughing || opened)) {
    const float until = laughing ? 0.6f : 0.25f;
    clip.motions.push_back(Seen(partOf(eyes), true, 0.04f, until));
    if (opened) clip.motions.push_back(Seen(partOf(opened), false, 0.04f, until));
  }
  if (IsWorkedOn(character)) return clip;
  if (Find(character, asleep, true) || Find(character, shut, true)) {
    clip.lasts = 1;
    clip.motions.push_back(
        Squash({Grown(0, 1, 1), Grown(0.25f, 1.05f, 0.92f), Grown(0.6f, 0.98f, 1.04f), Grown(1, 1, 1)}));
  } else {
    clip.motions.push_back(Squash({Grown(0, 1, 1), Grown(0.1f, 1.18f, 0.78f), Grown(0.24f, 0.93f, 1.1f),
                                   Grown(0.4f, 1.04f, 0.96f), Grown(0.6f, 1, 1)}));
  }
  return clip;
}

}  // namespace engine::inside
