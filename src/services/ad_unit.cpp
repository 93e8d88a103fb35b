#include "services/ad_unit.h"

#include <cmath>

#include "services/outside.h"

namespace {

struct AdLoader : Component {
  std::string QZVGameSetup::GameSetupConfig::* unitId = nullptr;
  std::optional<AdInfo> loaded;

  std::string UnitId() const { return GameSetup::appConfig().*unitId; }
  // One that was loaded for another unit doesn't count any more.
  std::optional<AdInfo> Ready() const { return loaded && loaded->adUnitId == UnitId() ? loaded : std::nullopt; }

  Sequence KeepLoaded() {
    for (int failures = 0;;) {
      const std::string id = UnitId();
      AdNetwork::Loaded answer = co_await The<AdNetwork>().Load(id);
      loaded = answer.ad;
      failures = loaded ? 0 : failures + 1;
      if (loaded) {
        co_await Until([this] { return !Ready(); });
        continue;
      }
      const std::string times = failures > 10 ? " more than " + std::to_string(failures) + " times" : "";
      LogWarning("adUnitId:" + id + " load failed" + times + ", errorCode:" + answer.error);
      co_await RealTime{Seconds(std::pow(2.f, float(failures)))};
    }
  }

  Answer<AdResult> Show() {
    AdResult result = co_await The<AdNetwork>().Show(UnitId());
    loaded.reset();
    co_return result;
  }
};
COMPONENT(AdLoader);

struct UnitOfNetwork : AdUnit {
  const Ref<AdLoader> loader = Scene().Create("AdLoader").Add<AdLoader>();
  ~UnitOfNetwork() override { loader.Destroy(); }
  std::optional<AdInfo> Ready() const override { return loader->Ready(); }
  Answer<AdResult> Show() override { return loader->Show(); }
};

}  // namespace

std::shared_ptr<AdUnit> AdUnit::OfNetwork(std::string QZVGameSetup::GameSetupConfig::* unitId) {
  if ((GameSetup::appConfig().*unitId).empty()) return nullptr;
  auto unit = std::make_shared<UnitOfNetwork>();
  unit->loader->unitId = unitId;
  Run(unit->loader->KeepLoaded());
  return unit;
}
