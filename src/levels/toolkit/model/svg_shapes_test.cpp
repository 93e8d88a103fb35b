// Shapes of a drawing: their outlines, the meaning of their ids, and what happens to invalid ones.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/assets/package.h"
#include "engine/log.h"
#include "engine/run/frame.h"
#include "stock/levels/svg_authoring.h"

namespace {

VectorArt Drawn(const std::string& shapes) {
  return ReadVectorArt(R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 3000 3000">)" + shapes + "</svg>")
      .value_or(VectorArt());
}

struct SvgShapes : testing::Test {
  int errors = 0;
  Node stage = Scene().Create("Stage");
  SvgShapes() {
    ListenToLog([this](LogLevel level, const std::string&) { return errors += level == LogLevel::Error, false; });
  }
  ~SvgShapes() override {
    ListenToLog({});
    stage.Destroy();
  }
};

TEST_F(SvgShapes, OutlinesFollowTheirCurves) {
  struct {
    const char* shape;
    Rect area;
    size_t outlines = 1;
  } cases[] = {
      {R"(<rect x="10" y="20" width="30" height="40"/>)", {10, 20, 30, 40}},
      {R"(<circle cx="50" cy="60" r="10"/>)", {40, 50, 20, 20}},
      {R"(<ellipse cx="50" cy="60" rx="20" ry="10" transform="translate(5 0) rotate(90 50 60) "/>)", {45, 40, 20, 40}},
      {R"(<polygon points="0,0 10-5.5.5 9"/>)", {0, -5.5, 10, 14.5}},
      {R"(<path d="M10 10h5v5H10zm20 0 5 0 0 5z"/>)", {10, 10, 25, 5}, 2},
      {R"(<path d="M0 0C0 40 100 40 100 0Z"/>)", {0, 0, 100, 30}},
      {R"(<path d="m0 0c0 40 50 40 50 0s50-40 50 0"/>)", {0, -30, 100, 60}},
      {R"(<path d="M0 0Q50 40 100 0T200 0"/>)", {0, -20, 200, 40}},
      {R"(<path d="M0 0A50 50 0 01100 0"/>)", {0, -50, 100, 50}},     // bulges upwards
      {R"(<path d="M0 0A50 50 0 00100 0"/>)", {0, 0, 100, 50}},       // bulges downwards
      {R"(<path d="M0 50A50 50 0 1 1 50 100"/>)", {0, 0, 100, 100}},  // three quarters of a circle
      {R"(<path d="M0 50A50 50 0 0 0 50 100"/>)", {0, 50, 50, 50}},
      {R"(<path d="M0 0A5 5 0 0 1 100 0"/>)", {0, -50, 100, 50}}};  // too small a radius is enlarged
  for (const auto& [shape, area, outlines] : cases) {
    SCOPED_TRACE(shape);
    VectorArt art = Drawn(shape);
    ASSERT_EQ(art.elements.size(), 1);
    EXPECT_EQ(art.elements[0].outlines.size(), outlines);
    Rect found = art.elements[0].area;
    for (auto [is, wanted] : {std::pair(found.x, area.x), std::pair(found.y, area.y),
                              std::pair(found.width, area.width), std::pair(found.height, area.height)})
      EXPECT_NEAR(is, wanted, 0.25);
  }
  EXPECT_EQ(errors, 0);
}

TEST_F(SvgShapes, BrokenShapesDoNotAffectOtherShapes) {
  VectorArt art = Drawn(R"(<path id="a" d="M0 0L5"/><path id="b" d="M0 0 X"/><rect id="c" width="x"/>
                           <circle id="d" r="5" transform="turn(3) "/><rect id="bg" width="7" height="9"/>)");
  EXPECT_EQ(errors, 4);
  ASSERT_EQ(art.elements.size(), 5);
  EXPECT_EQ(art.elements[4].area, Rect(0, 0, 7, 9));
  for (const char* broken : {"", "<svg", "no drawing", "<svg><rect></svg>"}) EXPECT_FALSE(ReadVectorArt(broken));
  EXPECT_EQ(errors, 8);
}

TEST_F(SvgShapes, ShapeIdsDefineNameStepAndColour) {
  struct {
    const char* id;
    const char* name;
    int tool, step, subStep, peer;
    Color color = {0, 0, 0, 0};
  } cases[] = {{"maskleft", "maskleft", 0, 0, 0, 0},
               {"ybleft.2-3.1-FF8800", "ybleft", 2, 3, 1, 0, "#FF8800"},
               {"a-3-FF0000", "a", 0, 0, 0, 0, "#FF0000"},
               {"a-1.2.3-no colour", "a", 0, 1, 2, 3},
               {"a-1.2.3.4", "a", 0, 1, 2, 0},
               {"a.b.c-1.1", "", 0, 1, 1, 0},
               {"", "", 0, 0, 0, 0}};
  for (const auto& [id, name, tool, step, subStep, peer, color] : cases) {
    SCOPED_TRACE(id);
    SvgShapeModel model;
    EXPECT_TRUE(model.AnalysisElementAction({.attributes = {{"id", id}}}));
    EXPECT_EQ(model.svgShapeName, name);
    EXPECT_EQ(std::tuple(model.toolNum, model.step, model.subStep, model.subPeerStep),
              std::tuple(tool, step, subStep, peer));
    EXPECT_EQ(model.paintColor, color);
  }
  for (const char* id : {"a.x", "a-1.x", "a-1.2.x", "a-.2"})
    EXPECT_FALSE(SvgShapeModel().AnalysisElementAction({.attributes = {{"id", id}}})) << id;
}

TEST_F(SvgShapes, ShapesAreGroupedByStepInOrder) {
  std::filesystem::path folder = std::filesystem::temp_directory_path() / "svg_shapes_test";
  std::filesystem::create_directories(folder);
  std::ofstream(folder / "steps.txt") << R"(<svg><circle id="a-2.1" r="5"/><circle id="b-1.1" r="5"/><rect id="r-1.0"/>
      <circle id="a-1.1" r="5"/><circle id="realzone-1.1" r="5"/><path id="b-1.1" d="M0 0H5V5"/></svg>)";
  std::string package = inside::PackageFolder();
  inside::OpenPackage(folder);

