// The real program with the shipped calendar and data.

#include "tests/support/PlayedTest.h"

#include <set>

class PlayedQuizEventsTest : public PlayedTest {
 protected:
  std::set<std::string> Running() {
    // A set, so two running events of one type count once.
    std::set<std::string> types;
    for (const Json& event : Lines("events"))
      if (event["running"].Bool()) types.insert(event["type"].Text());
    return types;
  }
  int Gems() { return Lines("player").at(0)["gems"].Int(); }
};

TEST_F(PlayedQuizEventsTest, TheCalendarBringsEachAndASpecialTierIsPaidOnceAcrossAKill) {
  Start("--game Quizline");
  Do({"until Play"});
  std::set<std::string> seen, today;
  // Runs for at least 14 days, then stops on the first day with special categories, and gives up
  // after 40.
  for (int day = 0; day < 40 && (day < 14 || !today.contains("SpecialCategories")); ++day) {
    Do({"clock +1d", "wait 25"});  // the feed asks no more often
    today = Running();
    EXPECT_THAT(today.size(), testing::AllOf(testing::Ge(3), testing::Le(5))) << day;
    seen.insert(today.begin(), today.end());
  }
  // Types are gathered over all the days, since a single day shows only three to five. Others
  // besides these may occur.
  EXPECT_THAT(seen, testing::IsSupersetOf({"BigQuiz", "CrazyCategories", "ProgressiveIapSale",
                                           "SpecialCategories", "StarChampionship", "TriviaMasters",
                                           "TriviaPursuit", "YouBetcha"}));
  Do({R"(player {"level": 15})"});

  Start("--game Quizline");
  // Alone, so that the lobby's card leads to it.
  Do({"until Play", "event none", "event SpecialCategories"});
  // Taps Enter if it is there, else the event's card, else moves on, as other windows may come
  // first.
  for (int i = 0; i < 40 && !Does("tap Enter"); ++i) {
    if (!Does("tap Events/Event")) Does("on");
    Do({"wait 1"});
  }
  Do({"gone Play"});
  const int gems = Gems();
  // Plays until the gems change. Right answers follow each other without a pause, and the 200
  // steps keep a stuck game from running for ever.
  for (int step = 0; step < 200 && Gems() == gems; ++step) {
    if (Does("answer right")) continue;
    if (!Does("tap Won/NoThanks") && !Does("tap Card 2") && !Does("tap ChestGroup/Chest") &&
        !Does("tap NextQuiz"))
      Does("on");
    Do({"wait 1"});
  }
  EXPECT_EQ(Gems(), gems + 20);
  // So short a wait puts the next start right behind the payment, where a tier could be paid again
  // or lost.
  Do({"wait 0.1"});

  Start("--game Quizline");
  Do({"until Play", "events"});
  EXPECT_EQ(Gems(), gems + 20);
}
