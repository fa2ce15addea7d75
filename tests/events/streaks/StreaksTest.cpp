/*
 * Plays the super streak, hot streak, wild weekend and hint mania events, each with a fixture of
 * its own and event data chosen to make the goal small or the prize certain. Most tests follow a
 * prize from the words or hints that win it, through a restart at an awkward moment, to a single
 * payment. Others feed damaged data and look for the defaults. A word streak counts from the
 * second word in a row, so a goal of 1 takes two words, and many of the numbers below rest on
 * that.
 */
#include "app/due/Paid.h"
#include "app/player/CKeystash.h"
#include "app/player/Ledger.h"
#include "engine/data/Clock.h"
#include "events/board/WGEventProgressFlyInAwayPopup.h"
#include "events/streaks/HintManiaEventHandler.h"
#include "events/streaks/HotStreakEventHandler.h"
#include "events/streaks/SuperStreakEventHandler.h"
#include "events/streaks/WildWeekendHandler.h"
#include "events/streaks/WildWeekendPopup.h"
#include "tests/events/board/GoalTest.h"
#include "tests/events/frame/KeptRecord.h"
#include "tests/events/frame/PlayedEventTest.h"
#include "words/flow/LevelCounters.h"

#include <map>
#include <set>

using enum GameEventRewardType;
using testing::ElementsAre;

// Saved records must keep their form, or players lose their progress. The second hot streak record
// has no lastReq or wonAt and a mode with a secondary part, so a record without those two fields
// has to remain valid too.
TEST(StreakRecordsTest, KeepWhatPlayersHave) {
  ExpectOwnKept<HotStreakEventHandler>(
      R"({"lastLevel":7,"levelsLapsed":2,"eventPrompted":true,"lastMode":1,)"
      R"("lastModeSecondary":null,"lastCollect":5,"lastReq":4,"wonAt":0})");
  ExpectOwnKept<HotStreakEventHandler>(
      R"({"lastLevel":7,"levelsLapsed":2,"eventPrompted":true,"lastMode":3,)"
      R"("lastModeSecondary":"12","lastCollect":-999})");
  ExpectOwnKept<SuperStreakEventHandler>(
      R"({"lastLevel":9,"levelsLapsed":1,"eventPrompted":true,"modeShown":1,)"
      R"("modeSecondaryShown":null,"curTier":2,"levelsCompleted":1,"lastStreak":6,)"
      R"("seenBreakFtux":true})");
}

// ---- super streaks ----

class SuperStreakTest : public GoalTest {
 protected:
  static SuperStreakEventHandler& event() { return *SuperStreakEventHandler::Instance; }
  // Gives groups A and B the same economy, so that a test does not depend on the group its player
  // falls into.
  static std::string With(std::string_view economy) {
    return Concat(R"(SuperStreak {"economy": {"A": )", economy, R"(, "B": )", economy, "}}");
  }
};

TEST_F(SuperStreakTest, TheFirstWordOnlyBeginsARowAndAReachedGoalStays) {
  Meet(With(R"({"streak": 1})"));
  Play();
  Find(1);
  // The slip ends a row of one word. The next word begins a new row and so still counts 0; only
  // the word after it makes a streak of 1.
  Slip();
  Find(1);
  EXPECT_EQ(event().currentStreak, 0);
  Find(1);
  // The goal of 1 is reached by now, so this slip takes nothing back, and the level still counts
  // after a restart.
  Slip();
  EXPECT_EQ(event().currentStreak, 1);
  ComeBack();
  Play();
  Finish();
  EXPECT_EQ(event().levelsCompletedThisTier, 1);
}

