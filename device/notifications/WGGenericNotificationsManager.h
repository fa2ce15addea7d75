#pragma once
// The notifications that all word games have: free hints, the answer that a player is stuck on, the
// daily bonus, the daily challenge, the way back from an advert. Features call these at their
// moments, with or without the instance; the server switches and times them.
//
// `QAHACK_Force` is for the debug page: whatever the server says, and in eight seconds.

#include "app/KestrelSingleton.h"
#include "device/notifications/NotificationType.h"

#include <string>
#include <string_view>

class WGNotificationLifecycle;

class WGGenericNotificationsManager : public KestrelSingleton<WGGenericNotificationsManager> {
 public:
  static constexpr std::string_view PREFS_1_HOUR = "1_hour_engagement_notif";

  static void SendEngagementNotifications(bool QAHACK_Force = false);
  static void SendPostAdNotification(bool QAHACK_Force = false);
  static void SendDailyBonusNotification(bool QAHACK_Force = false);
  // Moves the one that waits; once it has come, there is none for a day.
  // `ownMessage` is for games whose levels have no answer; {0} is the level, {1} the word.
  static void SendLevelAnwserNotification(std::string_view nextWord, bool QAHACK_Force = false,
                                          std::string_view ownMessage = {});
  // Every day; `hour` is that on the player's clock at which the challenge ends. Only the debug
  // panel asks for these yet.
  static void SendDailyChallengeMorningReminder(int hour, bool QAHACK_Force = false);
  static void SendDailyChallengeEveningReminder(int hour, bool QAHACK_Force = false);

  static void CancelDailyChallengeNotification();         // the morning's
  static void CancelDailyChallengeEveningNotification();  // Nothing calls this yet.
  static void CancelLevelAnswerNotification();
  static void CancelPostAdNotification();
  static void CancelDisabledNotification(NotificationType type);

  static bool levelAnswerEnabled();
  static const std::string& UrlDailyBonusImg();  // Nothing calls this yet.
  static const std::string& LastNextWord();

  void ReadFromKnobs();  // at each synchronisation, until they were there once
  void OnServerSync() { ReadFromKnobs(); }
  void OnStart() override;

  Ref<WGNotificationLifecycle> lifecycle;  // only for new players

 protected:
  void InitKestrelSingleton() override;
};
