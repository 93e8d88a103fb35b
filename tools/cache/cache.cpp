/*
 * Stores sets of files under a hash of what they were made from, and reads and writes single
 * files. Keep packs a set into one entry behind a checksum; Find renews the entry's time, then
 * reads and checks it. Those times decide in the destructor which entries stay. An entry that is
 * missing or damaged counts as not found, so a caller has to be ready to make the files again.
 */
#include "cache.h"

#include <openssl/sha.h>

#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <random>
#include <sstream>

namespace cache {

namespace {

namespace fs = std::filesystem;

constexpr size_t sumLength = 2 * SHA256_DIGEST_LENGTH;

std::string Sum(std::string_view bytes) {
  unsigned char sum[SHA256_DIGEST_LENGTH];
  SHA256(reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(), sum);
  std::string digits;
  for (unsigned char byte : sum)
    for (int half : {byte / 16, byte % 16}) digits += "0123456789abcdef"[half];
  return digits;
}

// Appends a text with its length in front, so that TakeFirst can split the result again.
void Join(std::string& all, std::string_view text) { (all += std::to_string(text.size()) + ":") += text; }

// For "3:abc2:de", start is 2 and length 3: it returns "abc" and leaves "2:de". The length alone
// ends a text, so texts may contain colons.
std::string TakeFirst(std::string_view& all) {
  size_t start = all.find(':') + 1, length = std::stoul(std::string(all.substr(0, start)));
  std::string text(all.substr(start, length));
  all = all.substr(start + length);
  return text;
}

// An entry is a single file, so it can't be written in part. It begins with a checksum that detects disk errors.
std::string Pack(const Files& files) {
  std::string all;
  for (const auto& [name, bytes] : files) Join(all, name), Join(all, bytes);
  return Sum(all) + all;
}

std::optional<Files> Unpack(std::string_view entry) {
  // The start is limited because substr throws beyond the end. An entry shorter than a checksum
  // then fails the next test.
  std::string_view all = entry.substr(std::min(sumLength, entry.size()));
  if (!entry.starts_with(Sum(all))) return {};
  Files files;
  while (!all.empty()) {
    // Needs its own statement: in an assignment the right side runs first, and would take the name
    // as the contents.
    std::string name = TakeFirst(all);
    files[name] = TakeFirst(all);
  }
  return files;
}

}  // namespace

std::string Read(const fs::path& file) {
  std::ifstream stream(file, std::ios::binary);
  if (!stream) throw std::runtime_error("can't read " + file.string());
  return (std::ostringstream() << stream.rdbuf()).str();
}

void Write(const fs::path& file, std::string_view bytes) {
  fs::create_directories(file.parent_path());
  // A unique name: another build may write the same file
  fs::path fresh = file.string() + ".new" + std::to_string(std::random_device()());
  std::ofstream stream(fresh, std::ios::binary);
  stream << bytes;
  // Closing writes out what is still buffered, so a full disk is noticed before the rename
  // replaces the old file.
  stream.close();
  if (!stream) fs::remove(fresh), throw std::runtime_error("can't write " + file.string());
  fs::rename(fresh, file);
}

fs::path UsualFolder() {
  if (const char* caches = std::getenv("XDG_CACHE_HOME"); caches && *caches) return fs::path(caches) / "calmo";
  if (const char* home = std::getenv("HOME"); home && *home) return fs::path(home) / ".cache/calmo";
  return {};
}

Cache::Cache(std::string tool, fs::path folder, std::uintmax_t mostBytes)
    : tool_(std::move(tool)), folder_(std::move(folder)), mostBytes_(mostBytes) {}

Cache::~Cache() {
  if (!hasGrown_) return;
  std::error_code gone;  // ignored: another build may delete the same files
  std::multimap<fs::file_time_type, fs::path, std::greater<>> latestFirst;
  for (fs::directory_iterator entry(folder_, gone); entry != end(entry); entry.increment(gone))
    latestFirst.emplace(entry->last_write_time(gone), entry->path());
  std::uintmax_t bytes = 0;
  // Sizes add up from the latest entry on. With a limit of 100 and sizes 60, 50 and 30, the sums
  // are 60, 110 and 140, so the last two go.
  for (const auto& [needed, file] : latestFirst)
    if (std::uintmax_t size = fs::file_size(file, gone); !gone && (bytes += size) > mostBytes_) fs::remove(file, gone);
}

// The lengths from Join keep {"ab", "c"} and {"a", "bc"} apart.
std::string Cache::Key(const std::vector<std::string>& madeFrom) const {
  std::string all;
  Join(all, tool_);
  for (const std::string& text : madeFrom) Join(all, text);
  return Sum(all);
}

std::optional<Files> Cache::Find(const std::string& key) const {
  if (folder_.empty()) return {};
  std::error_code isReadOnly;
  // Marks the entry as just used, for the order in the destructor. A failure doesn't matter: the
  // entry may still be readable.
  fs::last_write_time(folder_ / key, fs::file_time_type::clock::now(), isReadOnly);
  std::ifstream entry(folder_ / key, std::ios::binary);
  return entry ? Unpack((std::ostringstream() << entry.rdbuf()).str()) : std::nullopt;
}

void Cache::Keep(const std::string& key, const Files& files) const try {
  if (folder_.empty()) return;
  Write(folder_ / key, Pack(files));
  hasGrown_ = true;
} catch (const std::runtime_error&) {  // ignored: the cache only saves time
}

}  // namespace cache
