#include "games/blocks/player/SlabwisePlayer.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/SavedFields.h"
#include "app/support/DateTimeCheat.h"
#include "device/notifications/LocalNotificationsPlugin.h"
#include "games/blocks/econ/SlabwiseGameEcon.h"
#include "games/blocks/tutorials/TKQFtuxData.h"
#include "net/ServerHandler.h"

#include <algorithm>

// {"Trash": 1}
template <NamedEnum E, class V>
struct ValueTraits<std::map<E, V>> {
  using Map = std::map<E, V>;
  static ValueType Make() {
    ValueType type;
    type.write = [](const void* value) {
      Json json = Json::EmptyObject();
      for (const auto& [key, item] : *static_cast<const Map*>(value)) json.Set(ToText(key), item);
      return json.Write();
    };
    type.read = [](std::string_view text, void* value) {
      const auto json = Json::Parse(text);
      if (!json || !(json->IsObject() || json->IsNull())) return false;
      Map map;
      for (const auto& [name, item] : json->Members())
        if (E key{}; FromText(name, key)) FromText(item.Text(), map[key]);
      *static_cast<Map*>(value) = std::move(map);
      return true;
    };
    type.copy = [](const void* from, void* to, const CopyMap&) {
      *static_cast<Map*>(to) = *static_cast<const Map*>(from);
    };
    return type;
  }
};

