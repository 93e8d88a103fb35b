// Small helpers: seeded random generators, list ranges, paths, digests.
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

// Resolves a range of a list: a negative start counts from the end, a negative length leaves that many items off the
// end, and without a length the range goes to the end. Clamps the range to the list.
void NormalizationPosition(int sourceLength, int& start, std::optional<int>& length);

std::string FixPathEndWith(std::string text, std::string_view ending);  // an empty text stays empty
inline std::string FixPathEndWithSlash(std::string text) { return FixPathEndWith(std::move(text), "/"); }
std::string ReplacePathSlash(std::string path);  // "\" becomes "/"
inline std::string GetWWWPath(std::string path) { return path; }
inline bool IsValidUrl(std::string_view address) { return address.starts_with("http://"); }

std::string MD5File(const std::string& path);  // throws if the file can't be read
std::string MD5String(std::string_view text);  // "" for an empty text
std::string FormatByteSize(double size);       // "1023B", "2KB", "1MB"
std::string Reverse(std::string text);         // throws if the text is empty
inline bool Approximately(float a, float b) { return std::abs(b - a) < 0.0001f; }

// Calls a if the condition holds, else b; does nothing unless both are set
void DoMethod(bool condition, Callback<> a, Callback<> b);
template <class... A> void Broadcast(std::string name, A... arguments) { Send(name, std::move(arguments)...); }
void CheckDebugEnable(bool enable);        // turns the log on or off
void Translate(Node target, float speed);  // moves the node along its own up axis

}  // namespace UtilSet

#endif
