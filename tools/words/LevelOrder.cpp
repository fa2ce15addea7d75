#include "tools/words/LevelOrder.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <limits>

namespace {

constexpr double kWave[] = {0.8, 1, 1.2, 0.85, 1.1, 1.35};
constexpr size_t kRemembered = 12;  // levels

double AnswersAt(const Stage& stage, size_t place) {
  double way = static_cast<double>(place) / static_cast<double>(stage.levels);
  return (stage.first + (stage.last - stage.first) * way) * kWave[place % std::size(kWave)];
}

// TIGER and TIRED have most answers in common. Short wheels cannot help it.
double Likeness(std::string_view a, std::string_view b) {
  if (b.size() < 5) return 0;
  std::ptrdiff_t different = 0;
  for (char c = 'A'; c <= 'Z'; ++c)
    different += std::abs(std::count(a.begin(), a.end(), c) - std::count(b.begin(), b.end(), c));
  return different <= 2 ? 6 : different <= 4 ? 2 : 0;
}

}  // namespace

Wheel LevelOrder::TakeNext(std::vector<Wheel>& wheels, const Stage& stage, size_t place) {
  const double wanted = AnswersAt(stage, place);
  auto best = wheels.begin();
  double least = std::numeric_limits<double>::max();
  for (auto wheel = wheels.begin(); wheel != wheels.end(); ++wheel) {
    double fault = std::abs(static_cast<double>(wheel->answers) - wanted) - wheel->bonus;
    for (auto word = before_.begin(); word != before_.end() && fault < least; ++word)
      fault += Likeness(*word, wheel->word);
    if (fault >= least) continue;
    least = fault;
    best = wheel;
  }
  Wheel taken = std::move(*best);
  wheels.erase(best);
  before_.push_back(taken.word);
  if (before_.size() > kRemembered) before_.erase(before_.begin());
  return taken;
}
