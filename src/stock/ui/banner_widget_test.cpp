// Tests that a screen makes room for the banner.
#include "stock/ui/banner_widget.h"

#include "data/global.h"
#include "data/player_test.h"
#include "engine/run/frames_test.h"

namespace {

using BannerWidgetTest = PlayerTest;

// No heights are set in a scene here, so the defaults apply: the banner's own height on tall
// phones, and 0 on short ones.
TEST_F(BannerWidgetTest, LiftsItsRectangleWhileABannerIsShown) {
  Node screen = Scene().Create("Screen");
  screen.Add<ScreenRect>()->SetSize({600, 800});
  Ref<BannerWidget> widget = screen.Add<BannerWidget>();
  Frames(1);  // before addBannerRect there is nothing to move
  Node lifted = widget->addBannerRect();
  // A second call must return the existing node instead of creating another.
  EXPECT_EQ(widget->addBannerRect(), lifted);
  EXPECT_EQ(lifted.Get<ScreenRect>()->Size(), Vec(600, 800));
  for (auto [isTall, isShown, height] :
       {std::tuple(true, true, Global::BannerHeight()), {true, false, 0}, {false, true, 0}}) {
    // The kind of phone is set first, because the widget reads it when the banner's state changes.
    Global::IS_IPHONEX = isTall;
    Global::IsBannerActive = isShown;
    EXPECT_EQ(lifted.LocalPosition().y, height);
  }
  Global::IsBannerActive = false;
  EXPECT_EQ(complaints, std::vector<std::string>());
  screen.Destroy();
}

}  // namespace
