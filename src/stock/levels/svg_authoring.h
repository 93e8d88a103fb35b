// Tools for authors of SVG files: read the regions of make-up faces and poly-sphere puzzles, and render previews.
#ifndef STOCK_LEVELS_SVG_AUTHORING_H
#define STOCK_LEVELS_SVG_AUTHORING_H

#include "levels/toolkit/guide/dotted_lines.h"
#include "stock/levels/named_shapes.h"

// Calls back with the text of a packaged file. Logs an error if the file is missing or its path leaves the package.
void LoadSVG(const std::string& fileName, const Callback<std::string>& callback);

namespace Test::Custom {

// Regions for make-up on each part of a face, by step. Step 4 is stored separately.
struct MakeupSVGHelper {
  using Steps = SvgHelper::SvgShapeGroups;
  using Models = std::vector<SvgShapeModel>;

  std::vector<std::string> errorNameList;  // invalid ids: they contain "_", which isn't a separator
  Steps leftSvgShapeModelList, rightSvgShapeModelList, cheekSvgShapeModelList, lipsSvgShapeModelList;
  Steps leftZSWSvgShapeModelList, rightZSWSvgShapeModelList, cheekZSWSvgShapeModelList, lipsZSWSvgShapeModelList;
  Models zswRectLeftShapeModelList, zswRectRightShapeModelList, zswRectCheekShapeModelList, zswRectLipsShapeModelList;
  Rect bgRect, leftMaskRect, rightMaskRect, cheekMaskRect, lipsMaskRect, jiemaoLeftRect, jiemaoRightRect;
  DotLiHelper dotLiHelper;

  void SetSvgShapeWithSvgName(const VectorArt&);
};

}  // namespace Test::Custom

struct PolyShpereShapeModel {
  Rect rect;  // empty for elements without a shape
};

// The pieces are the children of the first group.
struct PolySphereSvgHelper {
  Rect bgRect;
  std::vector<PolyShpereShapeModel> polyShpereShapeModels;
  void SetSvgShapeWithSvgName(const VectorArt&);
};

// Renders a drawing in flat colours, and passes a picture of it to the callback.
class SvgPreViewHelper : public Component {
 public:
  void SetSvgFile(const std::string& svgFile, Callback<draw::Picture> callback);

 private:
  Sequence PaperImageScreenshot(Callback<draw::Picture> callback);
  Ref<Camera> svgPreviewCamera_ = Child("svgPreviewCamera");
  Node svgImage_ = Child("svgImage");
};

#endif
