// Loads models from the package. Separate from model.cpp, because the tool that generates models uses model.cpp without
// the game.
#include <filesystem>
#include <map>

#include "engine/assets/model.h"
#include "engine/assets/package.h"
#include "engine/draw/figures.h"

namespace engine::inside {

namespace {

// The map's own pointer is one use of a model, so ForgetModels takes a higher count to mean that
// somebody else still holds it.
std::map<std::string, std::shared_ptr<const Model>, std::less<>> models;

}  // namespace

std::shared_ptr<const Model> ModelOf(std::string_view name) {
  if (auto known = models.find(name); known != models.end()) return known->second;

  const std::string file = "toys/" + std::string(name) + ".model";
  // A missing file stays quiet here, so that a failure is logged once, below, as either broken or
  // unknown. It isn't remembered: the next call for this name reads and logs again.
  std::optional<Model> model = UnpackModel(ReadText(file, IfMissing::Fine));
  if (model) return models[std::string(name)] = std::make_shared<Model>(std::move(*model));
  LogError(IsInPackage(file) ? file + " is broken" : "Unknown toy \"" + std::string(name) + "\"");
  return nullptr;
}

void ForgetModels() {
  std::erase_if(models, [](const auto& entry) {
    const bool isUsed = entry.second.use_count() > 1;
    // The entry still exists here, as erase_if removes it only after the lambda has returned true.
    if (!isUsed) draw::ForgetMeshes(*entry.second);
    return !isUsed;
  });
}

std::vector<std::string> NamesOfModels() {
  std::vector<std::string> names;
  std::error_code error;
  for (const auto& entry : std::filesystem::directory_iterator(PackageFolder() + "/toys", error))
    if (entry.path().extension() == ".model") names.push_back(entry.path().stem());
  std::ranges::sort(names);
  return names;
}

}  // namespace engine::inside
