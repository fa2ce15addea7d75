/*
 * Keeps the restaurant player's progress on the device and reconciles it with the server's copy.
 * The field table ties members to their storage keys, loading then repairs values that are out of
 * range, and the map is made to match the level. Server data passes through ShouldTakeServerData,
 * which judges whether a copy is newer, and TrustServerData, which takes it over field by field. A
 * change of level there ends in MoveTo, because the map has to belong to the level.
 */
#include "games/restaurant/model/LDQPlayer.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/SavedFields.h"
#include "engine/data/Random.h"
#include "features/raids/RaidAvatars.h"
#include "features/raids/RaidServerClient.h"
#include "games/restaurant/model/LDQGameEconHelper.h"

#include <algorithm>

namespace Larderlux {

// The IfMissing values repeat the defaults of LDQProgress, so a change to one needs the same
// change in the other. The Sent names of spins, total_spinned and tutorial_completed are the ones
// that TrustServerData reads back.
static const struct LDQPlayerFields : SavedFields<LDQPlayer, Player> {
  LDQPlayerFields() : SavedFields("LDQPlayer") {
    Stored<&LDQPlayer::MapVersion>("ldq_map_ver");
    Stored<&LDQPlayer::spins>("ldq_spins").Quick().IfMissing("8").Sent("spins");
    Stored<&LDQPlayer::totalSpinned>("ldq_total_spinned").IfMissing("-1").Sent("total_spinned");
    Stored<&LDQPlayer::shields>("ldq_shields");
    Stored<&LDQPlayer::tutorialCompleted>("ldq_tutorial_completed")
        .Taught()
        .Sent("tutorial_completed");
    Stored<&LDQPlayer::auto_spin_tutorial_completed>("ldq_auto_spin_tuts").Taught();
    Stored<&LDQPlayer::revenge_tutorial_completed>("ldq_revenge_tuts").Taught();
    Stored<&LDQPlayer::watch_ads_spin_tutorial_completed>("ldq_watch_ads_spin_tuts").Taught();
    Stored<&LDQPlayer::bet_multiplier_tutorial_completed>("ldq_bet_multiplier_tuts").Taught();
    Stored<&LDQPlayer::extra_shield_4th_tutorial_completed>("ldq_extra_4th_shield_tuts").Taught();
    Stored<&LDQPlayer::extra_shield_5th_tutorial_completed>("ldq_extra_5th_shield_tuts").Taught();
    Stored<&LDQPlayer::increase_rechargeable_spin_tutorial_completed>(
        "ldq_increase_rechargeable_spin_tuts")
        .Taught();
    Stored<&LDQPlayer::mapServerId>("ldq_map_serv_id");
    Stored<&LDQPlayer::avatarId>("ldq_avatarId").IfMissing("-1");
    Stored<&LDQPlayer::playerName>("ldq_player_name");
    Stored<&LDQPlayer::currentChestID>("ldq_curr_chest").IfMissing("1");
    Stored<&LDQPlayer::restaurantMapData>("ldq_frst_mapdata");
    Stored<&LDQPlayer::repairs>("ldq_repairs");
    Stored<&LDQPlayer::lastRechargeCollected>("ldq_last_recharge_collected");
    Stored<&LDQPlayer::raidsReceived>("ldq_raids_rec");
    Stored<&LDQPlayer::attacksReceived>("ldq_attacks_rec");
    Stored<&LDQPlayer::lastFiveAttackResults>("ldq_attack_results");
  }
} fields;

LDQPlayer* LDQPlayer::Instance() {
  Player* const player = App::Player();
  return player ? &dynamic_cast<LDQPlayer&>(*player) : nullptr;
}

int LDQPlayer::CompleteFTUX(LDQFTUXType step) {
  // Each step owns one bit, so completing it twice changes nothing: a step with the value 3 adds 8
  // to the mask.
  tutorialCompleted |= 1 << static_cast<int>(step);
  SaveState();
  return tutorialCompleted;
}

void LDQPlayer::MoveTo(int restaurant) {
  restaurantMapData = LDQGameEconHelper::CreateMap(restaurant, false);
  SetLevel(restaurant);
}

void LDQPlayer::FillInGuestProfile() {
  if (playerName.empty()) playerName = Format("Guest_{0}", Random().FromTo(1000, 9999));
  // Avatar 0 is a valid choice and is kept; only a negative id is replaced.
  if (avatarId < 0) avatarId = Random().Below(RaidAvatars::kCount);
}

void LDQPlayer::LocalDataIntegrityCheck() {
  // A fresh map of the level supplies the objects, and only stars and statuses are carried over.
  Map sound = LDQGameEconHelper::CreateMap(level(), false);
  sound.StarCollected = restaurantMapData.StarCollected;
  if (const auto* const held = restaurantMapData.GetRestaurantData()) {
    std::vector<MapItem>& items = *sound.GetRestaurantData();
    // Statuses are matched by position, up to the shorter list. If 3 objects were held and the
    // level has 5, the last two stay as CreateMap made them.
    for (size_t i = 0; i < std::min(items.size(), held->size()); ++i)
      items[i].status = (*held)[i].status;
  }
  if (sound != restaurantMapData) restaurantMapData = std::move(sound);
}

void LDQPlayer::CreateNewPlayer(const std::string& newId) {
  Player::CreateNewPlayer(newId);
  static_cast<LDQProgress&>(*this) = {};
  // Comes after the reset above, which would otherwise leave an empty map.
  restaurantMapData = LDQGameEconHelper::CreateStartingMap();
  MapVersion = CURRENT_MAP_VERSION;
  mapServerId = 0;
  SetStars(MetaGame().PlayerInitialGoldenCurrency());
}

void LDQPlayer::LoadFromLocal() {
  Player::LoadFromLocal();
  spins = std::max(spins, 0);
  // Two devices may have won some.
  shields = std::clamp(shields, 0, LDQGameEcon::Instance()->MaxShieldCount());
  // Needs the level and the map, so it runs after the base class has loaded them.
  LocalDataIntegrityCheck();
}

// In the same restaurant, the copy with more spins played is the newer one. An opening that was
// broken off is never worth taking.
bool LDQPlayer::ShouldTakeServerData(const Json& server) const {
  if (Player::ShouldTakeServerData(server)) return true;
  const int steps = server["tutorial_completed"].Int();
  // A missing count reads as -1, which is never greater than the local one. At the same level, 240
  // spins on the server win over 200 here.
  return (steps >> static_cast<int>(LDQFTUXType::complete_ftux_9) & 1) &&
         server["level"].Int() == level() && server["total_spinned"].Int(-1) > totalSpinned;
}

void LDQPlayer::TrustServerData(const Json& server) {
  if (isGotDataFromServer) return;
  // Later calls in this run are ignored once an answer has carried the tutorial mask; an answer
  // without it leaves the way open for another.
  isGotDataFromServer = server.Has("tutorial_completed");
  const auto take = [&](std::string_view name, int& count) {
    // A missing, negative or huge number leaves the local value alone, but a valid lower one does
    // replace it.
    if (const int told = server[name].Int(-1); told >= 0 && told <= 1'000'000'000) count = told;
  };
  take("spins", spins);
  take("total_spinned", totalSpinned);
  take("tutorial_completed", tutorialCompleted);

  // Read before the base class takes the data, so that a change of level can be noticed
  // afterwards.
  const int before = level();
  if (server["level"].Int() > before) {
    // What another device has built is kept by the raid server, which must not hear of this map.
    RaidServerClient::ForgetInitialResponse();
    mapServerId = 0;
  }
  Player::TrustServerData(server);
  const bool moved = level() != before;
  // The new restaurant starts with nothing built.
  if (moved) MoveTo(level());
  SaveState();
  NotificationCenter& notices = *NotificationCenter::DefaultCenter();
  // Posted after the save, so listeners read the finished state.
  notices.PostNotification(nullptr, "OnSpinAmountUpdate");
  if (moved) notices.PostNotification(nullptr, "OnPlayerDataUpdated");
}

}  // namespace Larderlux
