#include "tools/words/LevelOrder.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <limits>
#include <set>
#include <string_view>
#include <utility>

namespace {

constexpr double kWave[] = {0.8, 1, 1.2, 0.85, 1.1, 1.35};
constexpr size_t kRemembered = 12;  // levels
// In answers, for a wheel that has nothing else to find than what was found there.
constexpr double kStale = 30;

double AnswersAt(const Stage& stage, size_t place) {
  double way = static_cast<double>(place) / static_cast<double>(stage.levels);
  return (stage.first + (stage.last - stage.first) * way) * kWave[place % std::size(kWave)];
}

}  // namespace

// Were each level to take what fits it best, the last ones would be left with the smallest and the
// largest wheels. So it is first seen which wheels are good for the stage, and then the largest
// ones go where most answers are wanted.
std::vector<double> AnswersByPlace(const Stage& stage, std::vector<Wheel> wheels) {
  std::vector<std::pair<double, size_t>> places;
  std::vector<size_t> sizes;
  for (size_t place = 0; place < stage.levels; ++place) {
    places.emplace_back(AnswersAt(stage, place), place);
    if (wheels.empty()) continue;
    sizes.push_back(LevelOrder().TakeNext(wheels, places.back().first).answers.size());
  }
  std::sort(places.begin(), places.end());
  std::sort(sizes.begin(), sizes.end());

  std::vector<double> answers(stage.levels);
  for (size_t i = 0; i < places.size() && !sizes.empty(); ++i)
    answers[places[i].second] = static_cast<double>(sizes[i * sizes.size() / places.size()]);
  return answers;
}

void LevelOrder::Remember(std::vector<std::string> answers) {
  before_.push_back(std::move(answers));
  if (before_.size() > kRemembered) before_.erase(before_.begin());
}

Wheel LevelOrder::TakeNext(std::vector<Wheel>& wheels, double wanted) {
  std::set<std::string_view> stale;
  for (const auto& answers : before_) stale.insert(answers.begin(), answers.end());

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
