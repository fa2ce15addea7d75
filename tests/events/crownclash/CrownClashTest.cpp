/*
 * Tests the contest against a computed rival, from the hourly crowns the rival earns to the prize
 * paid at the end. The first tests call the arithmetic directly; the others join the event, earn
 * apples, pass its end by the clock and look for the result window. Many of them stop and restart
 * the game between two steps, because opponent, crowns and prize have to come back from the save,
 * and a prize may be reached by more than one way but paid once.
 */
#include "app/GameTypes.h"
#include "app/due/Winnings.h"
#include "common/Localization.h"
#include "events/crownclash/PvpCrownClashEvent.h"
#include "events/crownclash/RivalDays.h"
#include "tests/social/contests/ContestTest.h"
#include "words/behaviours/LXQBehaviors.h"

static constexpr GameId kStarGame = GameId::Keelspar;
// Gives the game another currency name, so its texts can be searched for leftover apples.
struct StarGame : LXQMetaGameBehavior {
  std::string GetSpecialCurrencyLocalizationKey() const override { return "stars_meta"; }
};
static const GameTypes::Entry starGame(
    {.id = kStarGame, .metaGameBehavior = GameTypes::Make<MetaGameBehavior, StarGame>});

class CrownClashTest : public ContestTest {
 protected:
  static PvpCrownClashEvent& clash() { return *PvpCrownClashEvent::Instance; }
  void Join() {
    Arrive(46);
    Do("event CrownClashPvP");
  }
  // Asks for the rival's crowns at the event's end, which tells a test beforehand how many are
  // needed to tie.
  static int RivalsFinal() { return clash().getOpponentCrowns(clash().GetTimeEnd()); }
};

// The total has to be met whatever the length. Over 200 days there are 4800 hours for 450 crowns,
// so at least 4350 of them stay at zero, and rounding must neither lose a crown nor push an hour
// below zero.
TEST_F(CrownClashTest, TheRivalEarnsItsTotalAndNeverLosesAny) {
  for (const int days : {1, 3, 40, 200}) {
    int sum = 0;
    for (const Json& day : RivalDays::Draw(450, days)) {
      ASSERT_EQ(day["frg"].size(), 24u);
      for (const Json& hour : day["frg"]) {
        ASSERT_GE(hour.Int(), 0);
        sum += hour.Int();
      }
    }
    EXPECT_EQ(sum, 450) << days;
  }
}

// Hours count from the start at 00:45, not by the clock face. After 15 minutes a quarter of 10 is
// 2.5, cut to 2; after 150 minutes it is 10 + 20 + half of 40 = 50. Whoever joins a minute late
// meets a rival without the first hour's 10, so 140 remain of 150. An end at 230 minutes leaves
// the fourth hour incomplete, and its 80 drop out: 70.
TEST_F(CrownClashTest, TheRivalScoresByTheHoursSinceTheStart) {
  const Json days = JsonOf(R"([{"frg": [10, 20, 40]}, {"frg": [80]}])");
  const DateTime start = DateTime(2040, 1, 1) + TimeSpan::FromMinutes(45);
  const auto at = [&](int joined, int end, int minutes) {
    return RivalDays::CrownsAt(days, start, start + TimeSpan::FromMinutes(end),
                               start + TimeSpan::FromMinutes(joined),
                               start + TimeSpan::FromMinutes(minutes));
  };
  EXPECT_EQ(at(0, 600, 15), 2);
  EXPECT_EQ(at(0, 600, 150), 50);
  EXPECT_EQ(at(0, 600, 600), 150);
  EXPECT_EQ(at(1, 600, 600), 140);
  EXPECT_EQ(at(0, 230, 230), 70);
  EXPECT_EQ(PvpCrownClashEvent::CrownText(1000), "1K");
  EXPECT_EQ(PvpCrownClashEvent::CrownText(1500), "1.5K");
}

