/*
 * Adds a test panel for trying out banner heights: a switch shows the controls, and a slider
 * resizes the strip beside the panel.
 */
#include "stock/BannerTuning/banner_view.h"

#include "engine/controls.h"

namespace {

struct BannerTuning : Component {
  // The slider's value is a share of this: a strip of height 100 puts it at 0.25, and 0.5 sets a
  // height of 200.
  static constexpr float highest = 400;
  Ref<Area> strip_ = object.Parent().Child("Strip").Add<Area>();
  Node controls_ = Child("Controls");
  Ref<Switch> adjust_ = Child("Adjust");
  Ref<Slider> height_ = Child("Height");
  Ref<Text> label_ = Child("AdjustText"), resolution_ = Child("ResolutionText"), heightText_ = Child("HeightText");

  void BeforeFirstFrame() override {
    Rect screen = Screen();
    label_->SetText("调整Banner");
    adjust_->OnChange({this, [this](bool isOn) { controls_.Show(isOn); }});
    resolution_->SetText("分辨率：" + std::to_string(int(screen.width)) + "_" + std::to_string(int(screen.height)) +
                         "_" + std::to_string(screen.height / screen.width));
    heightText_->SetNumber(int(strip_->Size().y));
    // Set before the handler is attached, so that showing the current height doesn't resize the
    // strip.
    height_->SetValue(strip_->Size().y / highest);
    height_->OnChange({this, [this](float share) { SetHeight(share * highest); }});
  }

  void SetHeight(float height) {
    strip_->SetSize({.y = std::max(height, 1.f)});  // with none it would forget which edge it stands on
    // Shows the requested height, so at the slider's lower end it reads 0 while the strip keeps 1.
    heightText_->SetNumber(int(height));
  }
};
COMPONENT(BannerTuning);

}  // namespace

void BannerView::xOnGUI(Node view) { view.CreateFrom("BannerTuning"); }
