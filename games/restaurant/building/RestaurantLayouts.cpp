// The templates that the restaurant manager hands out. Layout n is the file layouts/n.xml; only
// the one that is asked for is read, so that the art of the others stays unloaded.

#include "engine/scene/Resources.h"
#include "engine/scene/SceneObject.h"
#include "games/restaurant/building/LDQRestaurantContent.h"
#include "games/restaurant/model/LDQRestaurantManager.h"

namespace Larderlux {

static std::string LayoutPath(int levelId) {
  return Concat("games/restaurant/building/layouts/", levelId);
}

static constexpr std::string_view kCommon = "games/restaurant/building/Layout";

static int LayoutCount() {
  int count = 0;
  while (Resources::HasTemplate(LayoutPath(count + 1))) ++count;
  return count;
}

// How often the restaurant's room has been there before.
static int TimesBefore(int level) {
  return (level - 1) / std::max(LayoutCount(), 1);
}

Color LDQRestaurantManager::LightOf(int level) const {
  const int times = TimesBefore(level);
  const auto& lights = Resources::Template(kCommon)->Get<LDQRestaurantContent>()->laterLights;
  if (times < 1 || lights.empty()) return {};
  const int room = (level - 1) % LayoutCount() + 1;
  return lights[static_cast<size_t>(room + times) % lights.size()];
}

LDQRestaurantContent* LDQRestaurantManager::ShowRestaurant(int level, const Map& map,
                                                           SceneObject* parent) const {
  auto* const shown =
      SceneObject::Copy(GetRestaurantLayout(level)->object(), parent)->Get<LDQRestaurantContent>();
  shown->ComeAgain(TimesBefore(level), LightOf(level));
  shown->Initialize(map);
  return shown;
}

LDQRestaurantContent* LDQRestaurantManager::GetRestaurantLayout(int forestId) const {
  const int count = LayoutCount();
  if (count == 0) {
    Log::Error("LDQRestaurantManager.GetRestaurantLayout: restaurantContentList is null or empty");
    return nullptr;
  }
  if (forestId < 1)
    Log::Error("Forest Layout Content for forest ", forestId,
               " not found, loading last forest as a failsafe");
  const int levelId = forestId < 1 ? count : (forestId - 1) % count + 1;
  return Resources::Template(LayoutPath(levelId))->Get<LDQRestaurantContent>();
}

SceneObject* LDQRestaurantManager::ChoppedTreeSmokeEfxMoldkit() {
  return Resources::Template("games/restaurant/building/Smoke");
}

}  // namespace Larderlux
