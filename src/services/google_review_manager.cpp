#include "services/google_review_manager.h"

Sequence GoogleReviewManager::StartAskRatingsCo() {
  Log("Google Rate >>> StartAskRatings");
  if (!reviewManager) co_return;
  if (std::string error = co_await reviewManager->RequestReviewFlow(); !error.empty()) {
    LogWarning("Google Rate Error >>> requestFlowOperation: " + error);
    co_return;
  }
  Log("Google Rate >>> GetPlayReviewInfo");
  if (std::string error = co_await reviewManager->LaunchReviewFlow(); !error.empty())
    LogWarning("Google Rate Error >>> launchFlowOperation: " + error);
  else
    Log("Google Rate >>> GetLaunchFlowOperation");
}
