// Hair that flies, sparkles, steam.
#ifndef ENGINE_PARTICLES_H
#define ENGINE_PARTICLES_H

#include "engine/draw/drawable.h"

namespace engine {

namespace inside {
struct Emitter;
void StepParticles();
}  // namespace inside

// All effects on a thing and below it. Each scene says which of those in effects.json it is:
//   "CutHair": { "Particles": { "effect": "hair" } }
// It starts where the thing is and flies upwards as the thing stands: turn the thing to aim it.
class Particles : public Drawable {
 public:
  Particles();
  ~Particles() override;

  Awaitable Play();  // again: there come more, and those that fly go on. It ends with the last one
  void Stop();       // no more come
  void Clear();      // and those that fly are gone, too
  void Pause(bool = true);
  bool IsPlaying() const;  // something flies, or will
  void OnEnd(Callback<>);  // in place of the one before

  // Of those to come
  void SetEffect(std::string_view name);
  void SetColor(Color);
  void SetSpread(Vec size);  // they come from anywhere in a rectangle of this size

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
