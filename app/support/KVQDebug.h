#pragma once
// A short coloured log that features write to and testers read in the debug panel. The first error
// freezes it, so that what led up to the error stays to be read.

#include <string>
#include <string_view>

class KVQDebug {
 public:
  static constexpr size_t maxLength = 10000;  // characters; older ones fall out

  static void Log(std::string_view logMessage, std::string_view colorHash = "#FFFFFF",
                  bool isError = false);
  static const std::string& GetLogs();
  static bool errorOccurred();
};
