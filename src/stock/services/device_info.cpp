/*
 * Assigns the device to one of four groups and remembers the choice in EngineSetting. A saved
 * group wins over the device id, so the group stays the same if the id changes later.
 */
#include "stock/services/device_info.h"

#include "data/engine_setting.h"
#include "engine/store/cipher.h"

namespace QZVDeviceInfo::QZVDeviceCommonInfoFetcher {

constexpr char channelKey[] = "Umeng_first_launch_time1";

std::string UmengChannelString() {
  if (!EngineSetting::Has(channelKey)) {
    // Uses the last of the 32 hex digits of the hash. Its 16 values spread evenly over four
    // groups: for the id "abc" the digit is 2, and 2 % 4 + 1 gives "group_3".
    int lastDigit = std::stoi(engine::Md5(DeviceId()).substr(31), nullptr, 16);
    SetUmengChannelString("group_" + std::to_string(lastDigit % 4 + 1));
  }
  return EngineSetting::GetString(channelKey);
}

void SetUmengChannelString(std::string_view channel) {
  EngineSetting::SetString(channelKey, channel);
  EngineSetting::Save();
}

}  // namespace QZVDeviceInfo::QZVDeviceCommonInfoFetcher
