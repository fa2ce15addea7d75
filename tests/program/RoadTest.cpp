// The whole road through the game, as a player goes it: lobby, level after level, reward after
// reward. Also with the game killed over and over.

#include "engine/data/Text.h"
#include "tests/support/GetOn.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/TestFolder.h"

#include <chrono>
#include <gtest/gtest.h>
#include <optional>
#include <set>
#include <thread>

class RoadTest : public testing::Test {
 protected:
  bool Does(const std::string& command) { return game_->Does(command); }
  bool Insist(const std::string& command) {
    return GetPast([this](const std::string& one) { return Does(one); }, command);
  }

  // From the start of the program into the level.
  void Enter() {
    game_.emplace(data_.path());
    ASSERT_TRUE(Does("until Play") && Insist("tap Play") && Does("until LevelName"));
    Does("wait 2");
  }
  int Number(std::string_view name) {
    int number = 0;
    FromText(Replace(game_->Text(name), "Level ", ""), number);
    return number;
  }
  int Level() { return Number("LevelName/Level"); }

  // The level is the one expected, with a wheel not seen before, and coins came exactly when a
  // chapter was finished.
  void BeginsWell(int level) {
    ASSERT_EQ(Level(), level);
    EXPECT_TRUE(wheels_.insert(game_->Text("Letters")).second) << "Level " << level;
    const std::string chapter = game_->Text("LevelName/Chapter");
    const int firstDailyBonus = level == 7 ? 50 : 0;  // taken in the level before
    const int coins = Number("Coins"),
              gain = coins - std::exchange(coins_, coins) - firstDailyBonus;
    if (std::exchange(chapter_, chapter) == chapter) {
      EXPECT_EQ(gain, 0) << "Level " << level;
    } else if (level > 1) {
      EXPECT_GE(gain, 3) << "Level " << level;
      EXPECT_LE(gain, 7) << "Level " << level;
    }
  }
  // Whatever explains itself or gives something.
  bool TapOn() {
    return GetOn([this](const std::string& tap) { return Does(tap); });
  }
  // Swipes answers, all or some.
  void Solve(const std::string& count = "") {
    ASSERT_TRUE(Insist("solve " + count)) << game_->Do("tree");
  }
  // From the last word to the next level.
  void GoOn() {
    const int next = Level() + 1;
    for (int i = 0; i < 100 && Level() != next; ++i)
      if (!TapOn()) Does("wait 0.5");
    ASSERT_EQ(Level(), next) << game_->Do("tree");
    Does("wait 2");
  }

  const TestFolder data_;
  std::optional<PlayedGame> game_;
  std::set<std::string> wheels_;
  std::string chapter_;
  int coins_ = 0;
};

TEST_F(RoadTest, TwentyLevelsInARow) {
  Enter();
  for (int level = 1; level <= 20 && !HasFatalFailure(); ++level) {
    BeginsWell(level);
    Solve();
    GoOn();
  }
}

TEST_F(RoadTest, AWayHomeAndBackKeepsWhatWasFound) {
  Enter();
  Solve();
  GoOn();
  Solve("1");
  Does("wait 1");
  const std::string found = game_->Text("WordBoard");
  ASSERT_FALSE(found.empty());
  ASSERT_TRUE(Does("tap Menu") && Does("until Home") && Does("wait 1") && Does("tap Home"));
  ASSERT_TRUE(Does("until Play") && Does("wait 1") && Does("tap Play") && Does("until LevelName"));
  Does("wait 2");
  EXPECT_EQ(Level(), 2);
  EXPECT_EQ(game_->Text("WordBoard"), found);
}

TEST_F(RoadTest, NothingIsLostOrPaidTwiceWhenTheGameIsKilled) {
  Enter();
  for (int level = 1; level <= 10 && !HasFatalFailure(); ++level) {
    BeginsWell(level);
    Solve("1");
    Does("wait 1");
    const std::string found = game_->Text("WordBoard");
    const int kind = level % 5;
    // One word is found. A fast game runs ahead of the disk; a player takes a second for a second.
    if (kind == 0) std::this_thread::sleep_for(std::chrono::seconds(1));
    if (kind == 1) game_->DoAndKill("solve", 10);              // in the midst of a word
    if (kind == 2) Solve(), Does("wait 1");                    // all is found
    if (kind == 3) Solve(), Does("wait 2.5");                  // settled, not yet told
    if (kind == 4) Solve(), Does("until LevelCompletePopup");  // the reward is shown
    Enter();
    if (kind == 0) {
      EXPECT_EQ(game_->Text("WordBoard"), found);
    }
    if (Level() == level) {
      const std::string answer = game_->Do("solve");  // all may have been found before the kill
      if (!answer.starts_with("ok") && !Contains(answer, "no word is left")) Solve();
      GoOn();
    }
  }
}

// The price on the button is what a letter costs, and neither goes without the other.
TEST_F(RoadTest, AHintIsPaidExactlyWhenItsLetterIsThere) {
  Enter();
  for (int level = 1; level <= 3 && !HasFatalFailure(); ++level) {
    Solve();
    GoOn();
  }
  TapOn();
  const int price = Number("HintButton");
  ASSERT_GT(price, 0);
  int coins = Number("Coins");
  size_t letters = game_->Text("WordBoard").size();
  for (const int milliseconds : {0, 5, 10, 20, 40, 300}) {
    if (coins < price) break;
    game_->DoAndKill("tap HintButton", milliseconds);
    Enter();
    const int paid = std::exchange(coins, Number("Coins")) - coins;
    const size_t before = std::exchange(letters, game_->Text("WordBoard").size());
    EXPECT_EQ(paid, letters > before ? price : 0) << milliseconds;
  }
  EXPECT_GT(letters, 0u);
}
