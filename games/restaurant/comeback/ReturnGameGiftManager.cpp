/*
 * Measures how long the player was away, offers a gift for it and schedules notifications that
 * announce what waits. Leaving stores the time, unless an earlier absence is still open. Returning
 * cancels the notifications and starts a check that waits for server time, works out the reward,
 * and shows the popup once the data is in step and the player is not busy. The absence stays open
 * until that check finds no reward or OnGiftCollected closes it.
 */
#include "games/restaurant/comeback/ReturnGameGiftManager.h"

#include "app/App.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/JoinedSetting.h"
#include "app/player/Prefs.h"
#include "app/player/WholePlayer.h"
#include "app/support/DateTimeCheat.h"
#include "device/notifications/LocalNotificationsPlugin.h"
#include "engine/data/Clock.h"
#include "games/restaurant/RestaurantHooks.h"
#include "games/restaurant/comeback/ReturnGameGiftPopup.h"
#include "games/restaurant/model/LDQGameEconHelper.h"
#include "games/restaurant/rivals/LDQNewsPopup.h"
#include "net/ServerHandler.h"
#include "ui/windows/StartPopups.h"

using Larderlux::kRestaurantGame;
static const GameManager<ReturnGameGiftManager> manager(kRestaurantGame, "ReturnGameGiftManager",
                                                        41);
static const Step restart(kRestaurantGame, Larderlux::RestaurantHooks::Get().openingRestarts, 41,
                          [] { ReturnGameGiftManager::Reset(); });

static const JoinedSetting lastPlayed(ReturnGameGiftManager::LASTPLAYEDTIMEKEY);

static constexpr NotificationType kType = NotificationType::LDQ_RETURN_GAME_GIFT;
// These hours serve only the announcements, tier 3 being index 2; a gift itself is reckoned from
// the real hours away.
static constexpr int kHoursOfTier[] = {16, 24, 48, 168};

static std::optional<ReturnGameGiftReward> RewardFor(float hours) {
  return App::getGameEcon()->GetReturnReward(MetaGame().PlayerLevel(), hours);
}

static void StoreLeaveTime() {
  Prefs::SetTime(ReturnGameGiftManager::LASTPLAYEDTIMEKEY, DateTimeCheat::UtcNow());
}

// What is left of the last gift, where a clock that was ahead has paid it for an absence that never
// was. It counts for the next ones.
static constexpr std::string_view kLastGift = "lrq_last_gift";

static Decimal HadAhead() {
  const Json last = Prefs::GetJson(kLastGift);
  // Coins count only while the last gift's time is still to come: 500 taken with the clock three
  // days ahead count for those three days after it is set back, then 0.
  const bool liesAhead = last["at"].Long() > DateTimeCheat::UtcNow().unixSeconds();
  return liesAhead ? last["coins"].Decimal() : 0;
}

// ---- leaving and returning ----

void ReturnGameGiftManager::OnPauseGame(bool returnedToGame) {
  // Only the first of several pauses in a row counts, so a repeat does not move the leave time.
  const bool wasAway = std::exchange(away_, !returnedToGame);
  if (returnedToGame) return CheckReturnGameGiftReward();
  if (wasAway) return;
  // An absence not yet settled keeps its start: after 20 hours away, a minute's visit without
  // server time does not lose them.
  if (!absenceIsOpen_) StoreLeaveTime();
  ScheduleNotifications();
}

void ReturnGameGiftManager::CheckReturnGameGiftReward() {
  KillNotifications();
  absenceIsOpen_ = true;
  // Only the newest check goes on, so quick returns do not bring several.
  StopRoutine(std::exchange(check_, StartRoutine(CheckReturnGameGiftAvailable())));
}

// What he has done on another device has come, too.
static bool IsInStep() {
  const ServerHandler& server = *ServerHandler::Instance();
  return server.inStep() && !server.InRequesting();
}

