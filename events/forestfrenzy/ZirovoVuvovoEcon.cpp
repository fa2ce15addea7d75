/*
 * Holds the event's adjustable numbers, which start at the defaults here until the handler reads
 * others from an event's economy, and passes forest lookups on to ForestMaps.
 */
#include "events/forestfrenzy/ZirovoVuvovoEcon.h"

#include "engine/scene/World.h"

using namespace ForestMap;

static constexpr int kLevels = 5, kCooldown = 600, kReward = 250;
int& ZirovoVuvovoEcon::LevelsToPlay = PerWorld(kLevels);
int& ZirovoVuvovoEcon::LevelsToPlayCooldownSeconds = PerWorld(kCooldown);
Decimal& ZirovoVuvovoEcon::ForestCompleteReward = PerWorld(kReward);

static const Answer island(kFrenzyGames, ForestMaps::InUse(),
                           [] { return &ZirovoVuvovoEcon::Forests(); });

const std::vector<GVQForestData>& ZirovoVuvovoEcon::Forests() {
  // Ids start at 1 and the manager indexes with id - 1, so the order here must follow the ids;
  // with one entry, forest 1 is also the last.
  static const std::vector<GVQForestData> forests{
      {1, 30, 140, "forest_location_ti", 20, GVQBackgroundType::Tropical}};
  return forests;
}

GVQForestData ZirovoVuvovoEcon::GetForestEconData(int forestId) {
  return ForestMaps::GetForestEconData(forestId);
}

Map ZirovoVuvovoEcon::CreateMap(int forestLevel, int growthLevel, float growthPercent) {
  return ForestMaps::CreateMap(forestLevel, growthLevel, growthPercent, false);
}
