// A drawn character.
#ifndef ENGINE_PUPPET_H
#define ENGINE_PUPPET_H

#include "engine/component.h"

namespace engine {

namespace inside {
struct Stage;
void StepPuppets();
}

// Its parts are the things below it. The scene's text describes its clips; those nobody described get a default motion.
class Puppet : public Component {
 public:
  Puppet();
  ~Puppet() override;

  Awaitable Play(std::string_view clip);  // at once in its first pose; the clip before it never ends
  void Play(std::string_view clip, Endless);
  void SetSpeed(float);                   // 0 holds it

 private:
  friend void inside::StepPuppets();
  void WhenDestroyed() override;

  std::unique_ptr<inside::Stage> stage_;
};

}  // namespace engine
#endif
