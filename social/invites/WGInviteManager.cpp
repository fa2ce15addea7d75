/*
 * Asks the server for this player's profile, works out which invited friends are still to be paid
 * for, and pays for them and for the chests. After the first server sync, scene loads and returns
 * to the app lead through SyncSoon to GetPlayerProfile, whose answer fills needCoinedFriendIDs.
 * RewardInviteSuccessfull moves those ids to coinedFriendIDs, and the chests count that second
 * list from lastIndexTierRewardCollected_ on. Each payment has to be followed by SaveProgression,
 * or it would be owed again at the next start.
 */
#include "social/invites/WGInviteManager.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/NotificationCenter.h"
#include "app/Rewards.h"
#include "app/SceneManagers.h"
#include "app/ZareRir.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/JoinedSetting.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/CompanyDevices.h"
#include "common/Base36.h"
#include "device/apps/InstalledAppsPlugin.h"
#include "economy/purchases/InAppPurchasesManager.h"
#include "engine/data/Clock.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/scene/World.h"
#include "net/JsonApiRequester.h"
#include "net/tracking/TrackingComponent.h"
#include "social/invites/InviteEcon.h"
#include "ui/windows/StartPopups.h"

#include <algorithm>
#include <climits>

DESCRIBE(WGInviteManager, Component) {
  Function(ZareRir::ON_SERVER_DATA_SYNC, &WGInviteManager::OnServerSync);
}
// Only games that support the inviter get a manager, so Instance() can be null, and the static
// methods that need one check for it.
static const SceneManagers::Entry manager(kAllGames, "WGInviteManager", {SceneType::Bootstrap}, 60,
                                          [](SceneObject& object) {
                                            if (MetaGame().supportsFriendInviter())
                                              object.Add<WGInviteManager>();
                                          });

static std::string& lastResponse = PerWorld();

static const InviteEcon& Econ() {
  return InviteEcon::Get();
}

static bool Has(const std::vector<int>& ids, int id) {
  return std::ranges::find(ids, id) != ids.end();
}

bool WGInviteManager::IsEnabled() {
  return Econ().FInviterEnabled;
}

bool WGInviteManager::isV2() {
  return App::Game() == GameId::Lexomire || App::Game() == GameId::Pocketril;
}

// Asked anew: at the first synchronisation the plugin may not be up yet.
bool WGInviteManager::IsWhatsAppInstalled() {
  return InstalledAppsPlugin::IsInstalled("com.whatsapp");
}

// Pads with zeros on the left to five characters: 36 is "10" in base 36 and becomes "00010". The
// min keeps the unsigned subtraction from wrapping when a code is longer than five.
std::string WGInviteManager::FriendCodeOf(int memberId) {
  constexpr size_t kShortest = 5;
  const std::string code = Base36::Encode(memberId);
  return std::string(kShortest - std::min(kShortest, code.size()), '0') + code;
}

// ---- what is kept ----

// The friends of both devices, and the chests of the one that has opened more.
static Json OfBoth(const Json& own, const Json& other) {
  // Compared as pairs, the base first, because a golden chest raises the base and puts the tier
  // back to 0: (50, 0) is further on than (0, 20). A missing number counts as -1 and loses to a 0;
  // on a tie the own record stays.
  const auto chests = [](const Json& record) {
    return std::pair(record["index_invites_rwd"].Int(-1), record["last_invites_rwd"].Int(-1));
  };
  constexpr std::string_view kFriends = "coined_friend";
  Json joined = chests(own) < chests(other) ? other : own;
  return joined.Set(kFriends, JoinedSetting::AllOfBoth(own[kFriends], other[kFriends]));
}
static const JoinedSetting joinedFriends(WGInviteManager::PROGRESSION_KEY, OfBoth);

void WGInviteManager::InitKestrelSingleton() {
  object()->Survive();
  NotificationCenter::DefaultCenter()->AddObserver(this, ZareRir::ON_SERVER_DATA_SYNC);
  hasProgression_ = LoadProgression();
}

// A damaged record counts as none: read as an empty one, it would pay for every friend again.
bool WGInviteManager::LoadProgression() {
  const Json record = Prefs::GetJson(PROGRESSION_KEY);
  const int tier = record["last_invites_rwd"].Int(-1), base = record["index_invites_rwd"].Int(-1);
  // Gathered apart and handed over only after the checks, so a record that is refused leaves the
  // fields at their starting values.
  std::vector<int> paid;
  for (const Json& id : record["coined_friend"])
    if (!FromText(id.Text(), paid.emplace_back())) return false;
  if (!record["coined_friend"].IsArray() || tier < 0 || base < 0) return false;

  inviteCode_ = record["invite_code"].Text();
  memberId_ = record["member_id"].Int();
  lastInviteTierCollected_ = tier;
  lastIndexTierRewardCollected_ = base;
  coinedFriendIDs = std::move(paid);
  return true;
}

