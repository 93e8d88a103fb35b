// Colours: as text, as shades of grey, pixel by pixel; and pictures in another size.
#ifndef STOCK_FOUNDATION_COLORS_H
#define STOCK_FOUNDATION_COLORS_H

#include <cstdint>

#include "foundation/color_util.h"

namespace ColorUtil {

inline Color HexToColor(const std::string& text) { return text.c_str(); }  // "#D44A57", "#D44A5780"
std::string ColorToHex(Color);                                             // "#D44A57": without its alpha

float GetGray(Color);                // the mean of red, green and blue
Color GetFitGray(Color);             // as bright as it looks, and neither very dark nor very light
Color AdjustHSV(Color);              // a little stronger and darker
void AddColor(Color& c1, Color c2);  // lays c2 over c1

draw::Picture CreatePureColorTexture2D(int width, int height, Color);
draw::Picture GetGrayTex(const draw::Picture&, std::vector<Color>& colors);  // half transparent; and the colours it had
Color GetPixelBilinear(float u, float v, const draw::Picture&);              // 0 to 1, from its lower left corner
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

std::string GetLoadPersistentPath();                        // of the player's files, for whoever wants an address
float Area(Vec p1, Vec p2, Vec p3);                         // of a triangle; below 0 if it runs clockwise
Vec GetCenter(const std::vector<Node>& things, Vec start);  // of the box around all of them and the start

// Where a point of the texture lies in the world; nowhere, {}, if no triangle has it. Three indices are a triangle.
struct UvMesh {
  std::vector<Vec> vertices, uv;
  std::vector<int> triangles;
};
Vec UvTo3D(Vec uv, const UvMesh& mesh, Node thing);

}  // namespace Extend

#endif