namespace Tessarock {

using This = SlabwisePlayer;

// The server knows lives and tutorial steps under names that other games have given them.
static const struct SlabwisePlayerFields : SavedFields<This, Player> {
  SlabwisePlayerFields() : SavedFields("SlabwisePlayer") {
    Stored<&This::tutorialCompleted>("tkq_10ksu").Sent("keys").Taken();
    Stored<&This::livesBalance>("tkq_plives").Sent("experience").Taken();
    Stored<&This::zenModeScoreBest>("tkq_zen_scr_best");
    Stored<&This::zenModeScoreCurrent>("tkq_zen_scr_curr");
    Stored<&This::zenModeScoreLifetime>("tkq_zen_scr_lftm");
    Stored<&This::zenModePiecesPlacedCurrent>("tkq_zen_pipl_curr");
    Stored<&This::lastLifeTopupTime>("tkq_life_topuptime");
    Stored<&This::lifetimePowerupUsed>("tkq_pwrup_ul");
    Stored<&This::chapterPowerupUsed>("tkq_pwrup_uc");
    Stored<&This::levelPowerupUsed>("tkq_pwrup_ulvl");
    Stored<&This::levelPowerupFreeUsed>("tkq_pwrup_ulvlfree");
    Stored<&This::lifetimeRotationsUsed>("tkq_prot_ul");
    Stored<&This::currentRotationsUsed>("tkq_prot_cur");
    Stored<&This::rotationPrompted>("tkq_prot_prmt");
    Stored<&This::consecutiveGameFails>("tkq_consecutivefails");
    Stored<&This::levelGenJellyLevelsIncrementCount>("tkq_jellylvl_incre");
    Stored<&This::levelGenStoneLevelsIncrementCount>("tkq_stonelvl_incre");
    Stored<&This::goalRequirementIncrement>("tkq_goalreq_incre");
    Stored<&This::computedGoalQuantity>("tkq_goalqty_incre");
  }
} fields;

static const SlabwiseGameEcon& Econ() {
  return *SlabwiseGameEcon::Instance();
}

This* This::Instance() {
  return dynamic_cast<This*>(App::Player());
}

// ---- the record ----

void This::CreateNewPlayer(const std::string& newId) {
  Player::CreateNewPlayer(newId);
  livesBalance = Econ().maxPlayerLives;
  lastLifeTopupTime = DateTimeCheat::UtcNow();
  tutorialCompleted = 0;
  FillEmptyLists();
}

void This::LoadFromLocal() {
  Player::LoadFromLocal();
  FillEmptyLists();
  livesBalance = std::max(livesBalance, 0);
  RunLifeClock();
}

void This::TrustServerData(const Json& server) {
  Player::TrustServerData(server);
  ClampLives();
}

void This::FillEmptyLists() {
  using enum Goal::GoalType;
  if (goalRequirementIncrement.empty())
    goalRequirementIncrement = {{ClearColumns, 0}, {ClearRows, 0}, {RemoveBlocks, 0}};
  if (computedGoalQuantity.empty()) computedGoalQuantity = Econ().goalQuantityArray;
}

// ---- lives ----

static TimeSpan RechargeTime() {
  return TimeSpan::FromMinutes(Econ().lifeRechargeTimeMins);
}

void This::ClampLives() {
  livesBalance = std::clamp(livesBalance, 0, Econ().maxPlayerLives);
}

bool This::IsLivesMaxed() const {
  return livesBalance >= Econ().maxPlayerLives;
}

// After the device's clock was set back, the wait begins anew instead of lasting until it is there
// again.
bool This::RunLifeClock() {
  if (IsLivesMaxed()) return false;
  const DateTime now = DateTimeCheat::UtcNow();
  if (lastLifeTopupTime > now) lastLifeTopupTime = now;
  const int64_t earned = (now - lastLifeTopupTime).ticks() / RechargeTime().ticks();
  if (earned < 1) return false;
  livesBalance = int(std::min<int64_t>(livesBalance + earned, Econ().maxPlayerLives));
  lastLifeTopupTime = now;
  return true;
}

bool This::RefreshPlayerLives() {
  const DateTime before = lastLifeTopupTime;
  const bool credited = RunLifeClock();
  if (lastLifeTopupTime != before) SaveState();
  if (credited) ServerHandler::Instance()->RequestDataFlush();
  return credited;
}

TimeSpan This::NextLifeTimeLeft() const {
  return std::max(TimeSpan(), lastLifeTopupTime + RechargeTime() - DateTimeCheat::UtcNow());
}

TimeSpan This::LivesMaxTimeLeft() const {
  const int missing = std::clamp(Econ().maxPlayerLives - livesBalance, 1, Econ().maxPlayerLives);
  const DateTime fullAt = lastLifeTopupTime + RechargeTime() * missing;
  return std::max(TimeSpan(), fullAt - DateTimeCheat::UtcNow());
}

int This::CreditLife(int amount, std::string_view source) {
  livesBalance += amount;
  ClampLives();
  if (!source.empty()) TrackNonCoinReward(source);
  ServerHandler::Instance()->RequestDataFlush();
  return livesBalance;
}

int This::DebitLife(int amount) {
  if (IsLivesMaxed()) lastLifeTopupTime = DateTimeCheat::UtcNow();
  CreditLife(-amount);
  SendLivesFullNotification();
  return livesBalance;
}

void This::SendLivesFullNotification(std::optional<TimeSpan> timeFromNow) const {
  LocalNotificationsPlugin::KillNotification(NotificationType::LIVES_REMINDER);
  LocalNotificationsPlugin::PostNotification(
      NotificationType::LIVES_REMINDER,
      DateTimeCheat::UtcNow() + timeFromNow.value_or(LivesMaxTimeLeft()),
      "Lives are full! Time to keep playing!", Json().Set("notification_type", "livesfull"));
}

// ---- power-ups and turns ----

int This::GetPowerupAmountUsedThisLevel(PowerUpType type) const {
  const auto used = levelPowerupUsed.find(type);
  return used == levelPowerupUsed.end() ? 0 : used->second;
}

bool This::IsFreePowerupAvailable(PowerUpType type) const {
  return type == PowerUpType::Trash && GetPowerupAmountUsedThisLevel(type) < 1;
}

void This::IncrementCurrentRotationsUsed(GameMode mode, int stepAmt) {
  currentRotationsUsed[mode] += stepAmt;
  ++lifetimeRotationsUsed;
}

// ---- tutorials ----

static int BitOf(FtuxId id) {
  return id == FtuxId::NONE ? 0 : int(1u << unsigned(id) % 32);
}

bool This::GetFtuxStatus(FtuxId id) const {
  return tutorialCompleted & BitOf(id);
}

void This::SetFtuxStatus(FtuxId id, bool completed) {
  tutorialCompleted = completed ? tutorialCompleted | BitOf(id) : tutorialCompleted & ~BitOf(id);
}

bool This::IsFTUXGameLevels() const {
  return TKQFtuxData::IsEligibleForCuratedFtuxLevels(level());
}

}  // namespace Tessarock
