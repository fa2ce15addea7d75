/*
 * Posts and cancels the notifications that the word games share, under switches, delays and
 * pictures that start with built-in values and are replaced by the server's knobs. The state
 * stands outside the instance, because the senders are static and read it whether or not there is
 * one. The instance fills in the pictures' addresses, drops the post-ad message at the start and
 * reads the knobs until they have been there once. Each sender checks its switch, works out a time
 * and hands the rest to LocalNotificationsPlugin.
 */
#include "device/notifications/WGGenericNotificationsManager.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/CKeystash.h"
#include "app/player/Prefs.h"
#include "app/support/DateTimeCheat.h"
#include "app/support/KnobsModel.h"
#include "common/Localization.h"
#include "device/notifications/LocalNotificationsPlugin.h"
#include "device/notifications/WGNotificationLifecycle.h"
#include "engine/data/Clock.h"
#include "engine/data/Log.h"
#include "engine/scene/World.h"
#include "net/JsonDictionary.h"

using enum NotificationType;

DESCRIBE(WGGenericNotificationsManager, Component) {
  FUNCTIONS(OnServerSync);
}
static const GameManager<WGGenericNotificationsManager> genericNotificationsManager(
    kAllGames, "Notifications", 80, InMinigames::kStays);

static constexpr std::string_view kLastAnswerTime = "last_level_answer_time";

namespace {
struct GenericNotificationsState {
  // Until the knobs have been read, both free hints are off and the other five kinds are on.
  bool hint48Enabled = false, hint1Enabled = false;
  bool dailyBonusEnable = true, postAdEnabled = true, levelAnswerEnabled = true;
  bool dcMorningReminderEnabled = true, dcEveningReminderEnabled = true;
  // hint1Hours belongs to FREE_HINT_1 and hint2Hours to FREE_HINT_48.
  int hint1Hours = 1, hint2Hours = 48, levelAnswerHours = 1;
  std::string urlEngagementImg, urlEngagementBase, urlDailyBonusImg, urlPostAdImg;
  std::string LastNextWord;
};
// Ties a knob to the flag that it sets and to the type to cancel when it is off, so that one loop
// serves all seven.
struct Switch {
  std::string_view knob;
  bool GenericNotificationsState::*on;
  NotificationType type;
};
}  // namespace
static GenericNotificationsState& genericNotificationsState = PerWorld();

static constexpr Switch kSwitches[] = {
    {"free_hint_48_enable", &GenericNotificationsState::hint48Enabled, FREE_HINT_48},
    {"free_hint_1_enable", &GenericNotificationsState::hint1Enabled, FREE_HINT_1},
    {"daily_bonus_enable", &GenericNotificationsState::dailyBonusEnable, BONUS_CREDITS},
    {"post_ad_enable", &GenericNotificationsState::postAdEnabled, POST_AD},
    {"level_answer_enabled", &GenericNotificationsState::levelAnswerEnabled, LEVEL_ANSWER},
    {"dc_morning_reminder_enable", &GenericNotificationsState::dcMorningReminderEnabled,
     DC_REMINDER_M},
    {"dc_evening_reminder_enable", &GenericNotificationsState::dcEveningReminderEnabled,
     DC_REMINDER_E},
};

bool WGGenericNotificationsManager::levelAnswerEnabled() {
  return genericNotificationsState.levelAnswerEnabled;
}

const std::string& WGGenericNotificationsManager::UrlDailyBonusImg() {
  return genericNotificationsState.urlDailyBonusImg;
}

const std::string& WGGenericNotificationsManager::LastNextWord() {
  return genericNotificationsState.LastNextWord;
}

// ---- start ----

