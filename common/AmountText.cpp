/*
 * Writes decimal amounts in two steps: first in English form, rounded and grouped as a pattern
 * asks, then with the separators of the player's language. AmountText joins both steps and takes
 * the economy's pattern when the caller gives none.
 */
#include "common/AmountText.h"

#include "app/App.h"
#include "app/econ/GameEcon.h"
#include "common/Localization.h"
#include "engine/data/Decimal.h"
#include "engine/data/Text.h"

std::string PlainAmountText(const Decimal& amount, std::string_view pattern) {
  // Of the pattern only the number of characters after the point counts, and whether there is a
  // comma: "#,##0.00" gives two places, "#,##0" none.
  const size_t point = std::min(pattern.find('.'), pattern.size());
  const size_t places = pattern.size() - std::min(point + 1, pattern.size());

  const Decimal rounded = amount.Round(static_cast<int>(places), Rounding::HalfAwayFromZero);
  const std::vector<std::string> parts = Split(ToText(rounded.Abs()), ".");
  std::string text = parts[0];
  // Going from the right keeps the positions still to come valid: 1234567 gets a comma at 4, then
  // at 1.
  if (Contains(pattern, ","))
    for (int at = static_cast<int>(text.size()) - 3; at > 0; at -= 3) text.insert(at, 1, ',');
  if (places > 0) {
    std::string fraction = parts.size() > 1 ? parts[1] : "";
    fraction.resize(places, '0');
    text += Concat(".", fraction);
  }
  // The sign comes from the rounded amount, so -0.4 without places is "0", not "-0".
  return Concat(rounded < 0 ? "-" : "", text);
}

std::string AmountText(const Decimal& amount) {
  return AmountText(amount, App::getGameEcon()->numberFormatInt);
}

std::string AmountText(const Decimal& amount, std::string_view pattern) {
  return InPlayersLanguage(PlainAmountText(amount, pattern));
}

std::string InPlayersLanguage(std::string_view number) {
  const Localization* const texts = Localization::instance();
  const std::string language = texts ? texts->currentLanguage() : "";
  if (language != "de" && language != "es" && language != "fr") return std::string(number);
  std::string text;
  for (const char c : number)
    if (c == ',')
      text += language == "fr" ? "\u00a0" : ".";
    else
      text += c == '.' ? ',' : c;
  return text;
}

std::string TwoDigits(int number) {
  return Concat(number < 10 ? "0" : "", number);
}