  std::string steps;
  for (const auto& group : SvgHelper::loadSvgAsset("Main/Svg/steps.txt")) {
    for (const SvgShapeModel& model : group) steps += model.svgShapeName;
    steps += std::to_string(group[0].step) + " ";
  }
  EXPECT_EQ(steps, "a1 bb1 a2 ");
  EXPECT_EQ(SvgHelper::loadSvgAsset("Main/Svg/steps.txt", "b").size(), 1);
  EXPECT_EQ(SvgHelper::loadSvgShapeModels("Main/Svg/steps.txt", "a").size(), 3);
  EXPECT_EQ(SvgHelper::loadSvgShapeModel("Main/Svg/steps.txt", "a")->step, 2);
  EXPECT_EQ(SvgHelper::LoadDominoSvgAsset("Main/Svg/steps.txt").size(), 1);
  EXPECT_EQ(errors, 0);
  EXPECT_FALSE(SvgHelper::loadSvgShapeModel("Main/Svg/none.txt", "a"));
  for (const char* outside : {"/etc/passwd", "../steps.txt", "https://here/steps.txt"})
    LoadSVG(outside, [](std::string text) { EXPECT_EQ(text, ""); });
  EXPECT_EQ(errors, 4);

  inside::OpenPackage(package);
  std::filesystem::remove_all(folder);
}

