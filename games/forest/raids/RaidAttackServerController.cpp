#include "games/forest/raids/RaidAttackServerController.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/due/SameDraw.h"
#include "app/player/Deeds.h"
#include "app/player/Ledger.h"
#include "app/player/Prefs.h"
#include "engine/data/Random.h"
#include "features/raids/RaidAttackNotifyController.h"
#include "games/forest/model/GVQForestManager.h"
#include "games/forest/model/GVQGameEconHelper.h"
#include "games/forest/model/GVQPlayer.h"
#include "games/forest/raids/RaidAttackDataController.h"
#include "net/tracking/TrackerManager.h"

#include <algorithm>
#include <tuple>

namespace Groveline {

using enum RequestType;

namespace {

constexpr int kMostAcorns = 1'000'000'000;

bool HasForestId() {
  return Me().forestServerId >= 1;
}

std::string MyPath(std::string_view rest = {}) {
  return Concat("/", Me().forestServerId, rest);
}

// All that others ever did to a forest: the number of their blows, and what these took.
struct Losses {
  int blows = 0, acorns = 0, shields = 0, trees = 0;

  static Losses From(const Json& json) {
    const auto count = [&](std::string_view name) {
      return std::clamp(json[name].Int(), 0, kMostAcorns);
    };
    return {count("blows"), count("acorns"), count("shields"), count("trees")};
  }
  Json Encode() const {
    return Json()
        .Set("blows", blows)
        .Set("acorns", acorns)
        .Set("shields", shields)
        .Set("trees", trees);
  }
};

// How far this device and the server have come with each other. It is saved in the same frame as
// the player's record, and so in one piece with it.
struct Account {
  static constexpr std::string_view kKey = "gvq_raid_account";

  std::string user;
  int revision = 0;  // of the last profile sent
  Losses settled;    // those that the player's record shows

  static Account Load() {
    const Json json = Prefs::GetJson(kKey);
    return {json["user"].Text(), json["revision"].Int(), Losses::From(json["settled"])};
  }
  void Save() const {
    const Deeds::TimePasses noDeed;
    Prefs::SetJson(
        kKey, Json().Set("user", user).Set("revision", revision).Set("settled", settled.Encode()));
  }
};

std::tuple<int, int> Progress(int level, const Map& map) {
  return {level, map.CurrentForestGrowth(true)};
}

bool IsWholeForest(const UserForestProfile& profile) {
  const auto* const spots = profile.map.GetForestData();
  return spots && std::ssize(*spots) == ForestMaps::GetForestEconData(profile.level).stages;
}

// Whoever reached that forest has had its chest; that of the forest in hand may still wait.
void TakeForest(const UserForestProfile& profile) {
  if (profile.level > Me().currentForestID) Me().currentChestID = profile.level;
  Me().currentForestID = profile.level;
  Me().forestMapData = profile.map;
}

void TakeCounts(const UserForestProfile& profile) {
  Me().raidsSent = profile.raidsSent;
  Me().raidsReceived = profile.raidsReceived;
  Me().attacksSent = profile.attacksSent;
  Me().attacksReceived = profile.attacksReceived;
  Me().lastKnownServerAcorns = profile.acorns;
  Me().lastKnownServerShields = profile.shields;
}

void Post(std::string_view notice) {
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, notice);
}

}  // namespace

bool RaidAttackServerController::KnowsMyForest() {
  return IsInitialResponseSuccess() && HasForestId() && Account::Load().user == Me().id;
}

// ---- the player's forest ----

void RaidAttackServerController::InitialRequest(OnReply callback) {
  DoRequest(POST, "/", Params().Set("map", Me().forestMapData.Encode()),
            [callback](const Json& reply) {
              if (const int id = reply["myself"]["id"].Int(); id >= 1 && id != Me().forestServerId)
                Me().forestServerId = 0;  // not the forest that this device knew
              callback(reply);
            });
}

