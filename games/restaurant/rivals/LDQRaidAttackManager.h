#pragma once
// The hub of raids and attacks. It makes up the player's rivals, keeps the raid server told, and
// carries the news, the client and the schedule of what rivals do to the player.

#include "app/KestrelSingleton.h"
#include "features/raids/RaidAttackNotifyController.h"
#include "games/restaurant/rivals/UserRestaurantProfile.h"
#include "social/identity/AvatarConfig.h"

namespace Larderlux {

class LDQRaidAttackDataController;
class LDQRaidAttackScheduleController;
class LDQRaidAttackServerController;

class LDQRaidAttackManager : public KestrelSingleton<LDQRaidAttackManager> {
 public:
  static constexpr float REFRESH_REQUEST_INTERVAL = 30;  // seconds
  static const AvatarConfig& AvatarSpriteConfig();

  Ref<LDQRaidAttackDataController> Data;
  Ref<LDQRaidAttackServerController> ServerAPI;
  Ref<RaidAttackNotifyController> NotifyAPI;
  Ref<LDQRaidAttackScheduleController> ScheduleAPI;

  // ---- the player's victims; those of the first spins follow their script ----
  const UserRestaurantProfile& GetRaidRandomOpponent();  // the same until he is forgotten
  static void ForgetVictim();
  void InitializeRaid(int opponentId);  // the prizes of the current one, whatever the id
  const UserRestaurantProfile& GetAttackRandomOpponent();
  void GetRevengeOpponentPool(Callback<void(const std::vector<UserRestaurantProfile>&)> then) const;

  std::optional<UserRestaurantProfile> currentRaidOpponent, currentAttackOpponent;
  std::vector<Decimal> currentRaidPickerOptions;  // in the order of the taps

  // ---- the player's profile ----
  void OnServerResponded();
  void Refresh(bool forced);
  void ShowPlayerData();  // level, map, stars or shields have changed behind the screens' backs
  void ShowCounters();    // only the top bar

  // ---- for the debug pages ----
  bool PlayerCanBeAttacked() const;
  bool PlayerCanBeRaided() const;
  std::string RaidAttackProtectionInfo() const;
  void Hack_TriggerAttack();
  void Hack_TriggerRaid();

 protected:
  void InitKestrelSingleton() override;
};

}  // namespace Larderlux
