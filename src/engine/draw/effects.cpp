#include "engine/draw/effects.h"

#include <map>

#include "engine/assets/package.h"
#include "engine/assets/scene.h"
#include "engine/assets/texture.h"
#include "engine/inside.h"
#include "engine/store/json.h"

namespace engine::inside {

void Read(const Json& from, Range& to) {
  if (from.IsList()) {
    Vec both;
    Read(from, both);
    to = {both.x, both.y};
  } else {
    Read(from, to.from);
    to.to = to.from;
  }
}

namespace {

// Reads image names, and starts to load the images in the background, so that the first effect needn't wait.
void ReadPictures(const Json& from, Spray& spray) {
  std::vector<std::string> names;
  if (from.IsList()) Read(from, names);
  else Read(from, names.emplace_back());
  for (const std::string& name : names)
    if (auto sprite = LoadSprite(name.find('/') == name.npos ? "particles/" + name : name)) {
      spray.pictures.push_back(sprite);
      ReadAhead(sprite->texture);
    }
}

Spray ReadSpray(const Json& from) {
  Spray spray;
  auto read = [&from](const char* name, auto& to) {
    if (const Json* said = from.Find(name)) Read(*said, to);
  };
  if (const Json* picture = from.Find("picture")) ReadPictures(*picture, spray);
  read("colors", spray.colors);
  read("count", spray.count);
  read("during", spray.during);
  read("after", spray.after);
  read("endless", spray.isEndless);
  read("area", spray.area);
  read("life", spray.life);
  read("size", spray.size);
  read("speed", spray.speed);
  read("towards", spray.towards);
  read("spread", spray.spread);
  read("gravity", spray.gravity);
  read("drag", spray.drag);
  read("sway", spray.sway);
  read("swaysPerSecond", spray.swaysPerSecond);
  read("angle", spray.angle);
  read("turn", spray.turn);
  read("flipsPerSecond", spray.flipsPerSecond);
  read("alongWay", spray.isAlongWay);
  read("follows", spray.isFollowing);
  read("grows", spray.grows);
  read("fades", spray.fades);
  if (spray.colors.empty()) spray.colors = {{}};
  return spray;
}

std::map<std::string, Effect, std::less<>> ReadEffects() {
  std::map<std::string, Effect, std::less<>> effects;
  std::string message, text = ReadText("effects.json");
  if (text.empty()) return effects;
  auto all = Json::Parse(text, "effects.json", message, Json::Comments::Allowed);
  if (!all) return LogError(message), effects;
  for (const auto& [name, sprays] : all->AllMembers()) {
    sprays.MarkRead();
    Effect& effect = effects[name];
    if (sprays.IsList())
      for (const Json& spray : sprays.Items()) effect.push_back(ReadSpray(spray));
    else effect.push_back(ReadSpray(sprays));
  }
  for (const Json::Member* word : all->Unread())
    LogError(word->value.Where() + ": unknown setting \"" + word->name + "\"");
  return effects;
}

}  // namespace

const Effect* EffectNamed(std::string_view name) {
  static const auto effects = ReadEffects();
  auto found = effects.find(name);
  return found == effects.end() ? nullptr : &found->second;
}

}  // namespace engine::inside
