/*
 * Plays the matching game by dragging from a picture card to a phrase or back. Cards with the same
 * number belong together, so Pictures0 with Phrase1 is a wrong tie. SetUp opens the game and waits
 * until the board takes input, and the tests then follow the lives through ties, waits and pauses.
 */
#include "minigames/emojimatch/EmojiMatchController.h"
#include "minigames/emojimatch/EmojiMatchUIController.h"
#include "tests/minigames/frame/PlayedMinigame.h"
#include "tests/minigames/frame/SpellingTest.h"

#include <set>

using namespace KVQ::Minigames;
using namespace KVQ::Minigames::EmojiMatch;

class EmojiMatchTest : public MinigameTest {
 protected:
  static EmojiMatchController& game() { return *EmojiMatchController::Instance(); }
  static EmojiMatchUIController& board() { return *EmojiMatchUIController::Instance(); }

  void SetUp() override {
    MinigameTest::SetUp();
    Play("EmojiMatch");
    Wait(0.6);
  }

  void Drag(std::initializer_list<std::string> over) {
    // The exchange hands out "press " for the first card and "move " for the others, so the finger
    // stays down until the release.
    std::string verb = "press ";
    for (const std::string& piece : over) Do(std::exchange(verb, "move ") + piece);
    Do("release");
  }
};

TEST_F(EmojiMatchTest, NoLevelComesBackSoon) {
  std::set<std::string> levels;
  for (int draw = 0; draw < 100; ++draw)
    EXPECT_TRUE(levels.insert(game().getLevel().Write()).second);
}

TEST_F(EmojiMatchTest, OnlyTheEndOfADragTiesAndTheFirstLevelForgives) {
  Tap("Pictures0");
  Tap("Phrase0");
  EXPECT_FALSE(board().spawnedCards[0]->completed);
  Drag({"Pictures0", "Phrase1"});
  EXPECT_FALSE(board().TakesInput());
  Wait(7);
  EXPECT_EQ(game().CurrentLives(), 3);
  // The drag passes over the wrong phrase and ends on the right one; only the last card counts.
  Drag({"Pictures0", "Phrase1", "Phrase0"});
  EXPECT_TRUE(board().spawnedCards[0]->completed);
  Drag({"Phrase1", "Pictures1"});
  EXPECT_TRUE(board().spawnedCards[1]->completed);
}

TEST_F(EmojiMatchTest, WrongTiesAndTheClockCostLivesButAPauseDoesNot) {
  // Gets past the first level, where a wrong tie costs nothing.
  Do("solve");
  Tap("Pause");
  Wait(7);
  Tap("Resume");
  EXPECT_EQ(game().CurrentLives(), 3);
  Drag({"Pictures0", "Phrase1"});
  Wait(1.7);
  EXPECT_EQ(game().CurrentLives(), 2);
  // After the wrong tie the clock has to leave time to read again, so the next life goes only
  // after more than 6.5 seconds.
  Wait(6.5);
  EXPECT_EQ(game().CurrentLives(), 2) << "he reads three pairs first";
  Wait(0.8);
  EXPECT_EQ(game().CurrentLives(), 1);
  Wait(12);
  EXPECT_EQ(game().CurrentLives(), 0);
  EXPECT_EQ(Text("Heart/Plus"), "+3");
  Tap("UseCoins");
  ASSERT_TRUE(Until([] { return board().TakesInput(); }));
  EXPECT_EQ(game().CurrentLives(), 3);
  Session().currentPlayerLevel = 400;
  EXPECT_NEAR(game().getLevelDuration(), 2.40, 0.01);
}

TEST(EmojiMatchPlayed, ToACheckpointThatSurvivesAKill) {
  PlayToACheckpoint("EmojiMatch", "Pictures0");
}
