#pragma once
// Reports how loyal a new player is: whether the player comes back on certain days after the
// install, and who buys, plays or watches a lot within the first week. Each event goes out once.

#include "app/KestrelSingleton.h"
#include "engine/data/DateTime.h"

class WGSerialTracker : public KestrelSingleton<WGSerialTracker> {
 public:
  void OnDeferredReady();
  void PurchaseAndRetention() const;  // also after each purchase

  // For the debug panel, on test devices.
  void resetData();  // Nothing calls this yet. As if the player had never been here.
  // Nothing calls this yet. As if a day had passed since the last visit.
  void debugLoginDayAdvance();

 protected:
  void InitKestrelSingleton() override;

 private:
  void storeData() const;
  void FollowStreak();
  void ReportReturn() const;
  void PlayerLevelAndRetention() const;
  void AdsAndRetention() const;

  DateTime loginStreakStart_;  // the first of the days on which the player came without a gap
  DateTime loginStreakNext_;   // from here on a visit counts as the next day
};
