#include "build.h"

#include <cache/progress.h>

#include <algorithm>
#include <chrono>
#include <fstream>
#include <iomanip>
#include <map>
#include <mutex>
#include <sstream>
#include <stdexcept>
#include <thread>

#include "engine/store/json.h"
#include "parallel.h"
#include "picture.h"
#include "scene.h"

namespace content {
namespace {

namespace fs = std::filesystem;
using cache::Read, cache::Write;

const std::string tool = "tool";  // pseudo source of every file: rebuilds everything when the tool changes

struct Source {
  fs::path path;
  std::string stamp;  // modification time and size
};

// The sources that a package file was made from, with their stamps at that time. Empty if the file couldn't be made.
using Origin = std::map<std::string, std::string>;

std::string Stamp(const fs::path& file) {
  return std::to_string(fs::last_write_time(file).time_since_epoch().count()) + "/" +
         std::to_string(fs::file_size(file));
}

// Pictures are rendered. An .svg file in a folder like "Fold.data" is only copied.
bool IsPicture(const fs::path& name) { return name.extension() == ".svg" && !name.has_parent_path(); }

// The name in the package: "Fold/Level_7.json" for "src/puzzles/Fold.data/Level_7.json". Empty if the file isn't a
// source.
fs::path NameOf(const fs::path& file) {
  if (file.parent_path().extension() == ".drawings") return "";  // input of a puzzle's own tool, such as tools/jigsaws
  for (fs::path folder = file.parent_path(); folder.has_relative_path(); folder = folder.parent_path())
    if (folder.extension() == ".data") return folder.stem() / file.lexically_relative(folder);
  fs::path kind = file.extension();
  bool isSource = kind == ".svg" || kind == ".json" || kind == ".csv" || kind == ".txt";
  return isSource && file.filename() != "CMakeLists.txt" ? file.filename() : "";
}

// Reports syntax errors during the build. Otherwise a mistake in the level table would only show later, when the levels
// are played for their thumbnails.
void CheckJson(std::string_view text, const fs::path& file) {
  std::string message;
  if (!engine::Json::Parse(text, file.string(), message, engine::Json::Comments::Allowed))
    throw std::runtime_error(message);
}

std::string Text(const std::vector<std::uint8_t>& bytes) { return {bytes.begin(), bytes.end()}; }

fs::path With(const char* ending, fs::path picture) { return picture.replace_extension(ending); }
fs::path Page(const std::string& picture, int number) {
  return fs::path(picture).replace_extension(std::to_string(number) + ".page");
}

class Builder {
 public:
  Builder(const fs::path& package, std::ostream& log, const cache::Cache& cache)
      : package_(package), log_(log), cache_(cache) {}

  bool Build(const std::vector<fs::path>& folders) {
    fs::create_directories(package_);
    for (const fs::path& folder : folders) Find(folder);
    sources_[tool] = {.stamp = "made by " + cache_.Tool()};
    ReadOrigins();
    auto before = origins_;

    std::erase_if(origins_, [this](const auto& made) {
      bool isGone = !sources_.contains(made.first);
      if (isGone) Remove(made.first);
      return isGone;
    });
    std::vector<std::string> changed;
    for (const auto& [name, source] : sources_) {
      if (name != tool && !IsCurrent(name)) changed.push_back(name);
    }
    int cores = int(std::thread::hardware_concurrency()), count = int(changed.size());
    std::atomic<int> done = 0;
    ForEach(count, cores, [&](int i) {
      Make(changed[i], std::max(1, cores / count));
      cache::TellProgress("Drawing pictures", ++done, count);
    });
    if (origins_ != before) WriteOrigins();
    return isRight_;
  }

 private:
  void Find(const fs::path& folder) {
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder)) {
      fs::path name = NameOf(entry.path());
      if (!entry.is_regular_file() || name.empty()) continue;
      auto [source, isNew] = sources_.try_emplace(name, entry.path(), Stamp(entry.path()));
      if (!isNew)
        Complain(entry.path().string() + ":1: a file of this name already exists: " + source->second.path.string());
      if (isNew && IsPicture(name)) pictures_[entry.path().stem()] = entry.path();
    }
  }

  bool IsCurrent(const std::string& name) const {
    auto origin = origins_.find(name);
    return origin != origins_.end() && !origin->second.empty() && fs::exists(Result(name)) &&
           std::ranges::all_of(origin->second, [this](const auto& from) {
             auto source = sources_.find(from.first);
             return source != sources_.end() && source->second.stamp == from.second;
           });
  }

  fs::path Result(const std::string& name) const {
    return package_ / (IsPicture(name) ? With(".scene", name) : fs::path(name));
  }

