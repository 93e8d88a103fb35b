// Build cache. Pictures, sounds and thumbnails take long to make, so all builds on this machine share the results. The
// key of an entry is a hash of everything it was made from. Several builds may use the cache at once, and a build also
// works without it.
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

using Files = std::map<std::string, std::string>;  // file contents by name, usually the path in the package

// Both throw std::runtime_error if they fail. Write replaces the file in one step, so readers never see a half-written
// file.
std::string Read(const std::filesystem::path&);
void Write(const std::filesystem::path&, std::string_view bytes);

// ~/.cache/calmo, or in XDG_CACHE_HOME if that is set; empty if there is no home folder
std::filesystem::path UsualFolder();

class Cache {
 public:
  // `tool` is a hash of the tool's code: when it changes, old entries are no longer found. Without a folder nothing is
  // cached.
  explicit Cache(std::string tool = "", std::filesystem::path folder = {}, std::uintmax_t mostBytes = 2ull << 30);
  ~Cache();  // if entries were added, deletes the least recently used ones until at most mostBytes are left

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
