// Helpers for maps, and a map that keeps its insertion order.
#ifndef STOCK_FOUNDATION_DICTIONARY_H
#define STOCK_FOUNDATION_DICTIONARY_H

#include <map>
#include <stdexcept>

#include "engine/store/record.h"

namespace CommonExtendtion {

// Returns a copy, or a default value if the key is missing; use find to tell a missing key from a
// stored default.
template <class M> typename M::mapped_type GetValue(const M& dictionary, const typename M::key_type& key) {
  auto found = dictionary.find(key);
  return found == dictionary.end() ? typename M::mapped_type() : found->second;
}
template <class M> auto GetValues(const M& dictionary) {
  std::vector<typename M::mapped_type> values;
  for (const auto& [key, value] : dictionary) values.push_back(value);
  return values;
}
template <class M> void SetValue(M& dictionary, const typename M::key_type& key, typename M::mapped_type value) {
  dictionary.insert_or_assign(key, std::move(value));
}
// Iterates over a copy, as the action may change the original
template <class M, class F> void Foreach(M dictionary, F action) {
  for (const auto& [key, value] : dictionary) action(key, value);
}

}  // namespace CommonExtendtion

// A map that keeps its insertion order, and is saved as a list of pairs.
template <class K, class V> class GenericDictionary {
 public:
  // The names of the fields are also the names in the saved JSON, so renaming them would break
  // existing data.
  struct KeyValuePair {
    K Key;
    V Value;
    bool operator==(const KeyValuePair&) const = default;
    RECORD(Key, Value)
  };

  // Adds a missing key at the end, with a default value. The reference points into list_, so
  // adding or removing pairs can invalidate it.
  V& operator[](const K& key) {
    if (!ContainsKey(key)) Add(key, V());
    return list_[indexByKey_.at(key)].Value;
  }
  const V* TryGetValue(const K& key) const {
    auto found = indexByKey_.find(key);
    return found == indexByKey_.end() ? nullptr : &list_[found->second].Value;
  }
  bool ContainsKey(const K& key) const { return indexByKey_.contains(key); }
  bool Contains(const KeyValuePair& pair) const {
    const V* value = TryGetValue(pair.Key);
    return value && *value == pair.Value;
  }

  void Add(const K& key, V value) {
    // The size before push_back is the position the new pair will get. A duplicate key throws
    // before list_ is changed.
    if (!indexByKey_.emplace(key, list_.size()).second) throw std::invalid_argument("the key is there already");
    list_.push_back({key, std::move(value)});
  }
  void Add(const KeyValuePair& pair) { Add(pair.Key, pair.Value); }
  bool Remove(const K& key) {
    auto found = indexByKey_.find(key);
    if (found == indexByKey_.end()) return false;
    list_.erase(list_.begin() + found->second);
    // Erasing moves the later pairs one place forward, so their positions must be found anew.
    Index();
    return true;
  }
  bool Remove(const KeyValuePair& pair) { return Contains(pair) && Remove(pair.Key); }
  void Clear() { *this = {}; }

  // Counts distinct keys. After reading a list with a duplicate key, Pairs() is longer than this.
  size_t Count() const { return indexByKey_.size(); }
  const std::vector<KeyValuePair>& Pairs() const { return list_; }
  // Whether the list that was read contained a key twice; the first pair is used
  bool HasKeyCollision() const { return keyCollision_; }

  friend engine::Json ToJson(const GenericDictionary& from) { return engine::ToJson(from.list_); }
  friend bool FromJson(const engine::Json& from, GenericDictionary& to) {
    bool isRight = engine::FromJson(from, to.list_);
    // Done even if reading failed, as list_ may have changed by then and the index must match it.
    to.Index();
    return isRight;
  }

 private:
  void Index() {
    indexByKey_.clear();
    // emplace ignores a key that is there already, so the index keeps the position of the first
    // pair.
    for (size_t i = 0; i < list_.size(); i++) indexByKey_.emplace(list_[i].Key, i);
    keyCollision_ = indexByKey_.size() < list_.size();
  }

  std::vector<KeyValuePair> list_;
  // Maps each key to the position of its pair in list_. Code that changes list_ must keep the two
  // in step.
  std::map<K, size_t> indexByKey_;
  bool keyCollision_ = false;
};

#endif
