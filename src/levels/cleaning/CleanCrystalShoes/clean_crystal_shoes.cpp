// The player cleans a lost crystal shoe: foams and rinses it, oils and polishes it, and puts its ornament back.
#include "levels/toolkit/guide/marks.h"
#include "levels/toolkit/guide/reminder.h"
#include "levels/toolkit/rub/rubbed_layer.h"

namespace {

constexpr float covered = 0.99, rinsed = 0.01, audible = 0.001;  // fractions of the shoe's area
constexpr float nearEnough = 2.6, trayWay = 15;

struct CleanCrystalShoesController : BaseController {
  Node washTray_ = Child("WashTray"), polishTray_ = Child("PolishTray");
  Ref<Tool> foamBottle_ = Child("FoamBottle"), foamBrush_ = Child("FoamBrush"), shower_ = Child("Shower");
  Ref<Tool> oilBottle_ = Child("OilBottle"), oilBrush_ = Child("OilBrush"), ornament_ = Child("Ornament");
  Node dirtyShoe_ = Child("DirtyShoe"), dullShoe_ = Child("GrayShoe"), finishedShoe_ = Child("FinishedShoe");
  Node foamBlob_ = Child("FoamBlob"), oilBlob_ = Child("OilBlob");
  Ref<RubbedLayer> foam_ = Child("Foam"), shine_ = Child("CleanShoe");
  Ref<Particles> spray_ = Child("Spray");
  Ref<Marks> marks_ = Child("Marks");

  Sequence Play() override {
    shower_->SetTouchDownAndTouchUpCallback({this, [this] { spray_->Play(); }}, {this, [this] { spray_->Stop(); }});
    Offer(washTray_);
    co_await Squeeze(foamBottle_, Child("FoamTip"), foamBlob_);
    co_await SpreadFoam();
    co_await RinseOffFoam();
    co_await ChangeTrays();
    co_await Squeeze(oilBottle_, Child("OilTip"), oilBlob_);
    co_await ShineShoes();
    co_await AddAccessory();
    co_await FinishAfter(Sparkle());
  }

  static void Offer(Node tray) {
    for (Ref<Tool> tool : tray.All<Tool>()) {
      tool->isOnTray = true;
      tool->EnableTouchInput();
    }
  }

  Sequence Squeeze(Ref<Tool> bottle, Node tip, Node blob) {
    bottle->SetTouchDownAndTouchUpCallback({this, [tip] { tip.Show(); }}, {this, [tip] { tip.Hide(); }});
    co_await LetGoAt(bottle, tip.Position());
    bottle->SetTouchDownAndTouchUpCallback({}, {});
    co_await bottle.MoveTo(tip.Position(), 0.2s);
    PlaySound("foam");
    co_await bottle.ScaleTo({.x = 0.8}, 0.2s).ThereAndBack();
    blob.Show();
    co_await blob.ScaleTo(1, 0.2s).From(0.f);
    co_await Done(bottle);
  }

  // Waits until the tool is dropped near the place, or anywhere on the shoe.
  Sequence LetGoAt(Ref<Tool> tool, Vec place) {
    Lasting current = tool->MakeCurrent(), reminder = Remind([=] { return NextMove{tool, place - tool.Position()}; });
    for (;;) {
      if (!co_await tool->MovedOrDropped()) continue;
      tool.StopTweens();  // keeps the tool tilted
      const bool isThere = tool->FindWhereLetGo(tool, [=, this] {
        return Length(tool.Position() - place) < nearEnough || dirtyShoe_.Bounds().Contains(tool.Bounds().Centre());
      });
      if (isThere) co_return;
    }
  }

  Sequence Done(Ref<Tool> tool) {
    co_await tool->PutBack();
    marks_->PlayRightAnimation();
  }

  Sequence SpreadFoam() {
    foam_.Show();
    co_await foam_->RubbedIn(covered, {.with = foamBrush_, .sound = "spread_foam", .leastProgress = audible});
    foamBlob_.Hide();
    co_await Done(foamBrush_);
  }

  Sequence RinseOffFoam() {
    dirtyShoe_.Hide();
    dullShoe_.Show();
    co_await foam_->RubbedOff(rinsed, {.with = shower_, .sound = "spray_loop", .leastProgress = audible});
    spray_->Stop();
    SoundMgr::StopSoundPlayer();
    co_await Done(shower_);
    foam_.Hide();
  }

  Sequence ChangeTrays() {
    const float x = polishTray_.Position().x;
    washTray_.MoveTo({.x = x - trayWay}, 0.8s);
    polishTray_.Show();
    co_await polishTray_.MoveTo({.x = x}, 0.8s).From({.x = x + trayWay});
    washTray_.Hide();
    Offer(polishTray_);
  }

  Sequence ShineShoes() {
    shine_.Show();
    co_await shine_->RubbedIn(covered, {.with = oilBrush_, .sound = "paint", .leastProgress = audible});
    oilBlob_.Hide();
    co_await Done(oilBrush_);
    dullShoe_.Hide();  // its last visible specks have faded by now
  }

  Sequence AddAccessory() {
    co_await LetGoAt(ornament_, finishedShoe_.Position());
    co_await ornament_.MoveTo(finishedShoe_.Position(), 0.3s);
    ornament_.Hide();
    finishedShoe_.Show();
    PlaySound("push_button");
    marks_->PlayRightAnimation();
  }

  Sequence Sparkle() {
    co_await 0.3s;
    Child("ShoeLight").Show();
    Child("Pumpkin").Get<Puppet>()->Play("turns into a coach");
    PlaySound("magic");
    co_await 1.7s;
  }
};
COMPONENT(CleanCrystalShoesController);

}  // namespace
