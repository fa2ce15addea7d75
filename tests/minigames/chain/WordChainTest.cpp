/*
 * Plays the chain game through its keyboard: the player finds the middle word that joins a first
 * and a last one. Most tests write their own chain before opening the game, so that the answer is
 * known, and read the row back with dots for empty places. Hints are made predictable by setting
 * hintOrder, and their price is checked through the balance. The cycle test uses the game's own
 * chains instead.
 */
#include "app/player/PlayerProperties.h"
#include "economy/purchases/PurchaseProxy.h"
#include "engine/ui/layout/Grid.h"
#include "minigames/chain/WordChainManager.h"
#include "tests/minigames/frame/PlayedMinigame.h"
#include "tests/minigames/frame/SpellingTest.h"

#include <set>

using namespace KVQ::Minigames::WordChain;

class WordChainTest : public SpellingTest {
 protected:
  static WordChainManager& game() { return *WordChainManager::Instance(); }

  // The chains must be written before the game opens, or it would start with its own.
  void OpenWith(std::string_view rows, int level) {
    WriteResource("minigames/WordChain/word_data.json", rows);
    Open("WordChain");
    GoToLevel(level);
  }
};

constexpr std::string_view kBall = R"([["snow", "ball", "room"]])";

TEST_F(WordChainTest, TheFirstLevelTakesOnlyTheNextLetterAndPointsAtIt) {
  OpenWith(kBall, 0);
  EXPECT_EQ(Text("First/Word") + Text("Last/Word"), "SNOWROOM");
  EXPECT_TRUE(Sees("Caption"));
  EXPECT_FALSE(Sees("Hint"));
  EXPECT_FALSE(Sees("Finger"));
  Wait(3);
  EXPECT_TRUE(Sees("Finger"));
  // Both of the last letters are L, so the key for the third place is given a name of its own.
  // Tapping it before B must leave the row empty.
  screen().GetNextLetterInFTUX(2)->object()->SetName("TooEarly");
  Does("tap TooEarly");
  EXPECT_EQ(Row(), "....");
  Type("B");
  EXPECT_FALSE(Sees("Finger"));
  Type("ALL");
  Wait(0.6);
  EXPECT_EQ(Text("Round"), "Level 2");
  EXPECT_FALSE(Sees("TopBar/Level"));  // told once
  EXPECT_FALSE(Sees("Caption"));
  EXPECT_TRUE(Sees("Hint"));
}

TEST_F(WordChainTest, TheKeyboardGrowsWithTheLevel) {
  OpenWith(kBall, 1);
  // Each entry holds a level, its number of keys and its columns. Pairs such as 25 and 26 or 300
  // and 301 stand on either side of a step.
  const int table[][3] = {{25, 8, 8},   {26, 10, 5},  {76, 12, 6},  {126, 14, 7},
                          {300, 16, 8}, {301, 18, 6}, {400, 18, 6}, {401, 21, 7}};
  for (const auto& [level, keys, columns] : table) {
    GoToLevel(level);
    EXPECT_EQ(std::ssize(screen().keyboardTiles), keys) << level;
    EXPECT_EQ(screen().keyboardArea->columns(), columns) << level;
  }
  // A word longer than the keyboard enlarges it: nine letters give nine keys, although eight were
  // asked for.
  EXPECT_EQ(game().GetRandomizedLetters({.answer = "CHOCOLATE", .keyboardLetterNum = 8}).size(), 9);
}

