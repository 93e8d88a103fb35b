// Toasts and a busy indicator that the operating system draws. They need a bridge; without one, nothing is shown.
#ifndef STOCK_SERVICES_ENGINE_TOAST_H
#define STOCK_SERVICES_ENGINE_TOAST_H

#include "foundation/singleton.h"

namespace QZVEngineToast {

enum class EngineToastPosition { Top, Center, Bottom };

// The virtual destructor is needed because EngineToast owns and deletes its bridge through this
// type.
struct IEngineToastBridge {
  virtual ~IEngineToastBridge() = default;
  virtual void ShowToast(const std::string& message, Seconds duration, EngineToastPosition) = 0;
  virtual void ShowToastActivity(EngineToastPosition) = 0;
  virtual void HideToastActivity() = 0;
};

class EngineToast : public SingletonClass<EngineToast> {
 public:
  // Runs when the singleton is created, before a bridge can be set, so the message is logged even
  // if a bridge follows.
  EngineToast() { LogError("not support android platform!"); }

  void ShowToast(const std::string& message, Seconds duration,
                 EngineToastPosition position = EngineToastPosition::Center) const {
    if (bridge) bridge->ShowToast(message, duration, position);
  }
  // Takes no duration, unlike ShowToast(); HideToastActivity() is the call that ends it.
  void ShowToastActivity(EngineToastPosition position) const {
    if (bridge) bridge->ShowToastActivity(position);
  }
  void HideToastActivity() const {
    if (bridge) bridge->HideToastActivity();
  }

  // Empty at first and set from outside. Assigning another bridge destroys the previous one.
  std::unique_ptr<IEngineToastBridge> bridge;
};

}  // namespace QZVEngineToast
#endif
