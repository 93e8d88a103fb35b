// A question with one or two answers.
#include "foundation/texts.h"
#include "ui/forms.h"

namespace {

using QZCommon::DialogParams;

struct DialogForm : PopUpView {
  Ref<Text> m_txt_Title = Child("Title"), m_txt_Message = Child("Message");
  std::vector<Node> m_ModeObjects{Child("ButtonGroup1"), Child("ButtonGroup2"), Child("ButtonGroup3")};
  std::vector<Ref<Text>> m_ConfirmTexts{Child("ConfirmText1"), Child("ConfirmText2"), Child("ConfirmText3")};
  Ref<Text> m_txt_CancelText2 = Child("CancelText2");
  Node m_img_Confirm2 = Child("Confirm2");
  DialogParams m_Params;

  void Init(const Values& data) override {
    m_Params = data.Get<DialogParams>(0, {.Mode = 0});
    if (m_Params.Mode == 0) return LogWarning("DialogParams is invalid.");

    for (int i = 0; i < int(m_ModeObjects.size()); i++)
      if (i + 1 != m_Params.Mode) m_ModeObjects[i].Hide();
    Write(m_txt_Title, m_Params.Title, m_Params.TitleFontSize);
    Write(m_txt_Message, QZCommon::StringExtensions::WrapLines(m_Params.Message), m_Params.MessageFontSize);
    if (!m_Params.ConfirmBgColor.empty()) m_img_Confirm2.SetColor(m_Params.ConfirmBgColor.c_str());
    for (Ref<Text> text : m_ConfirmTexts)
      if (!m_Params.ConfirmText.empty()) text->SetText(m_Params.ConfirmText);
    if (!m_Params.CancelText.empty()) m_txt_CancelText2->SetText(m_Params.CancelText);
  }

  void Show() override {
    PopUpView::Show();
    for (Node group : m_ModeObjects)
      for (Node button : group.Children())
        button.Add<Button>()->OnClick({this, [this, button] { OnButtonClick(button); }});
  }

  static void Write(Ref<Text> text, const std::string& words, int size) {
    text->SetText(words);
    if (size > 0) text->SetSize(float(size));
  }

  void OnButtonClick(Node button) {
    if (button.NameContains("Confirm")) return Finish(m_Params.OnClickConfirm);
    if (button.NameContains("Cancel")) return Finish(m_Params.OnClickCancel);
    if (button.NameContains("Close")) return Finish(m_Params.OnClickClose);
  }

  void Finish(Callback<std::any> callback) {
    if (m_Params.AutoClose) Run(Dismiss());
    callback(m_Params.UserData);
  }
};
COMPONENT(DialogForm);

}  // namespace

void QZCommon::UIExtension::OpenDialog(DialogParams params) {
  ViewController::ShowTopView("DialogForm", 9000, {std::move(params)});
}