TEST_F(SuperStreakTest, ABrokenStreakIsExplainedAndItsLevelDoesNotCount) {
  Meet(With(R"({"streak": 99})"));
  Play();
  Do("until WGMessageFlyout");
  // A goal of 99 cannot be met on this board, so it is cut to the longest possible streak: all the
  // lines but the first word.
  EXPECT_EQ(event().currentStreakGoal, Lines() - 1);
  // Two words make a streak of 1, which the slip then breaks.
  Find(2);
  Slip();
  Do("until \"The streak count will reset when you break the word streak!\"");
  EXPECT_EQ(event().currentStreak, 0);
  Finish();
  EXPECT_EQ(event().levelsCompletedThisTier, 0);
}

TEST_F(SuperStreakTest, ALevelWithTooFewWordsLeftPassesTheGoalToTheNext) {
  Meet(With(R"({"streak": 3})"));
  Play();
  // Four words are left, just enough for a goal of 3: one to begin the row and three to count. One
  // word fewer and the event stays out of this level, shows no flyout and moves its goal to the
  // next.
  Find(Lines() - 4);
  Play();
  EXPECT_TRUE(event().CanEngageWithEvent());
  Find(1);
  Play();
  EXPECT_FALSE(event().CanEngageWithEvent());
  EXPECT_FALSE(Sees("WGMessageFlyout"));
  Finish();
  Play();
  EXPECT_TRUE(event().CanEngageWithEvent());
  Finish();
  EXPECT_EQ(event().levelsCompletedThisTier, 1);
}

// Each tier needs one level. The first pays coins and the second a bonus game, with a restart
// after each win and after the first payment, so every step must be saved at once.
TEST_F(SuperStreakTest, ClimbsItsTiersThroughKills) {
  WithBonusGames();
  Meet(With(R"({"lvl_int": 2, "streak": 2, "tiers": [{"lvl": 1, "rwd": {"coins": 30}},)"
            R"({"lvl": 1, "rwd": {"bonus_spin": 1}}]})"),
       GameId::Pocketril);
  Play();
  Finish();
  Frame();
  ComeBack();
  const Decimal before = Coins();
  Tap("Events/Event");
  Tap("Collect");
  // One frame is all the game gets between the tap and the restart.
  Frame();
  ComeBack();
  EXPECT_EQ(Coins(), before + 30);
  EXPECT_EQ(event().currentTier, 1);

  Play();
  // With lvl_int at 2 the event takes part in every second level, so this one has no goal and only
  // the one after it counts.
  EXPECT_FALSE(event().CanEngageWithEvent());
  Finish();
  Frame();
  ComeBack();
  Play();
  Finish();
  Tap("Collect");
  EXPECT_EQ(bonusGame.game, BonusSlots);
  // Opening the bonus game is not yet a payment. The tier counts as collected when the game
  // reports its reward, so leaving it early does not lose the prize.
  EXPECT_FALSE(event().EventCompleted());
  bonusGame.onRewarded();
  EXPECT_TRUE(event().EventCompleted());
  EXPECT_EQ(event().GetRewardType(), None);
}

TEST_F(SuperStreakTest, ATierThatHeHasHadElsewhereIsNotWonAgain) {
  Meet("SuperStreak");
  // Leaves the mark of a collected first tier while this game's own progress still stands at tier
  // 0. On the return the mark wins, and the tier is passed without a prize.
  Ledger::NoteHad(event().OnceInRun(0));
  Frame();
  ComeBack();
  EXPECT_EQ(event().currentTier, 1);
}

TEST_F(SuperStreakTest, OneBadTierRejectsAll) {
  Meet("SuperStreak {}");
  // Each list is bad in a different way: a prize of 0, a tier of 0 levels, a good tier followed by
  // something that is no tier, an empty list, and no list at all.
  for (const char* tiers :
       {R"([{"lvl": 1, "rwd": {"coins": 0}}])", R"([{"lvl": 0, "rwd": {"coins": 9}}])",
        R"([{"lvl": 1, "rwd": {"coins": 9}}, 7])", "[]", "3"}) {
    Do("event " + With(Concat(R"({"streak": 7, "lvl_int": 0, "tiers": )", tiers, "}")));
    EXPECT_TRUE(Logged("Super Streak Knobs are set to invalid values")) << tiers;
    EXPECT_EQ(event().GetCoinRewardForTier(), 25);
    // Only what is invalid falls back. The goal of 7 is kept, while the interval of 0 becomes 5
    // and the tiers are replaced as a whole.
    EXPECT_EQ(event().getCurrentStreakGoal(), 7);
    EXPECT_EQ(event().levelInterval, 5);
  }
}

