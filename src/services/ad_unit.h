// One kind of ad, however it comes to the device.
#ifndef SERVICES_AD_UNIT_H
#define SERVICES_AD_UNIT_H

#include "data/game_setup.h"

struct AdInfo {
  std::string adUnitId, networkName, networkPlacement, format;
  double revenue = 0;  // in US dollars
};

// It was never to be seen, for some reason; it was closed too early; it was watched to its end.
enum class AdEnd { Failed, Closed, Watched };
struct AdResult {
  AdEnd end{};
  int errorCode = 0;
};

class AdUnit {
 public:
  // Of the device's ad network. One ad is always being loaded, or ready.
  static std::shared_ptr<AdUnit> OfNetwork(std::string QZVGameSetup::GameSetupConfig::* unitId);
  virtual ~AdUnit() = default;
  virtual std::optional<AdInfo> Ready() const = 0;  // the one that would be shown now
  virtual Answer<AdResult> Show() = 0;
};

#endif
