/*
 * Tells whether this device is a test device or a weak model, by lists in the resource
 * data/Company_Devices. The resource is parsed at first use and kept. The answer about test
 * devices is kept too, and an option or MakeTestDevice can make it true without the lists.
 */
#include "app/support/CompanyDevices.h"

#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/play/Options.h"
#include "engine/scene/Resources.h"
#include "engine/scene/World.h"
#include "platform/DeviceIdPlugin.h"
#include "platform/DeviceProperties.h"

#include <algorithm>
#include <optional>

bool& CompanyDevices::TrackingAllowed = PerWorld(false);

static std::optional<bool>& isTestDevice = PerWorld();
static std::optional<Json>& list = PerWorld();

static const Json& List() {
  if (list) return *list;
  std::string error;
  // A missing resource reads as "{}". Text that cannot be parsed is reported once, and the empty
  // value stored below keeps later calls from parsing it again.
  list = Json::Parse(Resources::Text("data/Company_Devices").value_or("{}"), &error);
  if (!list) Log::Error("data/Company_Devices: ", error);
  return list ? *list : list.emplace();
}

static bool Has(const Json& devices, const std::string& id) {
  return std::any_of(devices.begin(), devices.end(),
                     [&](const Json& device) { return device["id"].Text() == id; });
}

// What systems answer that do not tell: many devices share it.
static bool TellsDevicesApart(const std::string& id) {
  return !id.empty() && id != DeviceIdPlugin::UNIDENTIFIABLE_ANDROID_DEVICE &&
         id != "02:00:00:00:00:00" && id != "00:00:00:00:00:00";
}

bool CompanyDevices::CompanyDevice() {
  // Looked at in every call, so the option also overrides a false that was kept.
  if (Options::current().testDevice) isTestDevice = true;
  if (!isTestDevice) {
    // The comparison is exact, so addresses in the list must be written in capitals.
    const std::string id = DeviceIdPlugin::GetDeviceId(),
                      address = ToUpper(DeviceIdPlugin::GetMacAddress());
    isTestDevice = (TellsDevicesApart(id) && Has(List()["deviceIds"], id)) ||
                   (TellsDevicesApart(address) && Has(List()["allowedAddresses"], address));
  }
  return *isTestDevice;
}

void CompanyDevices::MakeTestDevice() {
  isTestDevice = true;
}

std::string CompanyDevices::AllowedId() {
  return CompanyDevice() ? Concat("AllowedId: mac ", ToUpper(DeviceIdPlugin::GetMacAddress()))
                         : "AllowedId: None";
}

bool CompanyDevices::isLowEndDevice() {
  const Json& models = List()["lowEndDevices"];
  // Models are listed as plain strings, not as objects with an "id".
  return std::any_of(models.begin(), models.end(), [](const Json& model) {
    return model.Text() == DeviceProperties::DeviceModel();
  });
}
