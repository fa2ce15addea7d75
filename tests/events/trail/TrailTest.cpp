/*
 * Takes the trail event through its days: goals met, days missed, wagons broken and repaired,
 * rewards collected late or twice. Join starts the event with optional settings, after which the
 * tests move the clock by whole days, report won levels straight to the handler and read the
 * outcome from eventProgress, the window or the player's purse. A passed day takes effect only
 * when the handler is next called or a level entered, so such a call follows each AddDays.
 */
#include "app/due/Winnings.h"
#include "app/support/CompanyDevices.h"
#include "app/support/DateTimeCheat.h"
#include "common/AmountText.h"
#include "events/trail/OnTheTrailEventHandler.h"
#include "tests/events/board/GoalTest.h"
#include "tests/events/frame/KeptRecord.h"
#include "tests/events/frame/PlayedEventTest.h"

class TrailTest : public GoalTest {
 protected:
  static OnTheTrailEventHandler& trail() { return *OnTheTrailEventHandler::Instance; }
  // The data goes unchanged behind the event's name, so an empty string starts it without settings
  // of its own.
  void Join(std::string_view data, GameId game = GameId::Lexomire) {
    if (App::Game() != game) Choose(game);
    Begin(41);
    Do(Concat("event OnTheTrail ", data));
    CompanyDevices::MakeTestDevice();
    // A missed day breaks no wagon while this is false, so the tests about breaking need it set.
    trail().eventProgress.IsFtuxSeen = true;
  }
};

TEST_F(TrailTest, TheDaysGoalPaysOnceOnTheCrossword) {
  Join(R"({"economy": {"goal_levels": [1]}})", GameId::Pocketril);
  Play();
  Finish();
  Do("until Green");
  Wait(1);
  const int before = App::Player()->stars();
  Tap("Green");
  Frame();
  ComeBack();
  // The window has paid already, so this second call must add nothing to the 50.
  trail().CollectReward();
  EXPECT_EQ(App::Player()->stars(), before + 50);
}

TEST_F(TrailTest, ADayWonOnAnotherDeviceBreaksNoWagon) {
  Join(R"({"economy": {"goal_levels": [2]}})");
  DateTimeCheat::AddDays(1, false);
  // Day one was not won here, so moving on to day 2 breaks the wagon. The step taken below mends
  // it without payment.
  trail().RefreshLatestProgress(2);
  ASSERT_TRUE(trail().eventProgress.IsWagonBroken);
  trail().TakeStep(0);
  EXPECT_FALSE(trail().eventProgress.IsWagonBroken);
}

TEST_F(TrailTest, AMissedDayBreaksTheWagonUntilItIsPaidFor) {
  // Neither setting is usable as it stands: the bar further down counts to 10, and the repair
  // takes 80 of the 100 coins.
  Join(R"({"economy": {"goal_levels": [0], "fix_price": "x"}})");
  trail().OnLevelComplete(3);
  trail().OnEventButtonPressed();
  Wait(1);
  DateTimeCheat::AddDays(1, false);
  Do("until \"WAGON BROKE!\"");
  // A level won while the wagon is broken does not count, so the bar still reads 3/10 afterwards.
  trail().OnLevelComplete(1);
  Frame();
  ComeBack();
  EXPECT_EQ(trail().GetProgressBar()->text, "3/10");
  App::Player()->SetCredits(100);
  trail().OnEventButtonPressed();
  Wait(1);
  Tap("Green");
  Until([] { return !trail().eventProgress.IsWagonBroken; });
  EXPECT_EQ(Coins(), Decimal(20));
  Does("tap Green");  // which leads to the level now
  Wait(0.6);
  EXPECT_TRUE(Sees("WGOnTheTrailPopup")) << "a double tap repairs the wagon, and no more";
  CloseWindows();
  Wait(1);
  EXPECT_EQ(Text("Coins"), "20");
  EXPECT_EQ(trail().GetProgressBar()->text, "0/15");

  CompanyDevices::MakeTestDevice();
  DateTimeCheat::AddDays(1, false);  // he has won no level for his coins yet
  trail().OnEventButtonPressed();
  EXPECT_FALSE(trail().eventProgress.IsWagonBroken);
  // The repair spares him only until he wins a level again. After this one, the next day that
  // passes breaks the wagon once more.
  trail().OnLevelComplete(1);
  DateTimeCheat::AddDays(1, false);
  trail().OnEventButtonPressed();
  EXPECT_TRUE(trail().eventProgress.IsWagonBroken);
}

TEST_F(TrailTest, WhoseWagonBrokeIsToldSoInHisNextLevelAndOnItsButton) {
  Join("");
  Play();
  trail().OnLevelComplete(1);
  EXPECT_EQ(trail().GetGameButtonText(), "1/2");
  DateTimeCheat::AddDays(1, false);
  // The first level entered after the break opens the window, the second does not, for the news is
  // told once.
  for (const bool isNews : {true, false}) {
    EnterLevel();
    EXPECT_EQ(Shows("WGOnTheTrailPopup"), isNews);
    CloseWindows();
  }
  EXPECT_EQ(trail().GetGameButtonText(), "WAGON BROKE!");
  DateTimeCheat::AddDays(1, false);
  trail().RefreshLatestProgress(trail().GetCurrentDay());
  EXPECT_TRUE(trail().eventProgress.IsBreakTold) << "it has been broken since yesterday";
}

