// Finds models in the package. It is apart from their packing, which the tool that makes them needs without the game.
#include <filesystem>
#include <map>

#include "engine/assets/model.h"
#include "engine/assets/package.h"

namespace engine::inside {

const Model* ModelOf(std::string_view name) {
  static std::map<std::string, Model, std::less<>> models;
  if (auto known = models.find(name); known != models.end()) return &known->second;

  const std::string file = "toys/" + std::string(name) + ".model";
  std::optional<Model> model = UnpackModel(ReadText(file, IfMissing::Fine));
  if (model) return &(models[std::string(name)] = std::move(*model));
  LogError(IsInPackage(file) ? file + " is broken" : "There is no toy \"" + std::string(name) + "\"");
  return nullptr;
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