void RaidAttackServerController::GetForestProfile(OnReply callback) {
  if (!HasForestId()) return;
  const OnFailure forgotten(this, [this, callback](std::string_view, const Json& reply) {
    if (reply["error_status"].Int() == 404) InitialRequest(callback);
  });
  DoRequest(GET, MyPath(), Params(), callback, true, forgotten);
}

void RaidAttackServerController::SetForestProfile(const ProfileUpdate& update, OnReply callback) {
  if (!HasForestId()) return;
  Json params = Params();
  if (update.level) params.Set("level", *update.level);
  if (update.map) params.Set("map", update.map->Encode());
  if (update.acorns) params.Set("acorns", *update.acorns);
  if (update.shields) params.Set("shields", *update.shields);
  if (!update.fbid.empty()) params.Set("fbid", update.fbid);

  Account account = Account::Load();
  ++account.revision;
  account.Save();
  const OnReply sent = [update, callback](const Json& reply) {
    Me().lastKnownServerAcorns = update.acorns.value_or(Me().lastKnownServerAcorns);
    Me().lastKnownServerShields = update.shields.value_or(Me().lastKnownServerShields);
    callback(reply);
  };
  DoRequest(PUT, MyPath(Concat("?revision=", account.revision, "&blows=", account.settled.blows)),
            params, sent);
}

void RaidAttackServerController::GrowTree(int treeId, int growthCost,
                                          Callback<void(bool, const Json&)> callback) {
  if (!HasForestId()) return;
  DoRequest(
      POST, MyPath(Concat("/grow/", treeId)), Params().Set("acorns", growthCost),
      [callback, growthCost](const Json& reply) {
        Me().lastKnownServerAcorns -= growthCost;
        callback(true, reply);
      },
      true, [callback](std::string_view, const Json& reply) { callback(false, reply); });
}

void RaidAttackServerController::ResetForest() {
  // Its reply is not applied: the record was reset before, and goes to the server next.
  if (HasForestId()) DoRequest(PUT, MyPath("/reset"), Params(), {}, false);
}

void RaidAttackServerController::GetEcon() {
  DoRequest(GET, "/econ", Params());
}

// ---- other forests ----

void RaidAttackServerController::GetRaidOpponentPool(OnReply callback) {
  if (!HasForestId()) return;
  const int level = Me().currentForestID;
  DoRequest(GET, "/raid/pool",
            Params()
                .Set("forest_id", Me().forestServerId)
                .Set("acorns", GVQGameEconHelper::GetRaidEligibleAcornsMinMax(level).y)
                .Set("base_level", level),
            callback);
}

void RaidAttackServerController::InitializeRaid(int opponentId, OnReply callback) {
  if (!HasForestId()) return;
  DoRequest(POST, "/raid/", Params().Set("receiver_forest_id", opponentId), callback);
}

void RaidAttackServerController::ConcludeRaid(std::string_view raidId,
                                              const std::vector<int>& chosenIndexes,
                                              OnReply callback) {
  if (!HasForestId() || raidId.empty() || chosenIndexes.empty()) return;
  std::vector<std::string> indexes;
  for (const int index : chosenIndexes) indexes.push_back(ToText(index));
  DoRequest(PUT, "/raid/" + EscapeUrl(raidId),
            Params().Set("selected_option_indexes", Join(indexes, "|")), callback);
}

void RaidAttackServerController::GetAttackOpponentPool(OnReply callback) {
  if (!HasForestId()) return;
  DoRequest(GET, "/attack/pool",
            Params().Set("forest_id", Me().forestServerId).Set("base_level", Me().currentForestID),
            callback);
}

void RaidAttackServerController::GetRevengeOpponentPool(OnReply callback) {
  DoRequest(GET, MyPath("/revenges/"), Params(), callback);
}

void RaidAttackServerController::GetFriendsOpponentPool(const std::vector<std::string>& fbids,
                                                        OnReply callback) {
  Json list = Json::EmptyArray();
  for (const std::string& id : fbids) list.Add(id);
  DoRequest(GET, "/attack/friends/", Params().Set("fbids", list), callback);
}

