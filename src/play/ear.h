// Hears a play as its player would: the game's own mix, which takes no loudspeaker.
#ifndef PLAY_EAR_H
#define PLAY_EAR_H

#include <array>
#include <cstdint>
#include <map>

#include "engine/sound.h"

namespace play {

using namespace engine;

std::string Clock(int frame);  // "12.3 s"

class Ear {
 public:
  static constexpr float tooLoud = -12;  // it startles: most levels never reach -17

  Ear();                                      // before the first sound
  void HearFrame();                           // after each frame
  bool Write(const std::string& file) const;  // all of it, as WAV

  // Of the 0.4 s before the end of each frame, in LUFS: decibels as the ear weighs them
  const std::vector<float>& Loudness() const { return loudness_; }
  float Loudest() const;
  std::string Told() const;  // the loudest moment, and whose recordings come in crowds

 private:
  // Head and ear, as two filters
  struct Filter {
    std::array<double, 3> in;
    std::array<double, 2> out;
    double first = 0, second = 0;  // what it remembers
    double operator()(double value);
  };
  struct Side {
    Filter head{{1.53512485958697, -2.69169619938640, 1.19839281085285}, {-1.69065929318241, 0.73248077421585}};
    Filter ear{{1, -2, 1}, {-1.99004745483398, 0.99007225036621}};
  };

  std::array<Side, 2> sides_;
  std::vector<std::int16_t> mix_;
  std::vector<double> power_;  // of each frame
  std::vector<float> loudness_;
  std::map<std::string_view, std::vector<int>> begins_;  // the frames in which a recording began
};

}  // namespace play
#endif
