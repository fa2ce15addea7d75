#pragma once
// What the forest game shares with others, and knows by its own name all the same: the map and the
// picture of a forest, from features/forestmap/, and the notices of raids, from features/raids/.

class RaidAttackNotifyController;
enum class RaidAttackActionType;
enum class RaidAttackNotifyType;

namespace ForestMap {
class GVQForestContent;
class GVQTree;
class Map;
struct GVQForestData;
}  // namespace ForestMap

namespace Groveline {
using namespace ForestMap;
using ::RaidAttackActionType;
using ::RaidAttackNotifyController;
using ::RaidAttackNotifyType;
}  // namespace Groveline
