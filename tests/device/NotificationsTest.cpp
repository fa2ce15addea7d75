/*
 * Follows local notifications from the request to what finally waits on the device. The first
 * tests post directly through the plugin, which shifts, replaces or drops a request; later ones go
 * through the managers that choose the type, time and text, and through leaving and re-entering
 * the game. Results are read back from the device's list with Times and Scheduled. The fixture's
 * clock starts at 10:00 on the first, so expected times such as "1 11:00" can be worked out from
 * there and from the clock commands.
 */
#include "app/Features.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/player/Prefs.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/KnobsModel.h"
#include "device/notifications/LocalNotificationsPlugin.h"
#include "device/notifications/WGGenericNotificationsManager.h"
#include "device/notifications/WGNotificationLifecycle.h"
#include "device/notifications/WGNotificationPromptManager.h"
#include "device/notifications/WGPushNotificationPrompt.h"
#include "device/notifications/WGRecaptureNotifications.h"
#include "platform/Device.h"
#include "platform/NativePlugin.h"
#include "tests/device/DeviceTest.h"
#include "words/board/WordRegion.h"
#include "words/flow/FlowHooks.h"
#include "words/flow/MainController.h"

using Plugin = LocalNotificationsPlugin;
using Generic = WGGenericNotificationsManager;
using enum NotificationType;
using testing::ElementsAre;
using testing::IsEmpty;

using NotificationsTest = DeviceTest;

// Takes a day of March 2027 and a time on the player's clock. With the fixture's nine hours,
// Local(1, 10) is 01:00 UTC, the moment at which a test begins.
static DateTime Local(int day, int hour, int minute = 0) {
  return Clock::ToUtc(DateTime(2027, 3, day, hour, minute));
}

// ---- the door ----

TEST_F(NotificationsTest, NobodyIsWokenAtNight) {
  Plugin::Initialize("Game", true);
  // Night times move to the next morning's eight o'clock hour and keep their minutes: 23:30
  // becomes 08:30 on the following day, 02:15 becomes 08:15 and 07:59 becomes 08:59, while 22:59
  // and 08:00 stay. The last one, 09:00, is already past and comes at once, at 10:00.
  for (const DateTime when : {Local(1, 22, 59), Local(1, 23, 30), Local(3, 2, 15), Local(4, 7, 59),
                              Local(5, 8), Local(1, 9)})
    Plugin::PostNotification(GENERAL, when, "");
  // Without the modifier the time stands, even at three in the night.
  Plugin::PostNotif({.type = GENERAL, .when = Local(6, 3), .useTimeModifier = false});
  EXPECT_THAT(Times("GENERAL"), ElementsAre("1 10:00", "1 22:59", "2 08:30", "3 08:15", "4 08:59",
                                            "5 08:00", "6 03:00"));
}

TEST_F(NotificationsTest, WhatSpeaksOfAnOfferComesBeforeItsEndOrNotAtAll) {
  Plugin::Initialize("Game", true);
  // The usual move to the morning holds only if the offer still runs then: 07:00 goes to 08:00
  // because the end is at 09:00. For 04:00 with an end at 05:00 the morning is too late, so it
  // comes at 22:00 the evening before.
  const struct {
    DateTime when, until;
    const char* comes;  // empty: never
  } cases[] = {{Local(1, 21), Local(1, 22), "1 21:00"},
               {Local(2, 4), Local(2, 5), "1 22:00"},
               {Local(2, 7), Local(2, 9), "2 08:00"},
               {Local(1, 9), Local(1, 10, 30), ""}};  // it is ten already
  for (const auto& c : cases) {
    // Takes away the previous row's notification, which would otherwise be listed along with this
    // one.
    Plugin::KillNotification(PB_REMINDER);
    Plugin::PostNotif({.type = PB_REMINDER, .when = c.when, .message = "", .until = c.until});
    EXPECT_EQ(Join(Times("PB_REMINDER"), ", "), c.comes) << ToText(c.when);
  }
}

TEST_F(NotificationsTest, SomeTypesWaitOnlyOnce) {
  Plugin::Initialize("Game", true);
  // For LEVEL_ANSWER the second post replaces the first; the drip type keeps both.
  for (const NotificationType type : {LEVEL_ANSWER, LIFECYCLE_DRIP})
    for (const int hour : {12, 13}) Plugin::PostNotification(type, Local(1, hour), "");
  // The list is read after the kill, so what is checked is what outlives the game.
  Kill();
  EXPECT_THAT(Times("LEVEL_ANSWER"), ElementsAre("1 13:00"));
  EXPECT_THAT(Times("LIFECYCLE_DRIP"), ElementsAre("1 12:00", "1 13:00"));
}

