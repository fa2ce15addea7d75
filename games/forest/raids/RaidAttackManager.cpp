/*
 * Runs raids and attacks between the player's record, the raid server and the rivals kept in the
 * data controller. When the server responds, the manager fetches or registers the forest, then
 * pushes the player's state and fills both pools. A raid starts with prizes worked out here, which
 * the server's may replace until digging begins; KeepRaid saves it, TakeUpRaid restores it after a
 * break, and ConcludeRaid closes it. Since answers can arrive late, raidNumber_ ties each one to
 * the raid that asked for it.
 */
#include "games/forest/raids/RaidAttackManager.h"

#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/player/Prefs.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "engine/data/Json.h"
#include "engine/data/Random.h"
#include "engine/scene/World.h"
#include "features/raids/RaidAvatars.h"
#include "games/forest/ForestHooks.h"
#include "games/forest/model/GVQGameEconHelper.h"
#include "games/forest/model/GVQPlayer.h"
#include "games/forest/raids/RaidAttackDataController.h"
#include "games/forest/raids/RaidAttackServerController.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/WGWindowManager.h"

namespace Groveline {

DESCRIBE(RaidAttackManager, Component) {
  FUNCTIONS(OnServerResponded, OnStarsChanged, OnAttackReceived);
}
static const GameManager<RaidAttackManager> manager(kForestGame, "RaidAttackManager", 6,
                                                    InMinigames::kStays);

static const Step flush(kForestGame, ForestHooks::Get().flushPlayerData, 10, [] {
  if (RaidAttackManager* const raids = RaidAttackManager::Instance()) raids->FlushPlayerData();
});
static const Step reset(kForestGame, ForestHooks::Get().playerReset, 10, [] {
  RaidAttackManager* const raids = RaidAttackManager::Instance();
  if (!raids) return;
  const GVQPlayer& me = *GVQPlayer::Instance();
  // The old forest is cleared before the fresh one is sent; the other way round, the reset would
  // follow the new profile. This sends directly, since FlushPlayerData stays silent while the
  // server's forest is unknown.
  raids->ServerAPI()->ResetForest();
  raids->ServerAPI()->SetForestProfile({1, me.forestMapData, me.acorns(), me.shields});
});

void RaidAttackManager::InitKestrelSingleton() {
  // The controllers come before the observers and the acorn handler, as those handlers use them.
  dataController = object()->Add<RaidAttackDataController>();
  serverController = object()->Add<RaidAttackServerController>();
  notifyController = object()->Add<RaidAttackNotifyController>();
  NotificationCenter::DefaultCenter()->AddObserver(
      this, {"OnServerResponded", "OnStarsChanged", "OnAttackReceived"});
  VazezeZudozaZuvivir::OnAppleAwarded.Add(this, &RaidAttackManager::OnAcornsEarned);
}

// A chest holds its raids and attacks back while there is no rival, and the server may never
// answer.
void RaidAttackManager::OnStart() {
  // An attack's made-up rival gets a minTrees of 0.1 where a raid's gets 0, because an attack
  // needs a tree to chop.
  dataController->CacheRaidOpponents({MakeUpRival(0)}, true);
  dataController->CacheAttackOpponents({MakeUpRival(0.1f)}, true);
}

const AvatarConfig& RaidAttackManager::AvatarSpriteConfig() {
  return RaidAvatars::Config();
}

// ---- the player's forest ----

void RaidAttackManager::OnServerResponded() {
  // In the next frame, so that what the reply says of the forest is applied before it is sent back.
  const RaidServerClient::OnReply then(this, [this](const Json&) {
    After(0, "push", {this, &RaidAttackManager::FlushPlayerData});
    FillPools();
  });
  // Both requests end in the same reply handler, so a first contact and a later one go on alike.
  if (RaidAttackServerController::KnowsMyForest())
    serverController->GetForestProfile(then);
  else
    serverController->InitialRequest(then);
}

void RaidAttackManager::OnPause(bool paused) {
  // Coming back to the app refreshes the rivals but does not push the forest.
  if (paused || !RaidAttackServerController::KnowsMyForest()) return;
  serverController->GetForestProfile({this, [this](const Json&) { FillPools(); }});
}

// In the next frame, as a prize may come in several parts; a level tells the server at once.
void RaidAttackManager::OnAcornsEarned(int) {
  After(0, "push", {this, &RaidAttackManager::FlushPlayerData});
}

void RaidAttackManager::FlushPlayerData() {
  // A push still waiting for the next frame would send the same state again, so this one takes its
  // place.
  CancelTimer("push");
  if (RaidAttackServerController::KnowsMyForest())
    serverController->SetForestProfile({Me().currentForestID, Me().forestMapData, Me().acorns(),
                                        Me().shields, Me().properties->online_fb_id});
  // The refresh does not depend on the push above. It starts at -1, so the first flush fetches at
  // once; after a fetch at second 20, flushes up to second 620 skip it. The next time is set
  // before the request, so a failed one also waits out the interval.
  if (Time::now() <= nextRefreshEcon) return;
  nextRefreshEcon = Time::now() + REFRESH_ECON_INTERVAL;
  GetEcon();
}

void RaidAttackManager::SetShields(int count) {
  serverController->SetForestProfile({.shields = count});
}

void RaidAttackManager::GrowTree(int treeId, int growthCost,
                                 Callback<void(bool, const Json&)> callback) {
  serverController->GrowTree(treeId, growthCost, callback);
}

void RaidAttackManager::GetEcon() {
  serverController->GetEcon();
}

void RaidAttackManager::OnAttackReceived() {
  // Only marks that the lesson may be given; showing it is left to whoever reads the flag.
  if (!Me().HasLearned(FtuxId::Revenge)) isEligibleForRevengeFtux = true;
}

// ---- rivals ----

void RaidAttackManager::FillPools() {
  GetRaidOpponentPool();
  GetAttackOpponentPool();
}

Rival RaidAttackManager::MakeUpRival(float minTrees) const {
  return UserForestProfile::CreateDummyProfile(Me().currentForestID + Random().FromTo(-1, 1), true,
                                               minTrees, 0.99f);
}

void RaidAttackManager::GetRaidOpponentPool() {
  // The made-up rival goes in first, so a target exists while the request is under way. A server
  // list that isn't empty then clears the pool, and an empty one leaves the made-up rival there.
  dataController->CacheRaidOpponents({MakeUpRival(0)}, true);
  serverController->GetRaidOpponentPool({this, [this](const Json& reply) {
                                           dataController->CacheRaidOpponents(
                                               UserForestProfile::ListFrom(reply["pool"]), false);
                                         }});
}

void RaidAttackManager::GetAttackOpponentPool() {
  dataController->CacheAttackOpponents({MakeUpRival(0.1f)}, true);
  serverController->GetAttackOpponentPool({this, [this](const Json& reply) {
                                             Rivals pool =
                                                 UserForestProfile::ListFrom(reply["pool"]);
                                             // Real players without a tree to chop are dropped, as
                                             // an attack on them would have no target. If that
                                             // empties the list, the pool stays as it was.
                                             std::erase_if(pool, [](const Rival& r) {
                                               return !r->IsDummyAccount() && !r->HasTreeToChop();
                                             });
                                             dataController->CacheAttackOpponents(pool, false);
                                           }});
}

bool RaidAttackManager::CanRaid() const {
  // This makes a real draw and discards it, so the rival picked afterwards may be a different one.
  return dataController->GetRandomRaidOpponent() != nullptr;
}

bool RaidAttackManager::CanAttack() const {
  return dataController->GetRandomAttackOpponent() != nullptr;
}

Rival RaidAttackManager::GetRaidRandomOpponent() {
  // The pick is remembered as the raid in hand's rival, and is null when the pool is empty.
  return currentRaidOpponent = dataController->GetRandomRaidOpponent();
}

Rival RaidAttackManager::GetAttackRandomOpponent() {
  return currentAttackOpponent = dataController->GetRandomAttackOpponent();
}

void RaidAttackManager::GetRevengeOpponentPool(Callback<void(const Rivals&)> callback) {
  serverController->GetRevengeOpponentPool(
      [callback](const Json& reply) { callback(UserForestProfile::ListFrom(reply["revenges"])); });
}

void RaidAttackManager::GetFriendsOpponentPool(const std::vector<std::string>& fbids,
                                               Callback<void(const Rivals&)> callback) {
  serverController->GetFriendsOpponentPool(fbids, [callback](const Json& reply) {
    // An answer without "friends" is not passed on, so a caller can't take silence for an empty
    // list.
    if (reply.Has("friends")) callback(UserForestProfile::ListFrom(reply["friends"]));
  });
}

// ---- a raid, an attack ----

void RaidAttackManager::InitializeRaid(int opponentId, Action onComplete) {
  // An empty id marks the prizes as worked out here; OnRaidStarted sets it together with the
  // server's prizes.
  currentRaidId.clear();
  currentRaidPickerOptions = GVQGameEconHelper::GeneratePickerOptionsFromEligibleAcorns(
      GVQGameEconHelper::GetRandomRaidEligibleAcorns(Me().currentForestID));
  const auto started = [this, onComplete, number = ++raidNumber_](const Json& reply) {
    // If raid 5 was asked for and digging has since raised the number to 6, its answer is dropped
    // whole: neither the prizes nor onComplete follow. Otherwise holes already dug could change
    // their worth.
    if (number != raidNumber_) return;
    // Without a "raid" in the answer the local prizes stand, and onComplete is still called so the
    // raid can go on.
    if (reply.Has("raid")) OnRaidStarted(reply["raid"]);
    onComplete();
  };
  serverController->InitializeRaid(opponentId, {this, started});
}

// The server hears how a raid ended only when its own prizes were dug for.
void RaidAttackManager::OnRaidStarted(const Json& raid) {
  constexpr int kLargestPrize = 1'000'000;
  // The rival's fresh forest is kept even if the prizes below are turned down.
  if (raid["receiver_forest"].IsObject())
    dataController->AddOrUpdateServerProfileToCache(
        UserForestProfile::From(raid["receiver_forest"]));
  std::vector<int> prizes;
  for (const std::string& piece : Split(raid["chest_options"].Text(), "|"))
    if (int acorns = 0; FromText(piece, acorns) && acorns >= 0 && acorns <= kLargestPrize)
      prizes.push_back(acorns);
  // Pieces that are no number or out of range were skipped, so "100|0|250|0" gives four prizes and
  // is taken, while "100|x|250|0" gives three and leaves the local prizes and the empty id in
  // place.
  if (prizes.size() != kRaidSpots) return;
  currentRaidPickerOptions = prizes;
  currentRaidId = raid["id"].Text();
}

void RaidAttackManager::InitializeFtuxRaid(Action onComplete) {
  // Raising the number makes the answer to an earlier raid request stale, so it can't overwrite
  // the lesson's fixed prizes.
  ++raidNumber_;
  currentRaidId.clear();
  const int acorns = GVQGameEconHelper::GetRaidEligibleAcornsMinMax(3).y;
  // With 1200 acorns the spots hold 200, 0, 800 and 0; the divisions round down. No server is
  // asked, so onComplete runs before this method returns.
  currentRaidPickerOptions = {acorns / 6, 0, 2 * acorns / 3, 0};
  onComplete();
}

static constexpr std::string_view kBrokenOffRaid = "gvq_raid";

void RaidAttackManager::KeepRaid(const UserForestProfile& rival, const std::vector<int>& dug,
                                 bool isFtux) const {
  // Each call replaces the whole record, so `dug` must list all the holes so far, not just the
  // latest.
  Prefs::SetJson(kBrokenOffRaid, Json()
                                     .Set("id", currentRaidId)
                                     .Set("prizes", JsonList(currentRaidPickerOptions))
                                     .Set("dug", JsonList(dug))
                                     .Set("ftux", isFtux)
                                     .Set("rival", rival.EncodeStored()));
}

bool RaidAttackManager::IsRaidOpen() {
  // A full set of prizes is the sign of an open raid; ConcludeRaid deletes the record, and with it
  // the sign.
  return Prefs::GetJson(kBrokenOffRaid)["prizes"].size() == kRaidSpots;
}

bool RaidAttackManager::IsFtuxRaidOpen() {
  return Prefs::GetJson(kBrokenOffRaid)["ftux"].Bool();
}

std::vector<int> RaidAttackManager::TakeUpRaid(UserForestProfile& rival) {
  const Json raid = Prefs::GetJson(kBrokenOffRaid);
  // An empty result means either no open raid or one with nothing dug yet; IsRaidOpen tells them
  // apart. With no open raid, `rival` and the current prizes are left untouched.
  if (raid["prizes"].size() != kRaidSpots) return {};
  // An answer still on its way must not replace the prizes restored here.
  ++raidNumber_;
  currentRaidId = raid["id"].Text();
  currentRaidPickerOptions.clear();
  for (const Json& prize : raid["prizes"]) currentRaidPickerOptions.push_back(prize.Int());
  rival.Decode(raid["rival"]);
  std::vector<int> dug;
  for (const Json& spot : raid["dug"]) dug.push_back(spot.Int());
  return dug;
}

void RaidAttackManager::ConcludeRaid(const std::vector<int>& chosenIndexes) {
  Prefs::DeleteKey(kBrokenOffRaid);
  // The id is moved out as it is sent, so a second call can't conclude the same raid under it.
  serverController->ConcludeRaid(std::exchange(currentRaidId, {}), chosenIndexes);
}

void RaidAttackManager::ResolveAttack(int opponentId, int treeIndex,
                                      std::optional<bool> autoSuccess) {
  serverController->ResolveAttack(opponentId, treeIndex, autoSuccess);
}

// ---- windows ----

void RaidAttackManager::ShowConnectionRequired() {
  WGMessagePopup::TellOfflineNext();
}

void RaidAttackManager::HandleDeeplinkShowNews() {
  // While the manager or the window manager is absent the request is queued. Otherwise the flag is
  // cleared, which also drops an earlier queued request, so the window does not open twice.
  queueNewsPopup = !Instance() || !WGWindowManager::Instance();
  if (!queueNewsPopup) WindowRoutes::Windows().Show("GVQNewsPopup", true);
}

}  // namespace Groveline
