#pragma once
// What kind of device this is and how it is set, as texts for the server, tracking and the choice
// of a language.

#include <string>

class DeviceProperties {
 public:
  static std::string Platform() { return "android"; }
  static std::string DeviceModel();
  static std::string SimpleDeviceModel();  // its last word
  static std::string OSVersion();
  static std::string SimpleOSVersion();  // its third word: the 11 of "Android OS 11"; or empty

  static std::string LocaleFromDevice();  // "en-US"
  static std::string LanguageCode();      // that the game is played in; empty until one is stored

  static std::string FreeMemory();                  // bytes
  static std::string MaxMemory();                   // Nothing calls this yet.
  static std::string LoadingTime() { return "0"; }  // Nothing calls this yet.

  static std::string notificationToken();  // for a server's notifications; empty: none yet
  static std::string MacAddress();         // Nothing calls this yet.
  static std::string Idfa();
};
