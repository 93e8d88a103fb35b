// Who hears that an ad has paid, or was tapped. Each is told directly: these are no events of the game.
#ifndef SERVICES_AD_REPORTS_H
#define SERVICES_AD_REPORTS_H

#include "services/ad_unit.h"

namespace AdReports {

void LogAdImpression(AdFormat, const AdInfo&);
void LogAdClick(AdFormat, const AdInfo&);

}  // namespace AdReports
#endif
