#include "build.h"

#include <algorithm>
#include <chrono>
#include <fstream>
#include <iomanip>
#include <map>
#include <mutex>
#include <sstream>
#include <stdexcept>
#include <thread>

#include "collection.h"
#include "parallel.h"
#include "picture.h"
#include "scene.h"

namespace content {
namespace {

namespace fs = std::filesystem;

const std::string tool = "tool";  // stands among the sources: when it changes, all is made anew

struct Source {
  fs::path path;
  std::string stamp;  // another one after each change
};

// The sources that something was made from, with their stamps of that time. Empty: it could not be made.
using Origin = std::map<std::string, std::string>;

std::string Stamp(const fs::path& file) {
  return std::to_string(fs::last_write_time(file).time_since_epoch().count()) + "/" +
         std::to_string(fs::file_size(file));
}

bool IsPicture(const fs::path& file) { return file.extension() == ".svg"; }

bool IsSource(const fs::path& file) {
  if (file.filename() == "CMakeLists.txt") return false;
  return IsPicture(file) || file.extension() == ".json" || file.extension() == ".csv" || file.extension() == ".txt";
}

// Whoever reads the file meanwhile sees the old one or the new one, and never a half.
void Write(const fs::path& file, std::string_view bytes) {
  fs::path fresh = file;
  fresh += ".new";
  std::ofstream stream(fresh, std::ios::binary);
  stream << bytes;
  stream.close();
  if (!stream) throw std::runtime_error("cannot write " + fresh.string());
  fs::rename(fresh, file);
}

void Write(const fs::path& file, const std::vector<std::uint8_t>& bytes) {
  Write(file, std::string_view(reinterpret_cast<const char*>(bytes.data()), bytes.size()));
}

std::string Read(const fs::path& file) {
  std::ifstream stream(file, std::ios::binary);
  if (!stream) throw std::runtime_error("cannot read " + file.string());
  return (std::ostringstream() << stream.rdbuf()).str();
}

class Builder {
 public:
  Builder(const fs::path& package, std::ostream& told) : package_(package), told_(told) {}

  bool Build(const std::vector<fs::path>& folders) {
    fs::create_directories(package_);
    for (const fs::path& folder : folders) Find(folder);
    sources_[tool] = {"/proc/self/exe", Stamp("/proc/self/exe")};
    StampCollection();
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
    ForEach(count, cores, [&](int i) { Make(changed[i], std::max(1, cores / count)); });
    if (origins_ != before) WriteOrigins();
    return isRight_;
  }

 private:
  void Find(const fs::path& folder) {
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder)) {
      if (entry.path().extension() == ".play") scripts_.insert(entry.path().stem());
      if (!entry.is_regular_file() || !IsSource(entry.path())) continue;
      auto [source, isNew] = sources_.try_emplace(entry.path().filename(), entry.path(), Stamp(entry.path()));
      if (!isNew) Complain(entry.path().string() + ":1: the name is taken by " + source->second.path.string());
      if (isNew && IsPicture(entry.path())) pictures_[entry.path().stem()] = entry.path();
    }
  }

  // It is made anew when a play script comes or goes, too, and when the level table changes.
  void StampCollection() {
    if (!sources_.contains(collectionFile)) return;
    std::string& stamp = sources_.at(collectionFile).stamp;
    stamp += " " + sources_.at(levelTableFile).stamp;
    for (const std::string& script : scripts_) stamp += " " + script;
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
    return package_ / (IsPicture(name) ? fs::path(name).replace_extension(".scene") : fs::path(name));
  }
  fs::path Page(const std::string& picture, int number) const {
    return package_ / fs::path(picture).replace_extension(std::to_string(number) + ".page");
  }

  void Make(const std::string& name, int threads) {
    const Source& source = sources_.at(name);
    Origin origin = {{tool, sources_.at(tool).stamp}, {name, source.stamp}};
    try {
      if (IsPicture(name)) {
        for (const std::string& prop : Draw(name, threads)) origin[prop + ".svg"] = sources_.at(prop + ".svg").stamp;
      } else if (name == collectionFile) {
        Write(Result(name), KeepPlayable(Read(source.path), Read(sources_.at(levelTableFile).path), scripts_));
      } else {
        Write(Result(name), Read(source.path));
      }
    } catch (const std::exception& error) {
      Complain(error.what());
      origin.clear();
    }
    std::lock_guard lock(mutex_);
    origins_[name] = origin;
  }

  // Returns the props that it shows.
  std::vector<std::string> Draw(const std::string& name, int threads) {
    auto start = std::chrono::steady_clock::now();
    const fs::path& file = sources_.at(name).path;
    Picture picture = ReadPicture(file, pictures_);
    Scene scene = MakeScene(picture, threads);
    int pages = int(scene.pages.size());
    for (int i = 0; i < pages; i++) Write(Page(name, i), Pack(scene.pages[i]));
    Write(Result(name), Pack(scene.drawing));
    RemovePages(name, pages);

    std::chrono::duration<float> time = std::chrono::steady_clock::now() - start;
    std::ostringstream line;
    line << fs::path(name).stem().string() << ": " << scene.drawing.things.size() << " things, " << pages
         << (pages == 1 ? " page, " : " pages, ") << std::fixed << std::setprecision(2) << time.count() << " s";
    Tell(line.str());
    return picture.props;
  }

  void Remove(const std::string& name) {
    fs::remove(Result(name));
    if (IsPicture(name)) RemovePages(name, 0);
  }
  void RemovePages(const std::string& picture, int from) {
    while (fs::remove(Page(picture, from))) from++;
  }

  // One line for each: its name, then each source and its stamp.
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
    told_ << line << std::endl;
  }
  void Complain(const std::string& line) {
    Tell(line);
    isRight_ = false;
  }

  fs::path package_;
  std::ostream& told_;
  std::map<std::string, Source> sources_;  // by file name, which is unique in the whole tree
  Props pictures_;
  std::set<std::string> scripts_;
  std::map<std::string, Origin> origins_;  // of what is in the package, by the name of its source
  std::mutex mutex_;
  std::atomic<bool> isRight_ = true;
};

}  // namespace

bool Build(const fs::path& package, const std::vector<fs::path>& folders, std::ostream& told) {
  return Builder(package, told).Build(folders);
}

}  // namespace content
