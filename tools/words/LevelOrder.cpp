#include "tools/words/LevelOrder.h"

#include "tools/words/Letters.h"
#include "words/levels/curve/Wave.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <limits>
#include <string_view>
#include <utility>

namespace {

// For the levels that end with 1, 2 and so on: a rest after the hardest one, and another halfway.
constexpr double kWave[] = {0.7, 0.9, 1.05, 1.2, 0.75, 0.95, 1.1, 1.2, 1.25, 1.3};
constexpr size_t kRemembered = 12;  // levels
// In effort, for a wheel that has nothing else to find than what was found there.
constexpr double kStale = 15;

double EffortAt(const Stage& stage, size_t place, size_t level) {
  double way = static_cast<double>(place) / static_cast<double>(stage.levels);
  return (stage.first + (stage.last - stage.first) * way) * kWave[(level - 1) % std::size(kWave)];
}

}  // namespace

double EffortOf(const std::vector<std::string>& words) {
  double effort = 0;
  for (const std::string& word : words)
    effort += static_cast<double>(LetterCount(word) * LetterCount(word)) / 9;
  return effort;
}

// Were each level to take what fits it best, the last ones would be left with the easiest and the
// hardest wheels. So it is first seen which wheels are good for the stage, and then the hardest
// ones go where most effort is wanted.
std::vector<double> EffortByPlace(const Stage& stage, size_t firstLevel,
                                  std::vector<Wheel> wheels) {
  std::vector<std::pair<double, size_t>> places;
  std::vector<double> found;
  for (size_t place = 0; place < stage.levels; ++place) {
    places.emplace_back(EffortAt(stage, place, firstLevel + place), place);
    if (wheels.empty()) continue;
    found.push_back(LevelOrder().TakeNext(wheels, places.back().first).effort);
  }
  std::sort(places.begin(), places.end());
  std::sort(found.begin(), found.end());

  std::vector<double> efforts(stage.levels);
  for (size_t i = 0; i < places.size() && !found.empty(); ++i)
    efforts[places[i].second] = found[i * found.size() / places.size()];
  return efforts;
}

// Takes out as many as there are levels that ask for few words: those with the longest ones.
static std::vector<Wheel> TakeForFewWords(std::vector<Wheel>& wheels, const Stage& stage,
                                          size_t firstLevel) {
  size_t wanted = 0;
  for (size_t place = 0; place < stage.levels; ++place)
    wanted += AsksForFewWords(static_cast<int>(firstLevel + place));
  const auto worth = [](const Wheel& wheel) {
    return wheel.fewEffort + std::min(wheel.bonus, 0.0);
  };
  std::stable_sort(wheels.begin(), wheels.end(),
                   [&](const Wheel& a, const Wheel& b) { return worth(a) < worth(b); });
  const auto first = wheels.end() - static_cast<std::ptrdiff_t>(std::min(wanted, wheels.size()));
  std::vector<Wheel> few(std::make_move_iterator(first), std::make_move_iterator(wheels.end()));
  wheels.erase(first, wheels.end());
  for (Wheel& wheel : few) wheel.effort = wheel.fewEffort;
  return few;
}

static std::string InOrder(std::string letters) {
  std::sort(letters.begin(), letters.end());  // Ñ, Ä, Ö and Ü differ in their second byte
  return letters;
}

void LevelOrder::Fill(const Stage& stage, size_t firstLevel, std::vector<Wheel> wheels,
                      const std::function<bool(Wheel&)>& make) {
  std::stable_sort(wheels.begin(), wheels.end(),
                   [](const Wheel& a, const Wheel& b) { return a.bonus > b.bonus; });
  std::set<std::string> known = letters_;
  std::erase_if(wheels,
                [&](const Wheel& wheel) { return !known.insert(InOrder(wheel.word)).second; });
  std::vector<Wheel> few = TakeForFewWords(wheels, stage, firstLevel);
  const std::vector<double> efforts = EffortByPlace(stage, firstLevel, wheels);
  for (size_t place = 0; place < stage.levels && !wheels.empty();) {
    const bool asksForFew = AsksForFewWords(static_cast<int>(firstLevel + place)) && !few.empty();
    Wheel wheel = asksForFew ? TakeNext(few, few.front().effort) : TakeNext(wheels, efforts[place]);
    if (!make(wheel)) continue;
    Remember(wheel.word, std::move(wheel.answers));
    ++place;
  }
}

void LevelOrder::Remember(const std::string& wheel, std::vector<std::string> answers) {
  letters_.insert(InOrder(wheel));
  before_.push_back(std::move(answers));
  if (before_.size() > kRemembered) before_.erase(before_.begin());
}

Wheel LevelOrder::TakeNext(std::vector<Wheel>& wheels, double wanted) {
  std::set<std::string_view> stale;
  for (const auto& answers : before_) stale.insert(answers.begin(), answers.end());

  auto best = wheels.begin();
  double least = std::numeric_limits<double>::max();
  for (auto wheel = wheels.begin(); wheel != wheels.end(); ++wheel) {
    double fault = std::abs(wheel->effort - wanted) - wheel->bonus;
    if (fault >= least) continue;
    const auto repeated = std::count_if(wheel->answers.begin(), wheel->answers.end(),
                                        [&](const auto& word) { return stale.contains(word); });
    fault += kStale * static_cast<double>(repeated) / static_cast<double>(wheel->answers.size());
    if (fault >= least) continue;
    least = fault;
    best = wheel;
  }
  Wheel taken = std::move(*best);
  wheels.erase(best);
  return taken;
}
