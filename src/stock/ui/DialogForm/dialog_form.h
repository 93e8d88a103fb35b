// A dialog with a message and one or two buttons. Open it with UIExtension::OpenDialog.
#ifndef STOCK_UI_DIALOG_FORM_DIALOG_FORM_H
#define STOCK_UI_DIALOG_FORM_DIALOG_FORM_H

#include "game/view.h"

namespace QZCommon {

// All callbacks get UserData as their argument.
struct DialogParams {
  int Mode = 1;  // 1: one button, 2: two buttons, 3: one large button
  std::string Title;
  int TitleFontSize = 0;  // 0: the scene's font size
  std::string Message;    // "\n" starts a new line
  int MessageFontSize = 0;
  bool PauseGame = false;  // only stored for callers that ask for it: the dialog itself pauses nothing
  std::string ConfirmBgColor, ConfirmoutlineColor;
  std::string ConfirmText;  // default: "OK"
  Callback<std::any> OnClickConfirm;
  std::string CancelText;  // default: "Cancel"
  Callback<std::any> OnClickCancel;
  Callback<std::any> OnClickClose;
  std::string OtherText;
  Callback<std::any> OnClickOther;
  bool AutoClose = true;  // closes the dialog after any button
  std::any UserData;
};

namespace UIExtension {

void OpenDialog(DialogParams);

}  // namespace UIExtension

}  // namespace QZCommon

class DialogForm : public PopUpView {
 public:
  void Init(const ViewArguments& data) override;
  void Show() override;

  int DialogMode() const { return params_.Mode; }
  bool PauseGame() const { return params_.PauseGame; }
  const std::any& UserData() const { return params_.UserData; }

 private:
  void OnButtonClick(Node button);
  void Finish(Callback<std::any>);

  Ref<Text> title_ = Child("Title"), message_ = Child("Message");
  std::vector<Node> buttonGroups_{Child("ButtonGroup1"), Child("ButtonGroup2"), Child("ButtonGroup3")};
  std::vector<Ref<Text>> confirmTexts_{Child("ConfirmText1"), Child("ConfirmText2"), Child("ConfirmText3")};
  Ref<Text> cancelText_ = Child("CancelText2");
  Node confirm_ = Child("Confirm2");
  Node close_ = Child("Close");
  QZCommon::DialogParams params_;
};

#endif
