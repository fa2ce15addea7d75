// The whole road through the game, as a player goes it: lobby, level after level, reward after
// reward. Also with the game killed over and over.

#include "engine/data/Text.h"
#include "tests/support/PlayedTest.h"

#include <chrono>
#include <set>
#include <thread>

class RoadTest : public PlayedTest {
 protected:
  // From the start of the program into the level.
  void Enter() {
    StartOffline();
    Run({"until Play", "tap Play", "until LevelName", "wait 2"});
  }
  int Level() { return game->Number("LevelName/Level"); }

  // The level is the one expected, with a wheel not seen before, and coins came exactly when a
  // chapter was finished.
  void BeginsWell(int level) {
    ASSERT_EQ(Level(), level);
    EXPECT_TRUE(wheels_.insert(game->Text("Letters")).second) << "Level " << level;
    const std::string chapter = game->Text("LevelName/Chapter");
    const int firstDailyBonus = level == 7 ? 50 : 0;  // taken in the level before
    const int coins = game->Number("Coins"),
              gain = coins - std::exchange(coins_, coins) - firstDailyBonus;
    if (std::exchange(chapter_, chapter) == chapter) {
      EXPECT_EQ(gain, 0) << "Level " << level;
    } else if (level > 1) {
      EXPECT_GE(gain, 3) << "Level " << level;
      EXPECT_LE(gain, 7) << "Level " << level;
    }
  }
  // From the last word to the next level.
  void GoOn() {
    const int next = Level() + 1;
    for (int i = 0; i < 100 && Level() != next; ++i)
      if (!Does("on")) Does("wait 0.5");
    ASSERT_EQ(Level(), next) << game->Do("tree");
    Does("wait 2");
  }

  std::set<std::string> wheels_;
  std::string chapter_;
  int coins_ = 0;
};

TEST_F(RoadTest, TwentyLevelsInARow) {
  Enter();
  for (int level = 1; level <= 20 && !HasFatalFailure(); ++level) {
    BeginsWell(level);
    Run({"solve"});
    GoOn();
  }
}

TEST_F(RoadTest, AWayHomeAndBackKeepsWhatWasFound) {
  Enter();
  Run({"solve"});
  GoOn();
  Run({"solve 1", "wait 1"});
  const std::string found = game->Text("WordBoard");
  ASSERT_FALSE(found.empty());
  Do({"tap Menu", "until Home", "wait 1", "tap Home", "until Play", "wait 1", "tap Play",
      "until LevelName", "wait 2"});
  EXPECT_EQ(Level(), 2);
  EXPECT_EQ(game->Text("WordBoard"), found);
}

TEST_F(RoadTest, NothingIsLostOrPaidTwiceWhenTheGameIsKilled) {
  Enter();
  for (int level = 1; level <= 10 && !HasFatalFailure(); ++level) {
    BeginsWell(level);
    Run({"solve 1", "wait 1"});
    const std::string found = game->Text("WordBoard");
    const int kind = level % 5;
    // One word is found. A fast game runs ahead of the disk; a player takes a second for a second.
    if (kind == 0) std::this_thread::sleep_for(std::chrono::seconds(1));
    if (kind == 1) DoAndKill("solve", 10);                      // in the midst of a word
    if (kind == 2) Run({"solve", "wait 1"});                    // all is found
    if (kind == 3) Run({"solve", "wait 2.5"});                  // settled, not yet told
    if (kind == 4) Run({"solve", "until LevelCompletePopup"});  // the reward is shown
    Enter();
    if (kind == 0) {
      EXPECT_EQ(game->Text("WordBoard"), found);
    }
    if (Level() == level) {
      const std::string answer = game->Do("solve");  // all may have been found before the kill
      if (!answer.starts_with("ok") && !Contains(answer, "no word is left")) Run({"solve"});
      GoOn();
    }
  }
}

// The price on the button is what a letter costs, and neither goes without the other.
TEST_F(RoadTest, AHintIsPaidExactlyWhenItsLetterIsThere) {
  Enter();
  for (int level = 1; level <= 3 && !HasFatalFailure(); ++level) {
    Run({"solve"});
    GoOn();
  }
  Does("on");
  const int price = game->Number("HintButton");
  ASSERT_GT(price, 0);
  int coins = game->Number("Coins");
  size_t letters = game->Text("WordBoard").size();
  for (const int milliseconds : {0, 5, 10, 20, 40, 300}) {
    if (coins < price) break;
    DoAndKill("tap HintButton", milliseconds);
    Enter();
    const int paid = std::exchange(coins, game->Number("Coins")) - coins;
    const size_t before = std::exchange(letters, game->Text("WordBoard").size());
    EXPECT_EQ(paid, letters > before ? price : 0) << milliseconds;
  }
  EXPECT_GT(letters, 0u);
}
