// What a watched video brings a pet. It is paid even if the screen that asked for it is gone by then.
#ifndef PETS_PET_ADS_H
#define PETS_PET_ADS_H

#include "foundation/singleton.h"

class PetAds : public Singleton<PetAds> {
 public:
  Sequence ForAnHourOfHatching();
  Sequence ForItem(std::string name, Callback<> whenPaid);
};

#endif
