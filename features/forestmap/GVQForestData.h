#pragma once
// What one forest is called, how many trees it has and what they cost.

#include <string>
#include <utility>

namespace ForestMap {

enum class GVQBackgroundType { Default = 0, Desert = 1, Alpine = 2, Jungle = 3, Tropical = 4 };

struct GVQForestData {
  GVQForestData() = default;
  GVQForestData(int level, int costIncrease, int initialCost, std::string forestName, int stages,
                GVQBackgroundType bgType)
      : level(level),
        forestName(std::move(forestName)),
        initialCost(initialCost),
        costIncrease(costIncrease),
        stages(stages),
        bgType(bgType) {}

  // Of the next tree while `toStage` trees stand. The first forest ends at a flat price.
  int GetGrowthCost(int toStage) const {
    return level == 1 && toStage >= 5 ? 10 : initialCost + toStage * costIncrease;
  }

  int level = 0;  // from 1
  std::string forestName;
  int initialCost = 0;
  int costIncrease = 0;
  int stages = 0;  // a tree each
  GVQBackgroundType bgType = GVQBackgroundType::Default;
};

}  // namespace ForestMap
