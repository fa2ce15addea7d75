/*
 * Passes each question on: to the facts that Device holds, to the settings store, to
 * DeviceIdPlugin or to a plugin asked by name. Nothing is kept here, so an answer is as fresh as
 * its source.
 */
#include "platform/DeviceProperties.h"

#include "engine/play/Settings.h"
#include "platform/Device.h"
#include "platform/DeviceIdPlugin.h"
#include "platform/NativePlugin.h"

static constexpr std::string_view kDevicePropertiesPlugin = "DeviceProperties";

std::string DeviceProperties::DeviceModel() {
  return Device::facts().model;
}

std::string DeviceProperties::SimpleDeviceModel() {
  const std::string model = DeviceModel();
  // For a single word rfind gives npos, and npos + 1 wraps to 0, so the whole model comes back;
  // "Acme Tab 7" gives "7".
  return model.substr(model.rfind(' ') + 1);
}

std::string DeviceProperties::OSVersion() {
  return Device::facts().osVersion;
}

std::string DeviceProperties::SimpleOSVersion() {
  const std::vector<std::string> words = Split(OSVersion(), " ");
  return words.size() > 2 ? words[2] : "";
}

std::string DeviceProperties::LocaleFromDevice() {
  // Without the plugin the device counts as American English, so the caller still has a locale to
  // go by.
  return NativePlugin::Ask(kDevicePropertiesPlugin, "getLocaleFromDevice", "en-US").Text();
}

std::string DeviceProperties::LanguageCode() {
  return Settings::store().GetText("Language");
}

std::string DeviceProperties::FreeMemory() {
  return NativePlugin::Ask(kDevicePropertiesPlugin, "getFreeMemory").Text();
}

std::string DeviceProperties::MaxMemory() {
  return NativePlugin::Ask(kDevicePropertiesPlugin, "getMaxMemory").Text();
}

std::string DeviceProperties::notificationToken() {
  return NativePlugin::Ask("gcm.RemoteNotificationPlugin", "getRegistrationToken").Text();
}

std::string DeviceProperties::MacAddress() {
  return DeviceIdPlugin::GetMacAddress();
}

std::string DeviceProperties::Idfa() {
  return DeviceIdPlugin::GetIdfa();
}
