/*
 * Makes up the opponents for the player's own raids and attacks, sends his profile to the raid
 * server, and carries the components that do the rest of the work with rivals. A raid needs
 * GetRaidRandomOpponent before InitializeRaid, which draws the prizes from that opponent's
 * credits; the slot then reads both through a hook. The static objects near the end tie these
 * methods to the game's hooks, and those that need the hub first check that it exists.
 */
#include "games/restaurant/rivals/LDQRaidAttackManager.h"

#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/player/Prefs.h"
#include "engine/data/Random.h"
#include "engine/play/Driver.h"
#include "features/raids/RaidAvatars.h"
#include "games/restaurant/RestaurantHooks.h"
#include "games/restaurant/hud/LDQFrontUIController.h"
#include "games/restaurant/model/LDQGameEconHelper.h"
#include "games/restaurant/model/LDQPlayer.h"
#include "games/restaurant/rivals/LDQRaidAttackDataController.h"
#include "games/restaurant/rivals/LDQRaidAttackScheduleController.h"
#include "games/restaurant/rivals/LDQRaidAttackServerController.h"
#include "games/restaurant/slot/SlotHooks.h"

#include <algorithm>

namespace Larderlux {

DESCRIBE(LDQRaidAttackManager, Component) {
  FUNCTIONS(OnServerResponded);
}
static const GameManager<LDQRaidAttackManager> raidAttackManager(kRestaurantGame,
                                                                 "LDQRaidAttackManager", 8);

// The components sit on the hub's own object, which is how the schedule reaches the data and the
// hub with Get.
void LDQRaidAttackManager::InitKestrelSingleton() {
  Data = object()->Add<LDQRaidAttackDataController>();
  ServerAPI = object()->Add<LDQRaidAttackServerController>();
  NotifyAPI = object()->Add<RaidAttackNotifyController>();
  ScheduleAPI = object()->Add<LDQRaidAttackScheduleController>();
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnServerResponded");
}

const AvatarConfig& LDQRaidAttackManager::AvatarSpriteConfig() {
  return RaidAvatars::Config();
}

// ---- victims ----

static int SpinsPlayed() {
  // A negative count is taken as no spins, so the script is asked from its beginning.
  return std::max(0, Me().totalSpinned);
}

// Else nobody would raid a poor one: he would leave the slot and come back for a richer.
static constexpr std::string_view kNextVictim = "ldq_next_victim";

// The script of the first spins comes first, then the victim remembered in the prefs, and only
// then a new one within two levels of the player. A scripted victim is not stored and leaves a
// remembered one in place.
const UserRestaurantProfile& LDQRaidAttackManager::GetRaidRandomOpponent() {
  if (const LDQFTUXLevel* const script = LDQGameEconHelper::GetNextRaidLevel(SpinsPlayed())) {
    currentRaidOpponent = UserRestaurantProfile::CreateDummyProfile(script->OpponentLevel, false,
                                                                    script->OpponentObjects);
    // Replaces the credits of the made-up profile, because InitializeRaid takes the treasure from
    // there.
    currentRaidOpponent->credits = script->RaidTreasureAmount;
  } else if (Prefs::HasKey(kNextVictim)) {
    currentRaidOpponent = UserRestaurantProfile::DecodeStored(Prefs::GetJson(kNextVictim));
  } else {
    currentRaidOpponent =
        UserRestaurantProfile::CreateDummyProfile(Me().level() + Random().FromTo(-2, 2), false);
    // Stored at once, so that leaving the slot or the app brings back the same victim.
    Prefs::SetJson(kNextVictim, currentRaidOpponent->EncodeStored());
  }
  return *currentRaidOpponent;
}

// Removes only the stored victim. The current one stays in memory, so the slot can still ask about
// him.
void LDQRaidAttackManager::ForgetVictim() {
  Prefs::DeleteKey(kNextVictim);
}

void LDQRaidAttackManager::InitializeRaid(int) {
  // Throws if no opponent has been picked yet.
  const Decimal& treasure = currentRaidOpponent.value().credits;
  // The script is looked up again by the number of spins. That number must not change after the
  // victim was picked, or prizes and victim would follow different entries.
  const LDQFTUXLevel* const script = LDQGameEconHelper::GetNextRaidLevel(SpinsPlayed());
  currentRaidPickerOptions =
      script ? LDQGameEconHelper::GenerateRiggedPickerOptions(treasure, script->RaidResult)
             : LDQGameEconHelper::GeneratePickerOptions(treasure);
}

// How a scripted attack ends, LDQManager reads in the script itself.
const UserRestaurantProfile& LDQRaidAttackManager::GetAttackRandomOpponent() {
  // Unlike the raid's victim this one is not stored, so each call makes a new one. A scripted
  // opponent gets at least one object even if the script says zero, for an attack needs something
  // to hit.
  const LDQFTUXLevel* const script = LDQGameEconHelper::GetScriptedSpin(SpinsPlayed());
  currentAttackOpponent =
      script
          ? UserRestaurantProfile::CreateDummyProfile(script->OpponentLevel, true,
                                                      std::max(1, script->OpponentObjects))
          : UserRestaurantProfile::CreateDummyProfile(Me().level() + Random().FromTo(-1, 1), true);
  return *currentAttackOpponent;
}

void LDQRaidAttackManager::GetRevengeOpponentPool(
    Callback<void(const std::vector<UserRestaurantProfile>&)> then) const {
  // Called before this method returns, with a reference to the list the data controller holds.
  // Whoever needs it beyond the next change must copy it.
  then(Data->RevengeList());
}

// ---- the player's profile ----

void LDQRaidAttackManager::OnServerResponded() {
  // The profile is sent only after a successful first response and with a server id of at least 1.
  // Otherwise the initial request goes out instead.
  if (RaidServerClient::IsInitialResponseSuccess() && Me().mapServerId >= 1)
    Refresh(true);
  else
    ServerAPI->InitialRequest();
}

void LDQRaidAttackManager::Refresh(bool forced) {
  constexpr std::string_view nextRefresh = "next refresh";
  if (!forced && HasTimer(nextRefresh)) return;
  // The timer does nothing when it ends; it exists for HasTimer to find. After a refresh at second
  // 0, an unforced one at second 10 is dropped, not put off, and one at second 31 is sent.
  After(REFRESH_REQUEST_INTERVAL, nextRefresh, [] {});
  const LDQPlayer& me = Me();
  ServerAPI->SetMapProfile(
      {me.level(), me.restaurantMapData, me.stars(), me.shields, me.playerName, me.avatarId});
}

// The notices are matched by their text, so a name must keep its spelling here as long as
// observers use it.
void LDQRaidAttackManager::ShowCounters() {
  for (const std::string_view notice :
       {"OnStarsUpdated", "OnTopSarBalanceUpdate", "UpdateRestaurantNotification"})
    NotificationCenter::DefaultCenter()->PostNotification(this, notice);
  for (LDQShieldsTopUI* const row : Scenes::FindAll<LDQShieldsTopUI>())
    row->UpdateShieldsIcon(Me().shields, false);
}

// The further notice also reaches the screens that show more than the counters. An attack during
// play calls ShowCounters alone, to leave the restaurant as it is for the moment.
void LDQRaidAttackManager::ShowPlayerData() {
  ShowCounters();
  NotifyAPI->Notify(RaidAttackNotifyType::OnPlayerDataUpdated);
}

// ---- for the debug pages ----

bool LDQRaidAttackManager::PlayerCanBeAttacked() const {
  return ScheduleAPI->PlayerCanBeAttacked(0);
}

bool LDQRaidAttackManager::PlayerCanBeRaided() const {
  return ScheduleAPI->Hack_CanBeRaided();
}

std::string LDQRaidAttackManager::RaidAttackProtectionInfo() const {
  return ScheduleAPI->RaidAttackProtectionInfo();
}

void LDQRaidAttackManager::Hack_TriggerAttack() {
  ScheduleAPI->HackTriggerAttack();
}

void LDQRaidAttackManager::Hack_TriggerRaid() {
  ScheduleAPI->HackTriggerRaid();
}

// The blow goes through the same rules as a planned one, so it may be dropped, and an attack on a
// player with shields is blocked. The answer gives the number of articles, which stays at ten once
// the list is full, even when the blow lands.
static const DriverCommand command(
    "intruder", "attack|raid", "a rival strikes the player's restaurant now, if the rules let them",
    [](Driver&, const std::string& blow) {
      LDQRaidAttackManager* const hub = LDQRaidAttackManager::Instance();
      if (!hub) return DriverAnswer::Error("there is no restaurant in this game, or not yet");
      if (blow != "attack" && blow != "raid") return DriverAnswer::Error("attack or raid?");
      blow == "raid" ? hub->Hack_TriggerRaid() : hub->Hack_TriggerAttack();
      return DriverAnswer::Of({Json().Set("news", hub->Data->NewsArticles().size())});
    },
    DriverCommand::kOnScreen);

// ---- what the rest of the game asks ----

static const Step pick(kRestaurantGame, SlotHooks::Get().pickRaidOpponent, 0, [] {
  // Victim and prizes are made in one step, so that the prizes belong to this victim's credits.
  if (LDQRaidAttackManager* const hub = LDQRaidAttackManager::Instance())
    hub->InitializeRaid(hub->GetRaidRandomOpponent().serverId);
});

// Gives no rival while the hub or a picked opponent is lacking.
static const Answer next(kRestaurantGame, SlotHooks::Get().raidOpponent,
                         []() -> std::optional<SlotHooks::Rival> {
                           const LDQRaidAttackManager* const hub = LDQRaidAttackManager::Instance();
                           if (!hub || !hub->currentRaidOpponent) return {};
                           const UserRestaurantProfile& rival = *hub->currentRaidOpponent;
                           const std::vector<Decimal>& prizes = hub->currentRaidPickerOptions;
                           constexpr size_t kPicks = 3;  // which get the first prizes, wherever
                           Decimal loot;
                           bool perfect = true;
                           // The prizes lie in the order of the taps, so the first three are the
                           // loot whatever the player taps. Prizes of 500, 0, 300 and 200 give a
                           // loot of 800, and the zero makes the raid not perfect.
                           for (size_t i = 0; i < std::min(kPicks, prizes.size()); ++i) {
                             loot += prizes[i];
                             perfect &= prizes[i] > 0;
                           }
                           return SlotHooks::Rival{
                               LDQRaidAttackManager::AvatarSpriteConfig().GetAvatarSpriteByID(
                                   rival.avatarId),
                               rival.name, rival.credits, loot, perfect};
                         });

// Before the slot screen asks for another.
static const Step raided(kRestaurantGame, RestaurantHooks::Get().raidPaid, -1,
                         &LDQRaidAttackManager::ForgetVictim);

// Forced, so that the profile goes out even if the last refresh was less than 30 seconds ago.
static const Step sendProfile(kRestaurantGame, RestaurantHooks::Get().sendProfile, 0, [] {
  if (LDQRaidAttackManager* const hub = LDQRaidAttackManager::Instance()) hub->Refresh(true);
});

static const Step sendMap(kRestaurantGame, RestaurantHooks::Get().sendMap, 0, [] {
  // Only the map is filled in; the other fields keep their defaults.
  if (LDQRaidAttackManager* const hub = LDQRaidAttackManager::Instance())
    hub->ServerAPI->SetMapProfile({.map = Me().restaurantMapData});
});

static const Step resetProfile(kRestaurantGame, RestaurantHooks::Get().resetServerProfile, 0, [] {
  if (LDQRaidAttackManager* const hub = LDQRaidAttackManager::Instance())
    hub->ServerAPI->ResetForest();
});

// The victim, the news and the revenge list are stored apart from the player's progress, so a new
// opening has to clear them by itself.
static const Step restart(kRestaurantGame, RestaurantHooks::Get().openingRestarts, 0, [] {
  LDQRaidAttackManager* const hub = LDQRaidAttackManager::Instance();
  if (!hub) return;
  hub->ForgetVictim();
  hub->Data->SetNewsArticles({});
  hub->Data->SetRevengeList({});
});

}  // namespace Larderlux
