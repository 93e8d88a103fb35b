#include "build.h"

#include <cache/progress.h>

#include <ostream>

#include "content/parallel.h"
#include "make.h"

namespace toys {
namespace {

namespace fs = std::filesystem;

// The file "duck.sum" next to "duck.model" has the key of the text that the toy was made from.
fs::path SumOf(fs::path model) { return model.replace_extension(".sum"); }

std::map<std::string, std::string> TextsIn(const fs::path& folder) {
  std::map<std::string, std::string> texts;
  for (const fs::directory_entry& entry : fs::directory_iterator(folder))
    if (entry.path().extension() == ".toy") texts[entry.path()] = cache::Read(entry.path());
  return texts;
}

void RemoveAllBut(const Book& book, const fs::path& folder) {
  for (const fs::directory_entry& entry : fs::directory_iterator(folder)) {
    const auto recipe = book.find(entry.path().stem());
    if (recipe == book.end() || !recipe->second.isToy) fs::remove(entry.path());
  }
}

struct Toy {
  std::string name;
  fs::path file;
  std::string key;  // hash of the toy's text and the tool
  bool IsCurrent() const { return fs::exists(file) && fs::exists(SumOf(file)) && cache::Read(SumOf(file)) == key; }
};

// Returns a line for the build's output; empty if the toy came from the cache.
std::string Make(const Book& book, const Toy& toy, const cache::Cache& cache) {
  const auto& [name, file, key] = toy;
  std::string news;
  std::optional<cache::Files> files = cache.Find(key);
  if (!files) {
    const engine::Model model = MakeModel(book, name);
    cache.Keep(key, *(files = cache::Files{{"model", Pack(model)}}));
    news = name + ": " + std::to_string(model.fine.Triangles()) + ", " + std::to_string(model.plain.Triangles()) +
           " and " + std::to_string(model.rough.Triangles()) + " triangles\n";
  }
  fs::remove(SumOf(file));  // a build that is stopped in between must not leave the old key next to the new model
  cache::Write(file, files->at("model"));
  cache::Write(SumOf(file), key);
  return news;
}

bool UpdateAll(const Book& book, const fs::path& folder, std::ostream& log, const cache::Cache& cache) {
  std::vector<Toy> changed;
  for (const auto& [name, recipe] : book) {
    if (!recipe.isToy) continue;
    const Toy toy{name, folder / (name + ".model"), cache.Key({WholeText(book, name)})};
    if (!toy.IsCurrent()) changed.push_back(toy);
  }

  std::vector<std::string> news(changed.size());
  std::atomic<bool> isRight = true;
  std::atomic<int> done = 0;
  content::ForEach(int(changed.size()), int(std::thread::hardware_concurrency()), [&](int i) {
    try {
      news[i] = Make(book, changed[i], cache);
    } catch (const Complaint& complaint) {
      news[i] = std::string(complaint.what()) + "\n";
      isRight = false;
    }
    cache::TellProgress("Making toys", ++done, int(changed.size()));
  });
  for (const std::string& line : news) log << line;
  return isRight;
}

}  // namespace

bool Build(const fs::path& package, const fs::path& folder, std::ostream& log, const cache::Cache& cache) {
  try {
    const Book book = ReadBook(TextsIn(folder));
    fs::create_directories(package / "toys");
    RemoveAllBut(book, package / "toys");
    return UpdateAll(book, package / "toys", log, cache);
  } catch (const std::exception& error) {
    log << error.what() << "\n";
    return false;
  }
}

}  // namespace toys