void WGGenericNotificationsManager::InitKestrelSingleton() {
  genericNotificationsState.urlEngagementImg =
      MetaGameBehavior::ContentUrl("LexomireRpnImg/FreeHint1hr.png");
  genericNotificationsState.urlEngagementBase =
      MetaGameBehavior::ContentUrl("LexomireRpnImg/levels/");
  genericNotificationsState.urlDailyBonusImg = MetaGame().NotifImgUrlDailyBonus();
  genericNotificationsState.urlPostAdImg = MetaGame().NotifImgUrlPostAd();
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnServerSync");
}

void WGGenericNotificationsManager::OnStart() {
  CancelPostAdNotification();  // who closed the game at an ad is back
  ReadFromKnobs();
  // One that was made before is kept; otherwise it is made only while the player is new enough and
  // the game supports it.
  if (lifecycle || !WGNotificationLifecycle::IsEnabled()) return;
  lifecycle = GetOrAdd<WGNotificationLifecycle>();
}

void WGGenericNotificationsManager::ReadFromKnobs() {
  const Json entry = KnobsModel::getGenericNofications()["lexomire_notifications"];
  // Returns before the observer is removed, so the next synchronisation tries again.
  if (!entry.IsObject()) return;
  for (const auto& [knob, on, type] : kSwitches) {
    // An entry with nothing but engagement_1 therefore turns all seven off, even those that start
    // on, and cancels what waits of them.
    genericNotificationsState.*on = entry[knob].Bool();  // what is not listed is off
    if (!(genericNotificationsState.*on)) CancelDisabledNotification(type);
  }
  // Unlike the switches, hours and pictures that are not listed keep the value they had.
  const JsonDictionary knobs(entry);
  for (const auto& [knob, hours] :
       {std::pair("engagement_1", &genericNotificationsState.hint1Hours),
        {"engagement_2", &genericNotificationsState.hint2Hours},
        {"level_answer_hours", &genericNotificationsState.levelAnswerHours}})
    if (knobs.Contains(knob)) *hours = knobs.getInt(knob, *hours);
  for (const auto& [knob, url] :
       {std::pair("engagement_image", &genericNotificationsState.urlEngagementImg),
        {"level_image_url", &genericNotificationsState.urlEngagementBase},
        {"daily_bonus_image", &genericNotificationsState.urlDailyBonusImg},
        {"post_ad_image", &genericNotificationsState.urlPostAdImg}})
    *url = entry[knob].Text(*url);
  // Reached only with a usable entry; later synchronisations no longer change the settings.
  NotificationCenter::DefaultCenter()->RemoveObserver(this, "OnServerSync");
}

// ---- sending ----

static DateTime Soon() {
  return DateTimeCheat::UtcNow() + TimeSpan::FromSeconds(8);
}

// Takes fractions: 1.5 hours are 90 minutes. When forced, the hours are not looked at.
static DateTime InHours(double hours, bool forced) {
  return forced ? Soon() : DateTimeCheat::UtcNow() + TimeSpan::FromHours(hours);
}

// The "scene" leads the tapping player through TappedNotification to the game's gate; a "hint" is
// for whoever listens to Followed and can hand it out.
static Json IntoTheLevel(std::string_view tag, bool withHint = false) {
  Json data = Json().Set("scene", 1);
  if (withHint) data.Set("hint", 1);
  return data.Set("notification_type", tag);
}

