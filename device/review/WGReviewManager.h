#pragma once
// Decides when the game may ask for a rating, remembers and reports the answer, leads to the
// store's review, and hands out the small gifts for those who tell what they dislike. WGReviewPopup
// asks.

#include "app/KestrelSingleton.h"
#include "engine/data/DateTime.h"

#include <string_view>

class WGReviewManager : public KestrelSingleton<WGReviewManager> {
 public:
  static constexpr int kNoRating = -1;
  static constexpr int freeNoAdsDuration = 3, feeTrialDuration = 3;  // days

  // The server may change these.
  static int& ReviewPopupLevel;     // -1: never
  static int& ReviewFiveStarDelay;  // days

  // ---- when to ask ----
  static bool IsAvailable();               // by the player's level
  static bool IsDelayedUntilLaterLevel();  // skipped levels do not count
  static bool TimeToShow();
  static bool CanShow();             // to a player who asks for it
  bool CheckAvailable() const;       // unasked
  static DateTime NextReviewTime();  // by the server's clock
  static void SetNextReviewTime(DateTime time);
  static bool DeclinedReview();
  static void SetDeclinedReview(bool declined);

  // ---- the answer ----
  int selectedRating = kNoRating;  // 1 to 5
  void HandleReviewSelected(int rating, bool forceTracking);
  void DoAmpTracking(std::string_view optionSelected) const;
  static void GrantNoAdTime();
  static void TryGrantFreeTrial();

  // ---- the store's own sheet, once for each installation; afterwards its page ----
  void LoadAppReview();
  void ShowInAppReview();

  void OnDeferredReady();

 private:
  void InitKestrelSingleton() override;
  enum class Sheet { None, Requested, Ready };
  Sheet sheet_ = Sheet::None;
};
