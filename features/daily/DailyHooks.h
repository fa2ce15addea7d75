#pragma once
// What the daily challenge asks of features and games that stand on it, and tells them. What the
// floors below ask of it is in DailyChallengeHooks and PlayerHooks.

#include "app/Steps.h"
#include "engine/data/Decimal.h"

#include <optional>

struct DailyHooks {
  static inline Lasting<DailyHooks> Get;

  // A daily level is finished. What is written here is saved together with its stars.
  Steps<> levelCompleted;

  // The golden gala pays subscribers more for each daily level.
  struct Gala {
    virtual ~Gala() = default;
    virtual bool running() const = 0;  // and not completed
    virtual bool subscribed() const = 0;
    virtual Decimal coinReward(int stars) const = 0;
    virtual int appleReward(int stars) const = 0;
    virtual void showInfo() const = 0;  // as a flyout
  };
  Question<const Gala*> gala{"DailyHooks.gala"};  // none without the event

  // The revamped challenge pays and tracks what the game itself counted in the level.
  struct LevelResult {
    int wordStreak = 0;
    int goldenCurrency = 0;
  };
  Question<LevelResult> lastCompletedLevel{"DailyHooks.lastCompletedLevel"};
};
