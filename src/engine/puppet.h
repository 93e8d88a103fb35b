// Animation clips, for drawn characters and for objects such as a door, a pump or a guide hand.
#ifndef ENGINE_PUPPET_H
#define ENGINE_PUPPET_H

#include "engine/inside.h"

namespace engine {

namespace inside {
struct Stage;
void StepPuppets();
bool DoPuppetsRest();
}  // namespace inside

// Animates its node and the node's descendants, which are its parts. The scene file describes the clips:
//   "Llama": { "Puppet": {
//     "always": { "Body": { "grow": [[1, 1], [1.01, 1.02]], "every": 3 } },
//     "clips": {
//       "comes": { "lasts": 2.4, "move": [[-12, 0], [0, 0]],
//                  "LegLeft, LegRight": { "turn": [-15, 15], "every": 0.6 } } } } }
// A clip can "move", "turn", "grow" and "fade" a part, and set whether it is "seen"; outside of a part, these words
// apply to the whole puppet. All values are relative to the drawn pose, so the level may move and rotate the nodes,
// too. The values of a list are spread evenly over the clip; in { "0.5": 15, "1.2": 0 }, each has its time in seconds.
// "every": 3 repeats the motion every 3 seconds, and spreads the values of a list over that time. "ease": "Linear" sets
// the easing between two values (default: "InOutSine"). Both apply only to the motions in the same braces: each part
// needs its own. Other settings of a clip:
//   "tells": {"0.8": "hit"}  events with their times, for OnEvent
//   "like": ["comes", "sad"] includes the motions of these earlier clips, and by default lasts as long as the first
// Next to "clips":
//   "plays": "comes"         the clip that loops from the start
//   "skins": ["Red", "Blue"] names of parts: SetSkin("Red") shows those named "Red", and hides the other ones
// A clip without a description plays the clip named "*" or, if there is none, a small hop.
class Puppet : public Component {
 public:
  Puppet();
  ~Puppet() override;

  Awaitable Play(std::string_view clip);  // replaces the current clip, and stops the coroutines that await it
  void Play(std::string_view clip, Endless);
  void SetSpeed(float);                     // for all clips except "always": 0 pauses them, -1 plays them backwards
  void SetClipSpeed(float, int track = 0);  // for one clip, until the next one starts on its track
  void GoTo(Seconds);                       // jumps to this time of the current clip, and plays on from there
  void Reset();                             // stops all clips except "always", and returns to the drawn pose
  void SetSkin(std::string_view name);

  // Plays a second clip at the same time, such as a wink while the puppet walks. Each of the tracks 1 to 4 can play one
  // clip.
  Awaitable PlayOver(int track, std::string_view clip);
  void PlayOver(int track, std::string_view clip, Endless);
  void Clear(int track);

  std::string Clip() const;  // the current clip, or the last one
  float Progress() const;    // position in the current clip, from 0 to 1
  Seconds Length(std::string_view clip) const;
  // Called with the name of each clip that ends, and after each round of a looping one
  void OnEnd(Callback<std::string> ended);
  void OnEvent(Callback<std::string> told);

 private:
  friend void inside::StepPuppets();
  friend bool inside::DoPuppetsRest();
  void BeforeFirstFrame() override;
  void WhenDestroyed() override;
  void CopyFrom(const Component& original) override;

  std::string plays_ = FromScene("plays", "");
  std::vector<std::string> skins_ = FromScene("skins", std::vector<std::string>());
  std::unique_ptr<inside::Stage> stage_;
};

}  // namespace engine
#endif
