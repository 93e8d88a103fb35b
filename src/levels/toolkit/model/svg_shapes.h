// Regions and outlines in a level's drawing, which the level finds by their ids.
#ifndef LEVELS_TOOLKIT_MODEL_SVG_SHAPES_H
#define LEVELS_TOOLKIT_MODEL_SVG_SHAPES_H

#include "engine/engine.h"
#include "engine/vector_art.h"

// One shape, and what its id means. "ybleft.2-3.1-FF8800" has the name "ybleft", is for tool 2 and step 3.1, and is
// orange.
struct SvgShapeModel {
  std::string idString, svgShapeName;  // svgShapeName is empty if the id contains no name
  int toolNum = 0, step = 0, subStep = 0, subPeerStep = 0;
  Color paintColor = {0, 0, 0, 0};
  Outlines svgPathList;  // in pixels of the drawing; y points down
  engine::Rect Rect;     // bounds of the outlines

  // Returns false and logs an error if the id contains an invalid number
  bool AnalysisElementAction(const ArtElement&);
};

namespace SvgHelper {
bool IsOutline(const ArtElement&);  // a path, circle, ellipse or polygon
}

// The regions of a face in which masks, make-up and so on belong. Regions that the drawing doesn't have are empty.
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

  void SetSvgShapeWithSvgName(const VectorArt&);  // can be called for several drawings, whose shapes add up
};

#endif
