#include "stock/levels/named_shapes.h"

#include <ranges>

#include "foundation/res_manager.h"

namespace SvgHelper {

static bool Contains(std::string_view text, std::string_view part) { return text.find(part) != text.npos; }

static std::vector<SvgShapeModel> NamedOutlines(const std::vector<ArtElement>& elements) {
  std::vector<SvgShapeModel> models;
  for (const ArtElement& element : elements | std::views::filter(IsOutline)) {
    SvgShapeModel model;
    if (model.AnalysisElementAction(element) && model.svgShapeName != "") models.push_back(std::move(model));
  }
  return models;
}

SvgShapeGroups InSteps(std::vector<SvgShapeModel> models, bool isByName) {
  std::map<std::tuple<int, int, std::string>, std::vector<SvgShapeModel>> steps;
  for (SvgShapeModel& model : models) {
    std::vector<SvgShapeModel>& step = steps[{model.step, model.subStep, isByName ? model.svgShapeName : ""}];
    auto place = std::ranges::upper_bound(step, model.subPeerStep, {}, &SvgShapeModel::subPeerStep);
    step.insert(place, std::move(model));
  }
  SvgShapeGroups groups;
  for (auto& [number, step] : steps) groups.push_back(std::move(step));
  return groups;
}

std::string LoadSvgFileWithPath(std::string_view svgAssetPath) {
  if (!svgAssetPath.ends_with(".txt") && !svgAssetPath.ends_with(".asset")) return "";
  return ResManager::Load<std::string>(svgAssetPath);
}

std::vector<ArtElement> LoadSvgObj(std::string_view svgAssetPath) {
  std::string text = LoadSvgFileWithPath(svgAssetPath);
  if (text.empty()) return {};
  return ReadVectorArt(text).value_or(VectorArt()).elements;
}

std::optional<SvgShapeModel> loadSvgShapeModel(const std::vector<ArtElement>& elements, std::string_view svgShapeName) {
  for (SvgShapeModel& model : NamedOutlines(elements))
    if (model.svgShapeName == svgShapeName) return std::move(model);
  return {};
}
std::optional<SvgShapeModel> loadSvgShapeModel(std::string_view svgAssetPath, std::string_view svgShapeName) {
  return loadSvgShapeModel(LoadSvgObj(svgAssetPath), svgShapeName);
}

SvgShapeGroups loadSvgShapeModels(std::string_view svgAssetPath, std::string_view containSvgShapeName) {
  SvgShapeGroups found;
  for (SvgShapeModel& model : NamedOutlines(LoadSvgObj(svgAssetPath)))
    if (Contains(model.svgShapeName, containSvgShapeName)) found.push_back({std::move(model)});
  return found;
}

SvgShapeGroups loadSvgAsset(std::string_view svgAssetPath, std::string_view containString) {
  std::vector<SvgShapeModel> models = NamedOutlines(LoadSvgObj(svgAssetPath));
  std::erase_if(models, [](const SvgShapeModel& model) { return Contains(model.idString, "realzone"); });
  SvgShapeGroups groups = InSteps(std::move(models), true);
  std::erase_if(groups, [&](const auto& group) { return !Contains(group[0].svgShapeName, containString); });
  return groups;
}

std::vector<ArtElement> LoadDominoSvgAsset(std::string_view svgAssetPath) {
  std::vector<ArtElement> elements = LoadSvgObj(svgAssetPath);
  std::erase_if(elements, [](const ArtElement& element) { return element.kind != ArtElement::Kind::Rect; });
  return elements;
}

}  // namespace SvgHelper
