#pragma once
// An amount as players read it, by a pattern of the economy: "#,##0" gives 12,345 and "#,##0.00"
// gives 12,345.00.

#include <string>
#include <string_view>

class Decimal;

std::string AmountText(const Decimal& amount, std::string_view pattern);

// "07", for clocks and pages.
std::string TwoDigits(int number);
