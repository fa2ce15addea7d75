/*
 * Describes the category packs screen to the program's shared tests through static objects: how it
 * is offered and opened, how a pack is bought there, and how the purchase leads to the store. The
 * two purchase cases share the path through Pack4.
 */
#include "features/packs/CategoryPacksManager.h"
#include "features/packs/screen/CategoryPacksMenuUI.h"
#include "tests/program/Overlays.h"
#include "tests/program/StoreVisits.h"
#include "tests/program/WonAndPaid.h"

static const Overlay packsScreen({"packs", SceneType::CategoryPacks,
                                  &CategoryPacksMenuUI::IsOffered,
                                  &CategoryPacksMenuUI::ShowMainScreen, true});

static const WonPlace packsWon({
    "features/packs",
    GameId::Lexomire,
    150,
    WonAndPaidTest::Break::kKill,
    [](WonAndPaidTest& player) {
      CategoryPacksMenuUI::ShowMainScreen();
      player.Wait(1);
      player.Tap("Pack4");
      player.Tap("Unlock");
    },
    [](WonAndPaidTest& player) {
      // Ownership and gain are read together, so a pack without its payment, or the reverse,
      // differs from "True -100".
      return Concat(CategoryPacksManager::Instance()->IsPackOwned(4), " ", player.Gain());
    },
    "True -100",
});

static const WayToStore packsStore({
    "features/packs",
    GameId::Lexomire,
    150,
    "Unlock",
    StoreVisitor::End::kPending,
    [](StoreVisitor& player) {
      CategoryPacksMenuUI::ShowMainScreen();
      player.Wait(1);
      player.Tap("Pack4");
    },
});