// On disk at the end of the frame, together with the coins that were paid for it.
void WGInviteManager::SaveProgression() {
  Prefs::SetJson(PROGRESSION_KEY, Json()
                                      .Set("invite_code", inviteCode_)
                                      .Set("member_id", memberId_)
                                      .Set("last_invites_rwd", lastInviteTierCollected_)
                                      .Set("index_invites_rwd", lastIndexTierRewardCollected_)
                                      .Set("coined_friend", JsonList(coinedFriendIDs)));
  hasProgression_ = true;
}

// ---- when to ask the server ----

int WGInviteManager::ProfileSyncSec() {
  if (!App::Configuration()->appConfig->IsProduction()) return 15;
  return CompanyDevices::CompanyDevice() ? 20 : 600;
}

bool WGInviteManager::ShouldSyncWServer() const {
  return IsEnabled() && (Clock::utcNow() - lastProfileSync).totalSeconds() >= ProfileSyncSec();
}

void WGInviteManager::SyncSoon(float seconds) {
  if (ShouldSyncWServer()) After(seconds, {}, {this, &WGInviteManager::GetPlayerProfile});
}

// Meant to run once: it stops observing first, as a second pass would add another hook to
// OnSceneLoaded.
void WGInviteManager::OnServerSync() {
  NotificationCenter::DefaultCenter()->RemoveObserver(this, ZareRir::ON_SERVER_DATA_SYNC);
  SceneDictator::Instance()->OnSceneLoaded.Add(this, [this](SceneType) { SyncSoon(1); });
  SyncSoon(2.5f);
  ParseInstallCode();
}

static bool ValidIntentPause() {
  return TrackingComponent::LastIntent() == TrackingComponent::AppPauseIntent::None &&
         !InAppPurchasesManager::inPurchaseIntent();
}

// Acts on the return only. The install code is looked for each time, since the attribution label
// may come late; the profile is asked for only if the pause was not the app's own doing, such as a
// purchase.
void WGInviteManager::OnPause(bool paused) {
  if (paused || !App::HasAppStarted()) return;
  ParseInstallCode();
  if (ValidIntentPause()) SyncSoon(1);
}

// ---- the friends ----

void WGInviteManager::GetPlayerProfile() {
  App::ApiRequester()->DoPost("/api/word/profiles", Json().Set("id", App::Player()->id),
                              {this, &WGInviteManager::OnPlayerProfileResponse});
  // Stamped when asking, not when the answer comes, so that a scene loaded in between does not ask
  // again.
  lastProfileSync = Clock::utcNow();
}

void WGInviteManager::OnPlayerProfileResponse(const Json& answer) {
  if (CompanyDevices::CompanyDevice()) {
    lastResponse = answer.WritePretty();
    Log::Info("OnPlayerProfileResponse\n", lastResponse);
  }
  // No answer at all takes the stamp back, so the next occasion may ask without waiting out the
  // interval.
  if (answer.IsNull()) lastProfileSync = {};
  if (answer["profile"].IsNull()) return;
  memberId_ = answer["profile"]["m_id"].Int(memberId_);
  inviteCode_ = FriendCodeOf(memberId_);
  // Fake friends from the debug page stay until they are collected; a list from the server would
  // replace them.
  if (answer["invites"].IsArray() && !HACKFakeInvitedAdded) UpdatePendingFriends(answer["invites"]);
  StartPopups::TellOnceFree(&WGInviteManager::OfferReward);
  Announce();
}

// Rebuilds the pending list from the server's. The level must be above the knob: with 10, a friend
// on level 10 does not count yet and one on level 11 does. An entry without a level reads as
// INT_MIN and never passes.
void WGInviteManager::UpdatePendingFriends(const Json& invites) {
  needCoinedFriendIDs.clear();
  for (const Json& invited : invites) {
    const int id = invited["m_id"].Int(INT_MIN);
    if (!Has(coinedFriendIDs, id) && invited["level"].Int(INT_MIN) > Econ().FInviterLevelComplete)
      needCoinedFriendIDs.push_back(id);
  }
  if (hasProgression_) return;
  // These may have been paid for on another device.
  Log::Info("WGInviteManager: Ignore invites: ", JsonList(needCoinedFriendIDs));
  MarkPendingAsPaid();
  // With the base at the size of the list the chests start from zero: four friends found now give
  // 4 - 4 = 0, and the next one is the first to be paid for and to count.
  lastIndexTierRewardCollected_ = static_cast<int>(coinedFriendIDs.size());
  SaveProgression();
}

