#include "services/ad_unit.h"

#include <cmath>

#include "services/outside.h"

namespace {

struct AdLoader : Component {
  std::string QZVGameSetup::GameSetupConfig::*unitId = nullptr;
  std::optional<AdInfo> ready;

  std::string UnitId() const { return GameSetup::appConfig().*unitId; }

  Sequence KeepLoaded() {
    for (int failures = 0;;) {
      const std::string id = UnitId();
      AdNetwork::Loaded loaded = co_await The<AdNetwork>().Load(id);
      ready = loaded.ad;
      failures = ready ? 0 : failures + 1;
      if (ready) {
        co_await Until([this] { return !ready; });
        continue;
      }
      const std::string times = failures > 10 ? " more than " + std::to_string(failures) + " times" : "";
      LogWarning("adUnitId:" + id + " load failed" + times + ", errorCode:" + loaded.error);
      co_await RealTime{Seconds(std::pow(2.f, float(failures)))};
    }
  }

  Answer<AdResult> Show() {
    AdResult result = co_await The<AdNetwork>().Show(ready->adUnitId);
    ready.reset();
    co_return result;
  }
};
COMPONENT(AdLoader);

struct UnitOfNetwork : AdUnit {
  const Ref<AdLoader> loader = Scene().Create("AdLoader").Add<AdLoader>();
  ~UnitOfNetwork() override { loader.Destroy(); }
  std::optional<AdInfo> Ready() const override { return loader->ready; }
  Answer<AdResult> Show() override { return loader->Show(); }
};

}  // namespace

std::shared_ptr<AdUnit> AdUnit::OfNetwork(std::string QZVGameSetup::GameSetupConfig::*unitId) {
  if ((GameSetup::appConfig().*unitId).empty()) return nullptr;
  auto unit = std::make_shared<UnitOfNetwork>();
  unit->loader->unitId = unitId;
  Run(unit->loader->KeepLoaded());
  return unit;
}
