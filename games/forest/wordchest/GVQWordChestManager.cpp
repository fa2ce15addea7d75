/*
 * Deals the player a word chest and writes it into the player's record: its grade, the words it
 * requires and a completed count of zero. Init chooses between a fixed Bronze chest and a weighted
 * draw, and both ways end in InitNewData, which writes all three fields together. The manager
 * holds no copy of its own; its getters read the record back.
 */
#include "games/forest/wordchest/GVQWordChestManager.h"

#include "app/SceneManagers.h"
#include "common/RandomSet.h"
#include "games/forest/ForestHooks.h"
#include "games/forest/model/GVQPlayer.h"

namespace Groveline {

static const SceneManager<GVQWordChestManager> wordChestManager(kForestGame, "GVQWordChestManager",
                                                                SceneType::Game, 56);
DESCRIBE(GVQWordChestDisplay, Component) {}

GVQWordChestType GVQWordChestManager::CurrentWordChestType() const {
  return static_cast<GVQWordChestType>(GVQPlayer::Instance()->currentWordChestType);
}

int GVQWordChestManager::CurrentWordsRequired() const {
  return GVQPlayer::Instance()->currentWordChestWordRequired;
}

int GVQWordChestManager::CurrentWordsCompleted() const {
  return GVQPlayer::Instance()->currentWordChestWordCompleted;
}

// A chest already in the record, or a learned WordChest lesson, ends this at once, so a repeated
// call leaves the current chest as it is.
void GVQWordChestManager::Init() {
  const GVQPlayer& player = *GVQPlayer::Instance();
  if (CurrentWordChestType() != GVQWordChestType::None || player.HasLearned(FtuxId::WordChest))
    return;
  // The forest must be strictly above the unlock level: with a level of 3, forest 3 still gets
  // Bronze.
  if (player.currentForestID > GVQGameEcon::Instance()->rewardWordChestUnlockLevel &&
      player.HasLearned(FtuxId::Raid))
    return InitNewRandomData();
  InitNewData(GVQWordChestType::Bronze);
}

void GVQWordChestManager::InitNewRandomData() {
  RandomSet grades;
  for (const auto& [grade, weight] : GVQGameEcon::Instance()->wordChestWeight)
    grades.add(static_cast<int>(grade), static_cast<float>(weight));
  InitNewData(static_cast<GVQWordChestType>(grades.roll()));
}

void GVQWordChestManager::InitNewData(GVQWordChestType type) {
  GVQPlayer& player = *GVQPlayer::Instance();
  player.currentWordChestType = static_cast<int>(type);
  player.currentWordChestWordRequired = GVQGameEcon::Instance()->wordChestRequiredWords[type];
  player.currentWordChestWordCompleted = 0;
}

}  // namespace Groveline
