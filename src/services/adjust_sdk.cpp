#include "services/adjust_sdk.h"

#include "data/user_data.h"

bool AdjustSDK::IsAdUser() {
  std::string network = UserData::AdjustNetwork;
  return !network.empty() && network != "Organic" && network != "No User Consent";
}
