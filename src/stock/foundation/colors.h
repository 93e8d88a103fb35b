// Colour conversion, and simple image processing.
#ifndef STOCK_FOUNDATION_COLORS_H
#define STOCK_FOUNDATION_COLORS_H

#include <cstdint>

#include "foundation/color_util.h"

namespace ColorUtil {

inline Color HexToColor(const std::string& text) { return text.c_str(); }  // "#D44A57", "#D44A5780"
std::string ColorToHex(Color);                                             // "#D44A57"; alpha is dropped

float GetGray(Color);                // mean of red, green and blue
Color GetFitGray(Color);             // a grey of the same perceived brightness, limited to a middle range
Color AdjustHSV(Color);              // slightly more saturated and darker
void AddColor(Color& c1, Color c2);  // alpha-blends c2 over c1

draw::Picture CreatePureColorTexture2D(int width, int height, Color);
// Returns a half-transparent grey copy, and adds the original's colours to `colors`
draw::Picture GetGrayTex(const draw::Picture&, std::vector<Color>& colors);
Color GetPixelBilinear(float u, float v, const draw::Picture&);  // u and v from 0 to 1, origin at the lower left
std::vector<std::uint8_t> ConvertColor32ArrayToByteArray(const std::vector<Color>&);

}  // namespace ColorUtil

namespace Util {
draw::Picture ScaleTexture(const draw::Picture& source, float width, float height);
inline draw::Picture Resize(const draw::Picture& source, int x, int y) { return ScaleTexture(source, x, y); }
}  // namespace Util

namespace Extend {

Color ToColor(const std::string& text);  // "#D44A57" or "D44A57"
inline Color ExchangeColor(const std::string& text) { return ToColor(text); }
std::vector<Color> ExchangeColors(const std::vector<std::string>& texts);

std::string GetLoadPersistentPath();                       // a file:// URL of the saved game's folder
float Area(Vec p1, Vec p2, Vec p3);                        // signed area of a triangle; negative if it is clockwise
Vec GetCenter(const std::vector<Node>& nodes, Vec start);  // centre of the bounding box of all nodes and `start`

struct UvMesh {
  std::vector<Vec> vertices, uv;
  std::vector<int> triangles;  // three indices for each triangle
};
// Returns the world position of a texture coordinate, or {} if no triangle covers it.
Vec UvTo3D(Vec uv, const UvMesh& mesh, Node node);

}  // namespace Extend

#endif
