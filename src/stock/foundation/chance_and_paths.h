// Small things that many others are made of: chance with a seed, parts of a list, paths, digests.
#ifndef STOCK_FOUNDATION_CHANCE_AND_PATHS_H
#define STOCK_FOUNDATION_CHANCE_AND_PATHS_H

#include <cmath>
#include <optional>
#include <random>

#include "engine/engine.h"
#include "engine/messages.h"
#include "engine/random.h"

namespace UtilSet {

inline int MakeSeed() { return int(Random::Next()); }
inline std::mt19937 MakeRandom(std::optional<int> seed = {}) { return std::mt19937(seed ? *seed : MakeSeed()); }

// A start below 0 counts from the end, a length below 0 leaves so many off the end, and none means all that follow.
// Both are within the source afterwards.
void NormalizationPosition(int sourceLength, int& start, std::optional<int>& length);

std::string FixPathEndWith(std::string text, std::string_view ending);  // an empty one stays so
inline std::string FixPathEndWithSlash(std::string text) { return FixPathEndWith(std::move(text), "/"); }
std::string ReplacePathSlash(std::string path);  // "\" to "/"
inline std::string GetWWWPath(std::string path) { return path; }
inline bool IsValidUrl(std::string_view address) { return address.starts_with("http://"); }

std::string MD5File(const std::string& path);  // throws if it can't be read
std::string MD5String(std::string_view text);  // "" of an empty one
std::string FormatByteSize(double size);       // "1023B", "2KB", "1MB"
std::string Reverse(std::string text);         // throws if it is empty
inline bool Approximately(float a, float b) { return std::abs(b - a) < 0.0001f; }

void DoMethod(bool condition, Callback<> a, Callback<> b);  // one of the two, if both are there
template <class... A> void Broadcast(std::string name, A... arguments) { Send(name, std::move(arguments)...); }
void CheckDebugEnable(bool enable);        // whether anything is logged
void Translate(Node target, float speed);  // along its own way up

}  // namespace UtilSet

#endif
