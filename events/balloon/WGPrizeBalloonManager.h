#pragma once
// Now and then sends a balloon with a few coins over the level, for players who are short of coins
// and do not buy any. It decides and pays; PrizeBalloonUIController flies it. When the balloon has
// gone, tapped or not, a video is offered.

#include "app/KestrelSingleton.h"
#include "events/balloon/PrizeBalloon.h"

class WGPrizeBalloonManager : public KestrelSingleton<WGPrizeBalloonManager> {
 public:
  PrizeBalloon::Progress progress;

  // ---- whether one is due; asked every 1000 frames ----
  void CheckEligibility();
  void ValidateProgress();  // a new day has new balloons
  bool IsEligibleToTrigger() const;
  static bool IsGameModeEligible();
  PrizeBalloon::PayerType GetPayerType() const;
  static bool IsLapsedPayer();
  int GetSecondsSinceLastBalloon() const;

  // ---- one balloon ----
  void ShowBalloon();
  void MarkProgress();
  int GetCoinReward() const;  // drawn anew each time
  void CollectReward(int amount);

  void OnLevelComplete();
  int GetTracking_BalloonsAppearedInLevel() const { return progress.balloonAppearedWithinLevel; }

  // ---- for the debug panel ----
  bool hack_setNonPurchaser = false;
  bool hack_forceToShow = false;  // in any ordinary level
  std::string GetEligibilityInfo() const;

  void OnStart() override;
  void OnQuit() override;

 protected:
  void InitKestrelSingleton() override { progress.LoadFromJSON(); }

 private:
  struct Conditions {
    bool level, today, coins, levelsPlayed, payer, rested, anyWindow;
  };
  Conditions conditions() const;
};
