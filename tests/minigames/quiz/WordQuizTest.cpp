/*
 * Checks the word quiz on small word lists written by the tests themselves, so that answers and
 * prices are known beforehand. OpenWith puts the list in place, opens the game and may skip the
 * first level, whose rules differ: there a typed letter cannot be taken back. Typing, hints and
 * failures then run through the real screen, and the tests read the row, the coins and the tracked
 * facts.
 */
#include "economy/purchases/PurchaseProxy.h"
#include "minigames/quiz/WordQuizManager.h"
#include "tests/minigames/frame/PlayedMinigame.h"
#include "tests/minigames/frame/SpellingTest.h"

#include <set>

using namespace KVQ::Minigames::WordQuiz;

class WordQuizTest : public SpellingTest {
 protected:
  static WordQuizManager& game() { return *WordQuizManager::Instance(); }

  void OpenWith(std::string_view rows, int level) {
    // The rows must be written before the game opens, or it would start with other words.
    WriteResource("minigames/WordQuiz/word_data.json", rows);
    Open("WordQuiz");
    if (level > 0) GoToLevel(level);
  }

  static int ContinuesTracked() {
    Json facts;
    Session().OnInjectTracking(facts);
    // The -1 tells a missing fact from a true count of 0.
    return facts["Total Continues Used"].Int(-1);
  }
};

constexpr std::string_view kOwl = R"([["owl", "", "It hoots"]])";

TEST(WordQuizRows, ADefinitionIsPutTogetherFromItsCells) {
  // The definition begins at the third cell, and further cells are joined by commas. Outer blanks
  // and quotes that enclose the whole go, but the quotes around hoo stay.
  const std::pair<const char*, const char*> table[] = {
      {R"(["owl", 7, " It says \"hoo\"\t\n"])", R"(It says "hoo")"},
      {R"(["owl", "", "\"Wise", " old", " awake\""])", "Wise, old, awake"}};
  for (const auto& [row, definition] : table) {
    const WordQuizLevel level = WordQuizLevel::FromRow(JsonOf(row));
    EXPECT_EQ(level.word, "OWL");
    EXPECT_EQ(level.definition, definition);
  }
}

TEST_F(WordQuizTest, TheFirstLevelLightsTheNextKeyAndGivesNoLetterBack) {
  OpenWith(kOwl, 0);
  EXPECT_EQ(Text("Definition"), "It hoots");
  EXPECT_EQ(screen().GetNextLetterInFTUX(0)->object()->child(0)->name(), "Highlight");
  Type("O");
  Tap("Place0");
  EXPECT_EQ(Row(), "O..");
  Type("WL");
  Wait(0.6);
  EXPECT_EQ(Session().currentPlayerLevel, 1);
  Type("O");
  Tap("Place0");
  EXPECT_EQ(Row(), "...");
}

TEST_F(WordQuizTest, HintsAloneWinAndTooFewCoinsLeadToTheStore) {
  OpenWith(kOwl, 1);
  // Three hints at 120 take 360 and leave 40, too little for the fourth, which changes neither row
  // nor balance.
  SetCoins(400);
  EXPECT_EQ(Text("Hint"), "120");
  for (int hint = 0; hint < 3; ++hint) Tap("Hint"), Wait(0.6);
  EXPECT_EQ(Session().currentPlayerLevel, 2);
  Tap("Hint");
  EXPECT_EQ(Row(), "...");
  EXPECT_EQ(CurrencyController::GetBalance(), Decimal(40));
  EXPECT_EQ(PurchaseProxy::CurrentPurchasePoint(), TrackerPurchasePoints::MG_Wordquiz_Hint_OOC);
}

TEST_F(WordQuizTest, AHintSaysWhetherItIsFree) {
  OpenWith(kOwl, 1);
  SetCoins(120);
  Type("OW");
  Tap("Hint");
  EXPECT_EQ(Row(), "..L");
  // The typed O and W were right, so the next hint is free. A W in the first place is wrong, and
  // the price returns to 120.
  for (const auto& [typed, cost] : {std::pair("", "FREE"), {"W", "120"}}) {  // he is wrong now
    Type(typed);
    Wait(0.6);
    EXPECT_EQ(Text("Hint"), cost);
  }
}

TEST_F(WordQuizTest, FailuresAreCountedUntilTheRestart) {
  OpenWith(kOwl, 1);
  Type("LOW");
  EXPECT_TRUE(screen().checkMarkWrong->active());
  // Keys pressed while the wrong word is shown must not disturb the right answer that follows or
  // add a second failure.
  for (const Tile* key : screen().keyboardTiles) key->btn->clicked();
  Wait(0.7);
  EXPECT_EQ(Row(), "OWL");
  EXPECT_FALSE(screen().checkMarkWrong->active());
  Tap("GiveUp");
  EXPECT_EQ(ContinuesTracked(), 1);
  Tap("Restart");
  ASSERT_TRUE(Until([] { return Row() == "..."; }));
  EXPECT_EQ(ContinuesTracked(), 0);
}

TEST_F(WordQuizTest, ThePoolTellsWhatWasPlayed) {
  OpenWith(R"([["owl", "", "It hoots"], ["bee", "", "It buzzes"]])", 0);
  // Either word may come first, so the expected text is built from what was dealt.
  const std::string first = game().ReturnCurrentAnswer();
  Do("solve");
  EXPECT_EQ(game().ReturnWordPool(),
            Format("CURRENT LEVEL POOL\nWord: <color=#F2240D>{0}</color>\n"
                   "WORD GRAVEYARD\nUsed Word: <color=#F2240D>{1}</color>\n",
                   game().ReturnCurrentAnswer(), first));
  EXPECT_NE(game().ReturnCurrentAnswer(), first);
}

TEST(WordQuizPlayed, FromTheLobbyToACheckpointThatOutlivesAKill) {
  PlayToACheckpoint("WordQuiz");
}
