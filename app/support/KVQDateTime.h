#pragma once
// Times as texts in the stored settings, the same in every language.

#include "engine/data/DateTime.h"

#include <string>
#include <string_view>

class KVQDateTime {
 public:
  // Now, with an error in the log, when the text is no date.
  static DateTime Parse(std::string_view text);
  static DateTime Parse(std::string_view text, DateTime defaultValue);
  static DateTime ParseInvariant(std::string_view text, DateTime defaultValue) {
    return Parse(text, defaultValue);
  }
  static std::string SerializeInvariant(DateTime time);  // "12/31/2024 23:59:59"
};
