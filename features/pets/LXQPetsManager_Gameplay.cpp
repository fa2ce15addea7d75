/*
 * Connects the pets to the level being played: at the start it subscribes to the board and to the
 * alphabet tiles, and its handlers then run on their events. A completed level saves the tracking
 * record and pays the bonus golden apples. A spawned pet tile may open the introduction popup, and
 * a collected tile is noted for tracking.
 */
#include "features/pets/LXQPetsManager_Gameplay.h"

#include "app/NotificationCenter.h"
#include "app/Rewards.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/PlayerHooks.h"
#include "app/player/Prefs.h"
#include "features/alphabet/Alphabet2Manager.h"
#include "features/pets/LXQPetsFtuxPopup.h"
#include "features/pets/LXQPetsManager.h"
#include "words/board/WordRegion.h"
#include "words/levels/GameLevel.h"

DESCRIBE(LXQPetsManager_Gameplay, Component) {}
static const SceneManager<LXQPetsManager_Gameplay> petsManagerGameplayManager(
    kPetGames, "LXQPetsManager_Gameplay", SceneType::Game, 60);

void LXQPetsManager_Gameplay::OnStart() {
  // Without the manager nothing is subscribed, which is why the handlers below use its instance
  // unchecked.
  if (!LXQPetsManager::Instance()) return;
  if (WordRegion* const board = WordRegion::instance())
    board->addOnLevelCompleteAction(this, &LXQPetsManager_Gameplay::OnLevelComplete);
  if (Alphabet2Manager* const alphabet = Alphabet2Manager::Instance()) {
    alphabet->OnPetAlphabetTileSpawned.Add(this,
                                           &LXQPetsManager_Gameplay::OnPetAlphabetTileSpawned);
    alphabet->OnAlphabetTileCollected.Add(this, &LXQPetsManager_Gameplay::OnAlphabetTileCollected);
  }
}

void LXQPetsManager_Gameplay::OnLevelComplete(const std::shared_ptr<GameLevel>& level) {
  // A daily challenge leaves the stored level record as it was; the apples below are paid either
  // way.
  if (!PlayerHooks::Get().playingDailyChallenge())
    LXQPetsManager::Instance()->SaveLevelTrackingInfo();
  const int bonus = LXQPetsManager::BonusGoldenApples(level->goldenApplesStreaks);
  if (bonus <= 0) return;
  Rewards::Give("golden_won", bonus, {""});
  // Nobody hears this yet.
  NotificationCenter::DefaultCenter()->PostNotification(this, "Notification_OnExtraGoldenCurrency",
                                                        Json().Set("extraAmount", bonus));
}

void LXQPetsManager_Gameplay::OnPetAlphabetTileSpawned() {
  LXQPet& pet =
      *LXQPetsManager::GetPetByAbility(LXQPetAbility::INCREASE_CHANCE_ALPHABET_TILES_APPEARING);
  // The order matters: an inactive pet is never asked to introduce itself, so its introduction is
  // left for a later tile.
  if (!pet.IsActive() || !pet.Introduce()) return;
  if (auto* const popup = MetaGame().ShowPanelryMonolith<LXQPetsFtuxPopup>())
    popup->AddPetAlphabetTileFtux(pet);
}

void LXQPetsManager_Gameplay::OnAlphabetTileCollected() {
  LXQPetsManager::Instance()->Tracking_GainedBonusAlphabetTile();
}

void LXQPetsManager_Gameplay::TrackFreeHints() {
  Prefs::UsedHint(true);
}
