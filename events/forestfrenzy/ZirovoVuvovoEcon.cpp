#include "events/forestfrenzy/ZirovoVuvovoEcon.h"

#include "engine/scene/World.h"

using namespace Groveline;
using This = ZirovoVuvovoEcon;

static constexpr int kLevels = 5, kCooldown = 600, kReward = 250;
int This::LevelsToPlay = kLevels;
int This::LevelsToPlayCooldownSeconds = kCooldown;
Decimal This::ForestCompleteReward = kReward;
static const ResetWith reset([] {
  This::LevelsToPlay = kLevels;
  This::LevelsToPlayCooldownSeconds = kCooldown;
  This::ForestCompleteReward = kReward;
});

static const Answer island(kFrenzyGames, ForestMaps::InUse(), [] { return &This::Forests(); });

const std::vector<GVQForestData>& This::Forests() {
  static const std::vector<GVQForestData> forests{
      {1, 30, 140, "forest_location_ti", 20, GVQBackgroundType::Tropical}};
  return forests;
}

GVQForestData This::GetForestEconData(int forestId) {
  return ForestMaps::GetForestEconData(forestId);
}

Map This::CreateMap(int forestLevel, int growthLevel, float growthPercent) {
  return ForestMaps::CreateMap(forestLevel, growthLevel, growthPercent, false);
}
