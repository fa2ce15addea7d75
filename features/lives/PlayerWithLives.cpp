/*
 * Keeps the number of lives between none and MostLives, and gives lost ones back as time passes.
 * CreditLife and DebitLife change the balance, save it and adjust the reminder. AddReturnedLives
 * turns the time since lastLifeTopupTime into lives, and RefreshPlayerLives saves what it changed.
 * That one time stamp is the start of the running wait for all of them.
 */
#include "features/lives/PlayerWithLives.h"

#include "app/timing/TrueTime.h"
#include "common/Localization.h"
#include "device/notifications/LocalNotificationsPlugin.h"
#include "engine/data/Clock.h"
#include "net/ServerHandler.h"

#include <algorithm>

void PlayerWithLives::CreateNewPlayer(const std::string& newId) {
  Player::CreateNewPlayer(newId);
  livesBalance = MostLives();
  lastLifeTopupTime = DateTimeCheat::UtcNow();
}

// Takes 64 bits so that a large sum is cut to the limits before it is narrowed. With at most 5
// lives, 7 becomes 5 and -1 becomes 0.
void PlayerWithLives::SetLives(int64_t lives) {
  livesBalance = static_cast<int>(std::clamp<int64_t>(lives, 0, MostLives()));
}

int PlayerWithLives::DebitLife(int amount) {
  // With all lives the stamp may be old, and the next refresh would return the lost life at once.
  // A wait that is already running is left alone.
  if (IsLivesMaxed()) lastLifeTopupTime = DateTimeCheat::UtcNow();
  return CreditLife(-amount);
}

int PlayerWithLives::CreditLife(int amount, std::string_view source) {
  SetLives(int64_t{livesBalance} + amount);
  SaveState();
  if (IsLivesMaxed())
    LocalNotificationsPlugin::KillNotification(NotificationType::LIVES_REMINDER);
  else
    SendLivesFullNotification();
  if (!source.empty()) TrackLives(source, amount);
  ServerHandler::SendSoon();
  return livesBalance;
}

// ---- the clock ----

// The wait begins anew with each life that comes.
bool PlayerWithLives::AddReturnedLives() {
  if (IsLivesMaxed() || !TrueTime::IsKnown()) return false;
  TrueTime::MendKept(lastLifeTopupTime);
  const DateTime now = DateTimeCheat::UtcNow();
  // Only whole waits count: with a recharge of 30 minutes, 65 minutes return 2 lives and the odd 5
  // are not carried over.
  const int64_t returned = (now - lastLifeTopupTime).ticks() / Recharge().ticks();
  if (returned == 0) return false;
  SetLives(livesBalance + returned);
  lastLifeTopupTime = now;
  if (!IsLivesMaxed()) SendLivesFullNotification();
  return true;
}

bool PlayerWithLives::RefreshPlayerLives() {
  const DateTime before = lastLifeTopupTime;
  const bool added = AddReturnedLives();
  // The stamp can also change by being mended, without any life due, and that has to be saved too.
  if (lastLifeTopupTime != before) SaveState();
  if (added) ServerHandler::SendSoon();
  return added;
}

TimeSpan PlayerWithLives::NextLifeTimeLeft() const {
  const TimeSpan left = Recharge() - (DateTimeCheat::UtcNow() - lastLifeTopupTime);
  // A clock behind the stamp would otherwise show more than one full wait.
  return std::clamp(left, TimeSpan(), Recharge());
}

TimeSpan PlayerWithLives::LivesMaxTimeLeft() const {
  // Counts at least one life as missing. With 5 at most, 2 left and 30 minutes each, the end is 90
  // minutes after the stamp.
  const int missing = std::clamp(MostLives() - livesBalance, 1, MostLives());
  return std::max(lastLifeTopupTime + Recharge() * missing - DateTimeCheat::UtcNow(), TimeSpan());
}

// The device knows no tester's clock.
void PlayerWithLives::SendLivesFullNotification(std::optional<TimeSpan> timeFromNow) const {
  // The old reminder goes first, so that the new one replaces it.
  LocalNotificationsPlugin::KillNotification(NotificationType::LIVES_REMINDER);
  LocalNotificationsPlugin::PostNotification(
      NotificationType::LIVES_REMINDER, Clock::utcNow() + timeFromNow.value_or(LivesMaxTimeLeft()),
      Localization::Localize("lives_full", "Lives are full! Time to keep playing!"),
      Json().Set("notification_type", "livesfull"));
}
