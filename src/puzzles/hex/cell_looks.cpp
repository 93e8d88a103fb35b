/*
 * Shows the state of tiles and endpoints through colours, marks, angles and animations; the state
 * comes in as a Hextile or HexEndpoint and isn't changed here. Init sets up the look, and later
 * calls animate what a turn, swap, unlocking or hint has changed. The tweens of a tile share its
 * position, angle and draw order, so those that would disturb a new one are ended first. Choose
 * and UnChoose shift the draw order by one step and have to stay paired.
 */
#include "puzzles/hex/cell_looks.h"

namespace QZCommon {

namespace {

constexpr Color borderColor(0x50 / 255.f, 0x2f / 255.f, 0x19 / 255.f);
constexpr int lowRows = 3;  // endpoints in these bottom rows are drawn upside down

// Text that can't be parsed becomes black instead of being dropped, so the entries after it keep
// their groups.
Color Parsed(std::string_view text) { return ParseColor(text).value_or(Color(0, 0, 0)); }
std::vector<Color> Parsed(const std::vector<std::string>& texts) {
  std::vector<Color> colors;
  for (const std::string& text : texts) colors.push_back(Parsed(text));
  return colors;
}

}  // namespace

// ---- Colours

HexColors::HexColors(const ColorConfigData& data)
    : transposal_(Parsed(data.TransposalColors)),
      combine_(Parsed(data.CombineColors)),
      locked_(Parsed(data.LockedColors)) {
  for (std::string_view both : data.LineColors) {
    const size_t comma = both.find(',');
    // In "#f00,#800" the comma is at 4, which gives the fill #f00 and the outline #800. "#00f" has
    // no comma, so the whole text is the fill, and the outline gets the border colour.
    line_.push_back(Parsed(both.substr(0, comma)));
    lineOutline_.push_back(comma == both.npos ? borderColor : Parsed(both.substr(comma + 1)));
  }
}

Color HexColors::At(const std::vector<Color>& colors, int index) {
  // Of two colours, index 9 gets the second, and -1, which comes from group 0, the first. An empty
  // list must be caught before clamping, as its upper limit would be -1.
  return colors.empty() ? borderColor : colors[std::clamp(index, 0, int(colors.size()) - 1)];
}

void HexColors::RefreshLineColor(Node line, int colorGroup) const {
  line.Child(0).SetColor(At(line_, colorGroup));
  line.Child(1).SetColor(At(lineOutline_, colorGroup));
}

// ---- A tile

void BaseHextile::Init(const Hextile& tile, const HexColors& colors) {
  object.SetLocalAngles({.z = tile.angle});
  object.SetOrder(2);
  border_.SetColor(borderColor);
  transposal_.Child(0).SetColor(borderColor);
  if (tile.Movable()) transposal_.Child(1).SetColor(colors.Transposal(tile.movableGroup));
  if (tile.HasLinked()) combine_.SetColor(colors.Combine(tile.linkedGroup));
  if (tile.inLocking) locked_.Child(1).SetColor(colors.Locked(tile.lockedGroup));
  locked_.SetAngles({.z = 0});
  lines_.MaskInside(mask_);
  for (const LevelTileData::Line& line : tile.lines) NewLine(line, colors);
  RefreshUIWithGroupState(tile);
}

Node BaseHextile::NewLine(const LevelTileData::Line& line, const HexColors& colors) {
  Node piece = lines_.CreateCopy(lineTemplates_.Child(line.Index));
  piece.SetName(std::to_string(line.Index) + "-" + lineTemplates_.Child(line.Index).Name());
  piece.SetLocalAngles(Vec(line.Rotate[0], line.Rotate[1], line.Rotate[2]));
  colors.RefreshLineColor(piece, line.Color);
  return piece;
}

void BaseHextile::RefreshUIWithGroupState(const Hextile& tile) {
  locked_.Show(tile.inLocking);
  combine_.Show(!tile.inLocking && tile.HasLinked());
  transposal_.Show(!tile.inLocking && tile.Movable());
}

void BaseHextile::Unlock(const Hextile& tile) {
  // Must come before the refresh, which hides the lock.
  if (locked_.IsShown()) object.Child("Pop").Get<Particles>()->Play();
  RefreshUIWithGroupState(tile);
}

void BaseHextile::Follow(Vec worldPoint) {
  slide_.Stop();
  object.SetPosition({worldPoint.x, worldPoint.y});
}

void BaseHextile::SwapToOriginPos(Vec place) {
  slide_.Stop();
  slide_ = object.LocalMoveTo(place, slideTime);
}

void BaseHextile::SwapToNewPos(Vec place) {
  StopHighlight();
  SwapToOriginPos(place);
  // InMoving watches this copy, so it reports swaps, but not a tile that slides back through
  // SwapToOriginPos alone.
  exchange_ = slide_;
  Choose();
  After(slideTime, [this] { UnChoose(); });
}

void BaseHextile::RotateAngle(int degrees) {
  StopHighlight();
  // Completing the old turn also runs its UnChoose, so quick taps don't raise the tile further and
  // further.
  turn_.Complete();
  shake_.Complete();
  Choose();
  Timeline turn(this);
  turn.Append(object.ScaleTo(1.2f, 0.15s)).Join(object.LocalRotateTo({.z = degrees}, 0.2s));
  turn.Append(object.ScaleTo(1, 0.15s)).Call({this, &BaseHextile::UnChoose});
  turn_ = turn;
}

void BaseHextile::Refuse(int degrees) {
  turn_.Complete();
  shake_.Complete();
  object.SetLocalAngles({.z = degrees});
  shake_ = ShakeAngles(object, Vec(0, 0, 15), 0.3s, {.vibrato = 8}).Eased(Ease::InOutBack);
}

void BaseHextile::Highlight() {
  StopHighlight();
  highlight_.Show();
  Timeline blinking(this);
  for (float alpha : {0, 1}) {
    blinking.Append(highlight_.FadeTo(alpha, 0.5s));
    for (Node mark : {combine_, transposal_}) blinking.Join(mark.FadeTo(alpha, 0.5s));
  }
  blinking_ = blinking.Wait(0.5s).Repeat(Looping);
}

void BaseHextile::StopHighlight() {
  if (!blinking_.IsRunning()) return;
  blinking_.Stop();
  highlight_.Hide();
  // The blinking may have stopped halfway through a fade.
  for (Node mark : {highlight_, combine_, transposal_}) mark.SetAlpha(1);
}

Tween BaseHextile::MarkCannotOperate() {
  StopHighlight();
  Timeline fade(this);
  // The lines are masked, so a larger mask lets them reach further out; they are left out of the
  // fade below and stay visible.
  fade.Append(mask_.ScaleTo(1.12f, fadeTime));
  for (Node part : {base_, border_, combine_, transposal_, locked_}) fade.Join(part.FadeTo(0, fadeTime));
  return fade.Call({this, [this] { object.SetOrder(1); }});
}

// ---- An endpoint

void BaseEndpoint::Init(const HexEndpoint& endpoint, const HexColors& colors) {
  object.SetOrder(1);
  line_.SetLocalAngles(endpoint.originAngle);
  for (Node part : {base_, line_}) colors.RefreshLineColor(part, endpoint.group);
  // Rows 0 to 2 get 180 degrees, row 3 and those above it 0.
  for (Node part : {base_, locked_}) part.SetLocalAngles({.z = endpoint.coordinate.y < lowRows ? 180 : 0});
  locked_.Show(endpoint.inLocking);
  if (endpoint.inLocking) locked_.Child(0).SetColor(colors.Locked(endpoint.lockedGroup));
  locked_.Child(1).SetColor(borderColor);
}

void BaseEndpoint::Disappearing() { object.Hide(); }

}  // namespace QZCommon
