/*
 * Keeps the forest game's part of the player's record: under which keys its fields are stored, how
 * a new record starts and how a loaded one is made usable. Loading runs the shared record's part
 * first, then limits the shields and makes sure that there is a map. A missing map is rebuilt from
 * the older fields or replaced by a new one, so those fields must be loaded before the check.
 * Server data passes through ProcessRemainingAttributes, which holds back the stars, and with them
 * the balance of acorns.
 */
#include "games/forest/model/GVQPlayer.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/PlayerHooks.h"
#include "app/player/Prefs.h"
#include "app/player/SavedFields.h"
#include "app/support/CompanyDevices.h"
#include "engine/data/Log.h"
#include "features/forestmap/ForestMaps.h"
#include "games/forest/model/GVQGameEcon.h"

#include <algorithm>

namespace Groveline {

static const struct GVQPlayerFields : SavedFields<GVQPlayer, Player> {
  GVQPlayerFields() : SavedFields("GVQPlayer") {
    Stored<&GVQPlayer::ForestVersion>("gvq_forest_ver").Quick();
    Stored<&GVQPlayer::starsLevelBalanceNormal>("gvq_acnbal_tmp").Quick();
    Stored<&GVQPlayer::playingStarsFromGameplay>("gvq_acnbal_tmp_wgs").Quick();
    Stored<&GVQPlayer::playingStarsFromMC>("gvq_acnbal_tmp_wmc").Quick();
    Stored<&GVQPlayer::playingStarsFromFC>("gvq_acnbal_tmp_wfc").Quick();
    Stored<&GVQPlayer::playingStarsFromRaid>("gvq_acnbal_tmp_wra").Quick();
    Stored<&GVQPlayer::starsLevelBalanceDailyChallenge>("gvq_acnbal_tmp_dc").Quick();
    Stored<&GVQPlayer::shields>("gvq_shields").Quick();
    Stored<&GVQPlayer::tutorialCompleted>("gvq_tuts").Taught().Quick();
    Stored<&GVQPlayer::currentWordChestType>("gvq_wrdcht_type").Quick();
    Stored<&GVQPlayer::currentWordChestWordRequired>("gvq_wrdcht_req").Quick();
    Stored<&GVQPlayer::currentWordChestWordCompleted>("gvq_wrdcht_comp").Quick();
    Stored<&GVQPlayer::currentForestID>("gvq_curr_forest").Quick().IfMissing("1");
    Stored<&GVQPlayer::forestServerId>("gvq_frst_serv_id").Quick();
    Stored<&GVQPlayer::currentChestID>("gvq_curr_chest").Quick().IfMissing("1");
    Stored<&GVQPlayer::currentForestGrowth>("gvq_curr_growth").Quick();
    Stored<&GVQPlayer::forestMapData>("gvq_frst_mapdata").Quick();
    Stored<&GVQPlayer::treesRegrown>("gvq_regrown").Quick();
    Stored<&GVQPlayer::lastKnownServerAcorns>("gvq_lst_serv_acorns").Quick().IfMissing("-1");
    Stored<&GVQPlayer::lastKnownServerShields>("gvq_lst_serv_shields").Quick().IfMissing("-1");
    Stored<&GVQPlayer::raidsSent>("gvq_raids_sent").Quick();
    Stored<&GVQPlayer::raidsReceived>("gvq_raids_rec").Quick();
    Stored<&GVQPlayer::attacksSent>("gvq_attacks_sent").Quick();
    Stored<&GVQPlayer::attacksReceived>("gvq_attacks_rec").Quick();
  }
} fields;

GVQPlayer* GVQPlayer::Instance() {
  Player* const player = App::Player();
  // Null means that there is no player yet. Me() dereferences the result, so it may be used only
  // once there is one.
  return player ? &dynamic_cast<GVQPlayer&>(*player) : nullptr;
}

int& GVQPlayer::starsLevelBalance() {
  return PlayerHooks::Get().playingDailyChallenge() ? starsLevelBalanceDailyChallenge
                                                    : starsLevelBalanceNormal;
}

void GVQPlayer::SetLearned(FtuxId lesson) {
  // A lesson's number is the place of its bit, which HasLearned reads back: number 3 sets the bit
  // worth 8. The bits are stored, so a lesson has to keep its number.
  tutorialCompleted |= 1 << static_cast<int>(lesson);
  SoftSave();
}

void GVQPlayer::CreateNewPlayer(const std::string& newId) {
  Player::CreateNewPlayer(newId);
  starsLevelBalanceNormal = starsLevelBalanceDailyChallenge = 0;
  playingStarsFromGameplay = playingStarsFromMC = playingStarsFromFC = playingStarsFromRaid = 0;
  shields = tutorialCompleted = treesRegrown = forestServerId = 0;
  currentWordChestType = currentWordChestWordRequired = currentWordChestWordCompleted = 0;
  currentForestID = currentChestID = 1;
  forestMapData = ForestMaps::CreateStartingMap();
  ForestVersion = CURRENT_FOREST_VERSION;
  SetAcorns(MetaGame().PlayerInitialGoldenCurrency());
}

void GVQPlayer::LoadFromLocal() {
  Player::LoadFromLocal();
  shields = std::clamp(shields, 0, GVQGameEcon::MaxShields);  // two devices may have won some
  LocalDataIntegrityCheck();
}

// Acorns are spent, so the game server's copy is often the higher one, and must not refund them;
// the raid server brings them to a new device. Only a balance that was set by hand is taken.
void GVQPlayer::ProcessRemainingAttributes(const Json& server) {
  Json rest = server;
  if (!server["override_user_data"].Bool()) rest.Remove("stars");
  Player::ProcessRemainingAttributes(rest);
}

// A record without a map is either older than maps, or damaged: then only its trees are lost.
void GVQPlayer::LocalDataIntegrityCheck() {
  if (forestMapData.GetForestData()) return;
  // Noted before the version is raised, so that UpgradePlayer still answers true for the rest of
  // this run.
  upgraded_ = ForestVersion < CURRENT_FOREST_VERSION;
  ForestVersion = CURRENT_FOREST_VERSION;
  // Without a stored forest, the default of 1 would pass for an old position and put the player in
  // forest 2.
  if (upgraded_ && Prefs::HasKey("gvq_curr_forest")) {
    // Old records count forests from 0: position 2 becomes forest 3, whose chest is taken as
    // collected. A negative position counts as 0.
    const int position = std::max(currentForestID, 0);
    forestMapData = ForestMaps::MapDataV1ToV2Migration(position, currentForestGrowth);
    currentForestID = currentChestID = position + 1;
    if (CompanyDevices::CompanyDevice())
      Log::Error("[Data] Old forest data detected. Doing data migration.");
    return;
  }
  // A damaged record ends here, and so does an old one that has no stored forest.
  forestMapData = ForestMaps::CreateMap(currentForestID, 0, 0, false);
}

}  // namespace Groveline
