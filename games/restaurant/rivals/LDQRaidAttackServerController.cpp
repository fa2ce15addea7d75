/*
 * Sends the player's profile to the raid server and folds the answers back into the local player
 * and the economy. A reply goes through TryPostUpdate, which hands its "myself" part to
 * ProcessMyselfData and its "econ" part to ProcessKnobsData. The first usable "myself" brings the
 * server id that SetMapProfile and ResetForest need for their paths, and it alone can overwrite
 * local progress.
 */
#include "games/restaurant/rivals/LDQRaidAttackServerController.h"

#include "games/restaurant/model/LDQGameEcon.h"
#include "games/restaurant/model/LDQManager.h"
#include "games/restaurant/rivals/LDQRaidAttackManager.h"

#include <algorithm>

namespace Larderlux {

void LDQRaidAttackServerController::InitialRequest(OnReply onReply) {
  DoRequest(RequestType::POST, "/", Params(), onReply);
}

// Without a server id nothing is sent and onReply is not called, so a caller must not wait for it.
void LDQRaidAttackServerController::SetMapProfile(const Changes& changes, OnReply onReply) {
  if (Me().mapServerId < 1) return;
  Json params = Params();
  if (changes.level) params.Set("level", *changes.level);
  if (changes.map) params.Set("map", changes.map->Encode());
  if (changes.stars) params.Set("stars", *changes.stars);
  if (changes.shields) params.Set("shields", *changes.shields);
  // An empty name counts as left out, so this call cannot blank the name on the server.
  if (!changes.name.empty()) params.Set("name", changes.name);
  if (changes.avatarId) params.Set("avatar_id", *changes.avatarId);
  DoRequest(RequestType::PUT, Concat("/", Me().mapServerId), params, onReply);
}

void LDQRaidAttackServerController::ResetForest() {
  lastReply = {};
  if (Me().mapServerId >= 1)
    DoRequest(RequestType::PUT, Concat("/", Me().mapServerId, "/reset"), Params());
}

std::string LDQRaidAttackServerController::lastServerResponse() const {
  return lastReply.IsNull() ? std::string() : lastReply.WritePretty();
}

// ---- replies ----

void LDQRaidAttackServerController::TryPostUpdate(const Json& reply) {
  // The flag is looked at when a reply arrives, so a request already under way when it is set
  // changes nothing either.
  if (resetting) return;
  if (reply.Has("myself")) ProcessMyselfData(reply["myself"]);
  if (reply.Has("econ")) ProcessKnobsData(reply["econ"]);
}

static bool HasMap(const UserRestaurantProfile& profile) {
  return profile.map.TotalRestaurantItemsGrowthCount() > 0;
}

// A profile that the server has just made is not, nor one from an opening that was broken off.
static bool IsWorthTaking(const UserRestaurantProfile& kept) {
  // At different levels only the higher one counts: with the device at 5, a kept 7 is taken and a
  // kept 4 is not. A level above playerMaxLevel is refused.
  if (kept.level != Me().level())
    return kept.level > Me().level() && kept.level <= LDQGameEcon::playerMaxLevel;
  if (!HasMap(kept)) return kept.level > 1;
  // At equal levels the kept map must have come at least as far as the local one, and a tie goes
  // to the server.
  return LDQManager::IsGameStartFtuxFinished() &&
         kept.map.CurrentRestaurantStage(true) >=
             Me().restaurantMapData.CurrentRestaurantStage(true);
}

static void Restore(const UserRestaurantProfile& kept) {
  LDQPlayer& me = Me();
  me.avatarId = kept.avatarId;
  me.playerName = kept.name;
  me.currentChestID = kept.level;
  if (kept.level != me.level()) me.MoveTo(kept.level);
  // Assigned after MoveTo, so the kept map is the one that stands. A profile without items leaves
  // the local map as it is.
  if (HasMap(kept)) me.restaurantMapData = kept.map;
  me.LocalDataIntegrityCheck();
  // The kept count is capped before the larger one wins: with 2 here, 5 kept and a maximum of 3,
  // the player ends with 3.
  me.shields =
      std::max(me.shields, std::min(kept.shields, LDQGameEcon::Instance()->MaxShieldCount()));
  me.SetStars(std::max(me.stars(), kept.stars));
}

void LDQRaidAttackServerController::ProcessMyselfData(const Json& myself) {
  // Read before SetInitialResponseSuccess below changes the answer. Later replies get past the
  // next line only while the player has no server id, and then they supply the id without
  // restoring anything.
  const bool first = !IsInitialResponseSuccess();
  if (!first && Me().mapServerId >= 1) return;
  UserRestaurantProfile kept;
  kept.Decode(myself);
  // Returning before success is marked leaves the next reply to count as the first.
  if (kept.serverId < 1) return;

  LDQRaidAttackManager& hub = *Get<LDQRaidAttackManager>();
  Me().mapServerId = kept.serverId;
  if (first && IsWorthTaking(kept)) {
    Restore(kept);
    hub.ShowPlayerData();
  }
  SetInitialResponseSuccess();
  Me().SaveState();
  hub.Refresh(true);
}

void LDQRaidAttackServerController::ProcessKnobsData(const Json& econ) {
  LDQGameEcon::Instance()->ParseServerJsonKnobs(econ);
  hasParsedEcon = true;
}

}  // namespace Larderlux