// ---- hot streaks ----

class HotStreakTest : public GoalTest {
 protected:
  static HotStreakEventHandler& event() { return *HotStreakEventHandler::Instance; }
};

TEST_F(HotStreakTest, WhoGoesToALevelFromItsWindowIsNotGreetedByItThere) {
  Meet("HotStreak");
  Tap("Events/Event");
  Tap("HotStreakPopup/Card/Body/Play");
  // The flyout shows that the event has spoken in the level; without this wait, the missing window
  // might merely be late.
  Do("until WGMessageFlyout");
  Wait(1);
  EXPECT_FALSE(Sees("HotStreakPopup"));
}

TEST_F(HotStreakTest, ExplainsItsFirstLevelThoughAnotherEventWouldGreetThatDay) {
  Meet("WildWordWeekend");
  // Both events now run, and either could greet with its window; the first level of the hot streak
  // has to be explained by its own.
  Do("event HotStreak");
  EnterLevel();
  EXPECT_TRUE(Shows("HotStreakPopup"));
}

TEST_F(HotStreakTest, DrawsItsGoalAroundTheLongestStreak) {
  Meet("HotStreak {}");
  const auto goals = [] {
    std::set<int> drawn;
    // If the four goals are equally likely, the chance that 200 draws miss one is negligible, so
    // the set can be compared exactly.
    for (int draw = 0; draw < 200; ++draw) drawn.insert(event().DrawGoal());
    return drawn;
  };
  EXPECT_THAT(goals(), ElementsAre(3));
  App::Player()->properties->SetLifetimeLargestStreak(10);
  // A longest streak of 10 gives goals from 2 below it to 1 above. Without any streak so far the
  // goal is 3.
  EXPECT_THAT(goals(), ElementsAre(8, 9, 10, 11));
}

TEST_F(HotStreakTest, PaysInMidLevelOnce) {
  Meet(R"(HotStreak {"economy": {"min": 1, "max": 1, "lvl_interval": 2}})", GameId::Pocketril);
  Play();
  // Two words make the streak of 1 that the goal asks for, so the prize is ready while the level
  // is still open.
  Find(2);
  const Decimal before = Coins();
  Tap("Collect");
  Do("gone HotStreakPopup");
  EXPECT_EQ(Coins(), before + 50);
  Finish();
  EXPECT_FALSE(event().IsRewardReadyToCollect());
  Play();
  // An interval of 2 skips the level after the win; the one after that starts with a fresh goal,
  // 0/1.
  EXPECT_FALSE(event().CanEngageWithEvent());
  Finish();
  Play();
  EXPECT_EQ(event().GetGameButtonText(), "0/1");
}

TEST_F(HotStreakTest, APrizeThatIsTakenOnlyAfterAKillPassesNoGoalOn) {
  Meet(R"(HotStreak {"economy": {"min": 3, "max": 3, "lvl_interval": 2}})");
  Play();
  Find(Lines() - 1);
  // The restart comes with the prize won but not collected. Taking it later must not upset the
  // interval of 2, which still skips the next level.
  ComeBack();
  EnterLevel();
  Tap("Collect");
  Do("gone HotStreakPopup");
  Finish();
  Play();
  EXPECT_FALSE(event().CanEngageWithEvent());
}

