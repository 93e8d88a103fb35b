// The group of devices that this one belongs to.
#ifndef SERVICES_DEVICE_INFO_H
#define SERVICES_DEVICE_INFO_H

#include <string>

namespace QZVDeviceInfo::QZVDeviceCommonInfoFetcher {

std::string UmengChannelString();  // one of four, for good: "group_3"
void SetUmengChannelString(std::string_view channel);

}  // namespace QZVDeviceInfo::QZVDeviceCommonInfoFetcher

#endif
