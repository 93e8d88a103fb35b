#include "services/google_review_manager.h"

#include "services/outside.h"

Sequence GoogleReviewManager::StartAskRatingsCo() {
  Log("Google Rate >>> StartAskRatings");
  if (std::string error = co_await The<ReviewService>().RequestReviewFlow(); !error.empty()) {
    LogError("Google Rate Error >>> requestFlowOperation: " + error);
    co_return;
  }
  Log("Google Rate >>> GetPlayReviewInfo");
  if (std::string error = co_await The<ReviewService>().LaunchReviewFlow(); !error.empty())
    LogError("Google Rate Error >>> launchFlowOperation: " + error);
  else Log("Google Rate >>> GetLaunchFlowOperation");
}
