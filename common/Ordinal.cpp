#include "common/Ordinal.h"

#include "engine/data/Text.h"

std::string_view Ordinal::AddOrdinal(int number) {
  const int lastTwo = number % 100;
  if (lastTwo >= 11 && lastTwo <= 13) return "th";
  switch (number % 10) {
    case 1:
      return "st";
    case 2:
      return "nd";
    case 3:
      return "rd";
    default:
      return "th";
  }
}

std::string Ordinal::GetOrdinalFormat(int number) {
  std::string digits = ToText(number);
  const int first = number < 0 ? 1 : 0;
  for (int at = static_cast<int>(digits.size()) - 3; at > first; at -= 3) digits.insert(at, 1, ',');
  return Concat(digits, AddOrdinal(number));
}
