#include "levels/care/guided_tool.h"

#include "levels/toolkit/guide/dotted_lines.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/reminder.h"

Sequence GuidedTool::Lead(GuidedDrag drag, Guiding how) {
  rest = drag.from;
  away.y = drag.from.y;
  aim_ = drag.aim;
  near_ = drag.maxDistance;
  object.SetAlpha(1);
  object.SetLocalAngles({.z = drag.turn});
  if (how.fliesIn) co_await ComeIn();
  else StandAt(rest);
  Run(BringIntoReach(object));

  Node parent = object.Parent();
  Lasting marker = drag.marker > 0 ? ShowMarker(parent, drag.aim, drag.marker) : Lasting();
  if (how.showsHand && !IsHeld()) hand_ = ShowDragGuide(parent, object.Position(), parent.ToWorld(drag.aim), 1.5s);
  how.onEntered();
  co_await BringToAim();
  hand_.Stop();
  co_await object.LocalMoveTo(drag.place, 0.5s);
}

Sequence GuidedTool::BringToAim() {
  auto move = [this] {
    const Vec head = object.Position() - GrabArea(object).Centre();
    return NextMove{
        .node = object, .offset = object.Parent().DirectionToWorld(aim_ - object.LocalPosition()), .grip = head};
  };
  const Lasting current = MakeCurrent(), reminder = Remind(move);
  const auto isThere = [this] { return Length(object.LocalPosition() - aim_) < near_; };
  while (!(co_await MovedOrDropped() ? FindWhereLetGo(object, isThere) : isThere())) continue;
}

void GuidedTool::HandleGrab(const Finger& finger) {
  hand_.Stop();
  ToolDragScript::HandleGrab(finger);
  if (IsAtAim(finger)) object.SetLocalPosition(aim_);
}

Vec GuidedTool::PlaceOf(const Finger& finger) const {
  return object.Parent().ToLocal(finger.WorldPoint(object.Position().z));
}

void GuidedTool::WhenStepped(const Finger& finger, Vec way) {
  // Snaps the tool to the aim as soon as the finger is there: the tool may be held off-centre, or lag behind.
  if (IsAtAim(finger)) object.SetLocalPosition(aim_);
  ToolDragScript::WhenStepped(finger, way);
}

COMPONENT(GuidedTool);

static Lasting ShowDots(Node on, const Outlines& outline, bool isBold) {
  Node marker = on.Create("Marker");
  DotLiHelper dots;
  dots.DrawDottedLineWithPositionList(marker, outline, Layer::Mid);
  if (isBold) {  // small circles need a darker colour on fair skin
    dots.WidenLastLine(1.5);
    dots.GetLastLineObj()->SetColor("#9560D6");
  }
  return Lasting([marker] {
    if (marker) marker.Destroy();
  });
}

Lasting ShowMarker(Node on, Vec place, float scale) { return ShowDots(on, Ring(place, 0.3f * scale), true); }

Lasting ShowOutline(Node on, Rect area) {
  return ShowDots(on, Box({area.x, area.y + area.height}, {area.x + area.width, area.y}), false);
}
