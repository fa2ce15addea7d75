// Forces what the mystery chests hold.

#include "debug/panel/DebugPage.h"
#include "games/forest/chests/GVQMysteryChestManager.h"
#include "games/forest/chests/GVQMysteryChestUI.h"

using Chests = Groveline::GVQMysteryChestManager;
using OnBoard = Groveline::GVQMysteryChestUI;

static const DebugPage::More onHome(kAllGames, "DebugOptions_Groveline", [](DebugRows& rows) {
  rows.In("Chest");
  rows.Shows("ChestHackStatus", "Active Chest Hacks", 111, &Chests::Hack_ChestRewardHackStatus);
  rows.Button("MysteryChestUnlockInstantly", "Mystery Chest Instant Unlock", 113,
              &OnBoard::Hack_CollectMysteryChest)
      .Needs([] { return OnBoard::Instance()->IsTileCurrentlyInPlay(); },
             "No chest is on the board.")
      .HidesPanel();
  rows.Button("ChestForceRewardClear", "Force Chest: Reset", 114, &Chests::Hack_ClearForcedReward);
  rows.Button("ChestForceRewardRaid", "Force Chest: Raid", 115, &Chests::Hack_ForceRewardRaid);
  rows.Button("ChestForceRewardAttack", "Force Chest: Atk", 116, &Chests::Hack_ForceRewardAttack);
  rows.Edits("ChestForceIslandParadise", "Force Chest: Island Paradise", 117,
             &Chests::Hack_IslandParadiseSymbolCount, &Chests::Hack_ForceIslandParadiseSymbolCount)
      .Range(-1, 3);
});
