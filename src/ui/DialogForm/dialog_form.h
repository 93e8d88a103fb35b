// A question with one or two answers. UIExtension::OpenDialog opens it.
#ifndef UI_DIALOG_FORM_DIALOG_FORM_H
#define UI_DIALOG_FORM_DIALOG_FORM_H

#include "ui/forms.h"

class DialogForm : public PopUpView {
 public:
  void Init(const Values& data) override;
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
