/*
 * Describes the pets screen to the program's shared tests through static objects: when it is
 * offered, what a pet's unlocking and first upgrade leave behind, and how a further upgrade leads
 * to the store. Both cases give cards to the first pet of the collection and open its popup
 * directly.
 */
#include "app/behavior/MetaGameBehavior.h"
#include "features/pets/LXQPetsManager.h"
#include "features/pets/screens/LXQPetsScreenUI.h"
#include "tests/program/Overlays.h"
#include "tests/program/StoreVisits.h"
#include "tests/program/WonAndPaid.h"

static const Overlay petsScreen({"pets", SceneType::Pets, [] { return MetaGame().supportsPets(); },
                                 [] { LXQPetsScreenUI::ShowMainScreen(); }, true});

static const WonPlace petsWon({
    "features/pets",
    GameId::Lexomire,
    30,
    WonAndPaidTest::Break::kBack,
    [](WonAndPaidTest& player) {
      LXQPet& pet = LXQPetsManager::GetAllPetsCollection()[0];
      LXQPetsManager::Instance()->RewardPetCards(10, &pet, "");
      LXQPetsManager::Instance()->ShowPetUnlockedPopup(pet);
      for (const char* button : {"Meet", "Upgrade"}) player.Tap(button);
    },
    [](WonAndPaidTest&) {
      // Ten cards were given and eight remain, with one pet unlocked: the taps must take two
      // cards, once.
      return Concat(LXQPetsManager::GetUnlockedPets().size(), " ",
                    LXQPetsManager::GetCardsBalance());
    },
    "1 8",
});

static const WayToStore petsStore({
    "features/pets",
    GameId::Lexomire,
    30,
    "Upgrade",
    StoreVisitor::End::kOffline,
    [](StoreVisitor& player) {
      LXQPet& pet = LXQPetsManager::GetAllPetsCollection()[0];
      LXQPetsManager::Instance()->RewardPetCards(100, &pet, "");
      LXQPetsManager::Instance()->ShowPetUnlockedPopup(pet);
      for (const char* const button : {"Meet", "Upgrade"}) player.Tap(button);  // the first is free
    },
});
