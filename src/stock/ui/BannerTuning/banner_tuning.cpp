/*
 * Builds a developer's panel that changes the height of the strip behind the banner while the game
 * runs. xOnGUI() creates the panel and then gives it the strip. From there each move of the slider
 * goes through SetHeight(), which resizes the strip and shows the number. The height is not
 * written back to Global.
 */
#include "stock/ui/BannerTuning/banner_tuning.h"

#include "data/global.h"
#include "engine/controls.h"

namespace {

struct BannerTuning : Component {
  Node strip;  // the strip to resize; empty if the scene is shown alone

  // Converts between the slider's fraction and a height: 0.25 stands for 100.
  static constexpr float highest = 400;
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
    heightText_->SetNumber(int(Global::BannerHeight()));
    // Set before the handler is registered, so that showing the current height does not resize the
    // strip.
    height_->SetValue(Global::BannerHeight() / highest);
    height_->OnChange({this, [this](float fraction) { SetHeight(fraction * highest); }});
  }

  void SetHeight(float height) {
    // At least 1, as an area without height loses its anchor
    if (strip) strip.Get<ScreenRect>()->SetSize({.y = std::max(height, 1.f)});
    // Shows the requested height, so the label can read 0 while the strip keeps its minimum of 1.
    heightText_->SetNumber(int(height));
  }
};
COMPONENT(BannerTuning);

}  // namespace

void BannerView::xOnGUI(Node view) { view.CreateFrom("BannerTuning").Get<BannerTuning>()->strip = view.Child("Strip"); }
