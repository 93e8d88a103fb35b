// Shapes out of a drawing of the package, by their names or step by step.
#ifndef STOCK_LEVELS_NAMED_SHAPES_H
#define STOCK_LEVELS_NAMED_SHAPES_H

#include "levels/toolkit/model/svg_shapes.h"

namespace SvgHelper {

using SvgShapeGroups = std::vector<std::vector<SvgShapeModel>>;

std::string LoadSvgFileWithPath(std::string_view svgAssetPath);  // of "Main/Svg/mask.txt"
std::vector<ArtElement> LoadSvgObj(std::string_view svgAssetPath);

// Outlines, by their whole name or by a part of it. Rectangles are no outlines.
std::optional<SvgShapeModel> loadSvgShapeModel(const std::vector<ArtElement>& elements, std::string_view svgShapeName);
std::optional<SvgShapeModel> loadSvgShapeModel(std::string_view svgAssetPath, std::string_view svgShapeName);
SvgShapeGroups loadSvgShapeModels(std::string_view svgAssetPath, std::string_view containSvgShapeName);  // one in each

// All steps in their order, or those in which a name contains that. A step is all outlines of one name and number.
SvgShapeGroups loadSvgAsset(std::string_view svgAssetPath, std::string_view containString = "");
std::vector<ArtElement> LoadDominoSvgAsset(std::string_view svgAssetPath);  // the rectangles

SvgShapeGroups InSteps(std::vector<SvgShapeModel>, bool isByName);  // each sub-step is a group; or each name in it

}  // namespace SvgHelper
#endif