TEST_F(TrailTest, NoWagonBreaksBeforeThePlayerHasHeardOfIt) {
  Join("");
  // Takes back what Join has set, so the player has not been introduced to the event yet.
  trail().eventProgress.IsFtuxSeen = false;
  trail().RefreshLatestProgress(trail().GetCurrentDay());
  DateTimeCheat::AddDays(1, false);
  EXPECT_FALSE(trail().HasNews());
  EnterLevel();
  EXPECT_TRUE(Shows("WGOnTheTrailPopup"));
  CloseWindows();
  EXPECT_EQ(trail().GetGameButtonText(), "0/2");
  // The window has been shown by now, so from here on a missed day counts and makes news.
  DateTimeCheat::AddDays(1, false);
  EXPECT_TRUE(trail().HasNews());
}

TEST_F(TrailTest, ADayBeforeThePlayerJoinedIsNotMissed) {
  Join("");
  // Wipes the progress, first day included, so the player joins only when the handler next looks,
  // on day two.
  trail().eventProgress = {};
  // On the first pass it is day two, just joined, and nothing is marked. On the second it is day
  // three, and day two is marked as missed while day one stays unmarked.
  for (const bool missed : {false, true}) {
    DateTimeCheat::AddDays(1, false);
    trail().OnEventButtonPressed();
    Wait(1);
    EXPECT_FALSE(Sees("Day1/Mark"));
    EXPECT_EQ(Sees("Day2/Mark"), missed);
    CloseWindows();
    Wait(1);
  }
}

TEST_F(TrailTest, TheLastDayPaysOnceWhateverTheServerStillSays) {
  Join("");
  // The repair costs 80, so 79 must leave the wagon broken.
  App::Player()->SetCredits(79);
  // Four days on from the first is the fifth and last day.
  DateTimeCheat::AddDays(4, false);
  trail().OnLevelComplete(1);
  trail().FixWagon();
  EXPECT_TRUE(trail().eventProgress.IsWagonBroken) << "a coin short";
  App::Player()->SetCredits(80);
  trail().FixWagon();
  const int before = App::Player()->stars();
  trail().OnLevelComplete(30);
  Wait(1);
  Tap("Green");
  Do("key Back");  // the apples are still on their way
  Do("gone WGOnTheTrailPopup");
  Wait(0.5);
  EXPECT_EQ(Text("GoldenApples"), AmountText(before + 1000));
  // The server's record claims the reward is still unpaid. The handler must go by its own, or the
  // call below would pay another 1000.
  Hear(R"({"progress": {"rewarded": false}})");
  trail().CollectReward();
  EXPECT_TRUE(trail().EventCompleted());
  EXPECT_EQ(App::Player()->stars(), before + 1000);
}

TEST_F(TrailTest, WhatIsNotCollectedOnItsDayWaitsForEachDay) {
  Join("");
  for (const size_t days : {1, 2, 3}) {
    // Thirty levels are enough for the goal of each of these days.
    trail().OnLevelComplete(30);
    DateTimeCheat::AddDays(1, false);
    // Reporting no won level only makes the handler notice the new day, upon which yesterday's
    // reward joins the abandoned ones: one after the first pass, three after the last.
    trail().OnLevelComplete(0);
    EXPECT_EQ(Winnings::Abandoned().size(), days);
  }
}

using TrailPlayedTest = PlayedEventTest;

TEST_F(TrailPlayedTest, ARewardWaitsThroughAKill) {
  Meet(R"(OnTheTrail {"economy": {"goal_levels": [1]}})", 41);
  Run({"wait 3", "tap Events/Event", "wait 1", "tap Green", "wait 3", "solve", "until Green",
       "wait 1"});
  // The reward lay open but uncollected when the program ended, so Green must still be there to
  // collect it.
  Start();
  Run({"wait 3", "tap Events/Event", "wait 1", "tap Green", "until \"CONTINUE TOMORROW!\""});
}

// The list of days and both day records are kept as JSON text inside strings, hence the escaped
// quotes. Progress already saved in this form has to stay readable, so names and nesting must not
// change.
TEST(TrailRecord, KeepsItsForm) {
  ExpectKept<OnTheTrailEventProgress>(
      R"({"is_wagon_broken":true,"is_break_told":true,"days_rewarded":"[true,false,true]",)"
      R"("saved_day_progress":"{\"day\":2,\"completed_levels\":7}","first_day":1,"timestamp":8,)"
      R"("last_prog_timestamp":9,"is_ftux_seen":true,"is_initialized":true,)"
      R"("broken_day_progress":"{\"day\":1,\"completed_levels\":3}"})");
}
