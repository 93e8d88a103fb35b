#include "alike.h"

#include <algorithm>
#include <cmath>
#include <iomanip>
#include <ostream>
#include <thread>

#include "content/parallel.h"
#include "finish.h"
#include "tones.h"

namespace sounds {

namespace {

constexpr size_t bands = 28, moments = 45;  // moments are 10 ms long: the first 0.45 s are compared
constexpr float lowest = 60, highest = 12000, unheard = -43;
constexpr float near = 5;  // decibels; closer pairs are reported. "domino1" and "domino2" are about this far apart.

using Look = std::vector<float>;  // volume of each band at each moment, in decibels relative to the loudest

// The lower limit of a band in Hz, on a scale like that of human hearing: linear up to 700 Hz, logarithmic above.
float EdgeOf(size_t band) {
  const float from = std::log(1 + lowest / 700), to = std::log(1 + highest / 700);
  return 700 * (std::exp(std::lerp(from, to, float(band) / bands)) - 1);
}

Look LookAt(const Sound& sound) {
  Look look;
  for (size_t moment = 0; moment < moments; moment++) {
    const Tones tones = TonesAt(sound.sides[0], Samples(0.01f * float(moment + 1)));
    for (size_t band = 0; band < bands; band++) {
      const auto indexOf = [](float pitch) { return size_t(pitch / samplesPerSecond * toneCount + 0.5f); };
      const size_t begin = indexOf(EdgeOf(band)), end = std::max(indexOf(EdgeOf(band + 1)), begin + 1);
      float power = 1e-9f;
      for (size_t i = begin; i < end; i++) power += std::norm(tones[i]);
      look.push_back(10 * std::log10(power));
    }
  }
  const float loudest = *std::ranges::max_element(look);
  for (float& value : look) value = std::max(value - loudest, unheard);
  return look;
}

// The root mean square difference in decibels. Leaves out bands and moments where both sounds are silent.
float Distance(const Look& a, const Look& b) {
  float sum = 0, count = 0;
  for (size_t i = 0; i < a.size(); i++) {
    if (a[i] == unheard && b[i] == unheard) continue;
    sum += (a[i] - b[i]) * (a[i] - b[i]);
    count++;
  }
  return std::sqrt(sum / std::max(count, 1.f));
}

// Removes the suffix of a variant: returns "pop" for "pop_b".
std::string_view Family(std::string_view name) {
  const bool isAnother = name.size() > 2 && name[name.size() - 2] == '_' && std::isalpha(name.back());
  return isAnother ? name.substr(0, name.size() - 2) : name;
}

}  // namespace

void PrintSimilarPairs(const Book& book, std::ostream& log) {
  std::vector<std::string> names = book.Sounds();
  std::erase_if(names, [](const std::string& name) { return name.ends_with("_bgm"); });
  std::vector<Look> looks(names.size());
  content::ForEach(int(names.size()), int(std::thread::hardware_concurrency()),
                   [&](int i) { looks[i] = LookAt(Finish(book.Make(names[i]))); });

  std::vector<std::pair<float, std::string>> pairs;
  for (size_t i = 0; i < names.size(); i++)
    for (size_t j = 0; j < i; j++)
      if (float distance = Distance(looks[i], looks[j]); distance < near && Family(names[i]) != Family(names[j]))
        pairs.emplace_back(distance, names[j] + " " + names[i]);
  std::ranges::sort(pairs);
  for (const auto& [distance, pair] : pairs)
    log << std::fixed << std::setprecision(1) << distance << " dB  " << pair << "\n";
}

}  // namespace sounds
