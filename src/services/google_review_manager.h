// Asks the store to show its card for a rating over the game.
#ifndef SERVICES_GOOGLE_REVIEW_MANAGER_H
#define SERVICES_GOOGLE_REVIEW_MANAGER_H

#include "foundation/singleton.h"

// Whether the player has rated the game, the store tells nobody.
class GoogleReviewManager : public Singleton<GoogleReviewManager> {
 public:
  void AskRatings() { Run(StartAskRatingsCo()); }
  Sequence StartAskRatingsCo();
};

#endif
