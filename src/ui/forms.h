// What opens over all screens: a question, and the news that the device is offline.
#ifndef UI_FORMS_H
#define UI_FORMS_H

#include "foundation/threads.h"
#include "game/ui_extension.h"
#include "game/view.h"

namespace QZCommon {

// Callbacks get UserData, whatever it is.
struct DialogParams {
  int Mode = 1;  // 1: one button; 2: two of them; 3: a big one
  std::string Title;
  int TitleFontSize = 0;  // 0: as it is drawn
  std::string Message;    // \n begins a new line
  int MessageFontSize = 0;
  bool PauseGame = false;  // for whoever asks the form; it pauses nothing by itself
  std::string ConfirmBgColor, ConfirmoutlineColor;
  std::string ConfirmText;  // "OK" if there is none
  Callback<std::any> OnClickConfirm;
  std::string CancelText;  // "Cancel"
  Callback<std::any> OnClickCancel;
  Callback<std::any> OnClickClose;
  std::string OtherText;
  Callback<std::any> OnClickOther;
  bool AutoClose = true;  // after any button
  std::any UserData;
};

namespace UIExtension {

void OpenDialog(DialogParams);

}  // namespace UIExtension

}  // namespace QZCommon

namespace QZCommonMain {

// Looks once a second whether the device is online, and says so on the screen for as long as it isn't.
class ConnectState : public IUpdate {
 public:
  ConnectState();  // takes the place of the one before
  ~ConnectState() override;
  void OnUpdate() override;
  void Remove();
  static bool IsDisconnect();
  static void TryShowConnectFail(std::string title, std::string message, Callback<> callback = {});

  inline static ConnectState* Instance = nullptr;

 private:
  bool isShown_ = false;
  Seconds checkDelay_{1}, lastCheck_;
  Node form_;
};

}  // namespace QZCommonMain

#endif
