// A word in passing: it comes up, can be read, and goes by itself.
#include "ui/forms.h"

namespace {

struct ToastForm : View {
  Node m_rect_Root = Child("Root");
  Ref<Area> m_Pill = Child("Pill");
  Ref<Text> m_txt_Des = Child("Words");

  void Init(const Values& data) override { Run(Pass(data.Get<QZCommon::ToastParams>(0))); }

  Sequence Pass(QZCommon::ToastParams params) {
    if (!params.Msg.empty()) m_txt_Des->SetText(params.Msg);
    m_Pill->SetSize({.x = m_txt_Des->Size().x + 200});
    Seconds time = params.Time > 0s ? params.Time : 2s;
    m_rect_Root.SetAlpha(0);
    co_await m_rect_Root.FadeTo(1, 0.2f * time);
    co_await (0.5f * time);
    m_rect_Root.LocalMoveTo({.y = 200}, 0.3s).Relative();
    co_await m_rect_Root.FadeTo(0, 0.3s);
    Close();
  }
};
COMPONENT(ToastForm);

}  // namespace

void QZCommon::UIExtension::OpenToast(ToastParams params) {
  ViewController::ShowTopView("ToastForm", 10000, {std::move(params)});
}
