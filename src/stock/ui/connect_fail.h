// Shows the connection error dialog, unless it is already open.
#ifndef STOCK_UI_CONNECT_FAIL_H
#define STOCK_UI_CONNECT_FAIL_H

#include "ui/ConnectFailForm/connect_state.h"

namespace QZCommonMain {

inline void TryShowConnectFail(std::string title, std::string message, Callback<> callback = {}) {
  if (!ViewController::FindTopView("ConnectFailForm"))
    ViewController::ShowTopView("ConnectFailForm", 500, {std::move(title), std::move(message), std::move(callback)});
}

}  // namespace QZCommonMain

#endif
