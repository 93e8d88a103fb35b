// A short message that appears and disappears by itself.
#ifndef UI_TOAST_FORM_TOAST_FORM_H
#define UI_TOAST_FORM_TOAST_FORM_H

#include "game/ui_extension.h"
#include "game/view.h"

class ToastForm : public View {
 public:
  void Init(const ViewArguments&) override;

 protected:
  Sequence Pass(QZCommon::ToastParams);

 private:
  Node root_ = Child("Root");
  Ref<ScreenRect> pill_ = Child("Pill");
  Ref<Text> words_ = Child("Words");
};

#endif
