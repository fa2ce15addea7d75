#pragma once
// Tells the device's search that this game is played, so that it is found there.

#include <string_view>

class AppIndexingPlugin {
 public:
  static void LogStartSession();
  static void IndexAndLogAction(std::string_view name, std::string_view url,
                                std::string_view description);
  // Nothing calls this yet. Its end.
  static void LogAction(std::string_view name, std::string_view url);
};
