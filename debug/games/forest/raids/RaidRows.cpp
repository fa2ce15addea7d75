// The player as the raid server knows him, the pools of rivals, and the log of the requests.

#include "debug/panel/DebugPage.h"
#include "debug/panel/DebugText.h"
#include "games/forest/model/GVQGameEconHelper.h"
#include "games/forest/model/GVQPlayer.h"
#include "games/forest/raids/RaidAttackDataController.h"
#include "games/forest/raids/RaidAttackManager.h"
#include "games/forest/raids/RaidAttackServerController.h"

namespace {

using namespace Groveline;

// Builds two texts about raids and adds four rows to the forest home page. The texts are
// registered under names, and the two HUD rows refer to them by those same names, so both strings
// must change together. The pool rows are handed the manager by reference, while the texts fetch
// it themselves and therefore test for its absence.
constexpr const char* kNoRaids = "There are no raids here.";

std::string Myself() {
  const RaidAttackManager* const raids = RaidAttackManager::Instance();
  if (!raids) return kNoRaids;
  const Rival me = raids->Data()->QA_myself;
  // A manager without this record is a second case with its own text; the return keeps the me->
  // reads below from going through an empty rival.
  if (!me) return "The raid server has not answered yet.";
  const GVQPlayer& player = *GVQPlayer::Instance();
  // The x of the pair is the lower bound, looked up for the forest the player is in now, so the
  // requirement moves with the forest.
  const int least = GVQGameEconHelper::GetRaidEligibleAcornsMinMax(player.currentForestID).x;

  std::string text = Format("Server Forest Id: {}\nForest Profile Name: {}\nAcorns: {}\n",
                            player.forestServerId, me->name, player.acorns());
  text += Format("Raids Sent: {}\nRaids Received: {}\nAttacks Sent: {}\nAttacks Received: {}\n\n",
                 me->raidsSent, me->raidsReceived, me->attacksSent, me->attacksReceived);
  text += Format("Acorns Lost Offline: {}\nShields Lost Offline: {}\n\n",
                 raids->ServerAPI()->acornsLostBetweenSessions,
                 raids->ServerAPI()->shieldsLostBetweenSessions);
  // No verdict is computed: the conditions are printed one by one, here and in the block below.
  // With raidsSent at 0 the first reads false.
  text += Format(
      "<b>Can be Raided?</b>\nHas raided others: {}\nMin acorns attained: {} (Required: {})\n"
      "Has completed raid ftux: {}\n\n",
      me->raidsSent > 0, least < player.acorns(), least, player.HasLearned(FtuxId::Raid));
  text += Format(
      "<b>Can be Attacked?</b>\nHas attacked others: {}\nHas completed attack ftux: {}\n"
      "Has completed blocked ftux: {}\n",
      me->attacksSent > 0, player.HasLearned(FtuxId::Attack),
      player.HasLearned(FtuxId::AttackBlocked));
  return text;
}

std::string ServerLogs() {
  return RaidAttackManager::Instance() ? RaidAttackManager::Instance()->ServerAPI()->GetServerLogs()
                                       : kNoRaids;
}

const DebugText texts[] = {{"GetForestMyselfInfo", Myself}, {"GetForestServerLogs", ServerLogs}};

const DebugPage::More onHome(kAllGames, "DebugOptions_Groveline", [](DebugRows& rows) {
  rows.In("Raid/Attack");
  rows.Shows("ShowRaidPoolIds", "Raid Pool Ids", 401,
             [](RaidAttackManager& raids) { return raids.Data()->QA_RaidPoolIds(); });
  rows.Shows("ShowAttackPoolIds", "Attack Pool Ids", 402,
             [](RaidAttackManager& raids) { return raids.Data()->QA_AttackPoolIds(); });
  rows.Hud("ShowMyselfHUD", "Myself HUD", 403, "Myself HUD", "GetForestMyselfInfo").HidesPanel();
  rows.Hud("ShowServerLogTraceHUD", "Log HUD", 404, "Log HUD", "GetForestServerLogs").HidesPanel();
});

}  // namespace
