// A question with one or two answers.
#include "foundation/texts.h"
#include "ui/forms.h"

namespace {

using QZCommon::DialogParams;

struct DialogForm : PopUpView {
  Ref<Text> title_ = Child("Title"), message_ = Child("Message");
  std::vector<Node> buttonGroups_{Child("ButtonGroup1"), Child("ButtonGroup2"), Child("ButtonGroup3")};
  std::vector<Ref<Text>> confirmTexts_{Child("ConfirmText1"), Child("ConfirmText2"), Child("ConfirmText3")};
  Ref<Text> cancelText_ = Child("CancelText2");
  Node confirm_ = Child("Confirm2");
  DialogParams params_;

  void Init(const Values& data) override {
    params_ = data.Get<DialogParams>(0, {.Mode = 0});
    if (params_.Mode == 0) return LogWarning("DialogParams is invalid.");

    for (int i = 0; i < int(buttonGroups_.size()); i++)
      if (i + 1 != params_.Mode) buttonGroups_[i].Hide();
    Write(title_, params_.Title, params_.TitleFontSize);
    Write(message_, QZCommon::StringExtensions::WrapLines(params_.Message), params_.MessageFontSize);
    if (!params_.ConfirmBgColor.empty()) confirm_.SetColor(params_.ConfirmBgColor.c_str());
    for (Ref<Text> text : confirmTexts_)
      if (!params_.ConfirmText.empty()) text->SetText(params_.ConfirmText);
    if (!params_.CancelText.empty()) cancelText_->SetText(params_.CancelText);
  }

  void Show() override {
    PopUpView::Show();
    for (Node group : buttonGroups_)
      for (Node button : group.Children())
        button.Add<Button>()->OnClick({this, [this, button] { OnButtonClick(button); }});
  }

  static void Write(Ref<Text> text, const std::string& words, int size) {
    text->SetText(words);
    if (size > 0) text->SetSize(float(size));
  }

  void OnButtonClick(Node button) {
    if (button.NameContains("Confirm")) return Finish(params_.OnClickConfirm);
    if (button.NameContains("Cancel")) return Finish(params_.OnClickCancel);
    if (button.NameContains("Close")) return Finish(params_.OnClickClose);
  }

  void Finish(Callback<std::any> callback) {
    if (params_.AutoClose) Run(Dismiss());
    callback(params_.UserData);
  }
};
COMPONENT(DialogForm);

}  // namespace

void QZCommon::UIExtension::OpenDialog(DialogParams params) {
  ViewController::ShowTopView("DialogForm", 9000, {std::move(params)});
}
