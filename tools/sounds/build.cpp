/*
 * Brings the Ogg files of a package in line with the recipes, making only those whose key has
 * changed. Build compares each sound's key with the one noted by the previous build, makes the
 * differing sounds in parallel, deletes files that no longer belong to a sound, and finally writes
 * one list for the game and one for the next build. MakeClip asks the cache before it synthesizes,
 * so a sound that was made before can be copied even into an empty package.
 */
#include "build.h"

#include <cache/progress.h>
#include <sndfile.h>

#include <algorithm>
#include <chrono>
#include <fstream>
#include <iomanip>
#include <iostream>
#include <sstream>
#include <thread>

#include "content/parallel.h"
#include "finish.h"

namespace sounds {

namespace {

namespace fs = std::filesystem;

struct Clip {
  float seconds = 0;
  std::string key;  // hash of the recipe and the tool
};
using Clips = std::map<std::string, Clip>;

const char* const list = "list.txt";  // read by the game: the name, length and file of each sound
const char* const made = ".made";     // read by the next build: the name, length and key of each sound

fs::path FileOf(const std::string& name) { return name + ".ogg"; }

// Writes to a ".new" file and renames it at the end, so a failure throws before the former file is
// touched.
void WriteFile(const fs::path& file, const Sound& sound) {
  const int sides = int(sound.sides.size());
  SF_INFO info{.samplerate = samplesPerSecond, .channels = sides, .format = SF_FORMAT_OGG | SF_FORMAT_OPUS};
  fs::path fresh = file;
  fresh += ".new";
  SNDFILE* out = sf_open(fresh.c_str(), SFM_WRITE, &info);
  if (!out) throw std::runtime_error("can't write " + fresh.string());
  double quality = sides == 1 ? 0.13 : 0.06;  // about 40 kbit/s for mono, 43 for stereo
  // The encoder takes this setting only before the first samples are written.
  sf_command(out, SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
  std::vector<float> values;
  // A loop is followed by its beginning, so that the game can join the ends
  const size_t more = sound.isEndless ? Samples(0.03f) : 0;
  // The sides are interleaved, as libsndfile expects: sample 0 of each side, then sample 1 of
  // each. The modulo makes the extra samples of a loop start again at sample 0.
  for (size_t i = 0; i < sound.Length() + more; i++)
    for (const Wave& side : sound.sides) values.push_back(side[i % sound.Length()]);
  sf_write_float(out, values.data(), sf_count_t(values.size()));
  // The error must be read before sf_close, which frees the handle. The close comes first in the
  // condition below, so it also happens after a failed write.
  bool isWritten = !sf_error(out);
  if (sf_close(out) != 0 || !isWritten) throw std::runtime_error("can't write " + fresh.string());
  fs::rename(fresh, file);
}

// Leaves out sounds whose file has vanished, so that Build makes them again. Without a ".made"
// file the result is empty, and all sounds count as changed.
Clips ReadMade(const fs::path& folder) {
  Clips clips;
  std::ifstream in(folder / made);
  Clip clip;
  for (std::string name; in >> name >> clip.seconds >> clip.key;)
    if (fs::exists(folder / FileOf(name))) clips[name] = clip;
  return clips;
}

void WriteLists(const fs::path& folder, const Clips& clips) {
  std::ofstream forGame(folder / list), forNext(folder / made);
  for (const auto& [name, clip] : clips) {
    forGame << name << " " << clip.seconds << " " << FileOf(name).string() << "\n";
    forNext << name << " " << clip.seconds << " " << clip.key << "\n";
  }
  // Flushing here reveals errors such as a full disk, which the destructors would swallow.
  if (!forGame.flush() || !forNext.flush()) throw std::runtime_error("can't write " + (folder / list).string());
}

// Returns the clip's length in seconds.
float MakeClip(const Book& book, const std::string& name, const fs::path& folder, const cache::Cache& cache) {
  // With the name in the key, two sounds have separate entries even if the book gives them the
  // same key.
  const std::string key = cache.Key({name, book.Key(name)});
  if (auto kept = cache.Find(key)) {
    cache::Write(folder / FileOf(name), kept->at("sound"));
    // The kept text has six significant digits, as in the lists: 1.2345678 is kept as 1.23457 and
    // prints as 1.23457 again.
    return std::stof(kept->at("seconds"));
  }
  Sound sound = Finish(book.Make(name));
  WriteFile(folder / FileOf(name), sound);
  std::string seconds = (std::ostringstream() << sound.Seconds()).str();  // rounded as in the lists
  cache.Keep(key, {{"sound", cache::Read(folder / FileOf(name))}, {"seconds", seconds}});
  return sound.Seconds();
}

}  // namespace

// Goes on after a bad recipe file and throws one error with all messages, so a single run shows
// every file that needs correction.
Book ReadAll(const fs::path& folder) {
  Book book;
  std::string wrong;
  for (const fs::directory_entry& entry : fs::directory_iterator(folder)) try {
      if (entry.path().extension() == ".sound") book.Read(entry.path());
    } catch (const std::exception& error) {
      wrong += (wrong.empty() ? "" : "\n") + std::string(error.what());
    }
  if (!wrong.empty()) throw std::runtime_error(wrong);
  return book;
}

bool Build(const fs::path& package, const fs::path& recipes, std::ostream& log, const cache::Cache& cache) {
  const auto start = std::chrono::steady_clock::now();
  const fs::path folder = package / "sounds";
  fs::create_directories(folder);
  const Book book = ReadAll(recipes);
  const Clips before = ReadMade(folder);

  Clips clips;
  std::vector<std::string> changed;
  const std::string& tool = cache.Tool();
  for (const std::string& name : book.Sounds()) {
    // A change of the recipe or of the tool changes this key, and either one makes the sound anew.
    std::string key = book.Key(name) + "-" + tool;
    auto old = before.find(name);
    if (old != before.end() && old->second.key == key) clips.insert(*old);
    else changed.push_back(name);
  }
  // The sizes differ if a recipe was removed: with 10 sounds before and 9 now, nothing needs
  // making, but a file must be deleted and the lists rewritten.
  if (changed.empty() && clips.size() == before.size()) return true;

  // Music takes longest, so it is made first
  std::ranges::partition(changed, [](const std::string& name) { return name.ends_with("_bgm"); });
  std::atomic<bool> isRight = true;
  std::atomic<int> done = 0;
  // Guards `clips` and `log`, which all threads share. It is locked only after MakeClip has
  // returned, so that sounds are made side by side.
  std::mutex mutex;
  content::ForEach(int(changed.size()), int(std::thread::hardware_concurrency()), [&](int i) {
    const std::string& name = changed[i];
    try {
      float seconds = MakeClip(book, name, folder, cache);
      std::lock_guard lock(mutex);
      clips[name] = {seconds, book.Key(name) + "-" + tool};
    } catch (const std::exception& error) {
      std::lock_guard lock(mutex);
      log << error.what() << std::endl;
      isRight = false;
    }
    cache::TellProgress("Making sounds", ++done, int(changed.size()));
  });
  // A sound is missing from `clips` if its recipe is gone or if making it has just failed. Its
  // former file goes in both cases, and a failed sound is tried again by the next build, as it
  // isn't listed.
  for (const auto& [name, clip] : before)
    if (!clips.contains(name)) fs::remove(folder / FileOf(name));
  // Also done after failures, so that the sounds that did succeed aren't made again.
  WriteLists(folder, clips);

  std::chrono::duration<float> time = std::chrono::steady_clock::now() - start;
  log << "sounds: " << changed.size() << " of " << clips.size() << ", " << std::fixed << std::setprecision(2)
      << time.count() << " s" << std::endl;
  return isRight;
}

}  // namespace sounds
