/*
 * Lays out toys and captions on a sheet in pixels, then renders the sheet without a visible window
 * and saves it as an image. The layout is plain data, made either for one toy or for all, so both
 * kinds share the same drawing code. That code turns pixels into world units for the toys, and
 * draws the captions over the finished scene.
 */
#include "play/toy_sheet.h"

#include <iostream>

#include "engine/assets/model.h"
#include "engine/camera.h"
#include "engine/toy.h"
#include "play/overlay.h"
#include "play/picture.h"

namespace play {

namespace {

constexpr float sheetWidth = 1600, pixelsPerUnit = 100;
constexpr float inPile = 64;  // width in pixels, in a window of the usual size
const Color ground("#DDD6F7"), ink("#3B2D5C");

// Positions are in pixels from the upper left corner; y points down.
struct Sheet {
  struct Figure {
    std::string name;
    Vec middle, angles;
    // Length in pixels of the longest side of the toy's bounding box before it is rotated. A
    // tilted toy can cover more.
    float across;
  };
  struct Caption {
    std::string text;
    Vec middle;
  };
  std::vector<Figure> figures;
  std::vector<Caption> captions;
  float height = 0;
};

const Vec inSlot(-12, 25, 0);
// Gives the same angles for the same number, so sheets can be compared: 0 gives (20, 0, 0), 1
// gives (-30, 140, 70).
Vec Tumbled(int i) { return Vec(-50, 140, 70) * float(i) + Vec(20, 0, 0); }

std::string FactsOf(const std::string& name) {
  const Model& model = *inside::ModelOf(name);
  // In hundredths of a unit, rounded: 0.456 becomes 46.
  auto written = [](float units) { return std::to_string(std::lround(units * 100)); };
  return name + "     " + written(model.Size().x) + " x " + written(model.Size().y) + " x " + written(model.Size().z) +
         ", bulk " + written(model.bulk) + "     " + std::to_string(model.fine.Triangles()) + " and " +
         std::to_string(model.plain.Triangles()) + " triangles";
}

Sheet OfOne(const std::string& name) {
  constexpr int columns = 3, tumbles = 14;
  constexpr float top = 80, cell = sheetWidth / columns, row = 480;
  const std::pair<const char*, Vec> sides[] = {{"in a slot", inSlot},    {"front", {}},          {"side", {0, 90, 0}},
                                               {"behind", {12, 160, 0}}, {"above", {-70, 0, 0}}, {"below", {70, 0, 0}}};
  // The height has room for the facts, two rows of sides and the strip of small toys: 80 + 960 +
  // 128 = 1168. A seventh side would run into that strip.
  Sheet sheet{.captions = {{FactsOf(name), {sheetWidth / 2, top / 2}}}, .height = top + 2 * row + 2 * inPile};
  for (int i = 0; const auto& [caption, angles] : sides) {
    const Vec middle((i % columns + 0.5f) * cell, top + (i / columns + 0.45f) * row);
    sheet.figures.push_back({name, middle, angles, 0.75f * row});
    sheet.captions.push_back({caption, middle + Vec(0, 0.48f * row)});
    i++;
  }
  for (int i = 0; i < tumbles; i++)
    sheet.figures.push_back({name, {(i + 0.5f) * sheetWidth / tumbles, sheet.height - inPile}, Tumbled(i), inPile});
  return sheet;
}

Sheet OfAll(const std::vector<std::string>& names) {
  constexpr int columns = 7;
  constexpr float cell = sheetWidth / columns, row = 190;
  Sheet sheet;
  for (int i = 0; const std::string& name : names) {
    const Vec middle((i % columns + 0.36f) * cell, (i / columns + 0.48f) * row);
    sheet.figures.push_back({name, middle, inSlot, 126});
    sheet.figures.push_back({name, middle + Vec(108, -36), Tumbled(1), inPile});
    sheet.figures.push_back({name, middle + Vec(108, 36), Tumbled(2), inPile});
    sheet.captions.push_back({name, middle + Vec(0, 84)});
    // The last name is in the lowest row, so its value remains. With eight names, the last is at y
    // = 1.48 * 190 = 281.2, and the height becomes 391.2.
    sheet.height = middle.y + 110;
    i++;
  }
  return sheet;
}

// Rotates the toy about the centre of its bounding box, wherever its origin is.
void Put(const Sheet::Figure& figure, Vec sheetSize) {
  Node stand = Scene().Create("Stand");
  Ref<Toy> toy = stand.Create("Toy").Add<Toy>();
  toy->SetKind(figure.name);
  toy->SetCastsShadow(false);
  const Vec size = toy->Shape()->Size(), fromMiddle = figure.middle - sheetSize / 2;
  // Moves the centre of the box to the origin of the stand, so that the stand's angles and scale
  // leave it in place.
  toy.SetLocalPosition(-toy->Shape()->Centre());
  // The middle of the sheet is the origin of the world, where y points up, hence the minus sign.
  stand.SetPosition(Vec(fromMiddle.x, -fromMiddle.y) / pixelsPerUnit);
  stand.SetAngles(figure.angles);
  // Makes the longest side as long as the figure asks: a toy 2 units long, to be 126 pixels
  // across, is scaled by 0.63 to 1.26 units.
  stand.SetScale(figure.across / std::max({size.x, size.y, size.z}) / pixelsPerUnit);
}

draw::Picture Draw(const Sheet& sheet) {
  const Vec size(sheetWidth, std::ceil(sheet.height));
  SetScreen(int(size.x), int(size.y));
  draw::Open(draw::Display::Hidden, size);
  for (const Sheet::Figure& figure : sheet.figures) Put(figure, size);
  draw::Texture target = draw::MakeTexture(int(size.x), int(size.y));
  // Half the height in units, which matches the scale used for placing the toys: 1168 pixels give
  // 5.84.
  MainCamera()->SetSize(size.y / 2 / pixelsPerUnit);
  MainCamera()->Draw(Screen(), target, ground);

  draw::Begin(target, draw::View::Of(Screen()), {});
  for (const auto& [text, middle] : sheet.captions)
    DrawWords(draw::Write(text, {.size = 22, .color = ink}), {middle.x, size.y - middle.y});
  draw::End();
  return draw::Read(target);
}

}  // namespace

int WriteToySheet(const Options& options) {
  const std::vector<std::string> names = inside::NamesOfModels();
  const bool isOfAll = options.name.empty();
  // Checked before any layout, because the facts of a single toy need its model.
  if (!isOfAll && !std::ranges::count(names, options.name)) {
    std::cerr << "Unknown toy \"" << options.name << "\". \"./play toy\" shows all toys.\n";
    return 1;
  }
  const std::string usualFile = (isOfAll ? "toys" : options.name) + ".png";
  return Save(Draw(isOfAll ? OfAll(names) : OfOne(options.name)), options.file.empty() ? usualFile : options.file) ? 0
                                                                                                                   : 1;
}

}  // namespace play
