// The "no network" message, and the check that opens and closes it.
#include "ui/ConnectFailForm/connect_state.h"

#include "data/translations.h"
#include "engine/store/web.h"
#include "engine/time.h"

namespace {

struct ConnectFailForm : View {
  Ref<Text> words_ = Child("Words");

  void Init(const ViewArguments& data) override {
    std::string title = Translate(data.Get<std::string>(0, "Network error"));
    std::string message = Translate(data.Get<std::string>(1));
    words_->SetText(message.empty() || message == title ? title : title + "\n" + message);
  }
};
COMPONENT(ConnectFailForm);

}  // namespace

namespace QZCommonMain {

ConnectState::ConnectState() : lastCheck_(GameTime()) {
  if (Instance) Instance->Remove();
  Instance = this;
  ThreadManager::AddUpdate(this);
}

ConnectState::~ConnectState() {
  if (Instance == this) Instance = nullptr;
}

void ConnectState::Remove() { ThreadManager::RemoveUpdate(this); }

void ConnectState::OnUpdate() {
  if (GameTime() - lastCheck_ < checkDelay_) return;
  lastCheck_ = GameTime();
  if (IsDisconnect() == isShown_) return;
  isShown_ = !isShown_;
  if (!isShown_) return ViewController::CloseTopView(form_);
  form_ = ViewController::ShowTopView("ConnectFailForm", 500, {"Network error", "Network error"});
  Log("当前没有网络 (there is no network)");
}

bool ConnectState::IsDisconnect() { return !TheWeb().IsOnline(); }

}  // namespace QZCommonMain
