// Strips of things to choose from that slide in and out.
#ifndef STOCK_UI_SLIDING_STRIPS_H
#define STOCK_UI_SLIDING_STRIPS_H

#include "ui/widgets/select_widgets.h"

void ShowView(Ref<NormalSelectWidget>);  // it slides up to the "offset" of its IOSAdaptorHelper,
void hideView(Ref<NormalSelectWidget>);  // and down again
inline void UnLoad(Ref<NormalSelectWidget> strip) { hideView(strip); }
inline void UnLoadSelectWidget(Node screen) {
  for (Ref<NormalSelectWidget> strip : screen.All<NormalSelectWidget>()) UnLoad(strip);
}

// One with a "TitleText".
class CommonSelectWidget : public NormalSelectWidget {
 public:
  void Load() override { Load(true); }
  void Load(bool doAnimation);

 private:
  void ShowTitle(std::string_view) override;
};

#endif
