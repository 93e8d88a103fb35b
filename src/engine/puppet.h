// Drawn characters, and whatever else moves in its own way: a door, a pump, a hand that shows what to do.
#ifndef ENGINE_PUPPET_H
#define ENGINE_PUPPET_H

#include "engine/inside.h"

namespace engine {

namespace inside {
struct Stage;
void StepPuppets();
bool DoPuppetsRest();
}  // namespace inside

// Its parts are the things below it. The scene's text describes its clips:
//   "Llama": { "Puppet": {
//     "always": { "Body": { "grow": [[1, 1], [1.01, 1.02]], "every": 3 } },
//     "clips": {
//       "comes": { "lasts": 2.4, "move": [[-12, 0], [0, 0]],
//                  "LegLeft, LegRight": { "turn": [-15, 15], "every": 0.6 } } } } }
// A part can "move", "turn", "grow", "fade" and be "seen"; words without a part are about the whole puppet. All of that
// is a difference from how it was drawn, so levels may move and turn it, too. Values of a list come in even steps,
// those of { "0.5": 15, "1.2": 0 } at their seconds; "every" so many seconds they begin anew. Other words:
//   "ease": "Linear"         from value to value, else "InOutSine"
//   "tells": {"0.8": "hit"}  events
//   "like": ["comes", "sad"] it has the motions of these earlier clips, too, and lasts as long as the first
//   "plays": "comes"         beside "clips": what it does from the start, again and again
// A clip that nobody described is the one called "*", or a small hop.
// Beside "clips", "skins": ["Red", "Blue"] are names of parts, of which SetSkin shows those of one kind alone.
class Puppet : public Component {
 public:
  Puppet();
  ~Puppet() override;

  Awaitable Play(std::string_view clip);  // from here on; the clip before it never ends
  void Play(std::string_view clip, Endless);
  void SetSpeed(float);                     // 0 holds it, -1 plays it back
  void SetClipSpeed(float, int track = 0);  // the same of one clip alone, until the next one
  void GoTo(Seconds);                       // to this moment of its clip, and on from there
  void Reset();                             // as it was drawn, and no clip
  void SetSkin(std::string_view name);

  // Over that one: a wink while it walks. Each of a few tracks has its own clip.
  Awaitable PlayOver(int track, std::string_view clip);
  void PlayOver(int track, std::string_view clip, Endless);
  void Clear(int track);

  std::string Clip() const;  // which it plays, or has played last
  float Progress() const;    // how far it is, 0 to 1
  Seconds Length(std::string_view clip) const;
  void OnEnd(Callback<std::string> ended);  // of any clip, and of each round of an endless one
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
