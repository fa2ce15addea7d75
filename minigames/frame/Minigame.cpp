#include "minigames/frame/Minigame.h"

#include "app/SceneManagers.h"
#include "app/player/JoinedSetting.h"
#include "common/resources/WGResources.h"
#include "engine/data/Lasting.h"
#include "engine/scene/Resources.h"
#include "minigames/frame/MinigameManager.h"

#include <tuple>

namespace KVQ::Minigames {

static Lasting<Plugs<MiniGame>> Rows;

static void BuildScene() {
  SceneObject::Copy(
      WGResources::Load<SceneObject>("Scenes/" + MinigameManager::CurrentMinigameScene()));
}

// One record or the other, as a checkpoint belongs to its rank. What is due at the same one has
// been collected where it is less.
static Json Further(const Json& own, const Json& other) {
  const auto place = [](const Json& record) {
    return std::tuple(record["rank"].Int(), record["checkpoint"].Int(),
                      -record["cps_reached"].Int());
  };
  return place(own) < place(other) ? other : own;
}

Minigame::Minigame(int order, MiniGame row, std::source_location from)
    : row_(std::move(row)), scene_(kWordGames, row_.scene, BuildScene, from) {
  Rows().Add({kWordGames, order, row_.id, from}, row_);
  JoinedSetting(row_.id, Further);
}

static const Step catalogue(kWordGames, AppConfigs::Defaults(), 0, [](AppConfigs& configs) {
  for (const MiniGame& row : Rows().All()) configs.minigamesConfig->minigames.push_back(row);
});

static const GameScene framework(kWordGames, "minigame_framework", [] {
  SceneManagers::AddTo(SceneType::Minigame);
  Resources::Make("minigames/frame/Framework", nullptr);
});

}  // namespace KVQ::Minigames