// Posts up to two: FREE_HINT_48 afresh at each call, in place of the one that waits because its
// type is single, and FREE_HINT_1 only as long as PREFS_1_HOUR has not been set.
void WGGenericNotificationsManager::SendEngagementNotifications(bool QAHACK_Force) {
  if (genericNotificationsState.hint48Enabled || QAHACK_Force) {
    // The picture goes by the level: at level 12 it is the folder's address followed by 12.png.
    // Without a folder there is no picture.
    const std::string& folder = genericNotificationsState.urlEngagementBase;
    LocalNotificationsPlugin::PostNotifWithImage(
        {.type = FREE_HINT_48,
         .when = InHours(genericNotificationsState.hint2Hours, QAHACK_Force),
         .message = Localization::Localize("notif_free_hint",
                                           "Almost there! Here’s a FREE Hint to keep you going!"),
         .extraData = IntoTheLevel("free_hint_reengage", true),
         .image = folder.empty() ? "" : Concat(folder, MetaGame().PlayerLevel(), ".png")});
  }
  if (!QAHACK_Force && (!genericNotificationsState.hint1Enabled || CKeystash::HasKey(PREFS_1_HOUR)))
    return;
  LocalNotificationsPlugin::PostNotifWithImage(
      {.type = FREE_HINT_1,
       .when = InHours(genericNotificationsState.hint1Hours, QAHACK_Force),
       .title = Localization::Localize("notif_welcome_hint_title",
                                       "Free Welcome Hint to help you get started"),
       .message = Localization::Localize("notif_welcome_hint", "Good luck!"),
       .extraData = IntoTheLevel("free_hint_first", true),
       .image = genericNotificationsState.urlEngagementImg});
  CKeystash::SetBool(PREFS_1_HOUR, true);
}

// Comes five minutes on, even at night: asked for at 23:30, it is due at 23:35, since
// useTimeModifier is off. OnStart cancels it when the game is started again before that.
void WGGenericNotificationsManager::SendPostAdNotification(bool QAHACK_Force) {
  if (!genericNotificationsState.postAdEnabled && !QAHACK_Force) return;
  LocalNotificationsPlugin::PostNotifWithImage(
      {.type = POST_AD,
       .when = QAHACK_Force ? Soon() : DateTimeCheat::UtcNow() + TimeSpan::FromMinutes(5),
       .title = Localization::Localize("notif_post_ad_title", "YOU'RE ALMOST THERE"),
       .message = Localization::Localize("notif_post_ad", "Come back to finish the level!"),
       .extraData = IntoTheLevel("postad"),
       .image = genericNotificationsState.urlPostAdImg,
       .priority = NotificationPriority::HIGH,
       .useTimeModifier = false});
}

// Keeps the time modifier, so one that falls due at 2:15 on the player's clock comes at 8:15
// instead.
void WGGenericNotificationsManager::SendDailyBonusNotification(bool QAHACK_Force) {
  if (!genericNotificationsState.dailyBonusEnable && !QAHACK_Force) return;
  LocalNotificationsPlugin::PostNotifWithImage(
      {.type = BONUS_CREDITS,
       .when = InHours(App::getGameEcon()->dailyBonusHours, QAHACK_Force),
       .title = MetaGame().GetDailyBonusNotificationTitle(),
       .message = MetaGame().GetDailyBonusNotificationMessage(),
       .extraData = Json().Set("notification_type", "daily_reward"),
       .image = genericNotificationsState.urlDailyBonusImg});
}

void WGGenericNotificationsManager::SendLevelAnwserNotification(std::string_view nextWord,
                                                                bool QAHACK_Force,
                                                                std::string_view ownMessage) {
  // Also when none is sent today, or tomorrow's message would give the answer of an earlier level.
  genericNotificationsState.LastNextWord = nextWord;
  if ((!genericNotificationsState.levelAnswerEnabled && !QAHACK_Force) || nextWord.empty()) return;
  const DateTime now = DateTimeCheat::UtcNow();
  const DateTime last = Prefs::GetTime(kLastAnswerTime);
  // The stored time lies ahead while one waits, so a new call gets through and moves it. With a
  // delay of one hour, a call at 14:00 stores 15:00 and one at 14:30 moves that to 15:30. A call
  // at 20:00 then finds that it has come and returns; from 15:30 the next day on, calls get
  // through again.
  if (now > last && now < last.AddDays(1)) return;
  const DateTime fire = InHours(genericNotificationsState.levelAnswerHours, QAHACK_Force);
  // Stores when it will come, not when it was asked for, because the check above tells by this
  // whether one still waits.
  Prefs::SetString(kLastAnswerTime, ToText(fire));
  const std::string message =
      ownMessage.empty()
          ? Localization::Localize("notif_level_answer", "Clear level {0}, the answer is {1}!")
          : std::string(ownMessage);
  // Without the time modifier, so that the night does not move it away from the time just stored.
  LocalNotificationsPlugin::PostNotif(
      {.type = LEVEL_ANSWER,
       .when = fire,
       .title = Localization::Localize("notif_level_answer_title", "HERE'S A HINT"),
       .message = Format(message, MetaGame().PlayerLevel(), nextWord),
       .extraData = IntoTheLevel("levelcomplete_answer"),
       .priority = NotificationPriority::HIGH,
       .useTimeModifier = false});
}