TEST_F(HotStreakTest, AShortBoardLeavesTheGoalToTheNextAndALastWordStillPays) {
  Meet(R"(HotStreak {"economy": {"min": 99, "max": 99}})");
  Play();
  const int lines = Lines();
  // With a goal out of reach the event neither prompts nor notes a level as shown; -999 stands for
  // none so far.
  EXPECT_FALSE(event().eventPrompted);
  EXPECT_EQ(event().lastLevelShowAt, -999);

  // A goal of one less than the lines needs every word on the board: with 10 lines, 9 counted
  // words after the first. The win therefore falls on the very last word, when the level is
  // already ending.
  Do(Format(R"(event HotStreak {"economy": {"min": {0}, "max": {0}}})", lines - 1));
  CloseWindows();
  Finish();
  Frame();
  ComeBack();
  const Decimal before = Coins();
  // The prize was still waiting when the game was cut off one frame after the level, so the next
  // level offers it.
  EnterLevel();
  Tap("Collect");
  EXPECT_EQ(Coins(), before + 50);
  EXPECT_EQ(event().lastLevelCollectedAt, 25);
}

// Any window of a goal may have such a button.
TEST_F(HotStreakTest, WhatCostsCoinsGoesWhenThePrizeIsWon) {
  // Switches on a button in the goal window that costs coins. The text is written before the
  // window is first opened, so the event builds its window from it.
  WriteResource("events/streaks/Windows/HotStreakPopup.xml", R"(
    <use template="events/frame/goalWindow" name="HotStreakPopup">
      <EventWindow type="HotStreak"/> <HotStreakPopup/>
      <at path="Card/Body/Goal/Buy" active="true"/>
    </use>)");
  Meet(R"(HotStreak {"economy": {"min": 1, "max": 1}})", GameId::Pocketril);
  Tap("Events/Event");
  Await("HotStreakPopup");
  EXPECT_TRUE(Sees("Goal/Buy"));
  CloseWindows();
  Play();
  Find(2);
  Await("Body/Collect");
  EXPECT_FALSE(Sees("Goal/Buy"));
}

// ---- the wild weekend ----

class WildWeekendTest : public GoalTest {
 protected:
  static WildWeekendHandler& event() { return *WildWeekendHandler::Instance; }
};

TEST_F(WildWeekendTest, CountsLevelsToItsPrizeAndBeginsAnewWithEachRun) {
  Meet(R"(WildWordWeekend {"economy": {"levels": 2, "award": 70}})", GameId::Pocketril);
  EnterLevel();
  EXPECT_TRUE(Shows("WildWeekendPopup"));
  CloseWindows();
  Finish();
  EnterLevel();
  EXPECT_FALSE(Shows("WildWeekendPopup"));
  // One level is finished so far and the popup already says 2/2, so it counts the level being
  // played.
  WGWindowManager::Instance()->ShowPanelryMonolith<WGEventProgressFlyInAwayPopup>()->SetUp(event());
  Do("until \"2/2 LEVELS\"");
  Finish();
  const Decimal before = Coins();
  Tap("Collect");
  Frame();
  ComeBack();
  EXPECT_EQ(Coins(), before + 70);
  EXPECT_TRUE(event().EventCompleted());

  Do("clock +1m");
  // Levels of 0 are invalid and become 50. Coins of 0 are passed over for the bonus wheel, and
  // nothing of the first run's count or collection remains.
  Do(R"(event WildWordWeekend {"economy": {"levels": 0, "rew_v2": {"coins": 0, "bonus_wheel": 1}}})");
  EXPECT_EQ(event().GetGameButtonText(), "0/50");
  EXPECT_EQ(event().getRewardType(), BonusWheel);
  WithBonusGames();
  event().HackAddLevels(50);
  Tap("Collect");
  // The prize stays uncollected until the wheel has paid.
  EXPECT_FALSE(event().HasCollected());
  bonusGame.onRewarded();
  EXPECT_TRUE(event().HasCollected());
}

