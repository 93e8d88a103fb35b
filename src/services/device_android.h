// The device, where it is a phone: Use<Device>(std::make_unique<DeviceCommonInfoAndroid>(bridge))
#ifndef SERVICES_DEVICE_ANDROID_H
#define SERVICES_DEVICE_ANDROID_H

#include "services/outside.h"

namespace QZVDeviceInfo {

// What the phone's own code has to answer
struct DeviceInfoBridge {
  virtual ~DeviceInfoBridge() = default;
  // The names passed here are a contract with the phone's code and have to be the same on both
  // sides.
  virtual std::string CallForText(std::string_view method) = 0;
  virtual int CallForNumber(std::string_view method) = 0;
  virtual bool RequestAdvertisingId(std::function<void(std::string)> came) = 0;  // false: it can't be asked for
};

// Asks the bridge anew at each call and stores no answer except the advertising id, which is empty
// until StartFetch has received one.
class DeviceCommonInfoAndroid : public Device {
 public:
  // Takes ownership of the bridge. It must not be null, because the methods use it without a
  // check.
  explicit DeviceCommonInfoAndroid(std::unique_ptr<DeviceInfoBridge> bridge) : bridge_(std::move(bridge)) {}

  std::string DeviceModel() override { return bridge_->CallForText("DeviceModel"); }
  std::string LocalizedModel() override { return ""; }
  std::string OSTypeVersion() override { return bridge_->CallForText("OSTypeVersion"); }
  std::string DeviceId() override { return bridge_->CallForText("DeviceId"); }

  std::string CountryCode() override { return bridge_->CallForText("CountryCode"); }
  std::string LocalLanguageCode() override { return "CN"; }
  int TimeZone() override { return bridge_->CallForNumber("TimeZone"); }
  std::string Carrier() override { return bridge_->CallForText("Carrier"); }
  std::string MCCMNC() override { return bridge_->CallForText("CurrentNetworkMCCInfo"); }
  std::string NewtworkConfig() override { return ""; }
  std::string IsVPN() override { return bridge_->CallForText("checkForVPNConnectivity"); }

  void StartFetch(Callback<bool> fetched) override {
    Log("QZVDeviceInfo will start fetch device id");
    // Holds a plain pointer to this device, so the device must live until the answer comes.
    auto keep = [this, fetched](std::string id) {
      Log("QZVDeviceInfo did fetch device id " + id);
      // Stored before fetched is called, so that the callback can already read AdvertiseId(). The
      // log line comes first because the move takes the text away.
      advertiseId_ = std::move(id);
      fetched(true);
    };
    // A bridge that returns false must not call keep as well, or fetched would be called twice.
    if (!bridge_->RequestAdvertisingId(keep)) fetched(false);
  }
  std::string AdvertiseId() override { return advertiseId_; }
  std::string DeviceSavedUserName() override { return bridge_->CallForText("DeviceSavedUserName"); }

 private:
  std::string advertiseId_;
  std::unique_ptr<DeviceInfoBridge> bridge_;
};

}  // namespace QZVDeviceInfo
#endif