// Equal crowns count as a win. The game is stopped one frame after Collect, and collecting once
// more must add nothing to either coins or apples.
TEST_F(CrownClashTest, ATieWinsAndIsPaidOnceThoughTheGameIsKilled) {
  Join();
  const std::string rival = clash().opponentName();
  const int needed = RivalsFinal();
  Earn(needed);
  Frame();
  ComeBack();
  EXPECT_EQ(clash().opponentName(), rival);
  EXPECT_EQ(clash().membershipCrowns(), needed);

  clash().OnMainMenuButtonPressed(true);
  Do("until PvPCrownClashPopup");
  Pass("73h");
  Do("until \"YOU WON!\"");
  const int coins = Coins(), apples = App::Player()->stars();
  const Json prize = clash().rewardData();
  EXPECT_EQ(prize["coins"].Int(), needed >= 150 ? 50 : 25);
  Tap("PvPCrownClashPopup/Card/Body/Collect");
  Frame();
  ComeBack();
  Fetch();
  clash().CollectReward();
  EXPECT_TRUE(clash().EventCompleted());
  EXPECT_EQ(Coins(), coins + prize["coins"].Int());
  EXPECT_EQ(App::Player()->stars(), apples + prize["golden"].Int());
}

// It is paid in the window or, to who came back only later, by the notice in the lobby.
TEST_F(CrownClashTest, AClockThatWasAheadEndsNothingAndPaysNothingTwice) {
  Arrive(46);
  Do(R"(event CrownClashPvP {"economy": {
      "ai_min": 0, "ai_max": 1, "golden": {"0": 0}, "coins": {"0": 10, "50": 30, "100": 60}}})");
  const int coins = Coins();
  // The instance may be gone once the clock has passed the end, hence the check before collecting.
  // Prizes left over are then given through the notice, so both ways of payment are tried in each
  // round.
  const auto play = [&](int apples, std::string_view passed) {
    ASSERT_TRUE(PvpCrownClashEvent::Instance);
    EXPECT_FALSE(clash().EventCompleted());
    Earn(apples);
    Frame();
    Kill();
    Do(Concat("clock +", passed));
    ComeBack();
    if (PvpCrownClashEvent::Instance) clash().CollectReward();
    for (const WonPrize& prize : Winnings::Abandoned()) Winnings::Give(prize.id);
  };
  // The crowns add up over the rounds, 40, 80 and 120, and reach the steps of 10, 30 and 60 coins.
  // Each payment brings only the difference to what was already paid: 10, then 20, then 30.
  play(40, "73h");
  EXPECT_EQ(Coins(), coins + 10);
  Do(Concat("clock ", kContestDay));
  ComeBack();
  play(40, "30d");
  EXPECT_EQ(Coins(), coins + 30);
  Do(Concat("clock ", kContestDay));
  ComeBack();
  play(40, "73h");
  EXPECT_EQ(Coins(), coins + 60);
}

// As he stood on another device, when the save of this one counted.
TEST_F(CrownClashTest, WhatCameAlongWaitsForTheEndAndIsPartOfTheResult) {
  Join();
  Earn(RivalsFinal());
  Frame();
  WonPrize prize = Winnings::Find(clash().run).value();
  const int won = prize.AmountOf("credits").ToInt(), coins = Coins();
  Winnings::Keep({.id = prize.once + " left",
                  .things = {{"credits", 10}},
                  .offeredUntil = prize.openUntil,
                  .once = prize.once});
  ComeBack();
  EXPECT_TRUE(Winnings::Abandoned().empty());
  Kill();
  Do("clock +73h");
  ComeBack();
  for (const WonPrize& due : Winnings::Abandoned()) Winnings::Give(due.id);
  EXPECT_EQ(Coins(), coins + won);
}

TEST_F(CrownClashTest, OneShortLoses) {
  Join();
  Earn(RivalsFinal() - 1);
  const int coins = Coins();
  Pass("73h");
  Do("until \"You Lost.\"");
  Tap("PvPCrownClashPopup/Card/Body/Continue");
  Do("gone PvPCrownClashPopup");
  EXPECT_EQ(Coins(), coins);
  EXPECT_TRUE(clash().EventCompleted());
}

// The end passes without a connection, so the rival's final figure has to be worked out on the
// device.
TEST_F(CrownClashTest, WhoIsOfflineAtTheEndSeesWhatTheRivalReached) {
  Join();
  Do("offline on");
  Wait(61);  // until the game knows
  Do("clock +73h");
  EnterLevel();
  Do("until \"You Lost.\"");
  EXPECT_EQ(clash().getOpponentCrowns(), RivalsFinal());
}

