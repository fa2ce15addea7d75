/*
 * Keeps weighted items in two maps, those that can be drawn and those in use. Draw only picks;
 * Take also moves the pick to the used ones unless `replacement` is set, and roll and stream build
 * on Take.
 */
#include "common/RandomSet.h"

#include "engine/data/Log.h"
#include "engine/data/Random.h"

void RandomSet::add(int item, float weight) {
  used_.erase(item);  // an item is either in or out
  // For an item that is in already, emplace changes nothing, so the first weight stays.
  if (!items_.emplace(item, weight).second)
    Log::Error("RandomSet: ", item, " is in the set already");
}

void RandomSet::addIntRange(int lowest, int highest) {
  for (int item = lowest; item <= highest; ++item) add(item, 1);
}

std::optional<int> RandomSet::Draw(bool unweighted) const {
  const auto weightOf = [&](float weight) { return unweighted ? 1 : weight; };
  float total = 0;
  for (const auto& [item, weight] : items_) total += weightOf(weight);

  float rest = Random().FloatFromTo(0, total);
  std::optional<int> drawn;
  for (const auto& [item, weight] : items_) {
    // Skipped entirely, so that an item without weight cannot become the fallback either.
    if (weightOf(weight) <= 0) continue;
    drawn = item;  // the last one also gets what rounding left over
    // With weights 1 and 3 the total is 4. A rest of 2.5 falls to 1.5 at the first item and to
    // -1.5 at the second, which is drawn.
    rest -= weightOf(weight);
    if (rest < 0) break;
  }
  return drawn;
}

std::optional<int> RandomSet::Take(bool unweighted) {
  const std::optional<int> drawn = Draw(unweighted);
  if (drawn && !replacement) use(*drawn);
  return drawn;
}

int RandomSet::roll(bool unweighted) {
  // Where 0 is an item itself, callers cannot tell it from an empty set.
  return Take(unweighted).value_or(0);
}

std::vector<int> RandomSet::stream(int count) {
  reset();
  std::vector<int> list;
  while (static_cast<int>(list.size()) < count) {
    const std::optional<int> drawn = Take(false);
    // Without this the loop would not end when `count` is larger than what can be drawn.
    if (!drawn) break;
    list.push_back(*drawn);
  }
  return list;
}

void RandomSet::Move(int item, Weights& from, Weights& to) {
  // The node moves with its weight. If the item is not in `from`, the handle is empty and
  // inserting it does nothing.
  to.insert(from.extract(item));
}
void RandomSet::use(int item) {
  Move(item, items_, used_);
}
void RandomSet::replace(int item) {
  Move(item, used_, items_);
}
void RandomSet::reset() {
  items_.merge(used_);
}
void RandomSet::clear() {
  items_.clear();
  used_.clear();
}

float RandomSet::getWeight(int item) const {
  const auto found = items_.find(item);
  return found == items_.end() ? 0 : found->second;
}

void RandomSet::printBuckets() const {
  const auto print = [](std::string_view name, const Weights& weights) {
    std::string items;
    for (const auto& [item, weight] : weights) items += Concat(item, ", ");
    Log::Info(name, "( ", items, ")");
  };
  print("avail", items_);
  print("used", used_);
}

int RandomSet::singleInRange(int lowest, int highest) {
  return Random().FromTo(lowest, highest);
}

int RandomSet::singleInRange(const std::vector<int>& range) {
  if (!range.empty()) return singleInRange(range.front(), range.back());
  Log::Error("RandomSet: an empty range");
  return 0;
}
