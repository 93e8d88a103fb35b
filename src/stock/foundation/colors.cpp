/*
 * Converts and adjusts colours, builds pictures pixel by pixel, and does some geometry on nodes
 * and textured meshes. Colour channels are floats with a nominal range from 0 to 1. GetGrayTex
 * takes its shades from GetFitGray, ScaleTexture samples through GetPixelBilinear, and UvTo3D
 * weighs vertices with Area.
 */
#include "stock/foundation/colors.h"

#include <cmath>
#include <cstdio>
#include <set>

#include "engine/geometry.h"
#include "engine/store/files.h"

namespace ColorUtil {

namespace {

// Clamping keeps each channel at two hex digits even for colours outside the range, so
// ColorToHex's text always fits its 8 characters.
int ToByte(float part) { return int(std::clamp(std::nearbyint(part * 255), 0.f, 255.f)); }

}  // namespace

std::string ColorToHex(Color color) {
  char text[8];
  std::snprintf(text, sizeof text, "#%02X%02X%02X", ToByte(color.r), ToByte(color.g), ToByte(color.b));
  return text;
}

float GetGray(Color color) { return (color.r + color.g + color.b) / 3; }

Color GetFitGray(Color color) {
  constexpr float min_g = 70, max_g = 224;
  float bright = 0.299f * color.r + 0.587f * color.g + 0.114f * color.b;
  // The limits are on a scale of 255: black becomes 70 / 255, about 0.27, and white 224 / 255,
  // about 0.88.
  float gray = (min_g + bright * (max_g - min_g)) / 255;
  return {gray, gray, gray};
}

// Doesn't clamp the result: its channels may lie outside the range from 0 to 1.
Color AdjustHSV(Color color) {
  float value = std::max({color.r, color.g, color.b}), span = value - std::min({color.r, color.g, color.b});
  float saturation = value > 0 ? span / value : 0;
  float newValue = value - 0.2f, newSpan = newValue * (saturation + 0.03f);
  // Greys have no hue, and count as red.
  auto adjust = [&](float part, float grey) {
    // `below` tells how far a channel lies under the largest one, as a share of the span. Keeping
    // these shares keeps the hue without computing it. For (0.8, 0.4, 0.4) the saturation is 0.5,
    // newValue 0.6 and newSpan 0.6 * 0.53 = 0.318, so the result is (0.6, 0.282, 0.282).
    float below = span > 0 ? (value - part) / span : grey;
    return newValue - newSpan * below;
  };
  return {adjust(color.r, 0), adjust(color.g, 1), adjust(color.b, 1)};
}

void AddColor(Color& c1, Color c2) {
  // Computed before the blend, because the next line overwrites c1.
  float alpha = std::max(c1.a, c2.a);
  c1 = inside::Between(c1, c2, c2.a);
  c1.a = alpha;
}

draw::Picture CreatePureColorTexture2D(int width, int height, Color color) {
  draw::Picture picture(width, height);
  for (int y = 0; y < height; y++)
    for (int x = 0; x < width; x++) picture.Set(x, y, color);
  return picture;
}

draw::Picture GetGrayTex(const draw::Picture& picture, std::vector<Color>& colors) {
  draw::Picture gray(picture.width, picture.height);
  std::set<std::string> known;
  for (int y = 0; y < picture.height; y++)
    for (int x = 0; x < picture.width; x++) {
      Color color = picture.At(x, y), shade = GetFitGray(color);
      gray.Set(x, y, {shade.r, shade.g, shade.b, 0.5f});
      // Adds each colour once, in the order of first appearance. Alpha is part of the key because
      // ColorToHex drops it. `known` starts empty, so colours that the caller's list already holds
      // can be added again.
      if (known.insert(ColorToHex(color) + std::to_string(color.a)).second) colors.push_back(color);
    }
  return gray;
}

Color GetPixelBilinear(float u, float v, const draw::Picture& picture) {
  // In a picture 4 pixels wide, u = 0.375 gives x = 1.5, so columns 1 and 2 count half each. For a
  // whole x both columns are the same and the weight is 0.
  float x = u * float(picture.width), y = v * float(picture.height), left = std::floor(x), low = std::floor(y);
  auto row = [&](float at) {
    return inside::Between(picture.At(int(left), int(at)), picture.At(int(std::ceil(x)), int(at)), x - left);
  };
  return inside::Between(row(low), row(std::ceil(y)), y - low);
}

std::vector<std::uint8_t> ConvertColor32ArrayToByteArray(const std::vector<Color>& colors) {
  // A picture of one row does the conversion, so the bytes have the same layout as a picture's
  // pixels.
  draw::Picture row(int(colors.size()), 1);
  for (int x = 0; x < row.width; x++) row.Set(x, 0, colors[x]);
  return row.pixels;
}

}  // namespace ColorUtil

