#include "games/forest/model/GVQPlayer.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/PlayerHooks.h"
#include "app/player/Prefs.h"
#include "app/player/SavedFields.h"
#include "app/support/CompanyDevices.h"
#include "engine/data/Log.h"
#include "features/forestmap/ForestMaps.h"

#include <algorithm>

ValueType ValueTraits<Groveline::Map>::Make() {
  using Groveline::Map;
  ValueType type;
  type.write = [](const void* map) { return static_cast<const Map*>(map)->Encode().Write(); };
  type.read = [](std::string_view text, void* map) {
    *static_cast<Map*>(map) = Map::Decode(Json::Parse(text).value_or(Json())).value_or(Map());
    return true;
  };
  type.copy = [](const void* from, void* to, const CopyMap&) {
    *static_cast<Map*>(to) = *static_cast<const Map*>(from);
  };
  return type;
}

namespace Groveline {

using This = GVQPlayer;
static const struct GVQPlayerFields : SavedFields<This, Player> {
  GVQPlayerFields() : SavedFields("GVQPlayer") {
    Stored<&This::ForestVersion>("gvq_forest_ver").Quick();
    Stored<&This::starsLevelBalanceNormal>("gvq_acnbal_tmp").Quick();
    Stored<&This::playingStarsFromGameplay>("gvq_acnbal_tmp_wgs").Quick();
    Stored<&This::playingStarsFromMC>("gvq_acnbal_tmp_wmc").Quick();
    Stored<&This::playingStarsFromFC>("gvq_acnbal_tmp_wfc").Quick();
    Stored<&This::playingStarsFromRaid>("gvq_acnbal_tmp_wra").Quick();
    Stored<&This::starsLevelBalanceDailyChallenge>("gvq_acnbal_tmp_dc").Quick();
    Stored<&This::shields>("gvq_shields").Quick();
    Stored<&This::tutorialCompleted>("gvq_tuts").Quick();
    Stored<&This::currentWordChestType>("gvq_wrdcht_type").Quick();
    Stored<&This::currentWordChestWordRequired>("gvq_wrdcht_req").Quick();
    Stored<&This::currentWordChestWordCompleted>("gvq_wrdcht_comp").Quick();
    Stored<&This::currentForestID>("gvq_curr_forest").Quick().IfMissing("1");
    Stored<&This::forestServerId>("gvq_frst_serv_id").Quick();
    Stored<&This::currentChestID>("gvq_curr_chest").Quick().IfMissing("1");
    Stored<&This::currentForestGrowth>("gvq_curr_growth").Quick();
    Stored<&This::forestMapData>("gvq_frst_mapdata").Quick();
    Stored<&This::lastKnownServerAcorns>("gvq_lst_serv_acorns").Quick().IfMissing("-1");
    Stored<&This::lastKnownServerShields>("gvq_lst_serv_shields").Quick().IfMissing("-1");
    Stored<&This::raidsSent>("gvq_raids_sent").Quick();
    Stored<&This::raidsReceived>("gvq_raids_rec").Quick();
    Stored<&This::attacksSent>("gvq_attacks_sent").Quick();
    Stored<&This::attacksReceived>("gvq_attacks_rec").Quick();
  }
} fields;

GVQPlayer* GVQPlayer::Instance() {
  Player* const player = App::Player();
  return player ? &dynamic_cast<GVQPlayer&>(*player) : nullptr;
}

int& GVQPlayer::starsLevelBalance() {
  return PlayerHooks::Get().playingDailyChallenge() ? starsLevelBalanceDailyChallenge
                                                    : starsLevelBalanceNormal;
}

void GVQPlayer::SetLearned(FtuxId lesson) {
  tutorialCompleted |= 1 << static_cast<int>(lesson);
  SoftSave();
}

void GVQPlayer::CreateNewPlayer(const std::string& newId) {
  Player::CreateNewPlayer(newId);
  starsLevelBalanceNormal = starsLevelBalanceDailyChallenge = 0;
  playingStarsFromGameplay = playingStarsFromMC = playingStarsFromFC = playingStarsFromRaid = 0;
  shields = tutorialCompleted = forestServerId = 0;
  currentWordChestType = currentWordChestWordRequired = currentWordChestWordCompleted = 0;
  currentForestID = currentChestID = 1;
  forestMapData = ForestMaps::CreateStartingMap();
  ForestVersion = CURRENT_FOREST_VERSION;
  SetAcorns(MetaGame().PlayerInitialGoldenCurrency());
}

void GVQPlayer::LoadFromLocal() {
  Player::LoadFromLocal();
  LocalDataIntegrityCheck();
}

// Acorns are spent, so the game server's copy is often the higher one, and must not refund them;
// the raid server brings them to a new device. Only a balance that was set by hand is taken.
void GVQPlayer::ProcessRemainingAttributes(const Json& server) {
  constexpr std::string_view kEchoed = "gvq_game_server_acorns";
  const int theirs = server["stars"].Int(-1);
  const bool setByHand =
      server["override_user_data"].Bool() && theirs != Prefs::GetInt(kEchoed, -1);
  Json rest = server;
  if (theirs >= 0) Prefs::SetInt(kEchoed, theirs);
  if (!setByHand && rest.Has("stars")) rest.Remove("stars");
  Player::ProcessRemainingAttributes(rest);
}

// A record without a map is either older than maps, or damaged: then only its trees are lost.
void GVQPlayer::LocalDataIntegrityCheck() {
  if (forestMapData.GetForestData()) return;
  upgraded_ = ForestVersion < CURRENT_FOREST_VERSION;
  ForestVersion = CURRENT_FOREST_VERSION;
  if (upgraded_ && Prefs::HasKey("gvq_curr_forest")) {
    const int position = std::max(currentForestID, 0);
    forestMapData = ForestMaps::MapDataV1ToV2Migration(position, currentForestGrowth);
    currentForestID = currentChestID = position + 1;
    if (CompanyDevices::CompanyDevice())
      Log::Error("[Data] Old forest data detected. Doing data migration.");
    return;
  }
  forestMapData = ForestMaps::CreateMap(currentForestID, 0, 0, false);
}

}  // namespace Groveline
