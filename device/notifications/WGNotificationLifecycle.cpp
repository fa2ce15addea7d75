#include "device/notifications/WGNotificationLifecycle.h"

#include "app/App.h"
#include "app/Features.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "app/support/CompanyDevices.h"
#include "app/support/DateTimeCheat.h"
#include "app/support/KnobsModel.h"
#include "common/Localization.h"
#include "device/notifications/LocalNotificationsPlugin.h"
#include "device/notifications/WGGenericNotificationsManager.h"
#include "engine/data/Clock.h"
#include "engine/data/Log.h"

using enum NotificationType;

static constexpr int kDays = 2;

// Players above the first level and up to the last are teased with what unlocks next, if that is
// not too far away.
static constexpr int kTeasedAbove = 6, kTeasedUpTo = 150, kSoon = 50;

namespace {
struct Teaser {
  const Features::OpensAt& feature;
  std::string message;
};
}  // namespace

static std::vector<Teaser> FeatureTeaser() {
  const Features& features = Features::Get();
  return {
      {features.alphabet,
       Localization::Localize("notif_teaser_1", "Keep playing! ABC Collections unlock soon!")},
      {features.events,
       Localization::Localize("notif_teaser_2",
                              "Keep playing to unlock special Events and earn BIG PRIZES!")},
      {features.goals, Localization::Localize("notif_teaser_3", "Goals unlock soon. Keep going!")},
      {features.clubs, Localization::Localize(
                           "notif_teaser_4",
                           "Leagues unlock soon! Keep playing to join your friends and complete!")},
      {features.categories,
       Localization::Localize(
           "notif_teaser_5",
           "Categories mode is almost unlocked! Find themed words and earn MORE COINS!")}};
}

namespace {
struct EventNews {
  std::string_view type, tag;
  std::string message;
};
}  // namespace

static std::vector<EventNews> eventsNotifications() {
  return {
      {"WildWordWeekend", "wild_wknd_pnl",
       Localization::Localize("notif_wild_weekend",
                              "Wild Word Weekend is available. Beat levels to earn a big prize!")},
      {"LevelChallenge", "level_ch_pnl",
       Localization::Localize("notif_level_challenge",
                              "A special Level Challenge event is now active!")},
      {"WordHunt", "word_hnt_pnl",
       Localization::Localize("notif_word_hunt",
                              "The monthly Word Hunt event is now available! Come play!")},
      {"LightningWords", "light_wrd_pnl",
       Localization::Localize(
           "notif_lightning_words",
           "The Lightning Words event is now active! Beat the timer to earn prizes!")},
      {"PuzzleCollection", "puzzle_cl_pnl",
       Localization::Localize(
           "notif_puzzle",
           "The Puzzle Challenge is live! Find all the pieces to earn a big prize!")},
      {"Leaderboard", "leadrbrd_pnl",
       Localization::Localize("notif_leaderboard",
                              "Leaderboards are active! Come compete to earn coins!")},
      {"SuperStreak", "sup_stk_pnl",
       Localization::Localize("notif_super_streak", "The Super Streak event is now live!")},
      {"HotStreak", "hot_stk_pnl",
       Localization::Localize("notif_hot_streak", "The Hot Streaks event is now live!")},
      {"ExtraChapterRewards", "extra_chp_pnl",
       Localization::Localize("notif_extra_chapter",
                              "Extra Chapter Rewards are now available! Earn DOUBLE the coins for "
                              "every Chapter completed!")}};
}

Question<std::vector<std::string>, DateTime>& WGNotificationLifecycle::EventsRunningAt() {
  static auto& question =
      *new Question<std::vector<std::string>, DateTime>("WGNotificationLifecycle.EventsRunningAt");
  return question;
}

bool WGNotificationLifecycle::IsEnabled() {
  return MetaGame().supportsNotificationLifecylce() &&
         App::Player()->created_at.AddDays(kDays) > DateTimeCheat::UtcNow();
}

// Local. The first answer of the server may put it right.
static DateTime InstalledAt() {
  return Clock::ToLocal(App::Player()->created_at);
}

// ---- when the player leaves, and comes back ----

// Read each time: in the first run, which matters most, the knobs come after the start.
static bool knobEnabled() {
  return EqualsIgnoreCase(KnobsModel::getGameplayKnobs()["push_notification_lifecycle"].Text(),
                          "true");
}

static bool IsFirstPlay() {
  return App::Player()->lifetimePlays < 1;
}

void WGNotificationLifecycle::OnPause(bool paused) {
  const double days = (DateTimeCheat::Now() - InstalledAt()).totalDays();
  if (!knobEnabled() || days > kDays) return;
  ScheduleDripNotification(paused, days);
  ScheduleConditionalNotification(paused);
}

DateTime WGNotificationLifecycle::SecondNoon() const {
  return Clock::ToUtc(InstalledAt().AddDays(1).date() + TimeSpan::FromHours(12));
}

