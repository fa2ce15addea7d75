/*
 * Plays the game of pairs by tapping cards, with levelWords telling what lies under them, and
 * checks lives, continues and the choice of categories.
 */
#include "app/player/Prefs.h"
#include "minigames/memory/WordMemoryManager.h"
#include "tests/minigames/frame/PlayedMinigame.h"
#include "tests/minigames/frame/SpellingTest.h"

using namespace KVQ::Minigames::WordMemory;

class MemoryTest : public MinigameTest {
 protected:
  static WordMemoryManager& Game() { return *WordMemoryManager::Instance(); }
  // Card names count from 1 and words from 0. If Card1 and Card2 are a pair, Card3 must differ, as
  // a word lies there twice.
  void Miss() {
    ASSERT_TRUE(Until([] { return Game().CanPlay(); }));
    Tap("Card1");
    Tap(Game().levelWords[0] == Game().levelWords[1] ? "Card3" : "Card2");
  }
};

TEST_F(MemoryTest, FoundPairsWinLevelsUpToACheckpoint) {
  Play("WordMemory");
  Tap("Card1");
  EXPECT_EQ(Game().card1, -1) << "while the cards are being shown";
  Tap("Pause");
  Wait(5);
  EXPECT_TRUE(Game().Locked) << "the showing waits under a pause";
  Tap("Resume");
  for (int level = 0; level < 5; ++level) Do("solve");
  Tap("Continue");
  EXPECT_EQ(Text("TopBar/Level"), "LVL 6");
  // One for each level dealt: the five won and the sixth now open.
  EXPECT_EQ(Game().usedCategories.size(), 6u);
}

TEST_F(MemoryTest, TheLastLifeAsksForAContinueWhichDealsAnew) {
  Play("WordMemory");
  const auto dealt = Game().levelWords;
  Miss();
  EXPECT_EQ(Text("Lives/Count"), "2 / 3");
  Miss();
  Miss();
  // Pays the first continue. It gives back all three lives and new cards, but the level stays.
  App::Player()->SetCredits(25);
  Tap("UseCoins");
  EXPECT_EQ(Text("Lives/Count"), "3 / 3");
  EXPECT_NE(Game().levelWords, dealt);
  EXPECT_EQ(Text("TopBar/Level"), "LVL 1");
}

TEST_F(MemoryTest, CategoriesComeBackOnlyWhenNoOtherIsLargeEnough) {
  WriteResource("minigames/WordMemory/word_categories.json",
                R"({"a": ["A", "B", "C"], "small": ["D"], "b": ["E", "F", "G"]})");
  Prefs::SetString("word_memory_category_key", R"(["gone", "a"])");
  Play("WordMemory");
  // The record bars a, so b comes first and then a. After that both are used, and small has too
  // few words, so b returns rather than a, which was just played.
  for (const char* word : {"E", "A", "E"}) {
    EXPECT_EQ(std::ranges::count(Game().levelWords, word), 2);
    Game().StartGame();
  }
}

TEST(MemoryPlayed, ToACheckpointThatSurvivesAKill) {
  PlayToACheckpoint("WordMemory", "Card1");
}
