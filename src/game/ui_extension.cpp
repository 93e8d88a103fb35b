#include "game/ui_extension.h"

#include "game/view.h"

void QZCommon::UIExtension::OpenToast(ToastParams params) {
  ViewController::ShowTopView("ToastForm", 10000, {std::move(params)});
}

void QZCommon::UIExtension::TransitionsBlack(Callback<> middle, Callback<> completed) {
  ViewController::ShowTopView("TransitionsBlackForm", 1000, {std::move(middle), std::move(completed)});
}
