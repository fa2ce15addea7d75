#include "common/NumberAbbreviation.h"

#include "common/AmountText.h"
#include "engine/data/Decimal.h"
#include "engine/data/Text.h"

std::string NumberAbbreviation::GetNumber(const Decimal& num) {
  struct Unit {
    int64_t size;
    std::string_view suffix;
  };
  for (const Unit& unit : {Unit{1'000'000'000, "B"}, Unit{1'000'000, "M"}, Unit{1000, "K"}}) {
    if (num < unit.size) continue;
    // The zero brings the decimal place along where there would be none.
    const Decimal shown = (num / unit.size).Round(1, Rounding::HalfAwayFromZero) + Decimal("0.0");
    return Concat(InPlayersLanguage(ToText(shown)), unit.suffix);
  }
  return ToText(num);
}
