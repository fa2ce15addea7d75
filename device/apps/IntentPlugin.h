#pragma once
// Asks another app of the device to do something: post a text, take a picture into the gallery.

#include <string>
#include <string_view>

class IntentPlugin {
 public:
  enum class Network { TWITTER, GOOGLE_PLUS, CALENDAR };
  enum class Goal { POST_A_TWEET };
  static constexpr Goal AvailableTask[] = {Goal::POST_A_TWEET};

  // Nothing calls these yet.
  static void showIntent(Network network, std::string_view text, std::string_view filePath);
  static bool isAppInstalledInDevice(Network network);  // the device tells only of the first
  static void mediaScanIntent(std::string_view filePath);
  static bool isTaskAvailable(Goal goal);
  static std::string defaultMachineName(std::string_view key);  // "LuckyStar" is "Lucky Star"
};
