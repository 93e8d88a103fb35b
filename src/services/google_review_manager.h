// Asks the store to show its card for a rating over the game.
#ifndef SERVICES_GOOGLE_REVIEW_MANAGER_H
#define SERVICES_GOOGLE_REVIEW_MANAGER_H

#include "foundation/singleton.h"

// Each answers with an error, or with nothing.
struct ReviewService {
  virtual ~ReviewService() = default;
  virtual Answer<std::string> RequestReviewFlow() = 0;
  virtual Answer<std::string> LaunchReviewFlow() = 0;
};

// Whether the player has rated the game, the store tells nobody. Where there is none, nothing happens.
class GoogleReviewManager : public Singleton<GoogleReviewManager> {
 public:
  void AskRatings() { Run(StartAskRatingsCo()); }
  Sequence StartAskRatingsCo();
  void Use(std::unique_ptr<ReviewService> service) { reviewManager = std::move(service); }

 private:
  std::unique_ptr<ReviewService> reviewManager;
};

#endif
