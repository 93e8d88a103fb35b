// What the device tells the player while the game is closed: one friendly line in each evening of the first week.
#ifndef SERVICES_NOTIFICATIONS_H
#define SERVICES_NOTIFICATIONS_H

#include <cstdint>

namespace SevenDayNotification {

void UpdateSevenDaysNotification(bool isClear);  // plans those that are left, without the old ones if they are cleared
void CleanNotification();
std::int64_t GetInstallDays();  // since the first start

}  // namespace SevenDayNotification

#endif
