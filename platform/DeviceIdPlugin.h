#pragma once
// Who and where this device is, for the player record, the server, tracking and the support desk.
// Every answer has a fallback for a device that lacks the plugin.

#include <string>
#include <string_view>

class DeviceIdPlugin {
 public:
  // The id of devices that cannot be told apart. Nobody may be known by it.
  static constexpr std::string_view UNIDENTIFIABLE_ANDROID_DEVICE = "unidentifiableAndroid";
  static constexpr std::string_view UNIDENTIFIABLE_IOS_MAC = "020000000000";
  static constexpr std::string_view DEFAULT_DEVICE_ID = "dummyId";
  static constexpr std::string_view DEFAULT_IOS_DEVICE_ID = "dummyIosId";

  // "an-" and the id that the system gave first; where it has never given a usable one, "uia-" and
  // twelve letters. The same for all games in a data folder.
  static std::string GetDeviceId();
  static std::string GenerateIDForUnidentifiableAndroid(int size);  // once; then the stored one
  static bool identifiableDevice();                                 // Nothing calls this yet.
  // Nobody else's, though it was set up from another one's backup and so has that one's id.
  static std::string GetOwnMark();
  static std::string GetSecret();  // by which it proves itself; for the game server alone

  static std::string GetGoogleAdId();  // "NA": none
  static std::string GetIdfa() { return {}; }
  static std::string GetBusinessToken() { return {}; }  // Nothing calls this yet.
  static std::string GetMacAddress();
  static std::string GetAndroidVersion();  // Nothing calls this yet.
  static std::string GetClientVersion();
  static int GetTimeZone();  // hours from UTC to local time; halves go to the even one

  // Asked once a run.
  static std::string GetCountry();
  static std::string GetCountryFromLocale();
  static bool IsEmulator();
};
