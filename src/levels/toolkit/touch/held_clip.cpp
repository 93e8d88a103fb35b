#include "levels/toolkit/touch/held_clip.h"

Sequence HeldClip::Play(std::string clip, Holding how) {
  how_ = std::move(how);
  Awaitable playing = object.Add<Puppet>()->Play(clip);
  object.Get<Puppet>()->SetClipSpeed(0);
  if (how_.runsWhileHeld)
    SetTouchDownAndTouchUpCallback({this, &HeldClip::GoOn}, {this, [this] { lifting_ = RestWhenAllAreLifted(); }});
  Init({this, [this] {
          how_.guide.Stop();
          GoOn();
          how_.onPull();
        }});
  co_await playing;

  // A finger that is still down must not control the next clip.
  SetTouchDownAndTouchUpCallback({}, {});
  lifting_.Stop();
  Drop();
  Unload();
  Silence();
  how_ = {};
}

void HeldClip::HandleDrag(const Finger& finger) {
  if (finger.on) UseFinger();  // a finger that went down beside all nodes may go on with the next tool
  if (how_.endsByPull) ToolPullScript::HandleDrag(finger);
}

void HeldClip::GoOn() {
  lifting_.Stop();
  object.Get<Puppet>()->SetClipSpeed(1);
  if (how_.sound != "none") noise_ = PlaySound(how_.sound, Looping);
  strokes_.Stop();
  if (how_.stroke != "none") strokes_ = Stroke();
}

Sequence HeldClip::Stroke() {
  for (;; co_await NextFrame) PlaySound(how_.stroke);  // has no effect while the sound is still playing
}

// The clip plays on until all fingers are lifted, even those that only rest on the screen.
Sequence HeldClip::RestWhenAllAreLifted() {
  co_await Until([] { return std::ranges::all_of(Fingers(), &Finger::isLifted); });
  Rest();
}

void HeldClip::Rest() {
  object.Get<Puppet>()->SetClipSpeed(0);
  Silence();
}

void HeldClip::Silence() {
  strokes_.Stop();
  if (how_.fades) SoundMgr::StopSoundGradual();
  else if (how_.stroke != "none") SoundMgr::StopSoundPlayer();
  noise_.Stop();
}
COMPONENT(HeldClip);
