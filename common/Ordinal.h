#pragma once
// English ordinals: 1st, 2nd, 1,003rd.

#include <string>
#include <string_view>

class Ordinal {
 public:
  static std::string_view AddOrdinal(int number);   // "st"
  static std::string GetOrdinalFormat(int number);  // "1,001st"
};