TEST_F(NotificationsTest, WhatIsLeftOutIsTheUsual) {
  Arrive();
  Plugin::PostNotification(PB_REMINDER, Local(1, 12), std::nullopt);
  // An empty text is a text and stays empty; only nullopt asks for the usual one.
  Plugin::PostNotification(PB_REMINDER, Local(1, 13), "");
  // This type has no usual message here, so nullopt leaves it empty.
  Plugin::PostNotification(QZR_KEEP_PLAYING, Local(1, 12), std::nullopt);
  const std::vector<Json> piggy = Scheduled("PB_REMINDER");
  EXPECT_EQ(piggy.at(0)["title"].Text(), "Lexomire");
  EXPECT_EQ(piggy.at(0)["message"].Text(), "Your piggy bank is full.");
  EXPECT_EQ(piggy.at(1)["message"].Text(), "");
  EXPECT_EQ(Scheduled("QZR_KEEP_PLAYING").at(0)["message"].Text(), "");
}

TEST_F(NotificationsTest, TheSwitchSilencesAllAndIsRemembered) {
  Plugin::DisableNotifications();
  EXPECT_FALSE(Prefs::HasKey("player_notification_1")) << "not before the start";
  Arrive();
  Device::facts().pushToken = "abc";
  EXPECT_EQ(App::Player()->GetDeviceProperties()["notification_token"].Text(), "abc");
  Plugin::PostNotification(GENERAL, Local(1, 12), "");
  // Kept because switching off empties the list; putting it back gives the next start something to
  // clear.
  const std::string waiting = Prefs::GetString("desktop_notifications");
  Plugin::DisableNotifications();
  EXPECT_EQ(App::Player()->GetDeviceProperties()["notification_token"].Text(), "-");
  Prefs::SetString("desktop_notifications", waiting);  // as of somebody who comes back
  Kill();
  Arrive();
  // Both must be missing afterwards: the restored notification for 12:00 and this new one, refused
  // because the switch is remembered over the kill.
  Plugin::PostNotification(GENERAL, Local(1, 13), "");
  EXPECT_THAT(Lines("notifications"), IsEmpty());
  Plugin::EnableNotifications();
  Plugin::PostNotification(GENERAL, Local(1, 14), "");
  EXPECT_THAT(Times("GENERAL"), ElementsAre("1 14:00"));
  EXPECT_EQ(Lines("tracked All notification changed").size(), 1u);

  Plugin::ToggleNotification(false);
  Plugin::KillNotification(GENERAL);
  EXPECT_THAT(Times("GENERAL"), IsEmpty()) << "cancelling does not ask the switch";
}

TEST_F(NotificationsTest, ADeviceWithoutThemDropsAll) {
  // With the native side gone, posting and killing must pass without an error and leave nothing
  // behind.
  NativePlugin::Remove("LocalNotificationsPlugin");
  Plugin::Initialize("Game", true);
  Plugin::PostNotification(POST_AD, Local(1, 12), "");
  Plugin::KillNotification(POST_AD);
  EXPECT_THAT(Lines("notifications"), IsEmpty());
}

// ---- those of all games ----

TEST_F(NotificationsTest, TheAnswerComesOnceADay) {
  Plugin::Initialize("Game", true);
  // Moves the clock, offers a word and returns the times that are listed.
  const auto send = [this](std::string_view after, std::string_view word) {
    Do(Concat("clock ", after));
    Generic::SendLevelAnwserNotification(word);
    return Join(Times("LEVEL_ANSWER"), ", ");
  };
  // The answer is due an hour after the word. At 10:30 TWO replaces the waiting ONE and moves it
  // to 11:30. At 12:30 that one has come, so THREE schedules nothing more on this day but is still
  // remembered. A day later the empty word changes nothing, and FOUR, at 12:30, gives 13:30.
  EXPECT_EQ(send("+0s", "ONE"), "1 11:00");
  EXPECT_EQ(send("+30m", "TWO"), "1 11:30");
  EXPECT_EQ(send("+2h", "THREE"), "1 11:30");
  EXPECT_EQ(Generic::LastNextWord(), "THREE") << "the second day's message gives it away";
  EXPECT_EQ(send("+24h", ""), "1 11:30");
  EXPECT_EQ(send("+0s", "FOUR"), "2 13:30");
  EXPECT_EQ(Scheduled("LEVEL_ANSWER").at(0)["message"].Text(),
            "Clear level 1, the answer is FOUR!");
}

TEST_F(NotificationsTest, ChallengeRemindersComeEveryDay) {
  Plugin::Initialize("Game", true);
  // Ten minutes before the hour is 09:50, which is past at ten o'clock, so it is set for the next
  // day. For hour 12 the reminder can still come today, at 11:50, and replaces the other.
  Generic::SendDailyChallengeMorningReminder(10);
  EXPECT_THAT(Times("DC_REMINDER_M"), ElementsAre("2 09:50"));
  Generic::SendDailyChallengeMorningReminder(12);
  Generic::SendDailyChallengeEveningReminder(22);
  EXPECT_THAT(Times("DC_REMINDER_M"), ElementsAre("1 11:50"));
  // Once the evening reminder has been opened, the one that waits is that of the next evening.
  Do("notification PMChallenge_ending");
  EXPECT_THAT(Times("DC_REMINDER_E"), ElementsAre("2 22:00"));
}

