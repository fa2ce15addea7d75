/*
 * Keeps a player's packs, turns them to and from JSON, and joins two such records into one. Decode
 * takes over what the JSON has, and Encode writes it all back. OfBoth uses both to merge two
 * records pack by pack.
 */
#include "features/packs/CategoryPacks.h"

#include "app/App.h"
#include "app/econ/GameEcon.h"
#include "app/player/JoinedSetting.h"
#include "app/player/SavedFields.h"

#include <algorithm>
#include <ranges>

int CategoryPacks::Progress(int pack) const {
  const auto entry = cpPackProgress.find(pack);
  return entry == cpPackProgress.end() ? -1 : entry->second;
}

// The stored target is raised to the economy's goal and then capped by its maximum. With 0 stored,
// a goal of 3 and a maximum of 10 it is 3.
int CategoryPacks::CategoryRewardTargetPacks() const {
  const GameEcon& econ = *App::getGameEcon();
  return std::min(std::max(cpRewardTargetPacks, econ.categoryCompletionGoal),
                  econ.categoryCompletionGoalMax);
}

int CategoryPacks::CountedPacks() const {
  return static_cast<int>(std::ranges::count(cpPacksFinished | std::views::values, true));
}

// ---- as JSON ----

Json CategoryPacks::Encode() const {
  return Json()
      .Set("ctpk_lvls", MapToJson(cpPackProgress))
      .Set("ctpk_words", MapToJson(cpPackWords))
      .Set("ctpk_done", MapToJson(cpPacksFinished))
      .Set("ctpk_rewtar", CategoryRewardTargetPacks())
      .Set("ctpk_rewcur", cpRewardCurrentPacks);
}

void CategoryPacks::Decode(const Json& json) {
  if (json.Has("ctpk_lvls")) {
    MapFromJson(json["ctpk_lvls"], cpPackProgress);
    MapFromJson(json["ctpk_words"], cpPackWords);
    MapFromJson(json["ctpk_done"], cpPacksFinished);
    constexpr int kAll = 100;  // levels of each pack, where no more than these are noted
    // A record without the list of finished packs tells them by their 100 levels. They are entered
    // as already counted, so they don't bring a reward again.
    for (const auto& [pack, completed] : cpPackProgress)
      if (!json.Has("ctpk_done") && completed >= kAll) cpPacksFinished[pack] = true;
  }
  cpRewardTargetPacks = json["ctpk_rewtar"].Int(cpRewardTargetPacks);
  cpRewardCurrentPacks = json["ctpk_rewcur"].Int(cpRewardCurrentPacks);
}

// Of each pack the further one. The way to the reward is that on which more packs have counted; the
// others that he has finished count there, too.
static Json OfBoth(const Json& own, const Json& other) {
  CategoryPacks joined, rest;
  joined.Decode(own);
  rest.Decode(other);
  // From here on, joined is the record on which more packs have counted, and its reward target and
  // count are the ones kept.
  if (rest.CountedPacks() > joined.CountedPacks()) std::swap(joined, rest);
  for (const auto& [pack, completed] : rest.cpPackProgress) {
    const bool isFinished = rest.cpPacksFinished.contains(pack);
    if (joined.cpPacksFinished.contains(pack)) continue;
    if (!isFinished && completed <= joined.Progress(pack)) continue;
    joined.cpPackProgress[pack] = completed;
    // merge below keeps entries that joined already has, so its words must go first for those of
    // the further record to come in.
    if (rest.cpPackWords.contains(pack)) joined.cpPackWords.erase(pack);
    // False even if it had counted over there, so that it still counts on the way to the reward
    // that was kept.
    if (isFinished) joined.cpPacksFinished[pack] = false;
  }
  joined.cpPackWords.merge(rest.cpPackWords);
  std::erase_if(joined.cpPackWords,
                [&](const auto& words) { return joined.cpPacksFinished.contains(words.first); });
  return joined.Encode();
}
static const JoinedSetting joinedPacks("categories", OfBoth);