TEST_F(WildWeekendTest, TellsItsEndByTheLocalClock) {
  Meet("WildWordWeekend {}");
  Do("zone +9h");
  DateTime end;
  // Nine hours ahead this is 23:59:59, still Sunday. The text names the midnight that follows, so
  // the last second is rounded up to Monday.
  ASSERT_TRUE(FromText("2031-03-02T14:59:59Z", end));  // a Sunday
  WGWindowManager::Instance()->ShowPanelryMonolith<WildWeekendPopup>()->Setup(
      0, 50, false, GameEventRewardType::Coins, end, {}, {}, event());
  Do("until WildWeekendPopup");
  EXPECT_EQ(Text("Description"),
            "Complete 50 levels by Monday at 12am and get a huge coin reward!");
}

// ---- hint mania ----

class HintManiaTest : public GoalTest {
 protected:
  static HintManiaEventHandler& event() { return *HintManiaEventHandler::Instance; }
  // Both groups get the same economy, so the player's group does not matter.
  static std::string With(std::string_view economy) {
    return Concat(R"(HintMania {"economy": {"android": {"a": )", economy, R"(, "b": )", economy,
                  "}}}");
  }
  // Counts the outcomes of many rolls by kind, with None for a roll that wins nothing. Each prize
  // is removed after it is counted; otherwise earlier ones would still be waiting when the next
  // roll is read.
  static std::map<GameEventRewardType, int> Roll(int times) {
    std::map<GameEventRewardType, int> won;
    for (int roll = 0; roll < times; ++roll) {
      event().RollForReward();
      ++won[event().NextReward().type];
      CKeystash::DeleteKey(Winnings::kWaiting);
    }
    return won;
  }
  // Wins one prize of each given kind, in that order. At odds of 100 and with weight 1 for the
  // wanted kind and 0 for the others, the roll has one outcome. A kind missing from the prizes
  // would leave no weight at all. The prizes are put back afterwards, but the odds stay at 100.
  static void Win(std::initializer_list<GameEventRewardType> kinds) {
    const auto usual = event().prizes;
    event().hintRewardOdds = 100;
    for (const GameEventRewardType kind : kinds) {
      for (auto& prize : event().prizes) prize.weight = prize.type == kind;
      event().RollForReward();
    }
    event().prizes = usual;
  }
};

TEST_F(HintManiaTest, DrawsByItsWeights) {
  Meet("HintMania {}");
  // By default about one hint in twenty wins, so 95% of 4000 rolls, or 3800, give nothing. The
  // standard deviation is near 14, and 45 is a little over three of them.
  EXPECT_NEAR(Roll(4000)[None], 3800, 45);
  event().hintRewardOdds = 99;
  // Bonus prizes are drawn only where their games can be played; without them two kinds remain.
  EXPECT_EQ(Roll(50).size(), Rewards::IsPlayedFor("bonus_wheel") ? 4u : 2u);
  WithBonusGames();
  auto won = Roll(1000);
  // Coins and golden currency take about 35% each and the wheel 15%; the bounds are again about
  // three standard deviations.
  EXPECT_NEAR(won[GameEventRewardType::Coins], 350, 45);
  EXPECT_NEAR(won[GoldenCurrency], 350, 45);
  EXPECT_NEAR(won[BonusWheel], 150, 35);
}

TEST_F(HintManiaTest, NoHintWinsAfterTheEndWhileAPrizeWaits) {
  Meet(With(R"({"reward_chance": 100, "reward_probabilities": {"golden": 1},)"
            R"("reward_quantities": {"golden": 7}})"));
  events().OnAnyHintUsed(false);
  EXPECT_EQ(event().NextReward().amount, 7);
  Do("offline on");
  Do("clock +5d");
  // The odds are still 100, so during the run this hint would win. The amount stays at the 7 that
  // was waiting.
  events().OnAnyHintUsed(false);
  EXPECT_EQ(event().NextReward().amount, 7);
}