TEST_F(NotificationsTest, WhatTheServerDoesNotListIsOff) {
  Arrive();
  Generic::SendPostAdNotification();
  EXPECT_THAT(Times("POST_AD"), ElementsAre("1 10:05"));
  // Only the first free hint can be scheduled from this: it is enabled and has a number of hours,
  // while the value of engagement_2 is not a number.
  KnobsModel::Set("generic_notifications", JsonOf(R"({"lexomire_notifications":
      {"free_hint_1_enable": true, "engagement_1": 3, "engagement_2": "many"}})"));
  Generic::Instance()->OnServerSync();
  Generic::SendDailyBonusNotification();
  Generic::SendEngagementNotifications();
  Logged("engagement_2");
  // The one line left is the free hint at 13:00, three hours from ten. The bonus was not listed
  // and is not sent, and the notification from before the sync is gone as well.
  EXPECT_EQ(Lines("notifications").size(), 1u);
  Do("clock +1h");
  Generic::SendEngagementNotifications();
  // At eleven a new one would be due at 14:00; the old 13:00 shows that it was left alone.
  EXPECT_THAT(Times("FREE_HINT_1"), ElementsAre("1 13:00")) << "a welcome is given once";
  // With true it is scheduled again, and for the present time instead of three hours ahead.
  Generic::SendEngagementNotifications(true);
  EXPECT_THAT(Times("FREE_HINT_1"), ElementsAre("1 11:00"));
}

TEST_F(NotificationsTest, ALevelKeepsItsNextAnswerReady) {
  StartServer();
  App::Player()->SetLevel(4);
  Arrive();
  Enter(SceneType::Game);
  ASSERT_TRUE(Until([&] { return !Scheduled("FREE_HINT_48").empty(); }));
  EXPECT_THAT(Scheduled("FREE_HINT_48").at(0)["image"].Text(), testing::EndsWith("/levels/4.png"));
  WordRegion& board = *WordRegion::instance();
  // Solves the board word by word. After every solved word the message must already name the next
  // incomplete one, and after the last word no answer may be left waiting.
  for (std::string word; !(word = board.GetFirstIncompleteWord()).empty(); board.CheckAnswer(word))
    ASSERT_EQ(Scheduled("LEVEL_ANSWER").at(0)["message"].Text(),
              Concat("Clear level 4, the answer is ", word, "!"));
  EXPECT_TRUE(Until([&] { return Scheduled("LEVEL_ANSWER").empty(); }));
}

// Lives outside the test because the hook's lambda captures nothing. It starts as false and has to
// be set back, or the tests that follow would count as playing in a pack.
static bool isInPack = false;
static const Answer playing(kWordGames, BehaviorHooks::Get().playingCategoryPack,
                            [] { return isInPack; });

TEST_F(NotificationsTest, APackLeavesTheAnswerOfTheLevelThatWaits) {
  StartServer();
  App::Player()->SetLevel(4);
  Arrive();
  Enter(SceneType::Game);
  ASSERT_TRUE(Until([&] { return !Scheduled("LEVEL_ANSWER").empty(); }));
  isInPack = true;
  // Raises the event by hand while the pack is on. A finished ordinary level ends without a
  // waiting answer, but this one must leave that of the level itself.
  FlowHooks::Get().levelCompleted.Run(*MainController::instance());
  isInPack = false;
  EXPECT_FALSE(Scheduled("LEVEL_ANSWER").empty());
}

// ---- new players ----

static const Feature features[] = {
    {kAllGames,
     "clubs",
     [] { return 60; },
     {.order = 10, .invitation = {"soc_pnl", {"c", "Join a club!"}}, .invitesFromDay = 2}},
    {kAllGames,
     "daily",
     [] { return 6; },
     {.invitation = {"daily_ch_pnl", {"d", "Try the day's puzzle!"}}}},
    {kAllGames,
     "goals",
     [] { return 70; },
     {.soon = {"feat_unlk3_pnl", {"g", "Goals come soon!"}}}},
    {kAllGames,
     "packs",
     [] { return 150; },
     {.soon = {"feat_unlk5_pnl", {"p", "Packs come soon!"}}}}};

