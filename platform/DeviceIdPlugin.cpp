#include "platform/DeviceIdPlugin.h"

#include "engine/data/Clock.h"
#include "engine/play/KeptState.h"
#include "engine/play/Settings.h"
#include "engine/scene/World.h"
#include "platform/Device.h"
#include "platform/NativePlugin.h"

#include <cmath>
#include <random>

static constexpr std::string_view kDeviceIdPlugin = "DeviceIdPlugin";
static constexpr std::string_view kSharedId = "9774d56d682e549c";  // of a whole series of phones

static std::optional<std::string>&cachedCountry = PerWorld(), &cachedCountryFromLocale = PerWorld();
static std::optional<bool>& cachedEmulator = PerWorld();

// ---- the id ----

static constexpr KeptState kept("identity", KeptState::Of::Device);

static void Keep(std::string_view key, const std::string& id) {
  Json all = kept.Read().IsObject() ? kept.Read() : Json();
  kept.Write(all.Set(key, id));
}

static std::string RandomLetters(int size) {
  std::random_device chance;  // the game's own numbers, two installations can have in common
  std::string letters;
  for (int i = 0; i < size; ++i) letters += static_cast<char>('A' + chance() % 26);
  return letters;
}

// Kept twice, so that it outlives damage to the save as well as to the device's own file. `make`
// is asked while neither has it, and may have none to give.
static std::string KeptId(std::string_view key, auto make) {
  std::string id = kept.Read()[key].Text();
  if (id.empty()) {
    id = Settings::store().GetText(key);
    if (id.empty()) id = make();
    if (id.empty()) return id;
    Keep(key, id);
  }
  if (!Settings::store().Has(key)) Settings::store().SetText(key, id);
  return id;
}

std::string DeviceIdPlugin::GetDeviceId() {
  if (Device::facts().system == DeviceFacts::System::Ios) return ToText(DEFAULT_IOS_DEVICE_ID);
  if (!Device::IsAndroid()) return ToText(DEFAULT_DEVICE_ID);
  // The first good answer stays: a call that fails later must not make the player another one.
  const std::string own = KeptId("player_cached_an", [] {
    const std::string answer = NativePlugin::Ask(kDeviceIdPlugin, "getDeviceId").Text();
    return answer == kSharedId ? "" : answer;
  });
  return own.empty() ? "uia-" + GenerateIDForUnidentifiableAndroid(12) : "an-" + own;
}

std::string DeviceIdPlugin::GenerateIDForUnidentifiableAndroid(int size) {
  return KeptId("player_cached_uia", [size] { return RandomLetters(size); });
}

// Only here, as whoever has the save could read it there.
static std::string KeptLetters(std::string_view key, int size) {
  if (kept.Read()[key].Text().empty()) Keep(key, RandomLetters(size));
  return kept.Read()[key].Text();
}

std::string DeviceIdPlugin::GetOwnMark() {
  return KeptLetters("mark", 12);
}

std::string DeviceIdPlugin::GetSecret() {
  return KeptLetters("secret", 40);
}

bool DeviceIdPlugin::identifiableDevice() {
  return !Device::IsAndroid() || Device::facts().id != kSharedId;
}

// ---- other facts ----

std::string DeviceIdPlugin::GetGoogleAdId() {
  return Device::IsAndroid() ? NativePlugin::Ask("AdIdPlugin", "getGoogleAdId", "NA").Text() : "NA";
}

std::string DeviceIdPlugin::GetMacAddress() {
  return Device::IsAndroid() ? NativePlugin::Ask(kDeviceIdPlugin, "getMacAddress").Text() : "";
}

std::string DeviceIdPlugin::GetAndroidVersion() {
  return NativePlugin::Ask(kDeviceIdPlugin, "getAndroidVersion", "1").Text();
}

std::string DeviceIdPlugin::GetClientVersion() {
  return Device::IsAndroid() ? NativePlugin::Ask(kDeviceIdPlugin, "getVersionCode", "1.0").Text()
                             : "0.0";
}

int DeviceIdPlugin::GetTimeZone() {
  const DateTime utc = Clock::utcNow();
  return static_cast<int>(std::nearbyint((Clock::ToLocal(utc) - utc).totalHours()));
}

std::string DeviceIdPlugin::GetCountry() {
  if (!cachedCountry) cachedCountry = NativePlugin::Ask(kDeviceIdPlugin, "getCountry").Text();
  return *cachedCountry;
}

std::string DeviceIdPlugin::GetCountryFromLocale() {
  if (!cachedCountryFromLocale)
    cachedCountryFromLocale = NativePlugin::Ask(kDeviceIdPlugin, "getCountryFromLocale").Text();
  return *cachedCountryFromLocale;
}

bool DeviceIdPlugin::IsEmulator() {
  if (!cachedEmulator) cachedEmulator = NativePlugin::Ask(kDeviceIdPlugin, "isEmulator").Bool();
  return *cachedEmulator;
}
