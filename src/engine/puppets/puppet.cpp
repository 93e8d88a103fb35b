#include "engine/puppet.h"

#include <cmath>

#include "engine/inside.h"
#include "engine/objects/life.h"
#include "engine/puppets/puppets.h"
#include "engine/run/clock.h"
#include "engine/run/process.h"

namespace engine {

namespace inside {

// What a puppet plays.
struct Stage {
  std::string clip;
  std::shared_ptr<Process> process;
  double at = 0;                         // in frames
  float speed = 1;
  bool isLooping = false, hasEnded = true;
  std::int64_t begun = 0;                // the frame in which it began
  float swing = 1;                       // how tall it stands because of its clip
};

namespace {

std::vector<Puppet*>& Puppets() {
  static std::vector<Puppet*> puppets;
  return puppets;
}

constexpr int length = 60;

void Pose(Node thing, Stage& stage) {
  float swing = 1 + 0.02f * std::sin(float(stage.at / length) * 6.2832f);
  thing.SetScale({.y = thing.Scale().y / stage.swing * swing});
  stage.swing = swing;
}

}  // namespace

void StepPuppets() {
  for (size_t i = 0; i < Puppets().size(); i++) {  // a clip's end may bring others
    Puppet& puppet = *Puppets()[i];
    Stage& stage = *puppet.stage_;
    if (Life::Of(&puppet).isGone || stage.hasEnded || stage.begun == clock.gameFrame) continue;
    stage.at += stage.speed;
    Pose(puppet.object, stage);
    if (stage.at < length) continue;
    if (stage.isLooping) {
      stage.at -= length;
      continue;
    }
    stage.hasEnded = true;
    std::exchange(stage.process, nullptr)->End();
  }
}

}  // namespace inside

Puppet::Puppet() : stage_(std::make_unique<inside::Stage>()) { inside::Puppets().push_back(this); }
Puppet::~Puppet() { std::erase(inside::Puppets(), this); }

void Puppet::WhenDestroyed() {
  if (auto process = std::exchange(stage_->process, nullptr)) process->Stop();
}

Awaitable Puppet::Play(std::string_view clip) {
  auto before = std::exchange(stage_->process, inside::Begin());
  auto now = stage_->process;
  stage_->clip = clip;
  stage_->at = 0;
  stage_->isLooping = stage_->hasEnded = false;
  stage_->begun = inside::clock.gameFrame;
  if (before) before->Stop();
  return Awaitable(now);
}

void Puppet::Play(std::string_view clip, Endless) {
  Play(clip);
  stage_->isLooping = true;
}

void Puppet::SetSpeed(float speed) { stage_->speed = speed; }
COMPONENT(Puppet);

}  // namespace engine
