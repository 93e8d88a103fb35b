#include "engine/puppet.h"

#include <array>

#include "engine/objects/component_state.h"
#include "engine/puppets/clip.h"
#include "engine/puppets/puppets.h"
#include "engine/run/clock.h"
#include "engine/run/process.h"
#include "engine/store/json.h"

namespace engine {

namespace inside {

namespace {

constexpr int blendFrames = 12;  // duration of the blend from one clip to the next
// Parts that are further than this from their new pose, in units, aren't blended but jump there
constexpr float nearby = 2;

std::vector<Puppet*>& Puppets() {
  static std::vector<Puppet*> puppets;
  return puppets;
}

// A value that both the puppet and the level change. `left` is what the puppet has set last. If the value differs from
// that, the level has changed it, and it becomes the new resting value.
template <class T> struct Shared {
  T rest, left;
  explicit Shared(T value) : rest(value), left(value) {}

  T Changed(T now, auto change) {
    TakeOver(now);
    return left = change(rest);
  }

  // Checks each axis by itself: an axis that the level hasn't changed still contains the puppet's own offset.
  void TakeOver(T now) {
    if constexpr (std::same_as<T, Vec>) {
      for (float Vec::* axis : {&Vec::x, &Vec::y, &Vec::z})
        if (now.*axis != left.*axis) rest.*axis = now.*axis;
    } else if (now != left) {
      rest = now;
    }
  }
};

struct Part {
  explicit Part(Object& object)
      : node(object.Handle()),
        position(object.position),
        angles(object.angles),
        scale(object.scale),
        alpha(object.alpha),
        isActive(object.isActive) {}

  void Take(const Pose& next) {
    Object* object = Object::Of(node);
    if (!object || (next == pose && next == Pose())) return;
    pose = next;
    object->position = position.Changed(object->position, [&](Vec rest) { return rest + pose.move; });
    object->angles = angles.Changed(object->angles, [&](Vec rest) { return rest + pose.turn; });
    object->scale = scale.Changed(
        object->scale, [&](Vec rest) { return Vec(rest.x * pose.grow.x, rest.y * pose.grow.y, rest.z * pose.grow.z); });
    object->alpha = alpha.Changed(object->alpha, [&](float rest) { return rest * pose.fade; });
    object->Moved();
    bool wasActive = object->isActive;
    object->isActive = isActive.Changed(wasActive, [&](bool rest) { return pose.isSeen.value_or(rest); });
    if (object->isActive != wasActive) object->UpdateShown();
  }

  Node node;
  Pose pose, before;  // the present pose, and the pose when the last clip began
  // Whether the part was visible when the last clip began. If not, it isn't blended, but jumps to the new pose.
  bool wasShown = true;
  Shared<Vec> position, angles, scale;
  Shared<float> alpha;
  Shared<bool> isActive;
};

}  // namespace

struct ClipTrack {
  const Clip* clip = nullptr;
  std::string name;  // as passed to Play, even if "*" is played instead
  std::shared_ptr<Process> process;
  double at = 0;      // position in the clip, in frames
  double rounds = 0;  // frames of all earlier rounds of a looping clip
  float speed = 1;
  bool isLooping = false, isRunning = false;
  std::int64_t begun = 0;  // the frame in which the clip began

  int Frames() const { return FramesOf(Seconds(clip->lasts)); }
};

struct Stage {
  explicit Stage(Puppet& puppet) : puppet(puppet), clips(puppet) {
    for (const std::string& name : clips.parts) {
      Node node = name.empty() ? puppet.object : puppet.object.Child(name);
      if (!node) LogError(puppet.object.Name() + " has no part \"" + name + "\"");
      parts.emplace_back(Object::Must(node ? node : puppet.object));
    }
  }

  std::shared_ptr<Process> Begin(int number, std::string_view name, bool isLooping) {
    ClipTrack& track = tracks.at(number);
    auto before = std::exchange(track.process, isLooping ? nullptr : inside::Begin());
    auto now = track.process;
    track = {.clip = &clips.Named(name),
             .name = std::string(name),
             .process = now,
             .isLooping = isLooping,
             .isRunning = true,
             .begun = clock.realFrame};
    Blend();
    if (before) before->Stop();
    return now;
  }

  void End(int number) {
    auto before = std::exchange(tracks.at(number), {}).process;
    Blend();
    if (before) before->Stop();
  }

  void Step() {
    always += 1;
    if (blend > 0) blend--;
    for (ClipTrack& track : tracks)
      if (track.isRunning && track.begun != clock.realFrame) track.at += speed * track.speed;
    TakePose();
    for (ClipTrack& track : tracks)
      if (track.isRunning && track.begun != clock.realFrame && !ComponentState::Of(&puppet).isGone) Tell(track);
  }

  // Reports the events of this frame, and the end of the clip. The callbacks may start other clips.
  void Tell(ClipTrack& track) {
    const Clip& clip = *track.clip;
    const auto begun = track.begun;
    const float speed = this->speed * track.speed, now = Second(track.at), last = Second(track.at - speed);
    for (const auto& [time, event] : clip.events)
      if (std::min(now, last) < time && time <= std::max(now, last))
        Guard([&] { told ? told(event) : whenTold(event); });
    if (track.begun != begun || (speed >= 0 ? track.at < track.Frames() : track.at > 0) || speed == 0) return;

    std::string name = track.name;
    if (track.isLooping) {
      track.at -= speed > 0 ? track.Frames() : -track.Frames();
      track.rounds += track.Frames();
    } else {
      track.isRunning = false;
    }
    auto process = std::exchange(track.process, nullptr);
    Guard([&] { ended(name); });
    if (process) process->End();
  }

