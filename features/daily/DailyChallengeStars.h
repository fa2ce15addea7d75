#pragma once
// Counts the stars that the player wins in the daily challenge, and gives what they bring. The best
// of each challenge stand in the histories of this month and week, which bring gifts and a monthly
// zoo tile; all of his life are in Player::dcStars, which bring the lifetime tiles. The server
// keeps the histories, too: of both sides, the better counts.

#include "features/daily/DailyChallengeEconomy.h"
#include "features/daily/DailyChallengeHistory.h"
#include "features/daily/DailyChallengeSync.h"

struct ZooTile;
enum class GiftRewardSource;

class DailyChallengeStars : public DailyChallengeSync {
 public:
  using Tiles = std::vector<const ZooTile*>;

  static bool dcRevamp();  // with goals and gifts for week and month

  std::optional<DailyChallengeEconomy> Econ;  // none until the server has answered
  DailyChallenge_MonthHistory MonthHistory;
  DailyChallenge_WeekHistory WeekHistory;  // only when revamped
  int RecentStarGained = 0;                // beyond the day's best, by the level finished last
  Event<> OnZooTileEarned, OnWeeklyMonthlyRewardCollected;

  // ---- gifts ----
  // Whether it is still there, however far its goal is.
  bool IsWeekRewardAvailable() const { return IsAvailable(WeekGift()); }
  bool IsMonthRewardAvailable() const { return IsAvailable(MonthGift()); }
  void CollectWeeklyReward() { Collect(WeekGift()); }
  void CollectMonthlyReward() { Collect(MonthGift()); }

  // ---- zoo tiles ----
  std::string GetMonthTileName() const;  // empty once all are owned
  int MonthTileStars() const;
  Tiles ZooTileCollection() const;  // by name
  const Tiles& GetLifetimeMonthlyZootiles() const { return monthZooTileCollection; }
  static const ZooTile* GetNextLifetimeTile();

 protected:
  void Win(int day, bool morning, int stars);  // with a level of this month
  void WinForLife(std::string_view challenge, int stars);
  int Book(int day, bool morning, int stars);  // into month and week; how many that adds
  bool ReadHistories(const Json& reply);
  void KeepWon();         // what the histories hold now, and bring
  void ForgetPastDays();  // those of a week or month that is over

  // The same names on the device and on the server: when each gift was collected, and all of them.
  static constexpr std::string_view kWeekGift = "last_weekly_collected",
                                    kMonthGift = "last_monthly_collected", kWon = "dc_won";

 private:
  struct Gift {
    std::string_view key, name;
    GiftRewardSource source;
    DateTime begin, end;  // of the days whose stars count
    int stars, goal;
  };
  Gift WeekGift() const;
  Gift MonthGift() const;
  static bool IsAvailable(const Gift& gift);
  bool Waits(const Gift& gift) const;
  void Keep(const Gift& gift) const;
  void Collect(const Gift& gift);
  static void NoteCollected(std::string_view gift, DateTime time);
  static std::string KeptId(std::string_view gift, DateTime time);

  void AddUnsentUpdates();
  void AddWhatServerLacks();
  void OwnMonthTile(std::string_view name);

  Tiles monthZooTileCollection;
  DateTime historyDay_;  // of whose month and week the histories are
};
