// Rewarded ads for pets. They are run by a singleton, so that the player gets the reward even if the screen has closed.
#ifndef PETS_PET_ADS_H
#define PETS_PET_ADS_H

#include "foundation/singleton.h"

class PetAds : public Singleton<PetAds> {
 public:
  Sequence ForAnHourOfHatching();
  Sequence ForItem(std::string name, Callback<> whenPaid);
};

#endif
