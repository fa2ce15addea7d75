#include "app/support/PrettyPrint.h"
#include "debug/panel/DebugPage.h"
#include "events/piggyraid/PiggyBankRaidEventHandler.h"
#include "social/clubs/LeaguesDataController.h"
#include "social/clubs/LeaguesManager.h"
#include "ui/windows/KVQHUDWindow.h"

// The text stays as it was at the press.
static void ShowMyself(PiggyBankRaidEventHandler& raid) {
  const auto* const clubs = KVQ::Social::Leagues::LeaguesManager::DAO();
  const std::string text = Format(
      "Profile Name: {}\nPiggy Bank Level: {}\nPiggy Bank Coins: {}/{}\nMin. Raidable Coins: {}\n"
      "Is Event Completed: {}\n\n<b>Last Server Payload:</b>\n{}\n\n<b>Coin Log:</b>\n{}\n",
      clubs ? clubs->MyProfile()->Name : "", raid.PiggyBankLevel(), raid.PiggyBankCoins(),
      raid.Capacity(), raid.Econ().minimumRaidableCoins, raid.IsEventCompleted(),
      PrettyPrint::printJSON(raid.debugLastPayLoad), PiggyBankRaidEventHandler::GetCoinLog());
  KVQHUDWindow::SetupHUD("Myself HUD", [text] { return text; });
}

static const DebugPage::More onEvents(kAllGames, "DebugOptions_GameEvents", [](DebugRows& rows) {
  rows.In("PiggyBank Raid");
  rows.Shows("ShowPiggyRaidPool", "Raid Pool", 1, &PiggyBankRaidEventHandler::QA_RaidPoolIds);
  rows.Edits("ShowPiggyRaidTileEveryLevel", "Show Tile Every Level", 2,
             &PiggyBankRaidEventHandler::QA_LevelBufferHack);
  rows.Button("SetPiggyBankAlmostFull", "Set Piggybank Almost Full", 3,
              [](PiggyBankRaidEventHandler& raid) { raid.SetPiggyBankCoins(raid.Capacity() - 1); });
  rows.Edits("MakeNextAddPiggyAmountExact", "Make Next Piggy Credit To Fill Exactly", 4,
             &PiggyBankRaidEventHandler::QA_NextPiggyCreditFillExactlyMax);
  rows.Button("ShowMyselfHUD", "Myself HUD", 5, ShowMyself)
      .Needs(KVQHUDWindow::Instance, "This scene has no HUD.")
      .HidesPanel();
});
