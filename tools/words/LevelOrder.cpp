#include "tools/words/LevelOrder.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <limits>
#include <set>
#include <string_view>

namespace {

constexpr double kWave[] = {0.8, 1, 1.2, 0.85, 1.1, 1.35};
constexpr size_t kRemembered = 12;  // levels
// In answers, for a wheel that has nothing else to find than what was found there.
constexpr double kStale = 80;

double AnswersAt(const Stage& stage, size_t place) {
  double way = static_cast<double>(place) / static_cast<double>(stage.levels);
  return (stage.first + (stage.last - stage.first) * way) * kWave[place % std::size(kWave)];
}

}  // namespace

void LevelOrder::Remember(std::vector<std::string> answers) {
  before_.push_back(std::move(answers));
  if (before_.size() > kRemembered) before_.erase(before_.begin());
}

Wheel LevelOrder::TakeNext(std::vector<Wheel>& wheels, const Stage& stage, size_t place) {
  std::set<std::string_view> stale;
  for (const auto& answers : before_) stale.insert(answers.begin(), answers.end());

  const double wanted = AnswersAt(stage, place);
  auto best = wheels.begin();
  double least = std::numeric_limits<double>::max();
  for (auto wheel = wheels.begin(); wheel != wheels.end(); ++wheel) {
    const auto answers = static_cast<double>(wheel->answers.size());
    double fault = std::abs(answers - wanted) - wheel->bonus;
    if (fault >= least) continue;
    const auto repeated = std::count_if(wheel->answers.begin(), wheel->answers.end(),
                                        [&](const auto& word) { return stale.contains(word); });
    fault += kStale * static_cast<double>(repeated) / answers;
    if (fault >= least) continue;
    least = fault;
    best = wheel;
  }
  Wheel taken = std::move(*best);
  wheels.erase(best);
  return taken;
}
