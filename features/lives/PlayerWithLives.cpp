#include "features/lives/PlayerWithLives.h"

#include "app/support/DateTimeCheat.h"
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

void PlayerWithLives::SetLives(int64_t lives) {
  livesBalance = static_cast<int>(std::clamp<int64_t>(lives, 0, MostLives()));
}

int PlayerWithLives::DebitLife(int amount) {
  if (IsLivesMaxed()) lastLifeTopupTime = DateTimeCheat::UtcNow();
  CreditLife(-amount);
  SendLivesFullNotification();
  return livesBalance;
}

// ---- the clock ----

// A clock that was set back starts the wait anew, and so does each life that comes.
bool PlayerWithLives::AddReturnedLives() {
  if (IsLivesMaxed()) return false;
  const DateTime now = DateTimeCheat::UtcNow();
  if (lastLifeTopupTime > now) lastLifeTopupTime = now;
  const int64_t returned = (now - lastLifeTopupTime).ticks() / Recharge().ticks();
  if (returned == 0) return false;
  SetLives(livesBalance + returned);
  lastLifeTopupTime = now;
  return true;
}

bool PlayerWithLives::RefreshPlayerLives() {
  const DateTime before = lastLifeTopupTime;
  const bool added = AddReturnedLives();
  if (lastLifeTopupTime != before) SaveState();
  if (added) ServerHandler::Instance()->RequestDataFlush();
  return added;
}

TimeSpan PlayerWithLives::NextLifeTimeLeft() const {
  const TimeSpan left = Recharge() - (DateTimeCheat::UtcNow() - lastLifeTopupTime);
  return std::clamp(left, TimeSpan(), Recharge());
}

TimeSpan PlayerWithLives::LivesMaxTimeLeft() const {
  const int missing = std::clamp(MostLives() - livesBalance, 1, MostLives());
  return std::max(lastLifeTopupTime + Recharge() * missing - DateTimeCheat::UtcNow(), TimeSpan());
}

// The device rings by its own clock, whatever time a tester has set in the game.
void PlayerWithLives::SendLivesFullNotification(std::optional<TimeSpan> timeFromNow) const {
  LocalNotificationsPlugin::KillNotification(NotificationType::LIVES_REMINDER);
  LocalNotificationsPlugin::PostNotification(
      NotificationType::LIVES_REMINDER, Clock::utcNow() + timeFromNow.value_or(LivesMaxTimeLeft()),
      Localization::Localize("lives_full", "Lives are full! Time to keep playing!"),
      Json().Set("notification_type", "livesfull"));
}
