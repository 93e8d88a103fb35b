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
bool IsOutline(const ArtElement&);  // not a rectangle
}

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
