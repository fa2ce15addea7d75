#include "features/pets/LXQPetsManager_Gameplay.h"

#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/PlayerHooks.h"
#include "app/player/Prefs.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "features/alphabet/Alphabet2Manager.h"
#include "features/pets/LXQPetsFtuxPopup.h"
#include "features/pets/LXQPetsManager.h"
#include "words/board/WordRegion.h"
#include "words/levels/GameLevel.h"

using This = LXQPetsManager_Gameplay;
static const auto described = Describe<This, Component>("LXQPetsManager_Gameplay");
static const SceneManager<This> manager(kWordGames, "LXQPetsManager_Gameplay", SceneType::Game, 60);

void This::OnStart() {
  if (!LXQPetsManager::Instance()) return;
  if (WordRegion* const board = WordRegion::instance())
    board->addOnLevelCompleteAction(this, &This::OnLevelComplete);
  if (Alphabet2Manager* const alphabet = Alphabet2Manager::Instance()) {
    alphabet->OnPetAlphabetTileSpawned.Add(this, &This::OnPetAlphabetTileSpawned);
    alphabet->OnAlphabetTileCollected.Add(this, &This::OnAlphabetTileCollected);
  }
}

void This::OnLevelComplete(const std::shared_ptr<GameLevel>& level) {
  if (!PlayerHooks::Get().playingDailyChallenge())
    LXQPetsManager::Instance()->SaveLevelTrackingInfo();
  const int bonus = LXQPetsManager::BonusGoldenApples(level->goldenApplesStreaks);
  VazezeZudozaZuvivir* const apples = VazezeZudozaZuvivir::Instance();
  if (bonus <= 0 || !apples) return;
  apples->CreditBalance(bonus, "");
  NotificationCenter::DefaultCenter()->PostNotification(this, "Notification_OnExtraGoldenCurrency",
                                                        Json().Set("extraAmount", bonus));
}

void This::OnPetAlphabetTileSpawned() {
  LXQPet& pet =
      *LXQPetsManager::GetPetByAbility(LXQPetAbility::INCREASE_CHANCE_ALPHABET_TILES_APPEARING);
  if (!pet.IsActive() || !pet.Introduce()) return;
  if (auto* const popup = MetaGame().ShowPanelryMonolith<LXQPetsFtuxPopup>(false))
    popup->AddPetAlphabetTileFtux(pet);
}

void This::OnAlphabetTileCollected() {
  LXQPetsManager::Instance()->Tracking_GainedBonusAlphabetTile();
}

void This::TrackFreeHints() {
  Prefs::UsedHint(true);
}