// Or whoever plays on two devices would win prizes for nothing.
TEST_F(HintManiaTest, AsMuchOfTheHelpAsThePrizeIsWorthStaysPaid) {
  // Reads how many credits the first open payment would return if the help bought with it were
  // lost.
  const auto comesBack = [] {
    return Prefs::GetJson(Paid::kOpen).Members().at(0).value["player_credits"].Int();
  };
  Meet(With(R"({"reward_chance": 100, "reward_probabilities": {"coins": 1},)"
            R"("reward_quantities": {"coins": 50}})"));
  Do(R"(player {"credits": 1000})");
  Play();
  // The payment is tied to the level being played, where its help is used.
  EXPECT_TRUE((Price{.amount = 500, .helpsIn = LevelCounters::Key()}).Charge());
  events().OnAnyHintUsed(false);
  // The prize of 50 coins came from that help, so 500 less 50 is left to return.
  EXPECT_EQ(comesBack(), 450);
  // Golden currency has no price in coins, so the price of a hint is taken off instead, 120 here:
  // 450 less 120 is 330.
  event().prizes = {{"golden", "golden_plain", GoldenCurrency, 1, 7}};
  events().OnAnyHintUsed(false);
  EXPECT_EQ(comesBack(), 330) << "less the price of a hint";
}

TEST_F(HintManiaTest, OneBadEntryRejectsBothTables) {
  Meet(With(R"({"reward_chance": 9, "reward_probabilities": {"golden": 1, "coins": 1},)"
            R"("reward_quantities": {"golden": 7, "coins": 0}})"));
  EXPECT_TRUE(Logged("Invalid Hint Mania Knobs detected"));
  EXPECT_EQ(event().hintRewardOdds, 9);
  // The coins entry with a quantity of 0 spoils the good golden entry as well, so golden is worth
  // its default 250 and not 7. The chance stands outside the tables and is kept.
  EXPECT_EQ(event().GetRewardValue(GoldenCurrency), 250);
}

TEST_F(HintManiaTest, APaidHintWinsAndThePrizeOutlastsARestart) {
  Meet(With(R"({"reward_chance": 100, "reward_probabilities": {"golden": 1},)"
            R"("reward_quantities": {"golden": 7}})"),
       GameId::Pocketril);
  Do(R"(player {"credits": 1000})");
  EnterLevel();
  EXPECT_TRUE(Shows("HintManiaEventPopup"));
  CloseWindows();
  // Called with true this wins nothing even at a chance of 100, while the tests that pass false do
  // win.
  events().OnAnyHintUsed(true);
  EXPECT_FALSE(Sees("HintPrize"));
  // Only a hint that is paid for wins, so it taps until the coins drop below 1000, at most five
  // times.
  for (int hints = 0; hints < 5 && Coins() == 1000; ++hints) {
    Tap("HintButton");
    Wait(1);
  }
  EXPECT_TRUE(Sees("HintPrize"));

  ComeBack();
  EnterLevel();
  const int before = App::Player()->stars();
  Tap("HintPrize");
  Tap("Collect");
  Do("gone HintManiaEventPopup");
  EXPECT_FALSE(Sees("HintPrize"));
  // A second restart after collecting shows that the 7 is saved and that the prize does not wait
  // again.
  ComeBack();
  EXPECT_EQ(App::Player()->stars(), before + 7);
  EXPECT_FALSE(event().IsRewardReadyToCollect());
}

TEST_F(HintManiaTest, EachPrizeWaitsUntilItIsCollectedKindByKind) {
  WithBonusGames();
  Meet(With(R"({"reward_chance": 100, "reward_probabilities": {"golden": 1},)"
            R"("reward_quantities": {"golden": 7, "coins": 30}})"),
       GameId::Pocketril);
  EnterLevel();
  CloseWindows();
  // Five prizes of three kinds, which the restart below must keep. The two golden ones are
  // collected together as 7 + 7, and the other three one by one, so one still waits after the
  // third collect.
  Win({GoldenCurrency, BonusWheel, GameEventRewardType::Coins, GoldenCurrency, BonusWheel});
  ComeBack();
  EnterLevel();
  const int coins = Coins(), stars = App::Player()->stars();
  Tap("HintPrize");
  Tap("Collect");
  Do("until HintManiaEventPopup/Card/Body/Collect");
  EXPECT_EQ(App::Player()->stars(), stars + 14);
  // Lets the bonus games report their reward by themselves, so the window can go on to the next
  // prize.
  bonusGame.paysAtOnce = true;
  Wait(2);
  Tap("Collect");
  EXPECT_EQ(bonusGame.game, BonusWheel);
  Wait(2);
  Tap("Collect");
  Wait(2);
  EXPECT_EQ(Coins(), coins + 50);
  EXPECT_TRUE(event().IsRewardReadyToCollect());
  Tap("Collect");
  EXPECT_FALSE(event().IsRewardReadyToCollect());
}

