// Forces what the mystery chests hold.

#include "debug/panel/DebugPage.h"
#include "games/forest/chests/GVQMysteryChestManager.h"
#include "games/forest/chests/GVQMysteryChestUI.h"

// Adds chest rows to the forest home page through a static object, whose constructor runs at
// start-up. The page is named by a string, so a renamed page class must be renamed here too, as
// the compiler won't notice. The force buttons and the symbol count act on the chest manager, the
// instant unlock on the chest UI.
static const DebugPage::More onHome(kAllGames, "DebugOptions_Groveline", [](DebugRows& rows) {
  rows.In("Chest");
  rows.Shows("ChestHackStatus", "Active Chest Hacks", 111,
             &Groveline::GVQMysteryChestManager::Hack_ChestRewardHackStatus);
  // Acts on a chest tile in play, hence the condition.
  rows.Button("MysteryChestUnlockInstantly", "Mystery Chest Instant Unlock", 113,
              &Groveline::GVQMysteryChestUI::Hack_CollectMysteryChest)
      .Needs([] { return Groveline::GVQMysteryChestUI::Instance()->IsTileCurrentlyInPlay(); },
             "No chest is on the board.")
      .HidesPanel();
  rows.Button("ChestForceRewardClear", "Force Chest: Reset", 114,
              &Groveline::GVQMysteryChestManager::Hack_ClearForcedReward);
  rows.Button("ChestForceRewardRaid", "Force Chest: Raid", 115,
              &Groveline::GVQMysteryChestManager::Hack_ForceRewardRaid);
  rows.Button("ChestForceRewardAttack", "Force Chest: Atk", 116,
              &Groveline::GVQMysteryChestManager::Hack_ForceRewardAttack);
  rows.Edits("ChestForceIslandParadise", "Force Chest: Island Paradise", 117,
             &Groveline::GVQMysteryChestManager::Hack_IslandParadiseSymbolCount,
             &Groveline::GVQMysteryChestManager::Hack_ForceIslandParadiseSymbolCount)
      .Range(-1, 3);
});
