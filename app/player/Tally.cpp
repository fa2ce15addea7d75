/*
 * Keeps what a device added and what it used under two names, and nets them on reading: {"A": 5,
 * "used A": 2} leaves 3.
 */
#include "app/player/Tally.h"

#include "app/player/Ledger.h"

#include <algorithm>
#include <cstdlib>

static constexpr std::string_view kUsed = "used ";

static int InRange(int64_t number) {
  constexpr int64_t kMost = 999'999'999;
  return static_cast<int>(std::clamp(number, -kMost, kMost));
}

void Tally::Add(Json& tally, int change) {
  if (change == 0) return;
  const std::string who = Concat(change < 0 ? kUsed : "", Ledger::By()[size_t{0}].Text());
  // Summed in 64 bits, then clamped: 999,999,999 plus 5 stays 999,999,999.
  tally.Set(who, InRange(int64_t{tally[who].Int()} + std::abs(change)));
}

int Tally::Left(const Json& tally) {
  int64_t left = 0;
  for (const auto& [who, number] : tally.Members())
    left += who.starts_with(kUsed) ? -number.Int() : number.Int();
  return InRange(left);
}
