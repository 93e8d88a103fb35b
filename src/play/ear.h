// Records what a player would hear: mixes the game's sounds without a loudspeaker, and measures how loud they are.
#ifndef PLAY_EAR_H
#define PLAY_EAR_H

#include <array>
#include <cstdint>
#include <map>

#include "engine/sound.h"

namespace play {

using namespace engine;

std::string Clock(int frame);  // a frame number as "12.3 s"

class Ear {
 public:
  // Limit for the loudest moment of a game level, in LUFS: louder ones startle players
  static constexpr float tooLoud = -12;

  Ear();                                      // create it before the first sound
  void HearFrame();                           // call it after each frame
  bool Write(const std::string& file) const;  // writes the whole recording as WAV

  // The loudness of the last 0.4 s for each frame, in LUFS: decibels, weighted like human hearing
  const std::vector<float>& Loudness() const { return loudness_; }
  float Loudest() const;
  std::string Told() const;  // describes the loudest moment, and sounds that are repeated too quickly

 private:
  // A second-order filter. Two of them in a row imitate the effect of head and ear.
  struct Filter {
    std::array<double, 3> in;
    std::array<double, 2> out;
    double first = 0, second = 0;  // the filter's state
    double operator()(double value);
  };
  struct Side {
    Filter head{{1.53512485958697, -2.69169619938640, 1.19839281085285}, {-1.69065929318241, 0.73248077421585}};
    Filter ear{{1, -2, 1}, {-1.99004745483398, 0.99007225036621}};
  };

  std::array<Side, 2> sides_;
  std::vector<std::int16_t> mix_;
  std::vector<double> power_;  // average power of each frame
  std::vector<float> loudness_;
  std::map<std::string_view, std::vector<int>> begins_;  // for each sound, the frames in which it began
};

}  // namespace play
#endif