void RaidAttackServerController::ResolveAttack(int opponentId, int treeId,
                                               std::optional<bool> autoSuccess, OnReply callback) {
  Json params = Params().Set("tree_id", treeId);
  if (autoSuccess) params.Set("auto_success", *autoSuccess);
  DoRequest(POST, Concat("/attack/", opponentId), params, callback);
}

// ---- what any reply may carry ----

void RaidAttackServerController::TryPostUpdate(const Json& reply) {
  if (reply["myself"].IsObject()) ProcessMyselfData(reply["myself"]);
  if (const Json& econ = reply["econ"]; econ.IsObject()) {
    GVQGameEcon::Instance()->ParseServerJsonKnobs(econ);
    GVQGameEcon::Instance()->CacheServerJsonKnobs(econ);
  }
}

void RaidAttackServerController::ProcessMyselfData(const Json& myself) {
  const Rival profile = UserForestProfile::From(myself);
  const bool known = KnowsMyForest();
  if (known ? profile->serverId != Me().forestServerId : profile->serverId < 1) return;
  if (!myself.Has("acorns") || profile->acorns < 0 || profile->acorns > kMostAcorns) return;
  Get<RaidAttackDataController>()->QA_myself = profile;
  if (known)
    FollowMyForest(myself, *profile);
  else
    MeetMyForest(myself, *profile);
}

// Of the two forests the one that is further on counts; a new one on the server never is.
void RaidAttackServerController::MeetMyForest(const Json& myself,
                                              const UserForestProfile& profile) {
  const bool firstEver = !IsInitialResponseSuccess();
  Me().forestServerId = profile.serverId;
  Account{Me().id, myself["revision"].Int(), Losses::From(myself["losses"])}.Save();
  SetInitialResponseSuccess();
  if (Me().UpgradePlayer()) {
    Me().SaveState();
    return Get<RaidAttackDataController>()->ProcessNewsArticles(profile.news);
  }

  const bool further =
      IsWholeForest(profile) &&
      Progress(profile.level, profile.map) > Progress(Me().currentForestID, Me().forestMapData);
  if (further)
    TakeForest(profile);
  else
    ApplyPossibleAttacksOnMap(myself["attacks_to_apply"].Int());
  // One balance, kept here and there.
  if (firstEver)
    Me().SetAcorns(std::max(Me().acorns(), profile.acorns));
  else if (further)
    Me().SetAcorns(profile.acorns);
  if (further) Me().shields = std::clamp(profile.shields, 0, GVQGameEcon::MaxShields);
  TakeCounts(profile);
  Me().SaveState();
  Post("OnStarsUpdated");
  Post("OnShieldBalanceUpdated");
  Get<RaidAttackNotifyController>()->Notify(RaidAttackNotifyType::OnPlayerDataUpdated);
}

