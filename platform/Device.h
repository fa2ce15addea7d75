#pragma once
// What a desktop answers when the game asks about its device. It passes for an Android without an
// id of its own; language and country are those of the environment, such as LANG=de_DE. The game
// asks DeviceIdPlugin and DeviceProperties; tests change the facts here.

#include <string>

struct DeviceFacts {
  enum class System { Android, Ios, Other };

  System system = System::Android;
  std::string id;                    // as the system gives it; may be empty
  std::string advertisingId = "NA";  // "NA": this kind of device has none
  std::string macAddress;            // empty: not told
  std::string model;
  std::string osVersion;  // "Android OS 11"
  std::string language = "en";
  std::string country;        // "US"; empty: unknown
  std::string localeCountry;  // of the language's setting, wherever the player may be
  // Each version that players get has a number of its own: see tests/program/saves.
  std::string clientVersion = "1.1.0";
  std::string pushToken;  // empty: no server can send notifications here
  bool emulator = false;
};

class Device {
 public:
  static DeviceFacts& facts();  // of this run; a fresh world has the usual ones again
  static bool IsAndroid() { return facts().system == DeviceFacts::System::Android; }
};
