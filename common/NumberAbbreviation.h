#pragma once
// Large amounts with one decimal place: 1500 is "1.5K".

#include <string>

class Decimal;

class NumberAbbreviation {
 public:
  static std::string GetNumber(const Decimal& num);
};
