// The challenge with gifts for week and month, in a game that asks for it.

#include "app/GameTypes.h"
#include "app/player/Prefs.h"
#include "tests/features/daily/DailyTest.h"
#include "words/behaviours/LXQBehaviors.h"
#include "words/extra/ExtraWord.h"

namespace {

// Switches on the form of the challenge with week and month gifts; the rest is inherited.
struct RevampedGame : LXQMetaGameBehavior {
  bool DailyChallengeRevamped() const override { return true; }
};
// Registers the behavior for the game's id when the program loads, before a fixture asks for that
// game.
const GameTypes::Entry game({.id = GameId::Groveline,
                             .families = {kWordGames},
                             .metaGameBehavior = GameTypes::Make<MetaGameBehavior, RevampedGame>});

class DailyRevampedTest : public DailyTest {
 protected:
  DailyRevampedTest() : DailyTest(GameId::Groveline) {
    // Only the game's id and levels are borrowed; its forest is not linked here.
    for (const auto& [scene, shared] : {std::pair{"Game", "words/flow"}, {"Lobby", "ui/stage"}})
      WriteResource(Concat("games/forest/Scenes/", scene, "@Groveline.xml"),
                    Concat(R"(<use template=")", shared, "/Scenes/", scene, R"("/>)"));
  }

  // One tap may only move the rewards along, so it is repeated until the popup has gone. Does
  // allows taps that find nothing.
  void OpenGift() {
    Tap("WGGiftRewardPopup/GiftBox");
    ASSERT_TRUE(Until([this] {
      Does("tap WGGiftRewardPopup/Rewards");
      return !Sees("WGGiftRewardPopup");
    }));
  }
};

}  // namespace

TEST_F(DailyRevampedTest, ExtraWordsCountOnceAlsoWhereTheirCounterIsHidden) {
  BeginToday();
  const std::string word = board()->ExtraWords().at(0);
  ExtraWord::instance()->AddNewExtraWord(word);
  Lobby();
  BeginToday();
  // Leaving and entering the level again must give back the one word, neither lost nor doubled.
  EXPECT_EQ(ExtraWord::instance()->extraWordsFound, Prefs::Words{word});
}

TEST_F(DailyRevampedTest, OnlyDaysOfThisWeekCountForIt) {
  // Weeks begin on Sunday. With today the 10th, the 6th lies in the week before and the 7th in
  // this one. Both count for the month, which goes to 2 and then 4.
  for (const int day : {6, 7}) {  // Saturday and Sunday
    Lobby();
    OpenCalendar();
    TapDay(day);
    Begin("Morning/Retry");
    Finish(2);
    Wait(3);
    EXPECT_EQ(Text("Week/Bar/Count"), day == 6 ? "0/14" : "2/14");
    EXPECT_EQ(Text("Month/Bar/Count"), day == 6 ? "2/60" : "4/60");
  }
}

TEST_F(DailyRevampedTest, AGiftComesOnceAlsoWhenTheServerNeverHeardOfIt) {
  daily().Hack_CompleteWeekStars();
  Do("idle");
  OpenCalendar();
  EXPECT_EQ(Text("Week/Collect"), "TAP TO COLLECT!");
  Tap("Week/Collect");
  // Set after the first tap and before the box is opened, so that the report of the collected gift
  // is the one that fails.
  NextAnswer(JsonOf(R"({"body": "{}"})"));
  const int coins = Coins();
  OpenGift();
  EXPECT_GT(Coins(), coins);
  EXPECT_TRUE(Logged("Failed to update progress on server."));

  Restart();
  Lobby();
  OpenCalendar();
  EXPECT_EQ(Text("Week/Collect"), "COMPLETED");
  // The restart has sent what was missed, and the gift shows as completed instead of being offered
  // again.
  EXPECT_TRUE(OnServer()["week_data"].Has("last_weekly_collected"));
  Do("clock +4d");  // Sunday, with the calendar open
  Wait(1.5);
  EXPECT_TRUE(daily().IsWeekRewardAvailable());
  EXPECT_EQ(Text("Week/Bar/Count"), "0/14");
  // A collection date far in the future would otherwise keep the gift locked until then.
  Prefs::SetString("last_weekly_collected", "01/05/2099 10:00:00");
  EXPECT_TRUE(daily().IsWeekRewardAvailable()) << "a clock was ahead";
}

// Too long for every run: --gtest_also_run_disabled_tests.
TEST_F(DailyRevampedTest, DISABLED_FortyDaysBringEachGiftOnce) {
  // 80 half days of 3 stars give 240. Six weeks reach 14 stars: the first has 4 days, or 24 stars,
  // while the last Sunday has just 6. March brings 22 * 6 = 132 and April 18 * 6 = 108, both above
  // 60, so there are two gifts and two tiles.
  int weeks = 0, months = 0, tiles = 0;
  OpenCalendar();
  for (int half = 0; half < 80; ++half) {
    Begin("Start");
    Finish(3);
    GoOn();
    Wait(0.5);
    // Counts a gift if its button offers one at that moment; otherwise nothing is tapped.
    const auto take = [&](const char* bar, int& count) {
      if (Text(bar) != "TAP TO COLLECT!") return;
      Tap(bar);
      OpenGift();
      ++count;
    };
    // The tile's popup is opened before the bars are tried, because it lies over the calendar.
    if (Sees("WGGiftRewardPopup")) OpenGift(), ++tiles;
    take("Week/Collect", weeks);
    take("Month/Collect", months);
    Do("clock +12h");
    Wait(1.5);
    Do("idle");
  }
  // From Wednesday, 10 March, to Sunday, 18 April.
  EXPECT_EQ(App::Player()->dcStars, 240);
  EXPECT_EQ(weeks, 6);
  EXPECT_EQ(months, 2);
  EXPECT_EQ(tiles, 2);
}
