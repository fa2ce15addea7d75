#pragma once
// Keeps the last errors on our test devices, so that testers can copy them out of the debug panel.

#include <string>
#include <vector>

class RunkitLoggerListener {
 public:
  static constexpr size_t MAX_LOGS = 10;

  // At the start of the program; does nothing on players' devices.
  static void RegisterForLogs();
  static std::vector<std::string> entries();  // oldest first; from any thread
};