  void Blend() {
    for (Part& part : parts) part.before = part.pose, part.wasShown = part.node && part.node.IsShown();
    blend = always > 0 ? blendFrames : 0;  // no blend if the puppet hasn't been drawn yet
    TakePose();
  }

  void TakePose() {
    poses.assign(parts.size(), {});
    for (const Motion& motion : clips.always.motions) poses[motion.part].Add(motion.At(Second(always)));
    for (const ClipTrack& track : tracks) {
      if (!track.clip) continue;
      float now = Second(std::clamp<double>(track.at, 0, track.Frames())), since = now + Second(track.rounds);
      for (const Motion& motion : track.clip->motions)
        poses[motion.part].Add(motion.At(motion.every > 0 ? since : now));
    }
    float progress = 1 - float(blend) / blendFrames;
    for (size_t i = 0; i < parts.size(); i++) {
      bool isNear = Length(parts[i].before.move - poses[i].move) <= nearby;
      bool glides = blend > 0 && isNear && parts[i].wasShown;
      parts[i].Take(glides ? parts[i].before.Toward(poses[i], progress) : poses[i]);
    }
  }

  static float Second(double frames) { return float(frames / framesPerSecond); }

  Puppet& puppet;
  Clips clips;
  std::vector<Part> parts;
  std::vector<Pose> poses;  // new poses of the parts, while they are being calculated
  std::array<ClipTrack, 5> tracks;
  double always = 0;  // time of the clip "always": frames since the puppet was created
  float speed = 1;
  int blend = 0;  // remaining frames of the blend
  Callback<std::string> ended, told;
};

void StepPuppets() {
  for (size_t i = 0; i < Puppets().size(); i++) {  // callbacks may create puppets
    Puppet& puppet = *Puppets()[i];
    const ComponentState& state = ComponentState::Of(&puppet);
    if (state.isGone || !puppet.IsEnabled() || !(clock.IsRunning() || state.object->isOnScreen)) continue;
    puppet.stage_->Step();
  }
}

bool DoPuppetsRest() {
  return std::ranges::none_of(Puppets(), [](const Puppet* puppet) {
    const Stage& stage = *puppet->stage_;
    return stage.speed != 0 && std::ranges::any_of(stage.tracks, [](const ClipTrack& track) {
             return track.isRunning && track.speed != 0 && track.process && !track.process->awaitedBy.empty();
           });
  });
}

bool HasClip(const Puppet& puppet, std::string_view name) {
  const Json* clips = SettingOf(puppet, "clips");
  return clips && clips->Find(name);
}

}  // namespace inside

Puppet::Puppet() : stage_(std::make_unique<inside::Stage>(*this)) { inside::Puppets().push_back(this); }
Puppet::~Puppet() { std::erase(inside::Puppets(), this); }

void Puppet::BeforeFirstFrame() {
  if (!plays_.empty() && Clip().empty()) Play(plays_, Looping);
}

void Puppet::WhenDestroyed() {
  for (inside::ClipTrack& track : stage_->tracks)
    if (auto process = std::exchange(track.process, nullptr)) process->Stop();
}

// The copied nodes are in the original's present pose, so the copy takes over their resting values from the original.
void Puppet::CopyFrom(const Component& original) {
  const std::vector<inside::Part>& from = static_cast<const Puppet&>(original).stage_->parts;
  for (size_t i = 0; i < from.size(); i++) {
    Node node = stage_->parts[i].node;
    stage_->parts[i] = from[i];
    stage_->parts[i].node = node;
  }
}

Awaitable Puppet::Play(std::string_view clip) { return PlayOver(0, clip); }
void Puppet::Play(std::string_view clip, Endless) { PlayOver(0, clip, Looping); }
Awaitable Puppet::PlayOver(int track, std::string_view clip) { return Awaitable(stage_->Begin(track, clip, false)); }
void Puppet::PlayOver(int track, std::string_view clip, Endless) { stage_->Begin(track, clip, true); }
void Puppet::Clear(int track) { stage_->End(track); }

void Puppet::SetSpeed(float speed) { stage_->speed = speed; }
void Puppet::SetClipSpeed(float speed, int track) { stage_->tracks.at(track).speed = speed; }

void Puppet::GoTo(Seconds time) {
  inside::ClipTrack& track = stage_->tracks[0];
  if (!track.clip) return;
  track.at = time.count() * inside::framesPerSecond;
  track.isRunning = true;
  stage_->TakePose();
}

void Puppet::Reset() {
  for (size_t i = 0; i < stage_->tracks.size(); i++) stage_->End(int(i));
  stage_->blend = 0;
  stage_->TakePose();
}

void Puppet::SetSkin(std::string_view name) {
  if (!std::ranges::count(skins_, name)) return LogError(object.Name() + " has no skin \"" + std::string(name) + "\"");
  auto dress = [&](auto& self, Node node) -> void {
    for (Node part : node.Children()) {
      if (std::ranges::count(skins_, part.Name())) part.Show(part.Name() == name);
      self(self, part);
    }
  };
  dress(dress, object);
}

std::string Puppet::Clip() const { return stage_->tracks[0].name; }
float Puppet::Progress() const {
  const inside::ClipTrack& track = stage_->tracks[0];
  return track.clip ? std::clamp(float(track.at / track.Frames()), 0.0f, 1.0f) : 0;
}
Seconds Puppet::Length(std::string_view clip) const { return Seconds(stage_->clips.Named(clip).lasts); }
void Puppet::OnEnd(Callback<std::string> ended) { stage_->ended = std::move(ended); }
void Puppet::OnEvent(Callback<std::string> told) { stage_->told = std::move(told); }
COMPONENT(Puppet);

}  // namespace engine
