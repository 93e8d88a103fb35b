#include "ui/ToastForm/toast_form.h"

void ToastForm::Init(const ViewArguments& data) { Run(Pass(data.Get<QZCommon::ToastParams>(0))); }

Sequence ToastForm::Pass(QZCommon::ToastParams params) {
  if (!params.Msg.empty()) words_->SetText(params.Msg);
  pill_->SetSize({.x = words_->Size().x + 200});
  Seconds time = params.Time > 0s ? params.Time : 2s;
  root_.SetAlpha(0);
  co_await root_.FadeTo(1, 0.2f * time);
  co_await (0.5f * time);
  root_.LocalMoveTo({.y = 200}, 0.3s).Relative();
  co_await root_.FadeTo(0, 0.3s);
  Close();
}
COMPONENT(ToastForm);
