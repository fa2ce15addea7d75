#include "games/forest/wordchest/GVQWordChestManager.h"

#include "app/SceneManagers.h"
#include "common/RandomSet.h"
#include "games/forest/ForestHooks.h"
#include "games/forest/model/GVQPlayer.h"

namespace Groveline {

using This = GVQWordChestManager;
static const SceneManager<This> manager(kForestGame, "GVQWordChestManager", SceneType::Game, 56);
static const auto display = Describe<GVQWordChestDisplay, Component>("GVQWordChestDisplay");

GVQWordChestType This::CurrentWordChestType() const {
  return static_cast<GVQWordChestType>(GVQPlayer::Instance()->currentWordChestType);
}

int This::CurrentWordsRequired() const {
  return GVQPlayer::Instance()->currentWordChestWordRequired;
}

int This::CurrentWordsCompleted() const {
  return GVQPlayer::Instance()->currentWordChestWordCompleted;
}

void This::Init() {
  const GVQPlayer& player = *GVQPlayer::Instance();
  if (CurrentWordChestType() != GVQWordChestType::None || player.HasLearned(FtuxId::WordChest))
    return;
  if (player.currentForestID > GVQGameEcon::Instance()->rewardWordChestUnlockLevel &&
      player.HasLearned(FtuxId::Raid))
    return InitNewRandomData();
  InitNewData(GVQWordChestType::Bronze);
}

void This::InitNewRandomData() {
  RandomSet grades;
  for (const auto& [grade, weight] : GVQGameEcon::Instance()->wordChestWeight)
    grades.add(static_cast<int>(grade), static_cast<float>(weight));
  InitNewData(static_cast<GVQWordChestType>(grades.roll()));
}

void This::InitNewData(GVQWordChestType type) {
  GVQPlayer& player = *GVQPlayer::Instance();
  player.currentWordChestType = static_cast<int>(type);
  player.currentWordChestWordRequired = GVQGameEcon::Instance()->wordChestRequiredWords[type];
  player.currentWordChestWordCompleted = 0;
}

}  // namespace Groveline
