/*
 * Holds the forest game's numbers. The constructor turns a fixed list of forests into tables by
 * level, and knobs may then replace single values. Some knobs are bound to fields in Knobs, while
 * the unlock levels come from a JSON object cached in Prefs. That object is stored by
 * CacheServerJsonKnobs and takes effect when ReadFromKnobs next parses it.
 */
#include "games/forest/model/GVQGameEcon.h"

#include "app/App.h"
#include "app/player/Prefs.h"
#include "engine/data/Json.h"
#include "games/forest/model/GVQGameEconHelper.h"

#include <algorithm>

namespace Groveline {

using enum GVQBackgroundType;
// A row's place is its level, counted from 1, and players' records hold that number. A row put in
// the middle would move everyone beyond it to another forest, so new ones belong at the end.
static constexpr struct {
  const char* name;
  int initialCost, costIncrease, stages;
  GVQBackgroundType landscape;
  int chestAcorns;
} kForests[] = {
    {"Summer Lake", 1, 1, 10, Default, 120},
    {"Southwestern Desert", 240, 10, 15, Desert, 120},
    {"Snowy Mountain", 540, 15, 20, Alpine, 270},
    {"Amazon Rainforest", 1030, 20, 20, Jungle, 510},
    {"Autumn Woods", 1720, 25, 20, Alpine, 860},
    {"Tropical Island", 2640, 30, 20, Tropical, 1320},
    {"Aussie Outback", 3790, 35, 20, Desert, 1890},
    {"Exotic Jungle", 5200, 40, 20, Jungle, 2600},
    {"Bamboo Forest", 6880, 45, 20, Default, 3440},
    {"Alaskan Wilderness", 8850, 50, 20, Alpine, 4420},
    {"Caribbean Dream", 11110, 55, 20, Tropical, 5550},
    {"Highland Glen", 13670, 60, 20, Default, 6830},
    {"Serengeti Safari", 16560, 65, 20, Desert, 8280},
    {"Bayou Backcountry", 19770, 70, 20, Jungle, 9800},
    {"Royal Gardens", 23320, 75, 20, Default, 11600},
    {"Patagonian Trek", 27220, 80, 20, Alpine, 13600},
    {"Everglade Escape", 31470, 85, 20, Tropical, 15700},
    {"Rustic Vineyard", 36090, 90, 20, Default, 18000},
    {"Bison Plains", 41080, 95, 20, Desert, 20500},
    {"African Wilds", 46460, 100, 20, Jungle, 23200},
    {"Country Orchard", 52220, 105, 20, Default, 26100},
    {"Viking Valley", 58380, 110, 20, Alpine, 29100},
    {"Mediterranean Cove", 64950, 115, 20, Tropical, 32400},
    {"Medieval Times", 71930, 120, 20, Default, 35900},
    {"Arabian Oasis", 79330, 125, 20, Desert, 39600},
    {"Rocky Ridge", 87150, 130, 20, Alpine, 43500},
    {"Rabbit Hollow", 95410, 135, 20, Default, 47700},
    {"Nile Kingdom", 104110, 140, 20, Tropical, 52000},
    {"Mayan Discovery", 113250, 145, 20, Jungle, 56600},
    {"Celtic Isle", 122840, 150, 20, Default, 61400},
    {"Mount Olympus", 132900, 155, 20, Default, 66400},
    {"Gold Rush Gorge", 143410, 160, 20, Default, 71700},
    {"Enchanted Forest", 154400, 165, 20, Default, 77200},
    {"Dutch Meadows", 165870, 170, 20, Default, 82900},
    {"Winter Wonderland", 177810, 175, 20, Default, 88900},
    {"Hawaiian Retreat", 190250, 180, 20, Default, 95100},
    {"Central Park", 203170, 185, 20, Default, 101500},
    {"Haunted Hollow", 216600, 190, 20, Default, 108300},
    {"Andes Adventure", 230530, 195, 20, Default, 115200},
    {"Candy Creek", 244970, 200, 20, Default, 122400},
    {"Dino Dunes", 259920, 205, 20, Default, 129900},
    {"Pirates Bay", 275390, 210, 20, Default, 137600},
    {"Himalayan Heights", 291390, 215, 20, Default, 145600},
    {"Sakura Spring", 307920, 220, 20, Default, 153900},
    {"Mythical Woods", 324980, 225, 20, Default, 162400},
    {"Land of Siam", 342580, 230, 20, Default, 171200},
    {"Toyland Trail", 360720, 235, 20, Default, 180300},
    {"Madagascar Coast", 379410, 240, 20, Default, 189700},
    {"Prehistoric Valley", 398660, 245, 20, Default, 199300},
    {"Carnival Wonders", 418460, 250, 20, Default, 209200},
};

GVQGameEcon::GVQGameEcon() {
  int level = 0;
  for (const auto& forest : kForests) {
    // The arguments do not follow the row: the increase comes before the initial cost. Both are
    // int, so a swap would compile unnoticed. The level is raised here first, and the lines below
    // use the new value.
    forests.emplace_back(++level, forest.costIncrease, forest.initialCost, forest.name,
                         forest.stages, forest.landscape);
    // Only the level and the acorns differ from chest to chest.
    forestChests.push_back({level, 25, forest.chestAcorns, {11, 24, 3, 8}});
    // Grows by 2 with each forest from the second on: levels 1 and 2 give 3, level 3 gives 5 and
    // level 10 gives 19.
    const int unit = 2 * std::max(level, 2) - 1;  // the first forest pays as the second does
    mysteryRewards[level] = GVQGameEconHelper::GetMysteryRewards(unit, 2 * unit, 5 * unit, 1, 2);
    // The rewards scale with the unit. At level 1 this range is 18 to 54 and the one below 9 to
    // 30; at level 10 they are 114 to 342 and 57 to 190.
    raidEligibleAcornsMinMax[level] = {6 * unit, 18 * unit};
    attackRewardAcorns[level] = {3 * unit, 10 * unit};
  }
}

// Null while the app has no economy. An economy of another type throws std::bad_cast, because the
// cast is to a reference. Callers that use the result unchecked need the forest game's economy in
// place.
GVQGameEcon* GVQGameEcon::Instance() {
  GameEcon* const econ = App::getGameEcon();
  return econ ? &dynamic_cast<GVQGameEcon&>(*econ) : nullptr;
}

// A missing key keeps the field as it is, while a key that is present replaces it, even with 0.
static void Take(const Json& values, std::string_view key, int& field) {
  if (values.Has(key)) field = values[key].Int();
}

// Adds to the base table instead of replacing it. The three s_s knobs steer the streak offer:
// whether there is one, the smallest lost multiplier it is made for, and the coins for each point
// of that multiplier.
KnobTable GVQGameEcon::Knobs() {
  return Joined(GameEcon::Knobs(), {{"raa.asr", attackSuccessRate},
                                    {"gyf_pl", grovelinePopupLevel},
                                    {"s_s.en", ss_enabled},
                                    {"s_s.mo", ss_min_offer},
                                    {"s_s.cm", ss_cost_multiplier, 0, Knob::kMostTimes}});
}

void GVQGameEcon::ReadFromKnobs() {
  // The base reads first, so the cached object has the last word on the fields it names. If the
  // parse yields nothing, they keep their values.
  GameEcon::ReadFromKnobs();
  if (const auto cached = Json::Parse(Prefs::GetString(ECON_JSON_KNOBS)))
    ParseServerJsonKnobs(*cached);
}

// Other keys are ignored. A key that disappears from a later object does not bring the default
// back in this instance, since Take then leaves the field alone.
void GVQGameEcon::ParseServerJsonKnobs(const Json& jsonDict) {
  Take(jsonDict, "mystery_chest_forest_level_unlock", mysteryChestUnlockLevel);
  Take(jsonDict, "word_streak_forest_level_unlock", wordStreakUnlockLevel);
  Take(jsonDict, "reward_chest_forest_level_unlock", rewardWordChestUnlockLevel);
}

// Only stores the object; the values in use stay until ReadFromKnobs runs again. The whole cache
// is replaced, so keys of an earlier object are not merged in.
void GVQGameEcon::CacheServerJsonKnobs(const Json& jsonDict) {
  Prefs::SetJson(ECON_JSON_KNOBS, jsonDict);
}

}  // namespace Groveline