void WGInviteManager::MarkPendingAsPaid() {
  for (const int id : std::exchange(needCoinedFriendIDs, {})) coinedFriendIDs.push_back(id);
}

void WGInviteManager::Announce() {
  NotificationCenter::DefaultCenter()->PostNotification(this, ON_INVITES_READY);
}

int WGInviteManager::RewardCoinsCount() const {
  return PendingInvites() * Econ().FInviterCoinsReward;
}

bool WGInviteManager::RewardAvailable() {
  return Instance() && Instance()->RewardCoinsCount() > 0;
}

int WGInviteManager::TotalValidInvites() {
  return Instance() ? static_cast<int>(Instance()->coinedFriendIDs.size()) : 0;
}

void WGInviteManager::RewardInviteSuccessfull() {
  HACKFakeInvitedAdded = false;
  if (needCoinedFriendIDs.empty()) return;
  // Copied first, since MarkPendingAsPaid empties the pending list. Each friend is then paid for
  // apart, under a key with his id.
  const std::vector<int> friends = needCoinedFriendIDs;
  MarkPendingAsPaid();
  for (const int id : friends) {
    const Ledger::Once once(Concat("friend ", id));
    Rewards::Give("credits", Econ().FInviterCoinsReward, {"Friend Inviter"});
  }
  SaveProgression();
  Announce();
}

// ---- chests ----

template <class T>
static T OfTier(WGInviteManager::TierReward tier, T bronze, T silver, T gold) {
  return tier == WGInviteManager::TierReward::Bronze   ? bronze
         : tier == WGInviteManager::TierReward::Silver ? silver
                                                       : gold;
}

int WGInviteManager::InvitesCollected() const {
  return static_cast<int>(coinedFriendIDs.size()) - lastIndexTierRewardCollected_;
}

// The stored number is the target of the last chest, not its rank: with targets of 5, 20 and 50, a
// 0 leads to bronze, 5 to silver and 20 to gold. It is measured against the targets in force now.
WGInviteManager::TierReward WGInviteManager::NextTier() const {
  if (lastInviteTierCollected_ < TargetOf(TierReward::Bronze)) return TierReward::Bronze;
  if (lastInviteTierCollected_ < TargetOf(TierReward::Silver)) return TierReward::Silver;
  return TierReward::Gold;
}

// At least one friend, or the golden chest would open for ever.
int WGInviteManager::TargetOf(TierReward tier) {
  // Bronze and silver need no floor: NextTier passes over a target of 0, as the stored number is
  // never below it.
  const int target = OfTier(tier, Econ().FInviter_BR_I, Econ().FInviter_SI_I, Econ().FInviter_GO_I);
  return tier == TierReward::Gold ? std::max(target, 1) : target;
}

int WGInviteManager::NextTargetTierReward() const {
  return OfTier(NextTier(), Econ().FInviter_BR_R, Econ().FInviter_SI_R, Econ().FInviter_GO_R);
}

std::string_view WGInviteManager::FreeCoinsTracking() const {
  return OfTier<std::string_view>(NextTier(), "FriendInviter_Bronze", "FriendInviter_Silver",
                                  "FriendInviter_Gold");
}

void WGInviteManager::CollectNextTierReward() {
  if (!TierRewardAvailable()) return;
  const int target = NextTargetTierInvites();
  // Base and last target together name one chest of one round, so the key changes from chest to
  // chest.
  const Ledger::Once once(
      Concat("friends' chest ", lastIndexTierRewardCollected_, " ", lastInviteTierCollected_));
  Rewards::Give("credits", NextTargetTierReward(), {FreeCoinsTracking()});
  if (NextTier() == TierReward::Gold) {
    // Only gold uses friends up; bronze and silver count the same ones. With 57 paid for and a
    // base of 0, gold moves the base to 50, and the remaining 7 already fill the next bronze chest
    // of 5.
    lastIndexTierRewardCollected_ += target;
    lastInviteTierCollected_ = 0;
  } else {
    lastInviteTierCollected_ = target;
  }
  SaveProgression();
  Announce();
}

// ---- for the debug pages ----

const std::string& WGInviteManager::LastResponse() {
  return lastResponse;
}

void WGInviteManager::HACKAddFakeInvites(int count) {
  constexpr int kIds = 99'998;
  if (!CompanyDevices::CompanyDevice()) return;
  // Never more than the ids still free, or the loop below, which draws again when an id is taken,
  // would not end.
  count = std::min(count, kIds - TotalValidInvites() - PendingInvites());
  while (count > 0) {
    const int id = 1 + Random().Below(kIds);
    if (Has(coinedFriendIDs, id) || Has(needCoinedFriendIDs, id)) continue;
    needCoinedFriendIDs.push_back(id);
    --count;
  }
  HACKFakeInvitedAdded = true;
}