  void Make(const std::string& name, int threads) {
    const Source& source = sources_.at(name);
    Origin origin = {{tool, sources_.at(tool).stamp}, {name, source.stamp}};
    try {
      if (IsPicture(name)) {
        for (const std::string& prop : MakePicture(name, threads))
          origin[prop + ".svg"] = sources_.at(prop + ".svg").stamp;
      } else {
        const std::string text = Read(source.path);
        if (source.path.extension() == ".json") CheckJson(text, source.path);
        Write(Result(name), text);
      }
    } catch (const std::exception& error) {
      Complain(error.what());
      origin.clear();
    }
    std::lock_guard lock(mutex_);
    origins_[name] = origin;
  }

  // Returns the props that the picture uses.
  std::vector<std::string> MakePicture(const std::string& name, int threads) {
    Picture picture = ReadPicture(sources_.at(name).path, pictures_);
    const std::string key = KeyOf(name, picture);
    std::optional<cache::Files> files = cache_.Find(key);
    if (!files) cache_.Keep(key, *(files = Draw(name, picture, threads)));
    for (const auto& [file, bytes] : *files) Write(package_ / file, bytes);
    RemovePages(name, int(files->size()) - 1);
    Write(package_ / With(".sum", name), key);  // lets the thumbnail build see whether the picture has changed
    return picture.props;
  }

  std::string KeyOf(const std::string& name, const Picture& picture) const {
    std::vector<std::string> names = {name}, madeFrom;
    for (const std::string& prop : picture.props) names.push_back(prop + ".svg");
    for (const std::string& each : names) {
      const Source& source = sources_.at(each);
      madeFrom.insert(madeFrom.end(), {each, Read(source.path)});
      // Files mustn't change during the build: the shared cache would store the old text's drawing under the new text's
      // key.
      if (Stamp(source.path) != source.stamp)
        throw std::runtime_error(source.path.string() + ":1: the file changed during the build; build again");
    }
    return cache_.Key(madeFrom);
  }

  cache::Files Draw(const std::string& name, const Picture& picture, int threads) {
    auto start = std::chrono::steady_clock::now();
    Scene scene = MakeScene(picture, threads);
    int pages = int(scene.pages.size());
    cache::Files files = {{With(".scene", name), Text(Pack(scene.drawing))}};
    for (int i = 0; i < pages; i++) files[Page(name, i)] = Text(Pack(scene.pages[i]));

    std::chrono::duration<float> time = std::chrono::steady_clock::now() - start;
    std::ostringstream line;
    line << fs::path(name).stem().string() << ": " << scene.drawing.nodes.size() << " nodes, " << pages
         << (pages == 1 ? " page, " : " pages, ") << std::fixed << std::setprecision(2) << time.count() << " s";
    Tell(line.str());
    return files;
  }

  void Remove(const std::string& name) {
    fs::remove(Result(name));
    if (IsPicture(name)) fs::remove(package_ / With(".sum", name)), RemovePages(name, 0);
  }
  void RemovePages(const std::string& picture, int from) {
    while (fs::remove(package_ / Page(picture, from))) from++;
  }

  // The file .origins has a line for each package file: its name, then each source and its stamp, separated by tabs.
  void ReadOrigins() {
    std::ifstream file(package_ / ".origins");
    for (std::string line; std::getline(file, line);) {
      std::istringstream words(line);
      std::string name, source, stamp;
      std::getline(words, name, '\t');
      Origin& origin = origins_[name];
      while (std::getline(words, source, '\t') && std::getline(words, stamp, '\t')) origin[source] = stamp;
    }
  }
  void WriteOrigins() const {
    std::string text;
    for (const auto& [name, origin] : origins_) {
      text += name;
      for (const auto& [source, stamp] : origin) text += "\t" + source + "\t" + stamp;
      text += "\n";
    }
    Write(package_ / ".origins", text);
  }

  void Tell(const std::string& line) {
    std::lock_guard lock(mutex_);
    log_ << line << std::endl;
  }
  void Complain(const std::string& line) {
    Tell(line);
    isRight_ = false;
  }

  fs::path package_;
  std::ostream& log_;
  const cache::Cache& cache_;
  std::map<std::string, Source> sources_;  // sources by their file name in the package
  Props pictures_;
  std::map<std::string, Origin> origins_;  // sources from which each package file was made, by its file name
  std::mutex mutex_;
  std::atomic<bool> isRight_ = true;
};

}  // namespace

bool Build(const fs::path& package, const std::vector<fs::path>& folders, std::ostream& log,
           const cache::Cache& cache) {
  return Builder(package, log, cache).Build(folders);
}

}  // namespace content
