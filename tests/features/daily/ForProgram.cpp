/*
 * Enters the daily challenge in the program-wide tests of prizes and of visits to the store. Each
 * static object registers one case through its constructor, with the game it runs in and functions
 * that drive the player. A prize case has one function that wins or pays and one that, later,
 * returns a text to compare with the expected one.
 */
#include "app/due/Winnings.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "tests/program/StoreVisits.h"
#include "tests/program/WonAndPaid.h"
#include "words/board/WordRegion.h"

static void PlayMissedDay(WonAndPaidTest& player) {
  WGDailyChallengeManager& daily = *WGDailyChallengeManager::Instance();
  daily.Choose(24, true);
  // The price is asked for the same challenge that Choose has just set, so that Play accepts it.
  ASSERT_TRUE(daily.Play(daily.GetRetryCost(24, true)));
  player.Wait(3);
}

static void FinishDailyLevel(StoreVisitor& player) {
  player.Tap("DailyChallenge");
  player.GetTo("tap Start");
  player.Wait(2);
  // Nobody tries again who happens to have earned all stars.
  WGDailyChallengeManager::Instance()->Econ->ChallengeDefinition->StarThresholds = {101, 102, 103};
  player.GetTo("solve");
  player.Do("until WGDailyChallengeLevelComplete");
  player.Wait(1.2);
}

static const WonPlace dailyWon({
    "features/daily",
    GameId::Groveline,
    60,
    WonAndPaidTest::Break::kLink,
    [](WonAndPaidTest& player) {
      WGDailyChallengeManager::Instance()->Hack_CompleteWeekStars();
      player.Do("idle");
    },
    [](WonAndPaidTest& player) {
      // Eight days on, the week of the gift is over. A gift that was not collected has to be found
      // exactly once among the abandoned prizes.
      player.Do("clock +8d");
      player.Do("idle");
      int gifts = 0;
      for (const WonPrize& prize : Winnings::Abandoned())
        gifts += prize.id.starts_with("last_weekly");
      return ToText(gifts);
    },
    "1",
});

// A hint in the level of a missed day.
static const WonPlace dailyWon2({
    "features/daily",
    GameId::Lexomire,
    30,
    WonAndPaidTest::Break::kEnd,
    [](WonAndPaidTest& player) {
      player.Do("idle");
      PlayMissedDay(player);
      WordRegion::instance()->HintClick(false, nullptr, nullptr, false);
      // Notes the letters after the hint. Opening the same missed day again must show the same
      // ones, or the paid hint was lost.
      player.noted = WonAndPaidTest::LettersShown();
    },
    [](WonAndPaidTest& player) {
      player.GoTo(SceneType::Lobby);
      player.Wait(1);
      PlayMissedDay(player);
      return ToText(player.noted == WonAndPaidTest::LettersShown());
    },
    "True",
});

// Comes to the store from the completion window, where Retry costs more than the player has.
static const WayToStore dailyStore({"features/daily", GameId::Lexomire, 30, "Retry",
                                    StoreVisitor::End::kClosed, &FinishDailyLevel});

// The same visit ended by cancelling. The window must still let him continue to the calendar.
static const WayToStore dailyStore2({
    "features/daily",
    GameId::Lexomire,
    30,
    "Retry",
    StoreVisitor::End::kCancelled,
    [](StoreVisitor& player) {
      FinishDailyLevel(player);
      player.Tap("\"CONTINUE\"");
      player.Do("until Days");
    },
});
