/*
 * Gives a number its ordinal ending, taken from the translation, with the English one as the
 * default.
 */
#include "common/Ordinal.h"

#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/data/Decimal.h"
#include "engine/data/Text.h"

static std::string_view InEnglish(int number) {
  // These come before the last digit is looked at: 112 ends in 2 but takes "th".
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

std::string Ordinal::AddOrdinal(int number) {
  return Localization::Localize(number == 1 ? "ordinal_first" : "ordinal_other", InEnglish(number));
}

std::string Ordinal::GetOrdinalFormat(int number) {
  return Concat(AmountText(number, "#,##0"), AddOrdinal(number));
}
