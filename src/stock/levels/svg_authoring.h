// For whoever draws regions: sorts the shapes of make-up faces and of round puzzles, and shows a drawing.
#ifndef STOCK_LEVELS_SVG_AUTHORING_H
#define STOCK_LEVELS_SVG_AUTHORING_H

#include "levels/toolkit/guide/dotted_lines.h"
#include "stock/levels/named_shapes.h"

// The text of a file of the package; nothing, and an error, if there is none or its name leads out of it
void LoadSVG(const std::string& fileName, const Callback<std::string>& callback);

namespace Test::Custom {

// Where make-up belongs on each part of a face, step by step. The fourth step is drawn apart from the others.
struct MakeupSVGHelper {
  using Steps = SvgHelper::SvgShapeGroups;
  using Models = std::vector<SvgShapeModel>;

  std::vector<std::string> errorNameList;  // ids with "_", which separates nothing
  Steps leftSvgShapeModelList, rightSvgShapeModelList, cheekSvgShapeModelList, lipsSvgShapeModelList;
  Steps leftZSWSvgShapeModelList, rightZSWSvgShapeModelList, cheekZSWSvgShapeModelList, lipsZSWSvgShapeModelList;
  Models zswRectLeftShapeModelList, zswRectRightShapeModelList, zswRectCheekShapeModelList, zswRectLipsShapeModelList;
  Rect bgRect, leftMaskRect, rightMaskRect, cheekMaskRect, lipsMaskRect, jiemaoLeftRect, jiemaoRightRect;
  DotLiHelper dotLiHelper;

  void SetSvgShapeWithSvgName(const VectorArt&);
};

}  // namespace Test::Custom

struct PolyShpereShapeModel {
  Rect rect;  // empty for what is no shape
};

// The pieces are the parts of the first group.
struct PolySphereSvgHelper {
  Rect bgRect;
  std::vector<PolyShpereShapeModel> polyShpereShapeModels;
  void SetSvgShapeWithSvgName(const VectorArt&);
};

// Shows a drawing in plain colours, and takes a picture of it.
class SvgPreViewHelper : public Component {
 public:
  void SetSvgFile(const std::string& svgFile, Callback<draw::Picture> callback);

 private:
  Sequence PaperImageScreenshot(Callback<draw::Picture> callback);
  Ref<Camera> svgPreviewCamera_ = Child("svgPreviewCamera");
  Node svgImage_ = Child("svgImage");
};

#endif
