#pragma once
// An amount as players read it, by a pattern of the economy: "#,##0" gives 12,345 and "#,##0.00"
// gives 12,345.00, or 12.345,00 in German.

#include <string>
#include <string_view>

class Decimal;

std::string AmountText(const Decimal& amount, std::string_view pattern);

// The same in every language, for prices in dollars and for what is sent.
std::string PlainAmountText(const Decimal& amount, std::string_view pattern);

// Takes an English number: 1.5 is 1,5 to a French player.
std::string InPlayersLanguage(std::string_view number);

// "07", for clocks and pages.
std::string TwoDigits(int number);
