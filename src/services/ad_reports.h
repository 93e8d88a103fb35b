// Reports ad impressions and clicks to the analytics and attribution services. They don't pass through EventLogger.
#ifndef SERVICES_AD_REPORTS_H
#define SERVICES_AD_REPORTS_H

#include "services/ad_unit.h"

namespace AdReports {

void LogAdImpression(AdFormat, const AdInfo&);
void LogAdClick(AdFormat, const AdInfo&);

}  // namespace AdReports
#endif
