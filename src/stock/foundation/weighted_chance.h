// Weighted random choice, shuffling, and fades.
#ifndef STOCK_FOUNDATION_WEIGHTED_CHANCE_H
#define STOCK_FOUNDATION_WEIGHTED_CHANCE_H

#include <numeric>

#include "engine/engine.h"
#include "engine/random.h"

namespace CustomExtensions {

inline Tween DoFade(Node node, float startValue, float endValue, Seconds time) {
  return node.FadeTo(endValue, time).From(startValue);
}
inline Color ParseToColor(std::string_view text, Color otherwise = {0, 0, 0}) {
  return ParseColor(text).value_or(otherwise);
}

template <class T> void Shuffle(std::vector<T>& list) { Random::Shuffle(list); }
inline std::vector<std::string> RandomSelectDistinctNumbers(std::vector<std::string> texts, int count) {
  Random::Shuffle(texts);
  texts.resize(std::clamp(count, 0, int(texts.size())));
  return texts;
}

}  // namespace CustomExtensions

namespace QZCommon::FloatArrayExtensions {

// Returns a random index; its probability is proportional to its weight.
int RandomIndex(const std::vector<float>& weights);
int RandomIndex(std::string_view weights, char separator);  // weights like "0.2,0.8"
template <class T> T Random(const std::vector<T>& values, const std::vector<float>& weights) {
  return values[RandomIndex(weights)];
}
std::vector<float> Clamp01(std::vector<float> weights);  // normalizes the weights so that their sum is 1

// With checkOrigin, no item keeps its place if that is possible.
template <class T> std::vector<T> Shuffle(std::vector<T> positions, bool checkOrigin) {
  if (checkOrigin) engine::Random::ShuffleAll(positions);
  else engine::Random::Shuffle(positions);
  return positions;
}

template <class T> T SafeGet(const std::vector<T>& list, int index) {  // an index past the end returns the last item
  return list.at(std::min(index, int(list.size()) - 1));
}

}  // namespace QZCommon::FloatArrayExtensions

#endif
