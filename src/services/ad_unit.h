// One kind of ad, however it comes to the device.
#ifndef SERVICES_AD_UNIT_H
#define SERVICES_AD_UNIT_H

#include <map>
#include <set>

#include "engine/engine.h"

enum class AdFormat { interstitial, rewarded, banner };  // as they are reported

struct AdInfo {
  std::string adUnitId, networkName, networkPlacement;
  std::string format;  // in the network's own words
  double revenue = 0;  // in US dollars
};

// What happens while an ad is shown. Each is told of the ad that really came.
struct AdEvents {
  Callback<AdInfo> displayed;
  Callback<AdInfo> rewarded;  // a video was watched to its end
};

// An ad is gone: it was closed, or it could not be shown.
struct AdResult {
  std::optional<int> errorCode;
  static constexpr int nothingToShow = -1;
};

class AdUnit {
 public:
  virtual ~AdUnit() = default;
  virtual bool IsReady() const = 0;
  virtual std::optional<AdInfo> LastLoaded() const = 0;  // also when it has been shown since
  virtual Answer<AdResult> Show(AdEvents) = 0;
};

// Keeps an ad of the device's network ready, from the unit that the build names for its format.
class AdLoader : public Component {
 public:
  static std::shared_ptr<AdUnit> AsUnit(AdFormat);  // one that loads as long as it is kept

  Sequence KeepLoaded(AdFormat);
  void LoadAds(const std::vector<std::string>& adUnitIds);  // of other units, once
  std::string DefaultAdUnitId() const;

  bool IsReady(const std::string& adUnitId) const { return ready_.contains(adUnitId); }
  const std::optional<AdInfo>& LastLoaded() const { return lastLoaded_; }
  Answer<AdResult> Show(std::string adUnitId, AdEvents);

 private:
  Sequence Load(std::string adUnitId);

  AdFormat format_{};
  std::set<std::string> ready_;
  std::map<std::string, int> failures_;  // in a row
  std::optional<AdInfo> lastLoaded_;
};

#endif
