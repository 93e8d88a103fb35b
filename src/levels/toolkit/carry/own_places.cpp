#include "levels/toolkit/carry/own_places.h"

namespace {

// The one whose place a piece covers
const Laid* WhosePlace(const std::vector<Laid>& all, const Laid& laid) {
  if (laid.isThere) return &laid;
  const Vec middle = laid.piece.Position();
  auto distance = [=](const Laid& other) { return Length(other.place - middle); };
  const auto nearest = std::ranges::min_element(all, {}, distance);
  return distance(*nearest) < laid.piece.Bounds().width / 2 ? &*nearest : nullptr;
}

}  // namespace

Node WhoMustLeave(const std::vector<Laid>& all, Node dropped) {
  const Laid* place = WhosePlace(all, *std::ranges::find(all, dropped, &Laid::piece));
  if (!place) return {};
  for (const Laid& other : all)
    if (other.piece != dropped && WhosePlace(all, other) == place) return other.isThere ? dropped : other.piece;
  return {};
}

std::vector<Node> LaidWrong(const std::vector<Laid>& all) {
  std::vector<Node> wrong;
  for (const Laid& laid : all) {
    if (!WhosePlace(all, laid)) return {};
    if (!laid.isThere) wrong.push_back(laid.piece);
  }
  return wrong;
}
