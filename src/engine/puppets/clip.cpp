#include "engine/puppets/clip.h"

#include <cmath>

#include "engine/inside.h"
#include "engine/run/tween_process.h"
#include "engine/store/formats.h"
#include "engine/store/json.h"

namespace engine::inside {

// ---- Poses

static Vec Times(Vec a, Vec b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }

void Pose::Add(const Pose& more) {
  move += more.move;
  turn += more.turn;
  grow = Times(grow, more.grow);
  fade *= more.fade;
  if (more.isSeen) isSeen = more.isSeen;
}

Pose Pose::Toward(const Pose& to, float progress) const {
  return {Between(move, to.move, progress), Between(turn, to.turn, progress), Between(grow, to.grow, progress),
          Between(fade, to.fade, progress), to.isSeen};
}

Pose Motion::At(float seconds) const {
  if (every > 0) seconds = std::fmod(seconds, every);
  auto next = std::ranges::find_if(keys, [seconds](const Key& key) { return key.at > seconds; });
  if (next == keys.begin()) return next->pose;
  const Key& last = next[-1];
  if (next == keys.end() && every == 0) return last.pose;
  // The motion repeats, so the first key follows the last one
  const Key to = next == keys.end() ? Key{every, keys[0].pose} : *next;
  Pose pose = last.pose.Toward(to.pose, EasedProgress(ease, (seconds - last.at) / (to.at - last.at)));
  pose.isSeen = last.pose.isSeen;
  return pose;
}

// ---- Reading clips from the scene

Clips::Clips(const Component& puppet) {
  if (const Json* said = SettingOf(puppet, "always")) always = Read(*said);
  if (const Json* said = SettingOf(puppet, "clips"))
    for (const Json::Member& clip : said->AllMembers()) {
      clip.value.MarkRead();
      list.push_back(Read(clip.value));
      list.back().name = clip.name;
    }
}

const Clip& Clips::Named(std::string_view name) const {
  for (std::string_view wanted : {name, std::string_view("*")}) {
    auto found = std::ranges::find(list, wanted, &Clip::name);
    if (found != list.end()) return *found;
  }
  LogWarning("Unknown clip \"" + std::string(name) + "\"");
  static const Motion hop{.keys = {{0, {.grow = {1, 1, 1}}},
                                   {0.2f, {.grow = {1.03f, 0.96f, 1}}},
                                   {0.5f, {.grow = {0.98f, 1.03f, 1}}},
                                   {1, {.grow = {1, 1, 1}}}}};
  static const Clip unknown{.motions = {hop}};
  return unknown;
}

size_t Clips::Part(const std::string& name) {
  auto found = std::ranges::find(parts, name);
  if (found == parts.end()) found = parts.insert(found, name);
  return found - parts.begin();
}

Clip Clips::Read(const Json& from) {
  Clip clip;
  if (const Json* others = from.Find("like")) TakeOver(*others, clip);
  if (const Json* lasts = from.Find("lasts")) inside::Read(*lasts, clip.lasts);
  if (const Json* events = from.Find("tells"))
    for (const Json::Member& event : events->AllMembers()) {
      event.value.MarkRead();
      inside::Read(event.value, clip.events.emplace_back(ParseNumber(event.name).value_or(0), "").second);
    }
  ReadPart(from, 0, clip);
  for (const Json::Member& member : from.AllMembers()) {
    if (!member.value.IsObject() || !std::isupper((unsigned char)member.name[0])) continue;
    member.value.MarkRead();
    for (size_t begin = 0; begin < member.name.size();) {
      size_t comma = std::min(member.name.find(',', begin), member.name.size());
      ReadPart(member.value, Part(member.name.substr(begin, comma - begin)), clip);
      begin = std::min(member.name.find_first_not_of(", ", comma), member.name.size());
    }
  }
  return clip;
}

void Clips::TakeOver(const Json& names, Clip& clip) const {
  for (const Json& said : names.Items()) {
    std::string name;
    inside::Read(said, name);
    auto other = std::ranges::find(list, name, &Clip::name);
    if (other == list.end())
      return LogError(said.Where() + ": unknown clip \"" + name + "\" (it must come before this one)");
    if (&said == names.Items().data()) clip.lasts = other->lasts;
    clip.motions.insert(clip.motions.end(), other->motions.begin(), other->motions.end());
  }
}

void Clips::ReadPart(const Json& from, size_t part, Clip& clip) {
  float every = 0;
  Ease ease = Ease::InOutSine;
  if (const Json* said = from.Find("every")) inside::Read(*said, every);
  if (const Json* said = from.Find("ease")) inside::Read(*said, ease);
  for (const char* word : {"move", "turn", "grow", "fade", "seen"})
    if (const Json* said = from.Find(word)) {
      Motion motion = ReadMotion(*said, word, clip.lasts, every);
      motion.part = part;
      motion.ease = ease;
      clip.motions.push_back(std::move(motion));
    }
}

static Pose ReadPose(const Json& from, const std::string& word) {
  Pose pose;
  if (word == "seen") {
    Read(from, pose.isSeen.emplace());
  } else if (word == "fade") {
    Read(from, pose.fade);
  } else if (word == "move") {
    Read(from, pose.move);
  } else if (from.IsList()) {
    Read(from, word == "turn" ? pose.turn : pose.grow);
    if (word == "grow" && from.Items().size() < 3) pose.grow.z = 1;
  } else {
    float number = 0;
    Read(from, number);
    if (word == "turn") pose.turn.z = number;
    else pose.grow = Vec(1, 1, 1) * number;
  }
  return pose;
}

// Reads one value, a list of values in even steps, or values with their times in seconds: { "0.5": 15, "1.2": 0 }.
Motion Clips::ReadMotion(const Json& from, const std::string& word, float lasts, float every) const {
  Motion motion{.every = every};
  if (from.IsObject()) {
    for (const Json::Member& member : from.AllMembers()) {
      member.value.MarkRead();
      motion.keys.push_back({float(ParseNumber(member.name).value_or(0)), ReadPose(member.value, word)});
    }
    if (motion.keys.empty() || motion.keys[0].at > 0) motion.keys.insert(motion.keys.begin(), Key{});
  } else if (from.IsList() && !from.Items().empty()) {
    size_t count = from.Items().size();
    float step = every > 0 ? every / float(count) : lasts / float(std::max<size_t>(count - 1, 1));
    for (size_t i = 0; i < count; i++) motion.keys.push_back({step * float(i), ReadPose(from.Items()[i], word)});
  } else {
    motion.keys.push_back({0, ReadPose(from, word)});
  }
  return motion;
}

}  // namespace engine::inside
