/*
 * Checks that a word hunt also works on a daily board: a word still open there is made a hunt
 * word, the board is entered again, and finding the word must collect it.
 */
#include "events/wordhunt/WordHuntEvent.h"
#include "tests/features/daily/DailyTest.h"

using DailyHuntTest = DailyTest;

TEST_F(DailyHuntTest, TheHuntKnowsItsWordsOnADailyBoard) {
  Do(R"(player {"level": 25})");
  Lobby();
  BeginToday();
  const std::string word = Unmarked();
  Lobby();
  Do(Concat(R"(event WordHunt {"economy": {"word_list": [")", word, R"(", "ZEBRA"]}})"));
  BeginToday();
  WordHuntEvent& hunt = *WordHuntEvent::Instance;
  EXPECT_TRUE(hunt.IsLevelContainEventWord());
  Find(word);
  EXPECT_TRUE(hunt.IsCollected(word));
  // The player stands at level 25, but a word from the daily board is entered under 24.
  EXPECT_EQ(hunt.LastLevelCollectedWordAt(), 24);
}
