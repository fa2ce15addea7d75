// Below a cap, spins come back by the hour, also while the game is closed.

#include "app/player/Deeds.h"
#include "app/timing/TrueTime.h"
#include "device/notifications/LocalNotificationsPlugin.h"
#include "engine/data/Clock.h"
#include "games/restaurant/RestaurantHooks.h"
#include "games/restaurant/model/LDQGameEcon.h"
#include "games/restaurant/model/LDQManager.h"

#include <algorithm>

namespace Larderlux {

// Turns elapsed time into spins, with lastRechargeCollected as its one piece of stored state: the
// latest date means that no recharge runs, another date is the start of the current wait.
// UpdateTimerState starts or stops the wait by comparing the balance with the cap. RechargeSpins
// pays for whole hours and begins a new wait, and the timer text calls it before showing what is
// left. The reminders are worked out from the same start.
static bool IsRecharging() {
  return LDQManager::player()->lastRechargeCollected.date() != DateTime::Latest().date();
}

static TimeSpan Recharged() {
  return DateTimeCheat::UtcNow() - LDQManager::player()->lastRechargeCollected;
}

static void SetRechargeStart(DateTime start) {
  LDQManager::player()->lastRechargeCollected = start;
  LDQManager::player()->SaveState();
}

int LDQManager::RechargeableSpinAmount() {
  // The cap is 10 higher from level 75 on.
  return LDQGameEcon::Instance()->defaultRechargeableSpinAmount + (player()->level() > 74 ? 10 : 0);
}

void LDQManager::UpdateTimerState() {
  const bool wanted = Spins() < RechargeableSpinAmount();
  // Writes only when the state has to change, so a wait that is already running keeps its start
  // however often this is called.
  if (wanted != IsRecharging())
    SetRechargeStart(wanted ? DateTimeCheat::UtcNow() : DateTime::Latest());
}

void LDQManager::RechargeSpins() {
  UpdateTimerState();
  if (!IsRecharging() || !TrueTime::IsKnown()) return;
  if (DateTime start = player()->lastRechargeCollected; TrueTime::MendKept(start))
    SetRechargeStart(start);
  const int hours = static_cast<int>(Recharged().totalHours());
  if (hours < 1) return;
  // UpdateTimerState has stopped the recharge if the balance is at the cap, so this is at least 1.
  // After 3 hours, a balance 12 below the cap gets min(15, 12) = 12.
  const int amount = std::min(SpinRechargePerHour * hours, RechargeableSpinAmount() - Spins());
  SetRechargeStart(DateTimeCheat::UtcNow());
  if (!IsGameStartFtuxFinished()) return;  // its spins are counted

  const Deeds::TimePasses noDeed;
  Ledger::NoteRecharged(amount);
  const bool awayOnARaid = RestaurantHooks::Get().raidScreenPresent();
  AwardSpins(amount, {}, awayOnARaid);
  // The gain is announced one way or the other: by the notice from AwardSpins during a raid, by
  // this hook otherwise.
  if (!awayOnARaid) RestaurantHooks::Get().spinsGained.Run(amount, true);
}

std::string LDQManager::GetRechargeableSpinTimer() {
  RechargeSpins();
  if (!IsRecharging()) return {};
  const TimeSpan most = TimeSpan::FromSeconds(3599);  // a whole hour would read 00:00
  // With 20 minutes and 15 seconds gone, this reads 39:45.
  return std::min(TimeSpan::FromHours(1) - Recharged(), most).Format("mm:ss");
}

void LDQManager::UpdateSpinRechargeLPN() {
  constexpr auto kType = NotificationType::LDQ_SPIN_READY;
  LocalNotificationsPlugin::KillNotification(kType);
  if (!IsRecharging()) return;
  const DateTime start = Clock::utcNow() - Recharged();  // the device knows no tester's clock
  const auto remindAt = [&](int balance, std::string (*message)()) {
    if (Spins() >= balance) return;
    // Rounds up to whole hours: 18 missing spins give (18 + 4) / 5 = 4 hours, as three would bring
    // only 15.
    const int hours = (balance - Spins() + SpinRechargePerHour - 1) / SpinRechargePerHour;
    LocalNotificationsPlugin::PostNotification(kType, start + TimeSpan::FromHours(hours),
                                               GetSpinReadyLPNTitle(), message(), {});
  };
  remindAt(RechargeableSpinAmount(), GetSpinReadyLPNMessage);
  remindAt(RechargeableSpinAmount() / 2, GetHalfSpinReadyLPNMessage);
}

std::string LDQManager::GetSpinReadyLPNMessage() {
  return "Your spins are full. Come back and PLAY!";
}

std::string LDQManager::GetHalfSpinReadyLPNMessage() {
  return Format("{0} spins are filled. Come back and PLAY!", RechargeableSpinAmount() / 2);
}

}  // namespace Larderlux
