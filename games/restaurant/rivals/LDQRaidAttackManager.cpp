#include "games/restaurant/rivals/LDQRaidAttackManager.h"

#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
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

using This = LDQRaidAttackManager;
static const auto described = Describe<This, Component>("LDQRaidAttackManager")
                                  .Function("OnServerResponded", &This::OnServerResponded);
static const GameManager<This> manager(kRestaurantGame, "LDQRaidAttackManager", 8);

static LDQPlayer& Me() {
  return *LDQPlayer::Instance();
}

void This::InitKestrelSingleton() {
  Data = object()->Add<LDQRaidAttackDataController>();
  ServerAPI = object()->Add<LDQRaidAttackServerController>();
  NotifyAPI = object()->Add<Groveline::RaidAttackNotifyController>();
  ScheduleAPI = object()->Add<LDQRaidAttackScheduleController>();
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnServerResponded");
}

const AvatarConfig& This::AvatarSpriteConfig() {
  return RaidAvatars::Config();
}

// ---- victims ----

static int SpinsPlayed() {
  return std::max(0, Me().totalSpinned);
}

const UserRestaurantProfile& This::GetRaidRandomOpponent() {
  if (const LDQFTUXLevel* const script = LDQGameEconHelper::GetNextRaidLevel(SpinsPlayed())) {
    currentRaidOpponent = UserRestaurantProfile::CreateDummyProfile(script->OpponentLevel, false,
                                                                    script->OpponentObjects);
    currentRaidOpponent->credits = script->RaidTreasureAmount;
  } else {
    currentRaidOpponent =
        UserRestaurantProfile::CreateDummyProfile(Me().level() + Random().FromTo(-2, 2), false);
  }
  return *currentRaidOpponent;
}

void This::InitializeRaid(int) {
  const Decimal& treasure = currentRaidOpponent.value().credits;
  const LDQFTUXLevel* const script = LDQGameEconHelper::GetNextRaidLevel(SpinsPlayed());
  currentRaidPickerOptions =
      script ? LDQGameEconHelper::GenerateRiggedPickerOptions(treasure, script->RaidResult)
             : LDQGameEconHelper::GeneratePickerOptions(treasure);
}

// How a scripted attack ends, LDQManager reads in the script itself.
const UserRestaurantProfile& This::GetAttackRandomOpponent() {
  const LDQFTUXLevel* const script = LDQGameEconHelper::GetScriptedSpin(SpinsPlayed());
  currentAttackOpponent =
      script
          ? UserRestaurantProfile::CreateDummyProfile(script->OpponentLevel, true,
                                                      std::max(1, script->OpponentObjects))
          : UserRestaurantProfile::CreateDummyProfile(Me().level() + Random().FromTo(-1, 1), true);
  return *currentAttackOpponent;
}

void This::GetRevengeOpponentPool(
    Callback<void(const std::vector<UserRestaurantProfile>&)> then) const {
  then(Data->RevengeList());
}

// ---- the player's profile ----

void This::OnServerResponded() {
  if (RaidServerClient::IsInitialResponseSuccess() && Me().mapServerId >= 1)
    Refresh(true);
  else
    ServerAPI->InitialRequest();
}

void This::Refresh(bool forced) {
  constexpr std::string_view nextRefresh = "next refresh";
  if (!forced && HasTimer(nextRefresh)) return;
  After(REFRESH_REQUEST_INTERVAL, nextRefresh, [] {});
  const LDQPlayer& me = Me();
  ServerAPI->SetMapProfile(
      {me.level(), me.restaurantMapData, me.stars(), me.shields, me.playerName, me.avatarId});
}

void This::ShowCounters() {
  for (const std::string_view notice :
       {"OnStarsUpdated", "OnTopSarBalanceUpdate", "UpdateRestaurantNotification"})
    NotificationCenter::DefaultCenter()->PostNotification(this, notice);
  for (LDQShieldsTopUI* const row : Scenes::FindAll<LDQShieldsTopUI>())
    row->UpdateShieldsIcon(Me().shields, false);
}

void This::ShowPlayerData() {
  ShowCounters();
  NotifyAPI->Notify(RaidAttackNotifyType::OnPlayerDataUpdated);
}

// ---- for the debug pages ----

bool This::PlayerCanBeAttacked() const {
  return ScheduleAPI->PlayerCanBeAttacked(0);
}

bool This::PlayerCanBeRaided() const {
  return ScheduleAPI->Hack_CanBeRaided();
}

std::string This::RaidAttackProtectionInfo() const {
  return ScheduleAPI->RaidAttackProtectionInfo();
}

void This::Hack_TriggerAttack() {
  ScheduleAPI->HackTriggerAttack();
}

void This::Hack_TriggerRaid() {
  ScheduleAPI->HackTriggerRaid();
}

static const DriverCommand command(
    "intruder", "attack|raid", "a rival strikes the player's restaurant now, if the rules let them",
    [](Driver&, const std::string& blow) {
      This* const hub = This::Instance();
      if (!hub) return DriverAnswer::Error("there is no restaurant in this game, or not yet");
      if (blow != "attack" && blow != "raid") return DriverAnswer::Error("attack or raid?");
      blow == "raid" ? hub->Hack_TriggerRaid() : hub->Hack_TriggerAttack();
      return DriverAnswer::Of({Json().Set("news", hub->Data->NewsArticles().size())});
    });

// ---- what the rest of the game asks ----

static const Answer avatars(kRestaurantGame, RestaurantHooks::Get().avatarCount,
                            [] { return RaidAvatars::kCount; });

static const Step pick(kRestaurantGame, SlotHooks::Get().pickRaidOpponent, 0, [] {
  if (This* const hub = This::Instance())
    hub->InitializeRaid(hub->GetRaidRandomOpponent().serverId);
});

static const Answer next(kRestaurantGame, SlotHooks::Get().raidOpponent,
                         []() -> std::optional<SlotHooks::Rival> {
                           const This* const hub = This::Instance();
                           if (!hub || !hub->currentRaidOpponent) return {};
                           const UserRestaurantProfile& rival = *hub->currentRaidOpponent;
                           return SlotHooks::Rival{
                               This::AvatarSpriteConfig().GetAvatarSpriteByID(rival.avatarId),
                               rival.name, rival.credits};
                         });

static const Step sendProfile(kRestaurantGame, RestaurantHooks::Get().sendProfile, 0, [] {
  if (This* const hub = This::Instance()) hub->Refresh(true);
});

static const Step sendMap(kRestaurantGame, RestaurantHooks::Get().sendMap, 0, [] {
  if (This* const hub = This::Instance())
    hub->ServerAPI->SetMapProfile({.map = Me().restaurantMapData});
});

static const Step resetProfile(kRestaurantGame, RestaurantHooks::Get().resetServerProfile, 0, [] {
  if (This* const hub = This::Instance()) hub->ServerAPI->ResetForest();
});

static const Step resetByHand(kRestaurantGame, RestaurantHooks::Get().playerResetByHand, 0, [] {
  This* const hub = This::Instance();
  if (!hub) return;
  hub->ServerAPI->resetting = true;
  hub->ShowPlayerData();
});

static const Step restart(kRestaurantGame, RestaurantHooks::Get().openingRestarts, 0, [] {
  This* const hub = This::Instance();
  if (!hub) return;
  hub->Data->SetNewsArticles({});
  hub->Data->SetRevengeList({});
});

}  // namespace Larderlux
