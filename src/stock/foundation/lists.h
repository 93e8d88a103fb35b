// List helpers: shuffle, slice, splice and others. Invalid arguments throw. Positions and lengths may be negative, as
// in UtilSet::NormalizationPosition.
#ifndef STOCK_FOUNDATION_LISTS_H
#define STOCK_FOUNDATION_LISTS_H

#include <functional>
#include <stdexcept>

#include "stock/foundation/chance_and_paths.h"

namespace Util {

// Swaps each item in turn with a random one that isn't the last. So the last item never keeps its place, and two items
// always swap. shuffleNum limits this to the first items.
template <class List> List& Shuffle(List& items, size_t shuffleNum = SIZE_MAX, std::optional<int> seed = {}) {
  std::mt19937 random = UtilSet::MakeRandom(seed);
  if (items.size() < 2) return items;
  std::uniform_int_distribution<size_t> partner(0, items.size() - 2);
  for (size_t i = 0; i < std::min(shuffleNum, items.size()); i++) std::swap(items[i], items[partner(random)]);
  return items;
}

// Sorts by exchanging pairs for which `contrast` returns true: std::greater puts the smallest first.
template <class T, class F> void Sequence(std::vector<T>& items, F contrast) {
  for (size_t i = 0; i < items.size(); i++)
    for (size_t k = i + 1; k < items.size(); k++)
      if (contrast(items[i], items[k])) std::swap(items[i], items[k]);
}

}  // namespace Util

namespace Guard {

template <class E> void Requires(bool condition, const std::string& name = "") {
  if (!condition) throw E(name);
}
inline void NotEmptyOrNull(std::string_view text, const std::string& name) {
  Requires<std::invalid_argument>(!text.empty(), name);
}
inline void NotNull(const void* value, const std::string& name) { Requires<std::invalid_argument>(value, name); }
inline void ElementNotEmptyOrNull(const std::vector<std::string>& texts, const std::string& name) {
  for (const std::string& text : texts) NotEmptyOrNull(text, name + ": Argument element can not be Empty or Null.");
}
template <class T> void CountGreaterZero(const std::vector<T>& list, const std::string& name) {
  Requires<std::invalid_argument>(!list.empty(), name);
}

}  // namespace Guard

namespace Arr {

template <class T> using List = std::vector<T>;

template <class T> List<T> Slice(const List<T>& source, int start, std::optional<int> length = {}) {
  UtilSet::NormalizationPosition(int(source.size()), start, length);
  return {source.begin() + start, source.begin() + start + *length};
}

template <class T> List<T> Reverse(const List<T>& source, int start = 0, std::optional<int> length = {}) {
  List<T> part = Slice(source, start, length);
  std::ranges::reverse(part);
  return part;
}

// Removes a range and returns it; inserts the replacement in its place.
template <class T>
List<T> Splice(List<T>& source, int start, std::optional<int> length = {}, const List<T>& replacement = {}) {
  UtilSet::NormalizationPosition(int(source.size()), start, length);
  List<T> part = Slice(source, start, length);
  auto place = source.erase(source.begin() + start, source.begin() + start + *length);
  source.insert(place, replacement.begin(), replacement.end());
  return part;
}

template <class T> T Pop(List<T>& source) {
  Guard::Requires<std::logic_error>(!source.empty());
  return Splice(source, -1)[0];
}
template <class T> T Shift(List<T>& source) {
  Guard::Requires<std::logic_error>(!source.empty());
  return Splice(source, 0, 1)[0];
}
template <class T> int Push(List<T>& source, const List<T>& elements) {
  source.insert(source.end(), elements.begin(), elements.end());
  return int(source.size());
}
template <class T> int Unshift(List<T>& source, const List<T>& elements) {
  source.insert(source.begin(), elements.begin(), elements.end());
  return int(source.size());
}

template <class T> List<List<T>> Chunk(const List<T>& source, int size) {
  Guard::Requires<std::out_of_range>(!source.empty());
  List<List<T>> chunks;
  size = std::max(1, size);
  for (int start = 0; start < int(source.size()); start += size) chunks.push_back(Slice(source, start, size));
  return chunks;
}

template <class T> List<T> Merge(const List<List<T>>& lists) {
  List<T> all;
  for (const List<T>& list : lists) Push(all, list);
  return all;
}

// Returns `start` items of the source, `length` times the value, then the rest of the source. The result always has
// start + length + source.size() items; those left over at the end are value-initialized.
template <class T> List<T> Fill(int start, int length, T value, const List<T>& source = {}) {
  Guard::Requires<std::out_of_range>(start >= 0 && length >= 1);
  List<T> all = Slice(source, 0, start), rest = Slice(source, start);
  all.resize(start);
  all.insert(all.end(), length, value);
  Push(all, rest);
  all.resize(start + length + source.size());
  return all;
}

template <class T, class F> List<T> Filter(const List<T>& source, F predicate) {
  List<T> found;
  std::ranges::copy_if(source, std::back_inserter(found), predicate);
  return found;
}
template <class T, class F> auto Map(const List<T>& source, F function) {
  List<std::invoke_result_t<F, const T&>> results;
  for (const T& item : source) results.push_back(function(item));
  return results;
}
template <class T, class F> std::string Reduce(const List<T>& source, F function, std::string initial = "") {
  for (const T& item : source) initial = function(initial, item);
  return initial;
}

// Returns the index at which the whole list `match` occurs in the source, or -1.
template <class T> int IndexOf(const List<T>& source, const List<T>& match) {
  auto found = std::ranges::search(source, match);
  return found.empty() ? -1 : int(found.begin() - source.begin());
}

template <class T> List<T> Shuffle(List<T> source, std::optional<int> seed = {}) {
  return Util::Shuffle(source, SIZE_MAX, seed);
}
template <class T> List<T> Rand(const List<T>& source, int number = 1) {
  List<T> some = Shuffle(source);
  some.resize(std::max(1, number));
  return some;
}

}  // namespace Arr

#endif
