// Loads and shows ads of one format.
#ifndef SERVICES_AD_UNIT_H
#define SERVICES_AD_UNIT_H

#include <map>
#include <set>

#include "engine/engine.h"

enum class AdFormat { interstitial, rewarded, banner };  // reports contain these names

struct AdInfo {
  std::string adUnitId, networkName, networkPlacement;
  std::string format;  // the ad network's name for the format
  double revenue = 0;  // in US dollars
};

// Callbacks while an ad is shown. Each gets the ad that was really shown.
struct AdEvents {
  Callback<AdInfo> displayed;
  Callback<AdInfo> rewarded;  // the player watched the video to its end
};

// Result of Show. errorCode is empty if the ad was shown and closed.
struct AdResult {
  std::optional<int> errorCode;
  static constexpr int nothingToShow = -1;
};

class AdUnit {
 public:
  virtual ~AdUnit() = default;
  virtual bool IsReady() const = 0;
  virtual std::optional<AdInfo> LastLoaded() const = 0;  // the last ad that was loaded, even if it has been shown since
  virtual Answer<AdResult> Show(AdEvents) = 0;
};

// Keeps an ad loaded for the ad unit that this build configures for the format.
class AdLoader : public Component {
 public:
  static std::shared_ptr<AdUnit> AsUnit(AdFormat);  // keeps loading until the unit is destroyed

  Sequence KeepLoaded(AdFormat);
  void LoadAds(const std::vector<std::string>& adUnitIds);  // loads one ad for each of these units
  std::string DefaultAdUnitId() const;

  bool IsReady(const std::string& adUnitId) const { return ready_.contains(adUnitId); }
  const std::optional<AdInfo>& LastLoaded() const { return lastLoaded_; }
  Answer<AdResult> Show(std::string adUnitId, AdEvents);

 private:
  Sequence Load(std::string adUnitId);

  AdFormat format_{};
  std::set<std::string> ready_;
  std::map<std::string, int> failures_;  // consecutive failures per ad unit
  std::optional<AdInfo> lastLoaded_;
};

#endif
