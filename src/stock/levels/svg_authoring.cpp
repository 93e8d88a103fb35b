#include "stock/levels/svg_authoring.h"

#include "foundation/res_manager.h"
#include "foundation/str.h"

void LoadSVG(const std::string& fileName, const Callback<std::string>& callback) {
  callback(ResManager::Load<std::string>(fileName));
}

// ---- Make-up regions

namespace Test::Custom {

namespace {

using Helper = MakeupSVGHelper;

const std::map<std::string, Rect Helper::*> masks = {{"maskleft", &Helper::leftMaskRect},
                                                     {"maskright", &Helper::rightMaskRect},
                                                     {"maskcheek", &Helper::cheekMaskRect},
                                                     {"masklips", &Helper::lipsMaskRect},
                                                     {"rectjiemaoleft", &Helper::jiemaoLeftRect},
                                                     {"rectjiemaoright", &Helper::jiemaoRightRect},
                                                     {"bg", &Helper::bgRect}};

struct Part {
  std::string word;  // occurs in the names of this part's shapes
  Helper::Steps Helper::*steps, Helper::*earlySteps;
  Helper::Models Helper::* earlyRects;
  Helper::Models models, earlyModels;
};

}  // namespace

void MakeupSVGHelper::SetSvgShapeWithSvgName(const VectorArt& art) {
  constexpr int early = 4, cheeks = 7;  // step numbers
  Part parts[] = {
      {"left", &Helper::leftSvgShapeModelList, &Helper::leftZSWSvgShapeModelList, &Helper::zswRectLeftShapeModelList},
      {"right", &Helper::rightSvgShapeModelList, &Helper::rightZSWSvgShapeModelList,
       &Helper::zswRectRightShapeModelList},
      {"cheek", &Helper::cheekSvgShapeModelList, &Helper::cheekZSWSvgShapeModelList,
       &Helper::zswRectCheekShapeModelList},
      {"lips", &Helper::lipsSvgShapeModelList, &Helper::lipsZSWSvgShapeModelList, &Helper::zswRectLipsShapeModelList}};

  errorNameList.clear();
  for (const ArtElement& element : art.elements) {
    if (Str::Contains(element.Get("id"), {"_"})) errorNameList.push_back(element.Get("id"));
    bool isRect = element.kind == ArtElement::Kind::Rect;
    SvgShapeModel model;
    if ((!isRect && !SvgHelper::IsOutline(element)) || !model.AnalysisElementAction(element)) continue;
    bool isEarly = model.step == early;
    if (isRect && !isEarly) {
      if (auto mask = masks.find(model.svgShapeName); mask != masks.end()) this->*mask->second = model.Rect;
      continue;
    }
    if (!isEarly && Str::Contains(model.idString, {"realzone"})) continue;
    auto part = std::ranges::find_if(parts, [&](const Part& part) {
      if (!isEarly && part.word == "cheek") return model.step == cheeks;
      return Str::Contains(model.svgShapeName, {part.word});
    });
    if (part == std::end(parts)) continue;
    Models& models = isRect ? this->*part->earlyRects : isEarly ? part->earlyModels : part->models;
    models.push_back(std::move(model));
  }
  for (Part& part : parts) {
    this->*part.steps = SvgHelper::InSteps(std::move(part.models), false);
    this->*part.earlySteps = SvgHelper::InSteps(std::move(part.earlyModels), false);
  }
}

}  // namespace Test::Custom

// ---- Poly-sphere puzzles

void PolySphereSvgHelper::SetSvgShapeWithSvgName(const VectorArt& art) {
  bgRect.width = art.size.x;
  bgRect.height = art.size.y;
  polyShpereShapeModels.clear();
  if (art.elements.empty()) return;
  for (const ArtElement& piece : art.elements[0].parts) polyShpereShapeModels.push_back({piece.area});
}

// ---- Preview of a drawing

// Fills the areas between pairs of edges, one pixel row after another.
static void Fill(const Outlines& outlines, Color color, float scale, draw::Picture& picture) {
  for (int row = 0; row < picture.height; row++) {
    float y = (float(row) + 0.5f) / scale;
    std::vector<float> edges;
    for (const std::vector<Vec>& outline : outlines)
      for (size_t i = 0; i < outline.size(); i++) {
        Vec a = outline[i], b = outline[(i + 1) % outline.size()];
        if ((a.y <= y) != (b.y <= y)) edges.push_back((a.x + (b.x - a.x) * (y - a.y) / (b.y - a.y)) * scale);
      }
    std::ranges::sort(edges);
    for (size_t i = 0; i + 1 < edges.size(); i += 2)
      for (int x = std::max(0, int(std::lround(edges[i]))); x < std::min<float>(edges[i + 1], picture.width); x++)
        picture.Set(x, picture.height - 1 - row, color);
  }
}

static void Fill(const std::vector<ArtElement>& elements, float scale, draw::Picture& picture) {
  for (const ArtElement& element : elements) {
    std::string fill = element.Get("fill");
    if (fill != "none") Fill(element.outlines, ParseColor(fill).value_or(Color(0, 0, 0)), scale, picture);
    Fill(element.parts, scale, picture);
  }
}

void SvgPreViewHelper::SetSvgFile(const std::string& svgFile, Callback<draw::Picture> callback) {
  constexpr int size = 1024, finer = 2;  // rendered at twice the resolution, then averaged
  VectorArt art = ReadVectorArt(svgFile).value_or(VectorArt());
  draw::Picture picture(size * finer, size * finer);
  Fill(art.elements, size * finer / std::max({art.size.x, art.size.y, 1.0f}), picture);
  svgImage_.SetSprite(Shrunk(picture, size, size));
  Run(PaperImageScreenshot(std::move(callback)));
}

Sequence SvgPreViewHelper::PaperImageScreenshot(Callback<draw::Picture> callback) {
  co_await NextFrame;
  co_await NextFrame;
  callback(svgPreviewCamera_->TakePicture(1024, 1024));
}
COMPONENT(SvgPreViewHelper);
