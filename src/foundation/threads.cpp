#include "foundation/threads.h"

#include "foundation/singleton.h"

namespace {

std::vector<IUpdate*> updates;

// Calls all listeners in each frame. OnUpdate may add or remove listeners, hence the loop by index.
class Updater : public Singleton<Updater> {
  void AfterMoves(Seconds) override {
    for (size_t i = 0; i < updates.size(); i++) updates[i]->OnUpdate();
  }
};

}  // namespace

IUpdate::~IUpdate() { ThreadManager::RemoveUpdate(this); }

void ThreadManager::AddUpdate(IUpdate* item) {
  Updater::Instance();
  if (!std::ranges::count(updates, item)) updates.push_back(item);
}
void ThreadManager::RemoveUpdate(IUpdate* item) { std::erase(updates, item); }
