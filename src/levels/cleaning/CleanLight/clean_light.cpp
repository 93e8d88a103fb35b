// The player wipes a dusty lamp, screws a bulb in and switches it on.
#include "foundation/edges.h"
#include "levels/toolkit/guide/guides.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/rub/rubbed_layer.h"
#include "levels/toolkit/touch/strokes.h"

namespace {

constexpr Vec socket{0.03, 2.8};
constexpr float nearSocket = 1.3, screwedIn = 3.4;
// The thread is 0.6 high. One movement adds at most 0.003 by the slow rule, and 1100 pixels in
// total are enough by the fast one.
constexpr float thread = screwedIn - socket.y, mostInAFrame = thread / 200, pixelsToScrewItIn = 1100;

struct CleanLight : BaseController {
  Ref<RubbedLayer> dirt_ = Child("Dirt");
  Ref<Tool> rag_ = Child("Rag"), bulb_ = Child("Light");
  Node filament_ = Child("Filament"), arrows_ = Child("Rotate"), switch_ = Child("Switch");
  Node dusk_ = Child("Dusk"), lit_ = Child("End");
  // World position of a new touch, and a finger's movement in pixels. Both are sent only while a single finger is down.
  Event<Vec> pressed_, moved_;
  Lasting guide_;

  Sequence Play() override {
    co_await WipeTheShade();
    co_await rag_.MoveTo({.x = BeyondNearerEdge(rag_)}, 0.5s);
    rag_.Hide();
    co_await BringTheBulb();
    EnableTouchInput();
    co_await ScrewItIn();
    // Presses are compared with the switch only from here on, so it does nothing while the bulb is
    // loose.
    Lasting reminder = Remind([this] { return NextMove{switch_}; });
    while (!switch_.Bounds().Contains(co_await pressed_.Next())) continue;
    reminder.Stop();
    SwitchOn();
    co_await FinishAfter(1s);
  }

  // Returns only when the rag is no longer held, because Play slides it away next.
  Sequence WipeTheShade() {
    rag_.MoveTo({.x = 2.5}, 0.4s);
    // Longer than the slide, so that ShowWiping starts its stroke where the rag has come to rest.
    co_await 0.6s;
    Lasting current = rag_->MakeCurrent(), guide = ShowWiping();
    Callback<> closeGuide{this, [&] { guide.Stop(); }};
    co_await dirt_->RubbedOff(0, {.with = rag_, .everyFrame = true, .sound = "roll_paper", .onProgress = closeGuide});
    closeGuide();
    After(0.3s, [this] { dirt_.Hide(); });  // the last specks have faded by then
    while (rag_->IsHeld()) co_await rag_->MovedOrDropped();
  }

  Lasting ShowWiping() {
    const Vec rag = rag_.Position(), shade = dirt_.Bounds().Centre(), side(2, 0.4);
    return ShowStrokeGuide(object, {rag, shade + side, shade - side, shade + side, shade - side}, 2.2s);
  }

  Sequence BringTheBulb() {
    // Kept in a member because the touch callback, which captures only `this`, has to stop it.
    guide_ = ShowMove({bulb_, socket - bulb_.Position()});
    bulb_->SetTouchDownAndTouchUpCallback({this, [this] { guide_.Stop(), bulb_.ScaleTo(1.05, 0.2s); }},
                                          {this, [this] { bulb_.ScaleTo(1, 0.31s); }});
    co_await bulb_->BringTo(socket, {.maxDistance = nearSocket, .slide = {}});
    guide_.Stop();
    // Letting go has started a scale tween of 0.31 s, longer than the move of 0.1 s below. It is
    // stopped so that it can't go on after SetScale.
    bulb_.StopTweens();
    bulb_.SetLayer(Layer::Default);  // draws it behind the shade
    co_await bulb_.MoveTo(socket, 0.1s);
    bulb_.SetScale(1);
  }

  // Any movement of a new finger screws the bulb in. The arrows come back when the player pauses.
  Sequence ScrewItIn() {
    arrows_.Show();
    // Movements count only after a new press, not those of the finger that brought the bulb.
    co_await pressed_.Next();
    Awaitable pause;
    for (float risen = 0; risen < thread;) {
      // Lets slow fingers make progress too. One pixel gives 0.003 instead of 0.0005, 11 pixels
      // give 0.006 by the fast rule, and a tremor of 0.01 pixels only 0.0001.
      const float pixels = Length(co_await moved_.Next()), slowly = std::min(pixels * pixels, mostInAFrame);
      // The outer limit makes the bulb end exactly at `screwedIn`, which also ends the loop.
      risen = std::min(risen + std::max(slowly, thread * pixels / pixelsToScrewItIn), thread);
      bulb_.SetPosition({.y = socket.y + risen});
      // Half a turn over the whole thread: 90 degrees when the bulb has risen by 0.3.
      filament_.SetLocalAngles({.y = 180 * risen / thread});
      Vibration::VibratePeekLoop();
      PlaySound("screwing_bulb");
      arrows_.Hide();
      pause.Stop();
      // Each movement starts the two seconds anew, so the arrows return only after a real pause.
      pause = After(2s, [this] { arrows_.Show(); });
    }
    pause.Stop();
    filament_.SetLocalAngles({.y = 0});
    PlaySound("calculator_comp");
  }

  void SwitchOn() {
    PlaySound("switch_click");
    switch_.SetSprite("CleanLight/SwitchOn");
    bulb_.Hide();
    lit_.Show();
    dusk_.FadeTo(0, 0.3s);
  }

  void HandleFingerDown(const Finger& finger) override {
    if (finger.isAlone && !finger.isOverUI) pressed_.Tell(finger.WorldPoint());
  }

  void HandleFingerUpdate(const Finger& finger) override {
    // A resting finger sends nothing, so it counts as a pause in ScrewItIn.
    if (finger.isAlone && finger.delta != Vec()) moved_.Tell(AsOnPhone(finger.delta));
  }
};
COMPONENT(CleanLight);

}  // namespace
