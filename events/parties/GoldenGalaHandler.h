#pragma once
// The golden gala: while it runs, holders of the golden ticket get more for chapters, videos and
// daily challenges. It only knows the amounts; the windows of those three show and pay them, and
// offer the ticket to everybody else.

#include "engine/data/Decimal.h"
#include "events/frame/WGEventHandler.h"

#include <array>

class GoldenGalaHandler : public WGEventHandler {
 public:
  static constexpr std::string_view GOLDEN_GALA_EVENT_ID = "GoldenGala";
  static inline Ref<GoldenGalaHandler> Instance;

  Decimal chapterCoinReward = 25, adCoinReward = 10;
  // By the stars earned.
  std::array<Decimal, 4> dailyChallengeCoinReward{10, 20, 30, 50};
  std::array<int, 4> dailyChallengeAppleReward{5, 10, 15, 20};

  bool IsSubscriptionActive();  // and the gala is not over
  TimeSpan GetTimeRemaining() { return GetTimeLeft(); }

  void Init(const EventRecord& event) override;
  bool EventCompleted() override { return GetTimeRemaining() <= TimeSpan(); }
  bool OverrideEventButton() override { return true; }
  void OnMainMenuButtonPressed(bool) override { OnPressed(false); }
  void OnGameButtonPressed(bool) override { OnPressed(true); }

 private:
  void OnPressed(bool inLevel);
  void ParseEventData();
};
