// Asks the store to show its rating dialog over the game.
#ifndef SERVICES_GOOGLE_REVIEW_MANAGER_H
#define SERVICES_GOOGLE_REVIEW_MANAGER_H

#include "foundation/singleton.h"

// Returns no result: the store doesn't reveal whether the player has rated the game.
class GoogleReviewManager : public Singleton<GoogleReviewManager> {
 public:
  void AskRatings() { Run(StartAskRatingsCo()); }
  Sequence StartAskRatingsCo();
};

#endif