TEST_F(CrownClashTest, IntroducesItselfOnceThoughTheGameIsKilled) {
  Join();
  EnterLevel();
  Do("until PvPCrownClashPopup");
  ComeBack();
  EnterLevel();
  EXPECT_FALSE(Sees("PvPCrownClashPopup"));
}

// Entering a level takes the window away with its scene before the player has answered it, so the
// result is still owed and must be shown again.
TEST_F(CrownClashTest, AResultThatWentWithItsSceneComesBack) {
  Join();
  Pass("73h");
  Do("until \"You Lost.\"");
  EnterLevel();
  Do("until \"You Lost.\"");
}

// The result waits while the store is open and comes with the next level instead of being lost.
TEST_F(CrownClashTest, AResultDoesNotComeIntoTheStore) {
  Join();
  Tap("StoreEntry");
  Do("until CloseStore");
  Pass("73h");
  Wait(3);
  EXPECT_FALSE(Sees("PvPCrownClashPopup"));
  Tap("CloseStore");
  EnterLevel();
  Do("until \"You Lost.\"");
}

TEST_F(CrownClashTest, AGameOfStarsSpeaksOfNoApplesInAnyLanguage) {
  Choose(kStarGame);
  Join();
  Localization& texts = *Localization::instance();
  for (const char* const language : {"en", "de", "es", "fr"}) {
    texts.SetCurrentLanguage(language);
    // The currency text is set again after each change of language, so that it is taken in the
    // language now in use.
    texts.setLocalizedCurrency("stars_meta");
    clash().OnMainMenuButtonPressed(true);
    Tap("PvPCrownClashPopup/Card/Info");
    Wait(0.5);
    for (const Json& thing : Lines("tree")) {
      if (!Contains(thing["path"].Text(), "/PvPCrownClashPopup/")) continue;
      // Sprite names are searched together with the texts, since a picture can show an apple where
      // no word does.
      const std::string shown = ToLower(Concat(thing["text"].Text(), thing["sprite"].Text()));
      for (const char* const apple : {"apple", "apfel", "äpfel", "manzana", "pomme"})
        EXPECT_FALSE(Contains(shown, apple)) << language << ": " << shown;
    }
    Tap("Panel/Sheet/Close");
    Tap("PvPCrownClashPopup/Card/Close");
    Do("gone PvPCrownClashPopup");
  }
}

// The event began 2.5 hours ago and is either over or has ten minutes left. In the second case it
// ends within the hour in which the player joins, so no whole hour remains for the rival. It
// counts as completed at once, and passing the end by 11 minutes brings no reward.
TEST_F(CrownClashTest, WhoComesWhenTheRivalHasNoHourLeftWinsNothing) {
  for (const int end : {-60, 600}) {
    StartOver();
    Join();
    Kill();
    const Json run = Json().Set("type", "CrownClashPvP").Set("start", -9000).Set("end", end);
    server().Ask("POST", "/local/events", run.Write());
    Start();
    Do("events");
    EXPECT_TRUE(clash().EventCompleted());
    Do("clock +11m");
    Wait(2);
    EXPECT_FALSE(clash().IsRewardReadyToCollect());
    EXPECT_TRUE(clash().EventCompleted());
  }
}

using CrownClashPlayedTest = PlayedContestTest;

// The rival is kept to one or two crowns, so the apples of a single level are enough to win. The
// game restarts 0.2 seconds after Collect, so the coins must be saved before any animation is
// through.
TEST_F(CrownClashPlayedTest, ALevelOpensItAndItsApplesWinIt) {
  Meet(R"(CrownClashPvP {"economy": {"ai_min": 1, "ai_max": 2}})", 46);
  Run({"tap Play", "tap PvPCrownClashPopup/Card/Body/Continue", "solve", "wait 3", "clock +73h"});
  Start();
  Run({"until \"YOU WON!\""});
  const int coins = Coins();
  Run({"tap PvPCrownClashPopup/Card/Body/Collect", "wait 0.2"});
  Start();
  EXPECT_EQ(Coins(), coins + 10);
}
