// Particle effects, such as flying hair, sparkles and steam.
#ifndef ENGINE_PARTICLES_H
#define ENGINE_PARTICLES_H

#include "engine/draw/drawable.h"

namespace engine {

namespace inside {
struct Emitter;
void StepParticles();
}  // namespace inside

// An effect from effects.json, played at its node:
//   "CutHair": { "Particles": { "effect": "hair" } }
// Particles fly towards the node's upper side: rotate the node to aim them. Play, Stop, Clear and Pause also control
// the Particles of all descendants.
class Particles : public Drawable {
 public:
  Particles();
  ~Particles() override;

  // Emits particles, also if others are still flying. The returned Awaitable ends when the last one is gone.
  Awaitable Play();
  void Stop();   // emits no more particles
  void Clear();  // also removes the particles that are flying
  void Pause(bool = true);
  bool IsPlaying() const;  // particles are flying, or will be emitted
  void OnEnd(Callback<>);  // replaces the previous callback

  // SetEffect removes all flying particles; call Play() to start the new effect. Colour and spread apply to particles
  // that are emitted from now on.
  void SetEffect(std::string_view name);
  void SetColor(Color);
  void SetSpread(Vec size);  // particles start anywhere in a rectangle of this size

 private:
  friend void inside::StepParticles();
  void BeforeFirstFrame() override;
  void WhenShown() override;
  void WhenDestroyed() override;
  void CopyFrom(const Component& original) override;
  void Draw(const DrawStyle&) override;
  void Begin();

  std::unique_ptr<inside::Emitter> emitter_;
};

}  // namespace engine
#endif