draw::Picture Util::ScaleTexture(const draw::Picture& source, float width, float height) {
  draw::Picture scaled{int(width), int(height)};
  for (int y = 0; y < scaled.height; y++)
    for (int x = 0; x < scaled.width; x++)
      scaled.Set(x, y, ColorUtil::GetPixelBilinear(float(x) / width, float(y) / height, source));
  return scaled;
}

namespace Extend {

Color ToColor(const std::string& text) { return ColorUtil::HexToColor(text.starts_with('#') ? text : "#" + text); }

std::vector<Color> ExchangeColors(const std::vector<std::string>& texts) {
  std::vector<Color> colors;
  for (const std::string& text : texts) colors.push_back(ToColor(text));
  return colors;
}

std::string GetLoadPersistentPath() { return "file://" + DataFolder().Path(); }

// Half the cross product of two edges: (0, 0), (1, 0), (0, 1) run anticlockwise and give 0.5.
float Area(Vec p1, Vec p2, Vec p3) { return ((p1.x - p3.x) * (p2.y - p3.y) - (p1.y - p3.y) * (p2.x - p3.x)) / 2; }

Vec GetCenter(const std::vector<Node>& nodes, Vec start) {
  // The box begins as the single point `start`, so without nodes the result is `start` itself.
  // Depth comes from the nodes' positions, not from their bounds.
  Rect all{start.x, start.y, 0, 0};
  float nearest = start.z, farthest = start.z;
  for (Node node : nodes) {
    all.Encapsulate(node.Bounds());
    nearest = std::min(nearest, node.Position().z);
    farthest = std::max(farthest, node.Position().z);
  }
  return {all.Centre().x, all.Centre().y, (nearest + farthest) / 2};
}

Vec UvTo3D(Vec uv, const UvMesh& mesh, Node node) {
  for (size_t i = 0; i + 2 < mesh.triangles.size(); i += 3) {
    int a = mesh.triangles[i], b = mesh.triangles[i + 1], c = mesh.triangles[i + 2];
    float area = Area(mesh.uv[a], mesh.uv[b], mesh.uv[c]);
    // A triangle without area in the texture would cause a division by zero below.
    if (area == 0) continue;
    // Each vertex's weight is the area between uv and the opposite edge, as a share of the whole
    // triangle. Both areas are signed, so the weights inside are positive whichever way the
    // triangle winds.
    float ofA = Area(mesh.uv[b], mesh.uv[c], uv) / area, ofB = Area(mesh.uv[c], mesh.uv[a], uv) / area;
    float ofC = Area(mesh.uv[a], mesh.uv[b], uv) / area;
    // A negative weight means that uv lies outside. Points on an edge have a weight of 0 and count
    // as inside, and where triangles overlap the first in the list wins.
    if (ofA < 0 || ofB < 0 || ofC < 0) continue;
    return node.ToWorld(mesh.vertices[a] * ofA + mesh.vertices[b] * ofB + mesh.vertices[c] * ofC);
  }
  return {};
}

}  // namespace Extend
