/*
 * Shows the state of a stroke on the links of the figure. DrawHintLine lays three lines for a link
 * but keeps only the top one in links_, with its arrow and badge, and the later calls change just
 * these. The colours must be set before the first link is laid, and links must be added in the
 * order of Stroke::Links().
 */
#include "puzzles/oneline/hint_line_drawer.h"

namespace Dot {

void DoubleLine::SetColor(Color rimColor, Color circleColor, Color textColor) {
  rim_.SetColor(rimColor);
  circle_.SetColor(circleColor);
  txtCount_->SetColor(textColor);
}

void DoubleLine::ShowPassesLeft(int count) {
  object.Show(count > 0);
  txtCount_->SetNumber(count);
}

COMPONENT(DoubleLine);

// Draws a pale line with a white border and a row of stitches, so that it stands out from the cloth and the coloured
// areas.
void HintLineDrawer::DrawHintLine(Vec from, Vec to, Node arrow, Ref<DoubleLine> badge) {
  Lay(hem_, from, to);
  Lay(tacking_, from, to)->SetColor(connectColor_);
  links_.push_back({Lay(hintLine_, from, to), arrow, badge});
  links_.back().line->SetColor(hintColor_);
}

Ref<Line> HintLineDrawer::Lay(Node original, Vec from, Vec to) const {
  Ref<Line> line = lines_.CreateCopy(original).Get<Line>();
  line->SetWorldPoints({from, to});
  line.Show();
  line.FadeTo(1, 1s).From(0.f);
  return line;
}

void HintLineDrawer::Connect(size_t link) {
  links_[link].flash.Stop();
  // The first connected link lies one step above the stitches, the second two steps, so the newest
  // covers the others at a crossing.
  links_[link].line.SetOrder(tacking_.Order() + ++nowMaxOrder_);
}

void HintLineDrawer::Show(const std::vector<Link>& links) {
  for (size_t i = 0; i < links.size(); i++) {
    const bool isDrawn = links[i].passes > 0;
    auto& [line, arrow, badge, flash] = links_[i];
    // A flashing link keeps its red here and gets the pale colour when its flash ends.
    if (!flash.IsRunning()) line->SetColor(isDrawn ? connectColor_ : hintColor_);
    if (!isDrawn) line.SetOrder(hintLine_.Order());
    if (arrow) arrow.Show(!isDrawn);
    if (badge) badge->ShowPassesLeft(links[i].PassesLeft());
  }
  // With no link drawn, the order can start again from the bottom.
  if (std::ranges::none_of(links, &Link::passes)) nowMaxOrder_ = 0;
}

void HintLineDrawer::Fail() {
  for (Seen& link : links_) {
    auto redden = [line = link.line](float alpha) { line->SetColor({1, 0, 0, alpha}); };
    redden(1);
    // An earlier flash is stopped so that two don't set the same line's colour.
    link.flash.Stop();
    link.flash = Change(this, 1.f, 0.f, 0.25s, redden).ThereAndBack(4).EndWith(link.line);
    link.flash.OnEnd({this, [this, line = link.line] { line->SetColor(hintColor_); }});
  }
}

void HintLineDrawer::HideBadges() {
  for (const Seen& link : links_)
    if (link.badge) link.badge.FadeTo(0, 0.3s);
}

void HintLineDrawer::Clear() {
  for (Node line : lines_.Children()) line.Destroy();
  links_.clear();
  nowMaxOrder_ = 0;
}

COMPONENT(HintLineDrawer);

}  // namespace Dot