TEST_F(WordChainTest, HintsCostCoinsAndStayWhenLettersAreTakenBack) {
  OpenWith(R"([["cherry", "tomato", "soup"]])", 1);
  SetCoins(250);
  game().hintOrder = {4, 0, 1, 2, 3, 5};
  Type("OA");
  // Place 4 is first in the order, so the T appears there, and the typed O and A go back to the
  // keyboard.
  Tap("Hint");
  EXPECT_EQ(Row(), "....T.");
  Wait(0.6);
  Tap("Hint");
  Does("tap Hint");  // a double tap
  EXPECT_EQ(KeysInUse(), 2);
  // Two hints at 120 each leave 10 of 250; the second tap of the double tap is not charged.
  EXPECT_EQ(CurrencyController::GetBalance(), Decimal(10));
  EXPECT_EQ(App::Player()->properties->MGHintsCount, 2);

  Type("OAM");
  // Taking back the A in place 2 takes the M after it as well, but the T in place 4 came from a
  // hint and stays.
  Tap("Place2");
  EXPECT_EQ(Row(), "TO..T.");
  EXPECT_EQ(KeysInUse(), 3);

  Wait(0.6);
  Tap("Hint");
  EXPECT_EQ(Row(), "TO..T.");
  EXPECT_EQ(PurchaseProxy::CurrentPurchasePoint(), TrackerPurchasePoints::MG_WordChain_Hint_OOC);
  EXPECT_TRUE(Session().IsInterrupted());
}

TEST_F(WordChainTest, AHintShowsNoLetterThatHeHasFoundHimself) {
  OpenWith(R"([["cherry", "tomato", "soup"]])", 1);
  SetCoins(400);
  game().hintOrder = {0, 1, 2, 3, 4, 5};
  // Now and before, unless he has changed his mind since.
  for (const auto& [typed, row] : {std::pair("TO", "..M..."), {"", "..MA.."}, {"OO", "T.MA.."}}) {
    Type(typed);
    Tap("Hint");
    EXPECT_EQ(Row(), row);
    Wait(0.6);
  }
}

TEST_F(WordChainTest, AWordIsJudgedOnceWhateverIsTappedAfterIt) {
  OpenWith(kBall, 1);
  SetCoins(500);
  Type("BALL");
  // The clicks are sent straight to the buttons, so the game itself has to turn them down while
  // BALL is being judged.
  screen().answerTiles[3]->btn->clicked();
  for (const Tile* key : screen().keyboardTiles) key->btn->clicked();
  screen().OnClickHintBtn();
  Session().HandlePauseClicked();
  EXPECT_EQ(Row(), "BALL");
  Wait(2);
  EXPECT_EQ(Session().currentPlayerLevel, 2);
  EXPECT_EQ(CurrencyController::GetBalance(), Decimal(500));
  EXPECT_FALSE(Sees("Resume"));
}

TEST_F(WordChainTest, AWrongWordIsPutRightBeforeTheOfferToContinue) {
  OpenWith(kBall, 1);
  SetCoins(100);
  Type("LABL");
  Wait(0.7);
  EXPECT_EQ(Row(), "BALL");
  EXPECT_TRUE(Sees("Marks/Wrong"));
  EXPECT_FALSE(Session().IsInterrupted());
  Tap("UseCoins");
  ASSERT_TRUE(Until([] { return Row() == "...."; }));
  EXPECT_EQ(Session().currentPlayerLevel, 1);
  EXPECT_EQ(CurrencyController::GetBalance(), Decimal(75));
}

TEST_F(WordChainTest, EveryChainComesOnceInACycle) {
  Open("WordChain");
  const size_t count = game().allLevels.size();
  // A draw made while opening must not shift the cycle, so it starts from a fresh set.
  game().randomSet.reset();
  for (int cycle = 0; cycle < 2; ++cycle) {
    std::set<std::string> questions;
    for (size_t i = 0; i < count; ++i) {
      const WordChainLevel level = game().GetNewLevel();
      // The key is what the player gets to see: both outer words and the length of the answer. Two
      // chains that ask the same question would also fail here.
      questions.insert(Concat(level.word1, level.answer.size(), level.word2));
    }
    EXPECT_EQ(questions.size(), count);
  }
}

TEST(WordChainPlayed, FromTheLobbyToACheckpointThatOutlivesAKill) {
  PlayToACheckpoint("WordChain", "Key0", {"Pause", "Resume", "Pause", "Quit", "Home"}, "Round");
}
