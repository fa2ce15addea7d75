#pragma once
// What is tracked about clubs: joining and leaving, contributions, the totals of each day and the
// end of a season, and the player's club among the user properties.

#include "engine/data/DateTime.h"
#include "engine/data/Decimal.h"
#include "engine/data/Json.h"

#include <deque>
#include <string>

namespace KVQ::Social::Leagues {

class LeaguesTracker {
 public:
  static void TrackGuildJoined(bool createdGuild);
  static void TrackGuildLeft(int guildId, bool wasKicked);
  static void TrackSeasonRollover();
  static void InjectLeaguesPlayerGlobals(Json& globals);

  static void AddLeaguePointsContributionFromSlots(int leaguePoints);
  static void AddDirectCreditContribution(const Decimal& contribution, std::string_view source);
  static void AddDirectGemContribution(const Decimal& contribution, std::string_view source);
  static void AddToChatMessageCount();

  // ---- the day's totals go out with the first answer after midnight, UTC ----
  static void CheckDailyRollover();
  static void TrackDailyRollover();
  static void FlushDailyData();
  static DateTime ScheduledDailyRollover();
  static void SetScheduledDailyRollover(DateTime due);
  static int NumCompletedEvents();
  static void SetNumCompletedEvents(int num);  // Nothing calls this yet. Never lowers it.

  // The profile screens write these; the earliest date stands for never.
  static DateTime LastNameChange();
  static void SetLastNameChange(DateTime time);
  static DateTime LastAvatarChange();
  static void SetLastAvatarChange(DateTime time);

  static const std::deque<std::string>& DebugLogicLogs();  // the last 50, on test devices
};

}  // namespace KVQ::Social::Leagues
