/*
 * Puts the bookworm on stage and supplies the steps from which her levels build their play.
 * SitDown() comes first, because it creates girl_, which React() and PeelOffAndWin() animate. A
 * level then awaits the steps in turn: a tool comes in, a dotted line drawn through face_ marks
 * the target, the player acts, and the tool leaves. Touches made between two waits go through
 * early_, which TappedNear() searches before it waits and starts again afterwards.
 */
#include "levels/care/Bookworm/bookworm.h"

#include "engine/geometry.h"
#include "engine/random.h"
#include "foundation/edges.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/peel/flip.h"
#include "levels/toolkit/touch/gestures.h"

// Whether the finger's stroke `way` (in pixels) passed the place. A stroke counts like a tap, because players try to
// tear a seam open and to smooth a crease.
static bool IsStroked(Vec place, float near, const Finger& finger, Vec way) {
  // The start of the stroke is found by going back `way` pixels on the screen from the finger's
  // present point. The stroke is then taken as a straight line, so one from x = -2 to x = 2 passes
  // a place at x = 0 even if no frame saw the finger there.
  const Vec now = finger.WorldPoint(), before = MainCamera()->ToWorld(MainCamera()->ToScreen(now) - way);
  return Length(NearestOnSegment(before, now, place) - place) < near;
}

void BookwormLevel::SitDown(std::string_view modelName, std::string_view pose) {
  const Color backgrounds[] = {"#6b94aa", "#7da2a4", "#d3bea4", "#bc8181"};
  CameraHelper::SetCameraPosAndOrthSize({0, 1.96, -10}, 7.89);
  MainCamera()->SetBackground(backgrounds[Random::Int(0, std::size(backgrounds))]);

  girl_ = face_.CreateFrom("Bookworm").Child("Girl").Get<Puppet>();
  object.Child("OnSkin").SetParent(girl_.Child("BelowEyes"));
  object.Child("OnFace").SetParent(girl_.Child("Head"));
  girl_->Play(pose, Looping);
  face_->Init(modelName);
  face_->SetPupil(girl_.Child("PupilLeft"), girl_.Child("PupilRight"));
}

Sequence BookwormLevel::React(std::string clip) {
  // Track 1 lies over the pose, so clearing it afterwards gives the pose back.
  co_await girl_->PlayOver(1, clip);
  girl_->Clear(1);
}

void BookwormLevel::PlayWaterSplash() {
  After(0.15s, [] { PlaySound("water_splash"); });
}

Sequence BookwormLevel::TappedNear(Vec place, float near, Node on) {
  auto isThere = [=](Vec at) { return Length(at - place) < near || (on && WithSeenParts(on).Contains(at)); };
  // Early touches that missed are dropped here. The first one that fits ends the call before a
  // hand is shown.
  while (const std::optional<Finger> early = early_->Next())
    if (isThere(early->WorldPoint())) co_return;
  early_->Stop();

  constexpr float handSize = 0.36;
  Lasting guide = ShowTapGuide(world_, place, handSize);
  Ref<ToolTapScript> taps = object.Add<ToolTapScript>();
  bool isTapped = false;
  taps->SetTouchUp({this, [&](Vec at) { isTapped |= isThere(at); }});
  taps->Init();

  std::map<int, Vec> before;  // how far each finger had moved when the wait began: that movement doesn't count
  for (const Finger& finger : Fingers()) before[finger.index] = finger.swipe;
  auto isMeant = [&](const Finger& finger) {
    constexpr float longestTap = 24;  // pixels
    // An index can come back with a new finger, so the old starting value must go. The lookup
    // below then yields zero, and the new finger's whole stroke counts.
    if (finger.isNew) before.erase(finger.index);
    // A tap counts even if the finger went down a little too early.
    if (finger.isTap && !finger.isResting) return isThere(finger.WorldPoint());
    const Vec way = finger.swipe - before[finger.index];
    // A stroke may pass at twice the distance allowed for a tap: with near = 0.5 it counts within
    // 1. Movement of up to 24 pixels is ignored, so a thumb that rests on the place doesn't end
    // the wait.
    return Length(way) > longestTap && (isThere(finger.WorldPoint()) || IsStroked(place, 2 * near, finger, way));
  };
  co_await Until([&] { return isTapped || std::ranges::any_of(Fingers(), isMeant); });
  // The callback refers to local variables of this call, so it is removed before they go.
  taps->DismissTouchUp();
  taps->Unload();
  early_->Start();
}

Sequence BookwormLevel::Fetch(Ref<Tool> tool, Vec from, Vec to) {
  tool->away = from;
  tool->rest = to;
  return tool->ComeIn();
}

Sequence BookwormLevel::SendAway(Ref<Tool> tool) {
  co_await tool->GoOut();
  tool.Hide();
}

void BookwormLevel::Outline(float left, float top, float right, float bottom) {
  Dots(Box({left, top}, {right, bottom}));
}

// Ring() takes a radius, so across = 0.5 gives a ring of radius 0.25.
Node BookwormLevel::Circle(Vec centre, float across) { return Dots(Ring(centre, across / 2)); }

// On her fair skin, dotted lines need a darker colour.
Node BookwormLevel::Dots(const Outlines& outline) {
  face_->dotLiHelper.DrawDottedLineWithPositionList(world_, outline, Layer::Default, 310, false);
  // This fetches the line just drawn, so no other line may be drawn in between.
  Ref<Line> band = face_->dotLiHelper.GetLastLineObj();
  band->SetColor("#9560D6");
  return band;
}

Sequence BookwormLevel::PeelOffAndWin(Node mask) {
  Lasting guide = ShowFingerGuideView(GuideStep::MaskFingerGuide);
  mask.Add<FlipScript>()->Speed = 2;
  mask.Get<FlipScript>()->JMFlipAway({this, [this] { girl_->Play(Pose::fresh, Looping); }});
  co_await mask.Get<FlipScript>()->PeeledOff();
  mask.Destroy();
  co_await FinishAfter(0.1s);
}