// Works out the time on the player's clock and turns it to UTC only for the post. A real reminder
// repeats daily; a forced one comes once and takes the place of the daily one that waits.
static void RemindOfChallenge(NotificationType type, TimeSpan timeOfDay, bool forced,
                              const std::string& title, const std::string& message,
                              std::string_view tag) {
  DateTime local = DateTimeCheat::Today() + timeOfDay;
  // The exact moment counts as passed: for a reminder at 11:50, a call at 11:49 gives today and
  // one at 11:50 gives tomorrow.
  if (DateTimeCheat::Now() >= local) local = local.AddDays(1);
  LocalNotificationsPlugin::KillNotification(type);
  LocalNotificationsPlugin::PostNotif(
      {.type = type,
       .when = forced ? Soon() : Clock::ToUtc(local),
       .interval = forced ? NotificationInterval::NO_INTERVAL : NotificationInterval::DAILY,
       .title = title,
       .message = message,
       .extraData = Json().Set("daily_challenge", true).Set("notification_type", tag)});
}

void WGGenericNotificationsManager::SendDailyChallengeMorningReminder(int hour, bool QAHACK_Force) {
  if (!genericNotificationsState.dcMorningReminderEnabled && !QAHACK_Force) return;
  // An hour of 12 gives 710 minutes after midnight, which is 11:50, ten minutes before the end.
  RemindOfChallenge(
      DC_REMINDER_M, TimeSpan::FromMinutes(hour * 60 - 10), QAHACK_Force,
      Localization::Localize("notif_morning_title", "MORNING CHALLENGE ENDING"),
      Localization::Localize("notif_morning", "Hurry, the Morning Challenge ends soon!"),
      "AMChallenge_ending");
}

void WGGenericNotificationsManager::SendDailyChallengeEveningReminder(int hour, bool QAHACK_Force) {
  if (!genericNotificationsState.dcEveningReminderEnabled && !QAHACK_Force) return;
  RemindOfChallenge(
      DC_REMINDER_E, TimeSpan::FromHours(hour), QAHACK_Force,
      Localization::Localize("notif_evening_title", "EVENING CHALLENGE ENDING"),
      Localization::Localize("notif_evening", "The Evening Challenge is wrapping up soon!"),
      "PMChallenge_ending");
}

// ---- cancelling ----

void WGGenericNotificationsManager::CancelDailyChallengeNotification() {
  LocalNotificationsPlugin::KillNotification(DC_REMINDER_M);
}

void WGGenericNotificationsManager::CancelDailyChallengeEveningNotification() {
  LocalNotificationsPlugin::KillNotification(DC_REMINDER_E);
}

void WGGenericNotificationsManager::CancelLevelAnswerNotification() {
  LocalNotificationsPlugin::KillNotification(LEVEL_ANSWER);
}

void WGGenericNotificationsManager::CancelPostAdNotification() {
  LocalNotificationsPlugin::KillNotification(POST_AD);
}

// ReadFromKnobs calls this for each switch that is off, so that one posted under an earlier
// setting does not come after all.
void WGGenericNotificationsManager::CancelDisabledNotification(NotificationType type) {
  Log::Info("WG Notifications-- cancel disabled: ", NotificationKind::Of(type).name);
  LocalNotificationsPlugin::KillNotification(type);
}
