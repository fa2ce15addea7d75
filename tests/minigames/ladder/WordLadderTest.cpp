/*
 * Plays the word ladder, where changing one letter at a time leads from the starting word to the
 * required one. Most tests write tiny word lists before the game opens, so that the possible keys
 * are known; one goes through the shipped ladders instead. Taps choose a tile and then a key, and
 * choosing a tile without any key loses the level.
 */
#include "app/player/Player.h"
#include "engine/scene/Resources.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/ladder/WordLadderController.h"
#include "minigames/ladder/WordLadderUIController.h"
#include "tests/minigames/frame/MinigameTest.h"
#include "tests/minigames/frame/PlayedMinigame.h"

namespace KVQ::Minigames::Ladder {

class WordLadderTest : public MinigameTest {
 protected:
  void Open() {
    Play("WordLadder");
    Wait(0.5);
  }

  // The way is CAT, COT, DOT, DOG. The uncommon words give the first tile other letters, and CATS,
  // being too long, must not add a key.
  void OpenCatToDog() {
    WriteResource("minigames/WordLadder/word_ladder_levels.txt", "start,target\nCAT,DOG\n");
    WriteResource("minigames/WordLadder/common_words/3.json", R"(["cat", "cot", "dot", "dog"])");
    WriteResource("minigames/WordLadder/uncommon_words/3.json",
                  R"(["BAT", "FAT", "HAT", "MAT", "PAT", "RAT", "CATS"])");
    Open();
  }

  static WordLadderController& game() { return *WordLadderController::Instance(); }
  static int level() { return MinigameManager::Instance()->currentPlayerLevel; }

  // Choosing the tile is a real move: if no key fits, the result is empty and the level is lost.
  std::string KeysFor(int tile) {
    Tap(Concat("Tile", tile));
    Frame();
    std::string keys;
    for (char letter = 'A'; letter <= 'Z'; ++letter)
      if (Sees(Concat("Key", letter))) keys += letter;
    return keys;
  }

  void Change(int tile, char letter) {
    Tap(Concat("Tile", tile));
    Tap(Concat("Key", letter));
  }
};

TEST_F(WordLadderTest, TheKeysMakeWordsThatAreNotAmongTheLastFive) {
  OpenCatToDog();
  EXPECT_EQ(KeysFor(0), "BFHMPR");
  // After these five the word is PAT, and CAT, BAT, FAT, HAT and MAT are barred as the last five,
  // which leaves R. Once RAT is reached CAT drops out of the five, and C is offered again.
  for (const char letter : {'B', 'F', 'H', 'M', 'P'}) Change(0, letter);
  EXPECT_EQ(KeysFor(0), "R");
  EXPECT_EQ(Text("R4"), "CAT");
  EXPECT_EQ(Text("R0"), "MAT");
  Change(0, 'R');
  EXPECT_EQ(KeysFor(0), "C");
}

TEST_F(WordLadderTest, QuickTapsClimbAndAWinIsJudgedOnceAndCannotBeQuit) {
  OpenCatToDog();
  Change(1, 'O');
  Change(0, 'D');
  Change(2, 'G');
  // DOG has been reached, so this tap may not turn the win into a loss, nor may the pause offer to
  // quit.
  Tap("Tile1");  // a dead end, but too late
  EXPECT_FALSE(Sees("Cross"));
  Tap("Pause");
  EXPECT_FALSE(Sees("Quit"));
  Wait(0.5);
  EXPECT_EQ(Text("Tile0") + Text("Tile1") + Text("Tile2"), "DOG");
  Wait(1.5);
  EXPECT_EQ(level(), 1);
  EXPECT_EQ(game().currentLevel.chosenWord, "CAT");
  // The first Back pauses the game and the second resumes it.
  for (const bool plays : {false, true}) {
    Do("key Back");
    EXPECT_EQ(game().takesTaps(), plays);
  }
}

TEST_F(WordLadderTest, ADeadEndLosesAndContinueOrRestartBringANewLadder) {
  OpenCatToDog();
  App::Player()->SetCredits(25);
  for (const auto& way : {std::vector{"UseCoins"}, {"GiveUp", "Restart"}}) {
    // No other word begins with CA, so choosing the last tile is a dead end.
    EXPECT_EQ(KeysFor(2), "");
    EXPECT_TRUE(Sees("Cross"));
    for (const char* button : way) Tap(button);
    ASSERT_TRUE(Until([] { return game().takesTaps(); }));
    // Chooses a tile but no key, so CAT is still there for the next pass.
    EXPECT_EQ(KeysFor(1), "O");
  }
  for (const char* button : {"Pause", "Quit", "Home"}) Tap(button);
  EXPECT_TRUE(ListComes());
}

TEST_F(WordLadderTest, EveryShippedLadderCanBeClimbedAndComesOnceInARound) {
  Open();
  // The ladder in play is no longer in the list, hence one more.
  const size_t count = game().levels.size() + 1;
  std::set<std::string> seen;
  for (size_t i = 0; i < count; ++i, game().StartLevel()) {
    const WordLadderLevel& level = game().currentLevel;
    const WordSet& words = game().validWords[int(level.startingWord.size())];
    const size_t steps = ShortestLadder(words, level.startingWord, level.requiredWord).size();
    // Beyond the length of the way, every tile of the starting word must have a key, or the first
    // tap could lose.
    EXPECT_TRUE(steps >= 2 && steps <= 6) << ToText(level);
    for (size_t index = 0; index < level.startingWord.size(); ++index)
      EXPECT_FALSE(Changes(words, level.startingWord, index).empty()) << ToText(level);
    seen.insert(ToText(level));
  }
  EXPECT_EQ(seen.size(), count);
  EXPECT_FALSE(game().validWords[3].contains("SEX"));
}

TEST(WordLadderPlayed, ACheckpointOutlivesAKill) {
  PlayToACheckpoint("WordLadder", "Tile0");
}

}  // namespace KVQ::Minigames::Ladder
