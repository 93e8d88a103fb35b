#include "levels/toolkit/model/svg_shapes.h"

#include <variant>

#include "engine/store/formats.h"
#include "foundation/str.h"

// ---- Ids

static bool ReadNumber(std::string_view text, int& number) {
  const std::optional<std::int64_t> whole = ParseWhole(text);
  if (!whole || !std::in_range<int>(*whole)) return false;
  number = int(*whole);
  return true;
}

bool SvgShapeModel::AnalysisElementAction(const ArtElement& element) {
  idString = element.Get("id");
  svgPathList = element.outlines;
  Rect = element.area;
  std::vector<std::string> parts = Str::SplitAt(idString, '-');
  parts.resize(std::max<size_t>(parts.size(), 3));
  const std::vector<std::string> names = Str::SplitAt(parts[0], '.'), steps = Str::SplitAt(parts[1], '.');
  if (names.size() <= 2) svgShapeName = names[0];
  if (parts[2] != "") paintColor = ParseColor("#" + parts[2]).value_or(paintColor);

  bool isRight = names.size() != 2 || ReadNumber(names[1], toolNum);
  if (steps.size() >= 2) isRight = isRight && ReadNumber(steps[0], step) && ReadNumber(steps[1], subStep);
  if (steps.size() == 3) isRight = isRight && ReadNumber(steps[2], subPeerStep);
  if (!isRight) LogError("The shape " + idString + " is left out: its id needs whole numbers");
  return isRight;
}

bool SvgHelper::IsOutline(const ArtElement& element) {
  using enum ArtElement::Kind;
  return element.kind == Path || element.kind == Circle || element.kind == Ellipse || element.kind == Polygon;
}

// ---- Faces

namespace {

using Face = ModelSvgHelper;

// Tells where shapes of a certain name are stored. The first row that matches counts; "*dd" matches all names that
// contain "dd".
struct Row {
  std::string_view name;
  std::variant<Rect Face::*, Face::Model Face::*, Face::Models Face::*> place;
  bool Fits(std::string_view other) const {
    return name[0] == '*' ? other.find(name.substr(1)) != other.npos : name == other;
  }
};

const std::vector<Row> rectangles = {{"bg", &Face::bgRect},
                                     {"maskleft", &Face::maskLeftRect},
                                     {"maskright", &Face::maskRightRect},
                                     {"syptbleft", &Face::syptLeftRect},
                                     {"syptbright", &Face::syptRightRect},
                                     {"maskcheek", &Face::maskCheekRect},
                                     {"masklips", &Face::maskLipsRect},
                                     {"qzmaskleft", &Face::qzMaskLeftRect},
                                     {"qzmaskright", &Face::qzMaskRightRect},
                                     {"mtmaskleft", &Face::mtMaskLeftRect},
                                     {"mtmaskright", &Face::mtMaskRightRect},
                                     {"rectjiemaoleft", &Face::jiemaoLeftRect},
                                     {"rectjiemaoright", &Face::jiemaoRightRect},
                                     {"xzjmleft", &Face::xzJiemaoLeftRect},
                                     {"xzjmright", &Face::xzJiemaoRightRect},
                                     {"maskht", &Face::htRect},
                                     {"*dd", &Face::ddSvgShapeModelList},
                                     {"*ban", &Face::coverupBanSvgShapeModelList},
                                     {"*maskanchen", &Face::anChenRectShapeModelList},
                                     {"*zhexia", &Face::zheXiaXuXianModels},
                                     {"*ymleft", &Face::leftYmShapeModel},
                                     {"*ymright", &Face::rightYmShapeModel},
                                     {"sk", &Face::skRect},
                                     {"maskckt", &Face::cktRect},
                                     {"bm", &Face::bmRect},
                                     {"yysleft", &Face::yysLeftRect},
                                     {"yysright", &Face::yysRightRect},
                                     {"hzjmleft", &Face::hzjmLeftRect},
                                     {"hzjmright", &Face::hzjmRightRect},
                                     {"dt01leftrect", &Face::clipMeiLeftRect},
                                     {"dt01rightrect", &Face::clipMeiRightRect},
                                     {"xjp", &Face::xjpImageRect},
                                     {"xjprect", &Face::xjpCenterRect},
                                     {"*canzha", &Face::canZhaModels},
                                     {"lwyjrect", &Face::lwyjCenterRect},
                                     {"yuqing", &Face::bruiseRect},
                                     {"maskbixue", &Face::biXueRect},
                                     {"masktuomao", &Face::tuomaoMaskRect},
                                     {"maskchunmo", &Face::lipMaskRect}};

const std::vector<Row> outlines = {{"ht", &Face::htShapeModel},
                                   {"*ybleft", &Face::ybLeftShapeModel},
                                   {"*ybright", &Face::ybRightShapeModel},
                                   {"*youguang", &Face::youGuangShapeModel},
                                   {"*nimo", &Face::niMoShapeModel},
                                   {"lips", &Face::LipsShapeModel},
                                   {"ckt", &Face::cktShapeModel},
                                   {"tuomao", &Face::tuomaoShapeModel},
                                   {"*zhexia", &Face::zheXiaXuXianModels},
                                   {"*anchen", &Face::anChenShapeModelList},
                                   {"*duqi", &Face::duQiModel},
                                   {"*yaogao", &Face::yaoGaoModel}};

// Returns 12 for "ban12".
std::optional<std::int64_t> NumberOfBan(const SvgShapeModel& model) { return ParseWhole(model.svgShapeName.substr(3)); }

}  // namespace

void ModelSvgHelper::SetSvgShapeWithSvgName(const VectorArt& art) {
  for (const ArtElement& element : art.elements) {
    bool isRect = element.kind == ArtElement::Kind::Rect;
    SvgShapeModel model;
    if ((!isRect && !SvgHelper::IsOutline(element)) || !model.AnalysisElementAction(element)) continue;
    const std::vector<Row>& rows = isRect ? rectangles : outlines;
    auto row = std::ranges::find_if(rows, [&](const Row& row) { return row.Fits(model.svgShapeName); });
    if (row == rows.end()) continue;
    if (auto rect = std::get_if<Rect Face::*>(&row->place)) this->** rect = model.Rect;
    else if (auto one = std::get_if<Model Face::*>(&row->place)) this->** one = std::move(model);
    else (this->*std::get<Models Face::*>(row->place)).push_back(std::move(model));
  }
  if (leftYmShapeModel) ymLeftRect = leftYmShapeModel->Rect;
  if (rightYmShapeModel) ymRightRect = rightYmShapeModel->Rect;

  std::erase_if(coverupBanSvgShapeModelList, [](const SvgShapeModel& model) {
    if (NumberOfBan(model)) return false;
    LogError("The shape " + model.idString + " is left out: its name needs a whole number after three letters");
    return true;
  });
  std::ranges::sort(coverupBanSvgShapeModelList, {}, NumberOfBan);
}