TEST_F(HintManiaTest, ItsWindowComesBackForWhatIsLeftAndOnlyForThat) {
  WithBonusGames();
  bonusGame.paysAtOnce = true;
  Meet("HintMania {}");
  Win({GoldenCurrency, BonusWheel});
  event().ShowPopup();
  Wait(1);
  // Closing the window by hand leaves the prizes waiting, and it does not open again by itself.
  Do("key Back");
  Wait(1);
  EXPECT_FALSE(Shows("HintManiaEventPopup"));

  event().ShowPopup();
  Tap("Collect");
  // Collecting one kind while another is left brings the window back; after the last prize it
  // stays closed.
  Do("until HintManiaEventPopup/Card/Body/Collect");
  Wait(2);
  Tap("Collect");
  Wait(1);
  EXPECT_FALSE(Shows("HintManiaEventPopup"));
}

TEST_F(HintManiaTest, AnOpenWindowGivesThePrizeAfterTheEndAndElseTheNotice) {
  Meet("HintMania {}");
  Win({GoldenCurrency});
  event().ShowPopup();
  Wait(1);
  Do("event none");
  Wait(2);
  // The open window still holds the prize, so the end of the event must not count it as abandoned
  // as well, or it could be given twice.
  EXPECT_TRUE(Winnings::Abandoned().empty());
  const int before = App::Player()->stars();
  Tap("Collect");
  Do("gone HintManiaEventPopup");
  EXPECT_EQ(App::Player()->stars(), before + 250);

  Do("event HintMania {}");
  Win({GoldenCurrency});
  Do("event none");
  Wait(1);
  // Here no window was open at the end, so the prize goes to the abandoned ones, once.
  EXPECT_EQ(Winnings::Abandoned().size(), 1u);
}

// ---- from outside ----

using StreaksPlayedTest = PlayedEventTest;

TEST_F(StreaksPlayedTest, AllFourWithTheirSampleData) {
  Meet("SuperStreak", 25);
  Do({"event HotStreak", "event WildWordWeekend", "event HintMania"});
  const std::string prize = "SuperStreakPopup/Card/Body/Collect";
  PlayUntil(prize);
  // Restarts with the prize won but not taken, so it has to be offered again.
  Start();
  PlayUntil(prize, "tap StripEvents/EventButton");
  const int before = game->Number("TopBar/Coins");
  Do({"wait 1", "tap Collect", "leave"});
  Start();
  // Read after leaving and starting once more, so the 50 must be saved and not merely shown.
  EXPECT_EQ(game->Number("Coins"), before + 50);
}

TEST_F(StreaksPlayedTest, ANewPlayerWhoLeavesHearsOfThoseHeCanJoin) {
  // The fixed clock keeps the schedule independent of the day on which the test runs.
  PlayedTest::Start("--clock 2027-03-01T09:00:00Z");
  Run({"until Play"});
  Do({R"(player {"level": 25})", "event none", "event HotStreak", "leave"});
  const std::string schedule = game->Do("notifications");
  EXPECT_THAT(schedule, testing::HasSubstr("The Hot Streaks event is now live!"));
  // The super streak is not running for him, so it may not be announced.
  EXPECT_THAT(schedule, testing::Not(testing::HasSubstr("Super Streak")));
}
