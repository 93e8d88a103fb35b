// What the device tells the player while the game is closed: one friendly line in each evening of the first week.
#ifndef SERVICES_NOTIFICATIONS_H
#define SERVICES_NOTIFICATIONS_H

#include <string>

#include "engine/time.h"

namespace SevenDayNotification {

constexpr char FistLaunchTime[] = "FistLaunchTime";  // kept under it: Unix seconds of the first start, as text

void UpdateSevenDaysNotification(bool isClear);  // plans those that are left, without the old ones if they are cleared
void CleanNotification();
std::int64_t GetInstallDays();  // since the first start

// The device hears of it with the next posted work; never, if that moment is past.
void NotificationMessage(std::string title, std::string message, engine::DateTime newDate, int day);

inline void RegisterForNotifications() {}  // devices here need no registering

}  // namespace SevenDayNotification

// Whether notices may be shown. Whoever listens to "AppNotifyRequestCallback" hears the answer: "1" if they may.
namespace AndroidHelper {

void CheckNotificationPermission();
void RequestNotificationAuthorization();  // the player is asked, if need be

}  // namespace AndroidHelper

#endif
