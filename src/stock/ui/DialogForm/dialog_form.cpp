/*
 * Shows a dialog whose texts, colour, buttons and callbacks come from DialogParams. OpenDialog()
 * passes them to the view, Init() fills in the texts and picks the button group, and Show()
 * connects the buttons. A click then goes through OnButtonClick() to Finish(), which closes the
 * dialog if wanted and reports the choice.
 */
#include "stock/ui/DialogForm/dialog_form.h"

#include "foundation/texts.h"

using QZCommon::DialogParams;

namespace {

// A size of 0 or less keeps the size from the scene.
void Write(Ref<Text> text, const std::string& words, int size) {
  text->SetText(words);
  if (size > 0) text->SetSize(float(size));
}

}  // namespace

void DialogForm::Init(const ViewArguments& data) {
  // Missing parameters give Mode 0, which ends Init() before any text is changed.
  params_ = data.Get<DialogParams>(0, {.Mode = 0});
  if (params_.Mode == 0) return LogWarning("DialogParams is invalid.");

  // Modes count from 1 and groups from 0, so Mode 2 keeps buttonGroups_[1] and hides the others.
  for (int i = 0; i < int(buttonGroups_.size()); i++)
    if (i + 1 != params_.Mode) buttonGroups_[i].Hide();
  Write(title_, params_.Title, params_.TitleFontSize);
  Write(message_, QZCommon::StringExtensions::WrapLines(params_.Message), params_.MessageFontSize);
  if (!params_.ConfirmBgColor.empty()) confirm_.SetColor(params_.ConfirmBgColor.c_str());
  for (Ref<Text> text : confirmTexts_)
    if (!params_.ConfirmText.empty()) text->SetText(params_.ConfirmText);
  if (!params_.CancelText.empty()) cancelText_->SetText(params_.CancelText);
}

void DialogForm::Show() {
  PopUpView::Show();
  auto bind = [this](Node button) { button.Add<Button>()->OnClick({this, [this, button] { OnButtonClick(button); }}); };
  for (Node group : buttonGroups_)
    for (Node button : group.Children()) bind(button);
  bind(close_);
}

// The node's name decides, and the first match wins. A button with none of these words in its name
// does nothing.
void DialogForm::OnButtonClick(Node button) {
  if (button.NameContains("Confirm")) return Finish(params_.OnClickConfirm);
  if (button.NameContains("Cancel")) return Finish(params_.OnClickCancel);
  if (button.NameContains("Close")) return Finish(params_.OnClickClose);
}

void DialogForm::Finish(Callback<std::any> callback) {
  // Dismissal starts before the callback runs. Without AutoClose the dialog stays open, and
  // closing it is left to the caller.
  if (params_.AutoClose) Run(Dismiss());
  callback(params_.UserData);
}
COMPONENT(DialogForm);

void QZCommon::UIExtension::OpenDialog(DialogParams params) {
  ViewController::ShowTopView("DialogForm", 9000, {std::move(params)});
}
