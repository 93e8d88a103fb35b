#include "stock/ui/sliding_strips.h"

#include "data/translations.h"
#include "stock/ui/screen_adaptors.h"

void ShowView(Ref<NormalSelectWidget> strip) {
  strip.StopTweens();
  strip.SetLocalPosition(strip->viewRemovePosition);
  strip.Show();
  strip.LocalMoveTo(strip.Add<IOSAdaptorHelper>()->Offset(), 0.5s);
}

void hideView(Ref<NormalSelectWidget> strip) {
  strip.StopTweens();
  strip.LocalMoveTo(strip->viewRemovePosition, 0.5s);
}

void CommonSelectWidget::Load(bool doAnimation) {
  if (doAnimation) ShowView(this);
  else PlaceAt(object.Add<IOSAdaptorHelper>()->Offset());
}

void CommonSelectWidget::ShowTitle(std::string_view title) {
  object.Child("TitleText").Get<Text>()->SetText(Translate(title));
}
COMPONENT(CommonSelectWidget);
