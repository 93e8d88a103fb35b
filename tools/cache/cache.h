// Pictures, sounds and tiles take long to make. What one build has made, any other on this machine may take: it is
// known by all that it was made from. Many builds may use the cache at once, and none needs it.
#ifndef CACHE_CACHE_H
#define CACHE_CACHE_H

#include <atomic>
#include <cstdint>
#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace cache {

using Files = std::map<std::string, std::string>;  // their bytes, by their paths in the package

// Both throw if they can't. Whoever reads a file while it is written sees the old one or the new one, never a half.
std::string Read(const std::filesystem::path&);
void Write(const std::filesystem::path&, std::string_view bytes);

std::filesystem::path UsualFolder();  // ~/.cache/calmo, or where XDG_CACHE_HOME says; empty if there is no home

class Cache {
 public:
  // `tool` changes with the code that makes the files. Without a folder nothing is kept.
  explicit Cache(std::string tool = "", std::filesystem::path folder = {}, std::uintmax_t mostBytes = 2ull << 30);
  ~Cache();  // if it has grown too large, forgets what was not needed for the longest time

  const std::string& Tool() const { return tool_; }
  std::string Key(const std::vector<std::string>& madeFrom) const;

  std::optional<Files> Find(const std::string& key) const;
  void Keep(const std::string& key, const Files&) const;

 private:
  std::string tool_;
  std::filesystem::path folder_;
  std::uintmax_t mostBytes_;
  mutable std::atomic<bool> hasGrown_ = false;
};

}  // namespace cache
#endif
