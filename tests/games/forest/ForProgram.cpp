/*
 * Enters the forest game in two shared programs of tests, one on purchases that a break interrupts
 * and one on ways to the store. Both solve five words and break the streak with a wrong answer, so
 * that SaveStreak is offered.
 */
#include "tests/program/StoreVisits.h"
#include "tests/program/WonAndPaid.h"
#include "words/board/WordRegion.h"
#include "words/streak/WordStreak.h"

static const WonPlace forestWon2({
    "games/forest",
    GameId::Groveline,
    60,
    WonAndPaidTest::Break::kHome,
    [](WonAndPaidTest& player) {
      player.Do(R"(forest {"forest": 12})");
      player.EnterLevel();
      player.Do("solve 5");
      player.Wait(1);
      WordRegion::instance()->CheckAnswer("QQQ");
      player.Wait(1);
      player.Tap("SaveStreak");
    },
    [](WonAndPaidTest& player) {
      // The level is entered again, and the text gives the streak and what the player gained: five
      // words are still there, and 50 was paid once.
      player.EnterLevel();
      return Concat(WordStreak::CurrentStreak(), " ", player.Gain());
    },
    "5 -50",
});

static const WayToStore forestStore({
    "games/forest",
    GameId::Groveline,
    60,
    "SaveStreak",
    StoreVisitor::End::kOffline,
    [](StoreVisitor& player) {
      player.Do(R"(forest {"forest": 12})");
      player.EnterLevel();
      player.Do("solve 5");
      player.Wait(1);
      WordRegion::instance()->CheckAnswer("QQQ");
    },
});
