#include "games/blocks/levels/ChapterReward.h"

#include "app/econ/CurrencyController.h"
#include "app/player/Prefs.h"
#include "app/scenes/WGLaunchSceneManager.h"
#include "games/blocks/Timberlyn.h"
#include "games/blocks/econ/SlabwiseGameEcon.h"

namespace Tessarock::ChapterReward {

static constexpr std::string_view kOwedKey = "tkq_chapter_reward_owed";

static const Step inLobby(kTimberlyn, WGLaunchSceneManager::LobbyStarts(), 0, [] { Pay(); });

void Owe() {
  Prefs::SetInt(kOwedKey, 1);
}

Decimal Pay() {
  if (!Prefs::HasKey(kOwedKey)) return 0;
  Prefs::DeleteKey(kOwedKey);
  const Decimal reward = SlabwiseGameEcon::Instance()->ChapterClearedReward();
  CurrencyController::CreditBalance(reward, "Chapter Complete");
  return reward;
}

}  // namespace Tessarock::ChapterReward
