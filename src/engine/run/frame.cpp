#include "engine/run/frame.h"

#include <cmath>

#include "engine/bodies/bodies.h"
#include "engine/camera.h"
#include "engine/objects/component_state.h"
#include "engine/paint/brushes.h"
#include "engine/particles.h"
#include "engine/puppets/puppets.h"
#include "engine/run/clock.h"
#include "engine/run/posted.h"
#include "engine/run/process.h"
#include "engine/run/tweens.h"
#include "engine/space/space.h"
#include "engine/time.h"
#include "engine/touch/contacts.h"
#include "engine/touch/fingers.h"

namespace engine {

namespace {

// Times in units of 1/3000 s: as whole numbers, frames and physics steps don't drift apart.
constexpr int frame = 3000 / inside::framesPerSecond;
int step = 60, sinceStep = 0;

void StepPhysics() {
  sinceStep += frame;
  while (sinceStep >= step) {
    sinceStep -= step;
    inside::CallEveryPhysicsStep(PhysicsStep());
    inside::StepBodies(PhysicsStep());
    inside::StepSpace(PhysicsStep());
    inside::StepContacts();
    inside::EndPhase(NextPhysicsStep);
  }
  inside::stepProgress = float(sinceStep) / float(step);
}

}  // namespace

void SetPhysicsStep(Seconds time) { step = std::max(1, int(std::lround(time.count() * 3000))); }
void inside::BeginStepsAnew() { sinceStep = 0; }
Seconds PhysicsStep() { return Seconds(float(step) / 3000); }

void NextFrameOfGame() {
  FinishBackgroundWork();
  NextFrameAtOnce();
}

void NextFrameAtOnce() {
  using namespace inside;
  clock.realFrame++;
  clock.gameFrame++;

  RunPosted();
  HandleTouches();
  // Game time doesn't advance while the game is paused. This is checked after the touches, as one of them may have
  // paused the game.
  if (!clock.IsRunning()) clock.gameFrame--;
  const Seconds time{clock.IsRunning() ? 1.0f / framesPerSecond : 0};
  BeginNewComponents();
  if (clock.IsRunning()) StepPhysics();
  CallEveryFrame(time);
  EndTimers();
  StepTweens();
  StepPuppets();
  StepParticles();
  CallAfterMoves(time);
  UseBrushes();
  EndViews();
  EndPhase(AtEndOfFrame);
  FreeDestroyed();
}

}  // namespace engine
