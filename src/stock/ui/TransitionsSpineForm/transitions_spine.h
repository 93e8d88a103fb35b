// An alternative screen transition.
#ifndef STOCK_UI_TRANSITIONS_SPINE_FORM_TRANSITIONS_SPINE_H
#define STOCK_UI_TRANSITIONS_SPINE_FORM_TRANSITIONS_SPINE_H

#include "game/ui_extension.h"
#include "game/view.h"

namespace QZCommon::UIExtension {

// The form receives the callbacks by position, first middle, then completed. Either can be left
// out and is then passed on empty.
inline void TransitionsSpine(Callback<> middle = {}, Callback<> completed = {}) {
  ViewController::ShowTopView("TransitionsSpineForm", 1000, {std::move(middle), std::move(completed)});
}

}  // namespace QZCommon::UIExtension
#endif
