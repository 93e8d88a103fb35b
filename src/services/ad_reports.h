// Reports ad impressions to the analytics and attribution services, and ad clicks to our own servers. These reports
// don't pass through EventLogger.
#ifndef SERVICES_AD_REPORTS_H
#define SERVICES_AD_REPORTS_H

#include "services/ad_unit.h"

namespace AdReports {

void LogAdImpression(AdFormat, const AdInfo&);
void LogAdClick(AdFormat, const AdInfo&);

}  // namespace AdReports
#endif
