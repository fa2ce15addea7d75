#pragma once
// An amount as players read it: 12,345, or 12.345 in German.

#include <string>
#include <string_view>

class Decimal;

std::string AmountText(const Decimal& amount);  // by the economy's pattern for whole numbers
std::string AmountText(const Decimal& amount, std::string_view pattern);  // "#,##0.00": 12,345.00

// The same in every language, for prices in dollars and for what is sent.
std::string PlainAmountText(const Decimal& amount, std::string_view pattern);

// Takes an English number: 1.5 is 1,5 to a French player.
std::string InPlayersLanguage(std::string_view number);

// "07", for clocks and pages.
std::string TwoDigits(int number);
