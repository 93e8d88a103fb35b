#include "ui/BannerView/banner_view.h"

#include "data/global.h"
#include "engine/controls.h"
#include "engine/messages.h"

void BannerView::Show() {
  whenBannerChanges_ = Listen<bool>("ShowBanner", {this, [this](bool) { FollowBanner(); }});
  SetHeight(Global::BannerHeight());
  FollowBanner();
}

void BannerView::FollowBanner() { onBannerLoaded(Global::IsBannerActive); }

void BannerView::SetHeight(float height) {
  strip_->SetSize({.y = std::max(height, 1.f)});  // with none it would forget which edge it stands on
  heightText_->SetNumber(int(height));
}

void BannerView::xOnGUI() {
  constexpr float highest = 400;
  Node tuning = Child("Tuning"), controls = Child("Controls");
  Ref<Switch> adjust = Child("Adjust");
  Ref<Slider> height = Child("Height");
  Ref<Text> label = Child("AdjustText"), resolution = Child("ResolutionText");
  Rect screen = Screen();
  tuning.Show();
  label->SetText("调整Banner");
  adjust->OnChange({this, [controls](bool isOn) { controls.Show(isOn); }});
  resolution->SetText("分辨率：" + std::to_string(int(screen.width)) + "_" + std::to_string(int(screen.height)) + "_" +
                      std::to_string(screen.height / screen.width));
  height->SetValue(strip_->Size().y / highest);
  height->OnChange({this, [this](float share) { SetHeight(share * highest); }});
}
COMPONENT(BannerView);
