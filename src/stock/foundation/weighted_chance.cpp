#include "stock/foundation/weighted_chance.h"

#include "stock/foundation/text_edits.h"

namespace QZCommon::FloatArrayExtensions {

int RandomIndex(const std::vector<float>& weights) {
  float drawn = engine::Random::Float(0, std::accumulate(weights.begin(), weights.end(), 0.f)), before = 0;
  for (size_t i = 0; i < weights.size(); before += weights[i++])
    if (before < drawn && drawn <= before + weights[i]) return int(i);
  return 0;
}

int RandomIndex(std::string_view weights, char separator) { return RandomIndex(Str::ParseNumbers(weights, separator)); }

std::vector<float> Clamp01(std::vector<float> weights) {
  float sum = std::accumulate(weights.begin(), weights.end(), 0.f);
  for (float& weight : weights) weight /= sum;
  return weights;
}

}  // namespace QZCommon::FloatArrayExtensions