// Of his forest the server tells only what others did to it. Where another device got further, that
// comes with its save.
void RaidAttackServerController::FollowMyForest(const Json& myself,
                                                const UserForestProfile& profile) {
  const Deeds::TimePasses noDeed;  // though he may touch something as the reply comes
  Account account = Account::Load();
  Losses fresh;
  if (myself.Has("losses")) {
    const Losses all = Losses::From(myself["losses"]);
    if (all.blows < account.settled.blows) return;  // overtaken by a later reply
    if (all.blows > account.settled.blows) {
      fresh = {.acorns = all.acorns - account.settled.acorns,
               .shields = all.shields - account.settled.shields,
               .trees = all.trees - account.settled.trees};
      account.settled = all;
    }
  } else {  // a server that keeps no tally: what has changed since its last word
    const auto less = [](int before, int now) { return before < 0 ? 0 : before - now; };
    fresh = {.acorns = less(Me().lastKnownServerAcorns, profile.acorns),
             .shields = std::max(less(Me().lastKnownServerShields, profile.shields), 0),
             .trees = myself["attacks_to_apply"].Int()};
  }
  account.revision = std::max(account.revision, myself["revision"].Int());
  account.Save();

  auto& data = *Get<RaidAttackDataController>();
  data.shieldsInitialCount = Me().shields;
  const bool mapChanged =
      ApplyPossibleAttacksOnMap(fresh.trees) || TakeBackAttacksOnMap(-fresh.trees);
  ApplyAcornsLost(fresh.acorns);
  ApplyPossibleShieldsLost(fresh.shields);
  TakeCounts(profile);
  Me().SoftSave();
  // A forest in sight must not show a tree that no longer stands.
  if (mapChanged)
    Get<RaidAttackNotifyController>()->Notify(RaidAttackNotifyType::OnPlayerDataUpdated);
  const bool hasLessHappened = std::min({fresh.acorns, fresh.shields, fresh.trees}) < 0;
  if (hasLessHappened) data.SetNewsArticles(profile.news);
  data.ProcessNewsArticles(profile.news);
}

void RaidAttackServerController::ApplyAcornsLost(int loss) {
  loss = std::min(loss, Me().acorns());
  if (loss == 0) return;
  if (loss > 0) {
    App::Tracker()->track("Golden Currency Spent",
                          Json().Set("Amount Spent", loss).Set("Source", "Raided"));
    acornsLostBetweenSessions = loss;
  }
  const Ledger::Once goesWithTheForest;  // each save notes which blows it has felt
  Me().SetAcorns(Me().acorns() - loss);
  Post("OnStarsUpdated");
}

// Drawn among the trees that stand: the news has told of each one that fell. On each of his devices
// the same ones fall.
bool RaidAttackServerController::ApplyPossibleAttacksOnMap(int attacks) {
  constexpr int kMostAtOnce = 10;
  std::vector<MapItem>* const spots = Me().forestMapData.GetForestData();
  if (!spots || attacks < 1) return false;
  // The server may not have heard of the last tree, with which the next forest was won.
  const GVQForestManager* const forest = GVQForestManager::Instance();
  if (forest && forest->IsAtMaxGrowth() && !forest->IsAtLastForest()) return false;
  std::vector<MapItem*> standing;
  for (MapItem& spot : *spots)
    if (spot.IsTree() && spot.status == MapItem::kGrown) standing.push_back(&spot);
  const SameDraw draw(Concat("trees felled by ", Account::Load().settled.blows, " blows"));
  Random().Shuffle(standing);
  standing.resize(std::min<size_t>(standing.size(), std::min(attacks, kMostAtOnce)));
  for (MapItem* const tree : standing) tree->status = MapItem::kDamaged;
  return !standing.empty();
}

// They never were: the server's clock had been ahead. For a tree that the player has grown again he
// gets what that took, half of its price.
bool RaidAttackServerController::TakeBackAttacksOnMap(int attacks) {
  std::vector<MapItem>* const spots = Me().forestMapData.GetForestData();
  if (!spots || attacks < 1) return false;
  for (MapItem& spot : *spots)
    if (attacks > 0 && spot.IsTree() && spot.status == MapItem::kDamaged) {
      spot.status = MapItem::kGrown;
      --attacks;
    }
  const int growth = std::max(Me().forestMapData.CurrentForestGrowth(true) - 1, 0);
  const int price = ForestMaps::GetForestEconData(Me().currentForestID).GetGrowthCost(growth);
  ApplyAcornsLost(-attacks * price / 2);
  return true;
}

// Less than none are given back.
void RaidAttackServerController::ApplyPossibleShieldsLost(int lost) {
  if (lost == 0) return;
  const Ledger::Once goesWithTheForest;
  Me().shields = std::clamp(Me().shields - lost, 0, GVQGameEcon::MaxShields);
  Post("OnShieldBalanceUpdated");
}

}  // namespace Groveline
