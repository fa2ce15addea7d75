#pragma once
// The device that the game runs on, as far as the game may know it: for the player record, the
// server and the list of test devices. On a desktop the identity is a random one, made once for
// each data folder and the same for all games in it.

#include <string>
#include <string_view>

struct DeviceFacts {
  std::string id;             // empty: the random one of this installation
  std::string advertisingId;  // "NA": this kind of device has none
  std::string idfa;           // the same, as Apple calls it
  std::string macAddress;     // empty: not told
  std::string model;
  std::string osVersion;
  std::string platform;
  std::string language;       // "en"
  std::string country;        // "US"; empty: unknown
  std::string localeCountry;  // of the language's setting, wherever the player may be
  std::string clientVersion;
};

class Device {
 public:
  // The id of devices that cannot be told apart. Nobody may be known by it.
  static constexpr std::string_view UNIDENTIFIABLE_ANDROID_DEVICE = "unidentifiableAndroid";

  static std::string Id();
  static std::string AdvertisingId() { return facts().advertisingId; }
  static std::string Idfa() { return facts().idfa; }
  static std::string MacAddress() { return facts().macAddress; }
  static std::string Model() { return facts().model; }
  static std::string OSVersion() { return facts().osVersion; }
  static std::string Platform() { return facts().platform; }
  static std::string LanguageCode() { return facts().language; }
  static std::string Country() { return facts().country; }
  static std::string CountryFromLocale() { return facts().localeCountry; }
  static std::string ClientVersion() { return facts().clientVersion; }
  static int TimeZone();  // hours from UTC to local time

  // Of this run. Tests may change them; a fresh world has the usual ones again.
  static DeviceFacts& facts();
};
