/*
 * Connects the buttons and counters of the claw machine's panel to the machine. Commands go out as
 * broadcast events, and the number of tries is read from the shared DataMgr, which must exist
 * before the panel's first frame.
 */
#include "stock/levels/CatchPanel/catch_panel.h"

#include "engine/controls.h"
#include "levels/arcade/CatchDoll/steering.h"

namespace Catch {

COMPONENT(PropItem);
COMPONENT(DataMgr);

CatchPanel::CatchPanel() {
  On(EventType::GrabMoveBegin, {this, &CatchPanel::UpdateClawCount});
  On<PropData>(EventType::UpdatePropUI, {this, &CatchPanel::UpdatePropUI});
  On(EventType::OpenAdsTip, {this, [this] { adsRoot_.Show(); }});
}

void CatchPanel::BeforeFirstFrame() {
  using enum EventType;
  object.Child("Close").Add<Button>()->OnClick(
      {this, [this] { EventCenter::BroadcastEvent(CloseClawMachine), ViewController::CloseView(object); }});
  object.Child("Grab").Add<Button>()->OnClick([] {
    if (DataMgr::Instance()->catchData.clawCount > 0) EventCenter::BroadcastEvent(TryGrab);
  });
  SteerWith(Child("Left"), Child("Right"));
  adsRoot_.Add<Button>()->OnClick({this, &CatchPanel::TakeExtraTry});
  BindTestSwitch("Success", &ClawController::isSuccess);
  BindTestSwitch("Fail", &ClawController::isFail);

  // Makes one icon per possible try. UpdateClawCount relies on their order and has to run after
  // this loop.
  for (int i = 0; i < DataMgr::Instance()->maxClawCount; i++) clawRoot_.CreateCopy(clawIcon_).Show();
  UpdateClawCount();
}

void CatchPanel::BindTestSwitch(std::string_view name, bool ClawController::* flag) {
  auto set = [flag](bool isOn) {
    // Looks up the claws at each change of the switch, so claws created after the panel are
    // reached too.
    for (Ref<ClawController> claw : Scene().All<ClawController>())
      if (claw->hasTestSwitches) claw.operator->()->*flag = isOn;
  };
  object.Child(name).Add<Switch>()->OnChange({this, set});
}

void CatchPanel::TakeExtraTry() {
  DataMgr::Instance()->catchData.clawCount++;
  UpdateClawCount();
  EventCenter::BroadcastEvent(EventType::AdsRewardClaimOver);
  adsRoot_.Hide();
}

void CatchPanel::UpdateClawCount() {
  // The count is compared with the index: with one try left, icon 0 shows Unspent and the icons
  // from 1 on don't.
  for (Node icon : clawRoot_.Children())
    icon.Child("Unspent").Show(icon.Index() < DataMgr::Instance()->catchData.clawCount);
}

void CatchPanel::UpdatePropUI(PropData prop) {
  // The type serves as an index into amounts_, so a value without a text of its own is ignored.
  if (size_t(prop.type) >= amounts_.size()) return;
  Ref<Text> amount = amounts_[size_t(prop.type)];
  // The text itself holds the running total. It must start out as a number, because std::stoi
  // throws on anything else.
  amount->SetNumber(std::stoi(amount->String()) + prop.propNum);
}
COMPONENT(CatchPanel);

}  // namespace Catch
