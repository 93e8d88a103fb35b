// Selection strips that slide in and out of the screen.
#ifndef STOCK_UI_SLIDING_STRIPS_H
#define STOCK_UI_SLIDING_STRIPS_H

#include "ui/widgets/select_widgets.h"

void ShowView(Ref<NormalSelectWidget>);  // slides in to the offset that the strip's IOSAdaptorHelper returns
void hideView(Ref<NormalSelectWidget>);  // slides out
inline void UnLoad(Ref<NormalSelectWidget> strip) { hideView(strip); }
inline void UnLoadSelectWidget(Node screen) {
  for (Ref<NormalSelectWidget> strip : screen.All<NormalSelectWidget>()) UnLoad(strip);
}

// A strip with a title in "TitleText".
class CommonSelectWidget : public NormalSelectWidget {
 public:
  void Load() override { Load(true); }
  void Load(bool doAnimation);

 private:
  void ShowTitle(std::string_view) override;
};

#endif
