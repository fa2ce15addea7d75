#pragma once
// Ordinals: 1st, 2nd, 1,003rd. Other languages have one ending for the first and one for the rest.

#include <string>

class Ordinal {
 public:
  static std::string AddOrdinal(int number);        // "st"
  static std::string GetOrdinalFormat(int number);  // "1,001st"
};