TEST_F(SvgShapes, FaceRegionsAreFoundByTheirIds) {
  ModelSvgHelper face;
  face.SetSvgShapeWithSvgName(Drawn(R"(
      <rect id="bg" width="3000" height="3000"/> <rect id="maskanchen2" x="4" width="2" height="2"/>
      <circle id="anchen2" r="5"/> <rect id="ht" width="5" height="5"/> <circle id="lips-1.x" r="5"/>
      <rect id="ban10"/> <rect id="ban2"/> <rect id="banana"/> <rect id="ban1"/>
      <rect id="ymleft" x="7" width="1" height="1"/> <circle id="kissduqi" r="5"/>
      <circle id="lips-1.4294967297" r="5"/>)"));
  EXPECT_EQ(face.bgRect.width, 3000);
  ASSERT_EQ(face.anChenRectShapeModelList.size(), 1);
  EXPECT_EQ(face.anChenRectShapeModelList[0].Rect.x, 4);
  EXPECT_EQ(face.anChenShapeModelList.size(), 1);
  EXPECT_EQ(face.htRect, Rect());
  EXPECT_FALSE(face.htShapeModel || face.LipsShapeModel);
  EXPECT_TRUE(face.duQiModel && face.leftYmShapeModel);
  EXPECT_EQ(face.ymLeftRect.x, 7);
  std::string bans;
  for (const SvgShapeModel& ban : face.coverupBanSvgShapeModelList) bans += ban.svgShapeName + " ";
  EXPECT_EQ(bans, "ban1 ban2 ban10 ");
  EXPECT_EQ(errors, 3);
}

TEST_F(SvgShapes, MakeUpShapesAreGroupedByFacePart) {
  ::Test::Custom::MakeupSVGHelper face;
  face.SetSvgShapeWithSvgName(Drawn(R"(
      <rect id="maskleft" width="8" height="8"/> <rect id="left-4.1"/> <circle id="left-4.1" r="5"/>
      <circle id="left-1.1.2" r="5"/> <circle id="eyeleft-1.1.1" r="5"/> <circle id="left-1.2" r="5"/>
      <circle id="cheek_a-7.1" r="5"/> <circle id="cheek-6.1" r="5"/> <circle id="realzoneleft" r="5"/>)"));
  EXPECT_EQ(face.leftMaskRect.width, 8);
  EXPECT_EQ(face.zswRectLeftShapeModelList.size(), 1);
  EXPECT_EQ(face.leftZSWSvgShapeModelList.size(), 1);
  ASSERT_EQ(face.leftSvgShapeModelList.size(), 2);
  EXPECT_EQ(face.leftSvgShapeModelList[0][0].svgShapeName, "eyeleft");
  EXPECT_EQ(face.cheekSvgShapeModelList.size(), 1);
  EXPECT_EQ(face.errorNameList, std::vector<std::string>{"cheek_a-7.1"});
}

TEST_F(SvgShapes, RoundPuzzlePiecesAreTheShapesOfTheirGroup) {
  PolySphereSvgHelper puzzle;
  for (int i = 0; i < 2; i++)  // the second drawing replaces the first
    puzzle.SetSvgShapeWithSvgName(Drawn(R"(
        <g><rect x="1" y="2" width="3" height="4"/><g/><circle cx="50" cy="60" r="10"/></g><rect width="5" height="5"/>)"));
  EXPECT_EQ(puzzle.bgRect.width, 3000);
  ASSERT_EQ(puzzle.polyShpereShapeModels.size(), 3);
  EXPECT_EQ(puzzle.polyShpereShapeModels[0].rect, Rect(1, 2, 3, 4));
  EXPECT_EQ(puzzle.polyShpereShapeModels[1].rect, Rect());
  EXPECT_NEAR(puzzle.polyShpereShapeModels[2].rect.width, 20, 0.25);
}

TEST_F(SvgShapes, TheFaceMaskHasAnOutline) {
  inside::OpenPackage("resources");
  EXPECT_TRUE(SvgHelper::loadSvgShapeModel("Main/Svg/mask.txt", "mask"));
  EXPECT_EQ(errors, 0);
}

TEST_F(SvgShapes, SvgPreviewRendersDrawing) {
  stage.Create("svgPreviewCamera").Add<Camera>()->SetSize(5.12f);
  stage.Create("svgImage");
  static draw::Picture seen;
  stage.Add<SvgPreViewHelper>()->SetSvgFile(R"(<svg viewBox="0 0 8 8"><rect width="8" height="8" fill="#FF0000"/>
      <g><path d="M0 0H4V4H0Z" fill="#0000FF"/></g></svg>)",
                                            [](draw::Picture picture) { seen = std::move(picture); });
  for (int i = 0; i < 4; i++) NextFrameOfGame();
  ASSERT_EQ(seen.width, 1024);
  EXPECT_GT(seen.At(200, 800).b, 0.9);
  EXPECT_GT(seen.At(800, 200).r, 0.9);
}

}  // namespace