void WGNotificationLifecycle::ScheduleDripNotification(bool paused, double days) const {
  if (days > 1) return;
  LocalNotificationsPlugin::KillNotification(LIFECYCLE_DRIP);
  if (!paused) return;
  if (IsFirstPlay())
    SendNotification(
        Clock::utcNow() + TimeSpan::FromMinutes(30),
        Localization::Localize("notif_drip_1",
                               "Welcome! QUICK FACT: Playing every day can improve your memory!"),
        "drip1_pnl", {}, LIFECYCLE_DRIP);
  SendNotification(
      SecondNoon(),
      Localization::Localize("notif_drip_2",
                             "Keep it up! Puzzles become more challenging at higher levels!"),
      "drip2_pnl", {}, LIFECYCLE_DRIP);
}

void WGNotificationLifecycle::ScheduleConditionalNotification(bool paused) const {
  LocalNotificationsPlugin::KillNotification(LIFECYCLE_COND);
  if (!paused) return;
  const DateTime now = DateTimeCheat::UtcNow();
  if (IsFirstPlay()) ConditionalNotifications(1, now);
  if (now < SecondNoon()) ConditionalNotifications(2, SecondNoon());
}

void WGNotificationLifecycle::ConditionalNotifications(int day, DateTime base) {
  const auto after = [base](int hours) { return base + TimeSpan::FromHours(hours); };
  const bool poor = App::Player()->credits() < GIFT_SMALL;
  if (poor) GenericNotification(GenericType::GiftSmall, after(2));
  FeatureNotification(App::Player()->level(), after(poor ? 4 : 2));
  EventsNotification(after(4));
  GenericNotification(GenericType::DailyChallenge, after(6));
  if (day != 2) return;
  if (const std::string& word = WGGenericNotificationsManager::LastNextWord(); !word.empty())
    SendLevelAnwserNotification(after(1), word);
  GenericNotification(GenericType::Social, after(6));
}

// ---- the messages ----

void WGNotificationLifecycle::GenericNotification(GenericType type, DateTime time) {
  switch (type) {
    case GenericType::DailyChallenge:
      if (!Features::IsOpen(Features::Get().dailyChallenge)) return;
      return SendNotification(
          time,
          Localization::Localize(
              "notif_daily_challenge",
              "Looking for a bigger challenge? Take on the Daily Challenge twice "
              "a day to earn EXCLUSIVE PRIZES!"),
          "daily_ch_pnl");
    case GenericType::GiftSmall:
      return SendNotification(
          time,
          Format(Localization::Localize("notif_gift",
                                        "You’ve been gifted {0} Coins! Come back and PLAY!"),
                 GIFT_SMALL),
          "coins_sml_pnl", Json().Set("credits", GIFT_SMALL));
    case GenericType::Social:
      if (!Features::IsOpen(Features::Get().clubs)) return;
      return SendNotification(
          time,
          Localization::Localize("notif_social",
                                 "Which one of your friends is playing? Join a Club to find out!"),
          "soc_pnl");
  }
}

void WGNotificationLifecycle::FeatureNotification(int level, DateTime time) {
  if (level <= kTeasedAbove || level > kTeasedUpTo) return;
  const std::vector<Teaser> teasers = FeatureTeaser();
  int nextLevel = level + kSoon + 1;
  size_t next = teasers.size();
  for (size_t i = 0; i < teasers.size(); ++i) {
    const int opensAt = teasers[i].feature().value_or(0);
    if (opensAt > level && opensAt < nextLevel) next = i, nextLevel = opensAt;
  }
  if (next < teasers.size())
    SendNotification(time, teasers[next].message, Format("feat_unlk{0}_pnl", next + 1));
}

void WGNotificationLifecycle::EventsNotification(DateTime time) {
  if (!MetaGame().supportsEvents()) return;
  const std::vector<EventNews> known = eventsNotifications();
  for (const std::string& type : EventsRunningAt()(time))
    for (const EventNews& news : known)
      if (news.type == type) SendNotification(time, news.message, news.tag);
}

void WGNotificationLifecycle::SendLevelAnwserNotification(DateTime time,
                                                          std::string_view nextWord) {
  const std::string message = Localization::Localize(
      "notif_hint_and_answer", "HERE'S A HINT Clear level {0}, the answer is {1}!");
  SendNotification(time, Format(message, MetaGame().PlayerLevel(), nextWord),
                   "levelcomplete_answer", Json().Set("scene", 1));
}

void WGNotificationLifecycle::SendNotification(DateTime time, const std::string& message,
                                               std::string_view tag, Json extraData,
                                               NotificationType type) {
  if (CompanyDevices::CompanyDevice())
    Log::Info(Format("{0}: {1} at {2}", NotificationKind::Of(type).name, message, time));
  LocalNotificationsPlugin::PostNotif({.type = type,
                                       .when = time,
                                       .message = message,
                                       .extraData = extraData.Set("notification_type", tag),
                                       .priority = NotificationPriority::HIGH,
                                       .useTimeModifier = false});
}