Routine ReturnGameGiftManager::CheckReturnGameGiftAvailable() {
  for (int frame = 0; frame < 3; ++frame) co_await EndOfFrame();
  if (!Clock::hasServerTime()) co_await Until(Clock::hasServerTime);  // paid only online, too
  const DateTime now = DateTimeCheat::UtcNow();
  // Without a stored time the default is now, which makes 0 hours.
  const auto away = static_cast<float>((now - Prefs::GetTime(LASTPLAYEDTIMEKEY, now)).totalHours());
  std::optional<ReturnGameGiftReward> reward =
      away >= App::getGameEcon()->MiniReturnGameGiftOfflineHours() ? RewardFor(away) : std::nullopt;
  if (const Decimal had = HadAhead(); reward && reward->coins <= had) {
    // The gift was already paid in advance: 300 due against 500 had leaves 200 for later, and the
    // next absence starts now.
    Prefs::SetJson(kLastGift, Prefs::GetJson(kLastGift).Set("coins", had - reward->coins));
    StoreLeaveTime();
    reward.reset();
  }
  // Without a reward the next pause may store a new leave time; with one, the old time stands
  // until the gift is collected.
  absenceIsOpen_ = reward.has_value();
  if (!reward) co_return;
  Every(15, "ask again", [this] {
    IsInStep() ? CancelTimer("ask again") : ServerHandler::Instance()->RequestDataFlush();
  });
  co_await Until(&IsInStep);  // else the game starts anew, with another absence
  if (WholePlayer::joinsLater()) co_return;
  co_await While(&StartPopups::IsPlayerBusy);
  Larderlux::LDQNewsPopup::ShowUntold();
  // One that still stands behind a raid or the store would pay a second time.
  if (!popup_) popup_ = MetaGame().ShowPanelryMonolith<ReturnGameGiftPopup>();
  if (popup_) popup_->Setup(reward);
}

void ReturnGameGiftManager::OnGiftCollected(const Decimal& coins) {
  absenceIsOpen_ = false;
  Prefs::SetJson(kLastGift,
                 Json().Set("at", DateTimeCheat::UtcNow().unixSeconds()).Set("coins", coins));
  StoreLeaveTime();
}

void ReturnGameGiftManager::Reset() {
  Prefs::DeleteKey(LASTPLAYEDTIMEKEY);
}

// ---- notifications ----

// The device knows no tester's clock.
static void Announce(int tier, TimeSpan in) {
  const std::optional<ReturnGameGiftReward> reward = RewardFor(kHoursOfTier[tier - 1]);
  // Uses the same comparison as the check on return, so that no gift is announced which would be
  // withheld as things stand.
  if (!reward || reward->coins <= HadAhead()) return;
  LocalNotificationsPlugin::PostNotification(kType, Clock::utcNow() + in,
                                             ReturnGameGiftManager::GetNotificationTitle(),
                                             ReturnGameGiftManager::GetNotificationMessage(*reward),
                                             ReturnGameGiftManager::GetExtraData(tier));
}

void ReturnGameGiftManager::ScheduleNotifications() const {
  if (hackedNotifications) return;
  KillNotifications();
  // When office hours move the 16 and 24 hour gifts to the same moment, tier 1 is skipped and tier
  // 2 announced. The loop tests for the last tier first, because nothing follows it in the table.
  const auto arrival = [now = Clock::utcNow()](int hours) {
    return LocalNotificationsPlugin::OfficeHours(now + TimeSpan::FromHours(hours));
  };
  // The night may hold one up until the next, larger gift is announced: that one is enough.
  for (int tier = 1; tier <= std::ssize(kHoursOfTier); ++tier)
    if (tier == std::ssize(kHoursOfTier) ||
        arrival(kHoursOfTier[tier - 1]) < arrival(kHoursOfTier[tier]))
      Announce(tier, TimeSpan::FromHours(kHoursOfTier[tier - 1]));
}

void ReturnGameGiftManager::KillNotifications() {
  LocalNotificationsPlugin::KillNotification(kType);
}

std::string ReturnGameGiftManager::GetNotificationMessage(const ReturnGameGiftReward& reward) {
  constexpr std::string_view kTexts[] = {
      "We just sent you {0} coins!",
      "We just sent you {1} spins + {0} coins!",
      "Last chance to collect your {1} spins + {0} coins!",
      "How does {0} free coins sound?",
  };
  if (reward.tier < 1 || reward.tier > std::ssize(kTexts)) return {};
  return Format(kTexts[reward.tier - 1],
                Larderlux::LDQGameEconHelper::GetAbbreviatedFormat(reward.coins), reward.spins);
}

Json ReturnGameGiftManager::GetExtraData(int tier) {
  return Json().Set("notification_type", Format("return_gift_{0}", tier));
}

void ReturnGameGiftManager::PostTestNotifications(TimeSpan apart) {
  // Keeps ScheduleNotifications from replacing the test ones when the game is left, until
  // ClearHacks.
  hackedNotifications = true;
  KillNotifications();
  TimeSpan in;
  // The delay grows even where a tier is not announced, so 10 seconds apart gives 10, 20, 30 and
  // 40.
  for (int tier = 1; tier <= std::ssize(kHoursOfTier); ++tier) Announce(tier, in = in + apart);
}

void ReturnGameGiftManager::ClearHacks() {
  KillNotifications();
  hackedNotifications = false;
}