// The player is at level 60 with 50 coins. Goals, at 70, are near enough to be announced and
// packs, at 150, are not. The daily puzzle is open and invites on both days; the clubs open at 60
// but invite from the second day on.
TEST_F(NotificationsTest, TheFirstTwoDaysCountFromLeaving) {
  App::Player()->SetCredits(50);
  App::Player()->SetLevel(60);
  daysHere = 1;
  Arrive();
  App::Player()->created_at = Clock::utcNow();
  KnobsModel::Set("gameplay", Json().Set("push_notification_lifecycle", "TRUE"));  // comes late
  // Before midnight there is one event with a picture and one empty entry, which must not turn
  // into a notification; from the second day on there is none.
  WGNotificationLifecycle::EventsRunningAt().answer = [](DateTime time) {
    return time < Local(2, 0)
               ? std::vector<Features::Notification>{{"hot_stk_pnl", {"h", "Streaks!"}}, {}}
               : std::vector<Features::Notification>{};
  };
  Generic::SendLevelAnwserNotification("WORD");
  Do("leave");
  // The answer is shared by the whole program and would otherwise reach into later tests.
  WGNotificationLifecycle::EventsRunningAt().answer = nullptr;
  EXPECT_THAT(Times("LIFECYCLE_DRIP", true), ElementsAre("1 10:30 drip1_pnl", "2 12:00 drip2_pnl"));
  EXPECT_THAT(
      Times("LIFECYCLE_COND", true),
      ElementsAre("1 12:00 coins_sml_pnl", "1 14:00 feat_unlk3_pnl", "1 14:00 hot_stk_pnl",
                  "1 16:00 daily_ch_pnl", "2 13:00 levelcomplete_answer", "2 14:00 coins_sml_pnl",
                  "2 16:00 feat_unlk3_pnl", "2 18:00 daily_ch_pnl", "2 18:00 soc_pnl"));
  // Finds the conditional notification that carries credits and returns its one-time key, by which
  // the gift can be told apart from others.
  const auto tomorrowsGift = [this] {
    std::string gift;
    for (const Json& one : Scheduled("LIFECYCLE_COND"))
      if (one["data"].Has("credits")) gift = one["data"]["onetimekey"].Text();
    return gift;
  };
  const std::string gift = tomorrowsGift();
  // Running on after having left brings the player back, which clears both lists.
  Do("wait 0.1");
  EXPECT_THAT(Times("LIFECYCLE_DRIP"), IsEmpty());
  EXPECT_THAT(Times("LIFECYCLE_COND"), IsEmpty());
  Do("clock +1h");
  Do("leave");
  EXPECT_EQ(tomorrowsGift(), gift) << "the same, whichever device announces it";
  Do("wait 0.1");

  // From 11:00 on the first day this leads to noon on the third, when the two days are over.
  Do("clock +49h");
  Do("leave");
  EXPECT_THAT(Times("LIFECYCLE_COND"), IsEmpty());
}

TEST_F(NotificationsTest, TheFirstDayEndsAtMidnightAlsoForWhoNeverEndsTheGame) {
  App::Player()->SetLevel(60);
  daysHere = 1;
  Arrive();
  App::Player()->created_at = Clock::utcNow();
  KnobsModel::Set("gameplay", Json().Set("push_notification_lifecycle", "true"));
  // 09:00 on the second day is less than 24 hours after the player was created, yet the
  // notifications are those of day two, with the club invitation among them.
  Do("clock +23h");
  Do("leave");
  EXPECT_THAT(Times("LIFECYCLE_COND", true),
              ElementsAre("2 14:00 feat_unlk3_pnl", "2 18:00 daily_ch_pnl", "2 18:00 soc_pnl"));
}

TEST_F(NotificationsTest, TheOldestReasonToReturnIsTakenAgain) {
  using enum WGRecaptureNotifications::RecaptureType;
  Prefs::SetString(WGRecaptureNotifications::SENT_NOTIF, "[4, 3, 2]");
  auto& reasons = *root_->Add<WGRecaptureNotifications>();
  EXPECT_EQ(reasons.GetRandonNotif(), NEW_PUZZLES) << "no level was finished fast";
  EXPECT_EQ(reasons.GetRandonNotif(), NEW_PUZZLES) << "now the only fresh one";
}

TEST_F(NotificationsTest, ThePromptCountsAsSeenWhenShown) {
  Arrive();
  EXPECT_EQ(WGNotificationPromptManager::numTimesSeen(), 0);
  // Refusing and agreeing both count as having seen it. The prompt appears on the second and the
  // third, and the next date is a week after the last time: the tenth.
  for (const char* answer : {"NoThanks", "Yes"}) {
    Do("clock +1d");
    WGWindowManager::Instance()->ShowPanelryMonolith<WGPushNotificationPrompt>();
    Tap(answer);
    Do("gone WGPushNotificationPrompt");
  }
  EXPECT_EQ(WGNotificationPromptManager::numTimesSeen(), 2);
  EXPECT_EQ(WGNotificationPromptManager::notifyAtDate().date(), DateTime(2027, 3, 10));
}
