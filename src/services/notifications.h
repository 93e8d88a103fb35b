// Notifications while the game is closed: one each evening of the first week.
#ifndef SERVICES_NOTIFICATIONS_H
#define SERVICES_NOTIFICATIONS_H

#include <string>

#include "engine/time.h"

namespace SevenDayNotification {

// The key under which the time of the first start is saved, as Unix seconds in a string
constexpr char FistLaunchTime[] = "FistLaunchTime";

// Schedules the remaining notifications; isClear: cancels the old ones first
void UpdateSevenDaysNotification(bool isClear);
void CleanNotification();
std::int64_t GetInstallDays();  // whole days since the first start

// Schedules a notification through the main thread dispatcher. Does nothing if `newDate` is in the past.
void NotificationMessage(std::string title, std::string message, engine::DateTime newDate, int day);

inline void RegisterForNotifications() {}  // the desktop needs no registration

}  // namespace SevenDayNotification

// The permission to show notifications. Sends "AppNotifyRequestCallback" with the answer: "1" means granted.
namespace AndroidHelper {

void CheckNotificationPermission();
void RequestNotificationAuthorization();  // asks the player if necessary

}  // namespace AndroidHelper

#endif
