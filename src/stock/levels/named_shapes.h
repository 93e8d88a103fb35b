// Reads shapes from a packaged SVG file, by name or grouped by steps.
#ifndef STOCK_LEVELS_NAMED_SHAPES_H
#define STOCK_LEVELS_NAMED_SHAPES_H

#include "levels/toolkit/model/svg_shapes.h"

namespace SvgHelper {

using SvgShapeGroups = std::vector<std::vector<SvgShapeModel>>;

// Returns the SVG text of a file like "Main/Svg/mask.txt"
std::string LoadSvgFileWithPath(std::string_view svgAssetPath);
std::vector<ArtElement> LoadSvgObj(std::string_view svgAssetPath);

// Finds outlines by their full name, or by a part of it. Rectangles don't count as outlines.
std::optional<SvgShapeModel> loadSvgShapeModel(const std::vector<ArtElement>& elements, std::string_view svgShapeName);
std::optional<SvgShapeModel> loadSvgShapeModel(std::string_view svgAssetPath, std::string_view svgShapeName);
// Each group holds one shape
SvgShapeGroups loadSvgShapeModels(std::string_view svgAssetPath, std::string_view containSvgShapeName);

// Returns all steps in order, or only those whose shape name contains containString. A step consists of all outlines
// with the same name and number.
SvgShapeGroups loadSvgAsset(std::string_view svgAssetPath, std::string_view containString = "");
std::vector<ArtElement> LoadDominoSvgAsset(std::string_view svgAssetPath);  // only the rectangles

// Groups the shapes by step and sub-step, and also by name if isByName
SvgShapeGroups InSteps(std::vector<SvgShapeModel>, bool isByName);

}  // namespace SvgHelper
#endif
