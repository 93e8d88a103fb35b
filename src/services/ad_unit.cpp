/*
 * Keeps an ad ready per format and shows it on request. AsUnit wraps an AdLoader in a scene object
 * and starts KeepLoaded, which runs beside the callers of Show. The two meet in ready_: Load adds
 * an id, Show removes it, and KeepLoaded then fetches the next ad.
 */
#include "services/ad_unit.h"

#include <cmath>

#include "data/game_setup.h"
#include "engine/time.h"
#include "services/outside.h"

namespace {

struct UnitOfNetwork : AdUnit {
  explicit UnitOfNetwork(AdFormat format) { Run(loader_->KeepLoaded(format)); }
  ~UnitOfNetwork() override { loader_.Destroy(); }
  bool IsReady() const override { return loader_->IsReady(loader_->DefaultAdUnitId()); }
  std::optional<AdInfo> LastLoaded() const override { return loader_->LastLoaded(); }
  Answer<AdResult> Show(AdEvents events) override { return loader_->Show(loader_->DefaultAdUnitId(), events); }

 private:
  const Ref<AdLoader> loader_ = Scene().Create("AdLoader").Add<AdLoader>();
};

}  // namespace

std::shared_ptr<AdUnit> AdLoader::AsUnit(AdFormat format) { return std::make_shared<UnitOfNetwork>(format); }

std::string AdLoader::DefaultAdUnitId() const {
  const QZVGameSetup::GameSetupConfig& config = GameSetup::appConfig();
  // Depends on format_, which KeepLoaded sets before its first wait.
  return format_ == AdFormat::rewarded ? config.MaxRewardedAdUnitId : config.MaxInterstitialAdUnitId;
}

// Loads an ad whenever none is ready. Reads the ad unit id each time, because it may change or be empty.
Sequence AdLoader::KeepLoaded(AdFormat format) {
  format_ = format;
  for (;;) {
    co_await Until{[this] { return !DefaultAdUnitId().empty() && !IsReady(DefaultAdUnitId()); }};
    const std::string id = DefaultAdUnitId();
    co_await Load(id);
    if (IsReady(id)) continue;
    // The wait doubles with each failure in a row: 2 seconds after the first, 8 after the third. A
    // changed unit id ends it early.
    const Seconds retry = TimeSinceStart() + Seconds(std::pow(2.f, float(failures_[id])));
    co_await Until{[&] { return TimeSinceStart() >= retry || DefaultAdUnitId() != id; }};
  }
}

void AdLoader::LoadAds(const std::vector<std::string>& adUnitIds) {
  for (const std::string& id : adUnitIds) {
    failures_[id] = 0;
    Run(Load(id));
  }
}

// The id is taken by value, because a coroutine's reference parameter could dangle after the first
// co_await.
Sequence AdLoader::Load(std::string adUnitId) {
  if (adUnitId.empty()) {
    LogError("Load adUnitId error");
    co_return;
  }
  const AdNetwork::Loaded answer = co_await The<AdNetwork>().Load(format_, adUnitId);
  int& failures = failures_[adUnitId];
  if (answer.ad) {
    failures = 0;
    ready_.insert(adUnitId);
    lastLoaded_ = answer.ad;
    co_return;
  }
  const std::string times = ++failures > 10 ? " more than " + std::to_string(failures) + " times" : "";
  LogWarning("adUnitId:" + adUnitId + " load failed" + times + ", errorCode:" + answer.error);
}

Answer<AdResult> AdLoader::Show(std::string adUnitId, AdEvents events) {
  if (adUnitId.empty()) LogError("Show adUnitId error");
  // Load never adds an empty id to ready_, so Show with one ends here as well.
  if (!IsReady(adUnitId)) co_return AdResult{AdResult::nothingToShow};
  const AdResult result = co_await The<AdNetwork>().Show(format_, adUnitId, events);
  // Removed only after the ad has ended, so KeepLoaded doesn't load the next one for this unit
  // during the show.
  ready_.erase(adUnitId);
  co_return result;
}
COMPONENT(AdLoader);
