// Access to properties of the device, and its A/B group.
#ifndef STOCK_SERVICES_DEVICE_INFO_H
#define STOCK_SERVICES_DEVICE_INFO_H

#include "services/outside.h"

namespace QZVDeviceInfo::QZVDeviceCommonInfoFetcher {

// The functions from here to IDFA() keep no state and look up the current Device on each call, so
// a replaced Device takes effect at once. On Android the handler gets false immediately if the id
// cannot be requested, and otherwise true when the id arrives.
inline void StartFetch(Callback<bool> resultHanlder = {}) { The<Device>().StartFetch(std::move(resultHanlder)); }
inline std::string CountryCode() { return The<Device>().CountryCode(); }
inline int TimeZone() { return The<Device>().TimeZone(); }
// UmengChannelString() hashes this id, so a change to its value moves the devices that have no
// saved group yet.
inline std::string DeviceId() { return The<Device>().DeviceId(); }
// On Android this is empty until the fetch started by StartFetch() has delivered the id.
inline std::string AdvertiseId() { return The<Device>().AdvertiseId(); }
inline std::string OriginalDeviceId() { return The<Device>().OriginalDeviceId(); }
inline std::string OriginalAdvertiseId() { return The<Device>().OriginalAdvertiseId(); }
inline std::string LocalizedModel() { return The<Device>().LocalizedModel(); }
inline std::string DeviceModel() { return The<Device>().DeviceModel(); }
inline std::string OSTypeVersion() { return The<Device>().OSTypeVersion(); }
inline bool IsDeviceOutOfControl() { return The<Device>().IsDeviceOutOfControl(); }
inline std::string Platform() { return The<Device>().Platform(); }
inline std::string NewtworkConfig() { return The<Device>().NewtworkConfig(); }
inline std::string Carrier() { return The<Device>().Carrier(); }
inline std::string DeviceSavedUserName() { return The<Device>().DeviceSavedUserName(); }
inline std::string LocalLanguageCode() { return The<Device>().LocalLanguageCode(); }
inline void DeleteUserFromDevice() { The<Device>().DeleteUserFromDevice(); }
// Returns text and not a bool, so compare its content.
inline std::string IsVPN() { return The<Device>().IsVPN(); }
inline std::string MCCMNC() { return The<Device>().MCCMNC(); }
inline std::string IDFA() { return The<Device>().IDFA(); }

std::string UmengChannelString();  // "group_1" to "group_4"; derived from the device id once, then saved
// Replaces the saved group and writes the settings at once. The text is not checked, and
// UmengChannelString() returns it unchanged from then on.
void SetUmengChannelString(std::string_view channel);

}  // namespace QZVDeviceInfo::QZVDeviceCommonInfoFetcher

#endif
