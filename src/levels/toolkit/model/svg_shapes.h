// Regions and outlines that were drawn for a level, found by the ids that their painter gave them.
#ifndef LEVELS_TOOLKIT_MODEL_SVG_SHAPES_H
#define LEVELS_TOOLKIT_MODEL_SVG_SHAPES_H

#include "engine/engine.h"
#include "engine/vector_art.h"

// One shape, and what its id says. "ybleft.2-3.1-FF8800" is called ybleft, is for tool 2 and step 3.1, and orange.
struct SvgShapeModel {
  std::string idString, svgShapeName;  // the name is empty if the id has none
  int toolNum = 0, step = 0, subStep = 0, subPeerStep = 0;
  Color paintColor = {0, 0, 0, 0};
  Outlines svgPathList;  // on the canvas: y grows downwards
  engine::Rect Rect;     // around them

  bool AnalysisElementAction(const ArtElement&);  // false, and an error, if a number in its id is none
};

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

// For whoever sorts shapes
bool IsOutline(const ArtElement&);
SvgShapeGroups InSteps(std::vector<SvgShapeModel>, bool isByName);  // each sub-step is a group; or each name in it

}  // namespace SvgHelper

// Where things belong on the picture of a face. What is missing in the drawing is empty here.
struct ModelSvgHelper {
  using Models = std::vector<SvgShapeModel>;
  using Model = std::optional<SvgShapeModel>;

  Rect bgRect, tuomaoMaskRect, maskLeftRect, maskRightRect, syptLeftRect, syptRightRect, maskCheekRect, maskLipsRect;
  Rect qzMaskLeftRect, qzMaskRightRect, mtMaskLeftRect, mtMaskRightRect;
  Rect jiemaoLeftRect, jiemaoRightRect, xzJiemaoLeftRect, xzJiemaoRightRect, skRect, cktRect, bmRect, htRect;
  Rect yysLeftRect, yysRightRect, hzjmLeftRect, hzjmRightRect, clipMeiLeftRect, clipMeiRightRect;
  Rect xjpImageRect, xjpCenterRect, lwyjCenterRect, ymLeftRect, ymRightRect, bruiseRect, biXueRect, lipMaskRect;
  Models canZhaModels, coverupBanSvgShapeModelList, zheXiaXuXianModels, ddSvgShapeModelList;
  Models anChenShapeModelList, anChenRectShapeModelList;
  Model cktShapeModel, ybLeftShapeModel, ybRightShapeModel, htShapeModel, youGuangShapeModel, tuomaoShapeModel;
  Model niMoShapeModel, leftYmShapeModel, rightYmShapeModel, LipsShapeModel, duQiModel, yaoGaoModel;

  void SetSvgShapeWithSvgName(const VectorArt&);  // a second drawing adds to the first
};

#endif
