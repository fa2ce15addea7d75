/*
 * Plays the two-emoji riddles, mostly with a single riddle whose answer is catfish, so that cells
 * and coins can be foretold. Type finds a free tile for each letter and taps it by name, and Cells
 * shows the answer with a dash for each gap. The first level is a tutorial without hints, so tests
 * about hints or wrong answers solve it first and get the same riddle again.
 */
#include "app/App.h"
#include "app/player/Player.h"
#include "economy/purchases/PurchaseProxy.h"
#include "minigames/riddles/TwoEmojisFTUXManager.h"
#include "minigames/riddles/TwoEmojisManager.h"
#include "minigames/riddles/TwoEmojisUIController.h"
#include "tests/minigames/frame/PlayedMinigame.h"
#include "tests/minigames/frame/SpellingTest.h"

#include <set>

using namespace KVQ::Minigames;
using namespace KVQ::Minigames::TwoEmojis;

class TwoEmojisTest : public MinigameTest {
 protected:
  static TwoEmojisManager& game() { return *TwoEmojisManager::Instance(); }
  static TwoEmojisUIController& screen() { return *TwoEmojisUIController::Instance(); }
  static std::string Cells() { return game().currentAnswerCharacters; }

  void OpenWithCatfish() {
    WriteResource("minigames/TwoEmojis/emojis_levels.json",
                  R"([{"emojis": [" cat ", "FISH"], "answer": "catfish"}])");
    Play("TwoEmojis");
    Wait(0.6);
  }

  void Type(std::string_view letters) {
    for (const char letter : letters) {
      // A letter without a free tile ends the typing here, before the null tile is used.
      ASSERT_TRUE(screen().FreeTile(letter)) << letter;
      Tap(screen().FreeTile(letter)->name());
    }
  }
};

TEST(TwoEmojisLevel, LongAnswersBreakIntoTwoLines) {
  // Nine characters stay on one line, while eleven with spaces are split. Thunderstorm has twelve
  // but no space to break at.
  const std::pair<const char*, std::vector<std::string>> table[] = {
      {"a big dog", {"A BIG DOG"}},
      {"thunderstorm", {"THUNDERSTORM"}},
      {"good morning", {"GOOD", "MORNING"}},
      {"once upon a", {"ONCE UPON", "A"}},
      {"friendship is magic", {"FRIENDSHIP", "IS MAGIC"}},
      {"apple of my eye", {"APPLE OF", "MY EYE"}}};
  for (const auto& [answer, lines] : table) EXPECT_EQ(J2ELevel(0, Json(), answer).Lines(), lines);
}

TEST_F(TwoEmojisTest, EveryRiddleFitsTheScreen) {
  Play("TwoEmojis");
  game().LoadData();
  for (const J2ELevel& level : game().levels)
    for (const std::string& line : level.Lines()) EXPECT_LE(line.size(), 13u) << level.Answer();
}

TEST_F(TwoEmojisTest, TheTutorialTakesOnlyTheNextLetterAndBeginsAgainAfterARestart) {
  OpenWithCatfish();
  EXPECT_FALSE(Sees("Hint"));
  // The tutorial wants C first, so the A is refused. C is taken, T is refused because A is next,
  // and then A is taken.
  Type("ACTA");
  EXPECT_EQ(Cells(), "CA-----");
  for (const char* button : {"Pause", "Quit", "Restart"}) Tap(button);
  ASSERT_TRUE(Until([] { return Cells() == "-------"; }));
  Do("idle");
  Type("CATFISH");
  Wait(4);
  EXPECT_EQ(Session().currentPlayerLevel, 1);
  EXPECT_TRUE(Sees("Hint"));
  EXPECT_FALSE(Sees("Hand"));
}

TEST_F(TwoEmojisTest, LettersReturnAndHintsAloneWin) {
  OpenWithCatfish();
  Do("solve");
  // This pays for seven hints and leaves 40, which is too little for the one tried on the next
  // level.
  App::Player()->SetCredits(7 * 120 + 40);
  Type("FISH");
  // Tapping the second place sends back the letters from there on, so only the F stays.
  Tap("Place1");
  Wait(0.4);
  EXPECT_EQ(Cells(), "F------");
  for (int hint = 1; hint <= 7; ++hint) {
    Wait(0.2);
    Tap("Hint");
    Wait(0.4);
    // The first hint leaves six gaps, not five, because the typed F goes back when the hint's
    // letter comes.
    EXPECT_EQ(std::ranges::count(Cells(), '-'), 7 - hint);
  }
  ASSERT_TRUE(Until([] { return Session().currentPlayerLevel == 2; }));
  Tap("Hint");
  EXPECT_EQ(Cells(), "-------");
  EXPECT_EQ(CurrencyController::GetBalance(), Decimal(40));
  EXPECT_EQ(PurchaseProxy::CurrentPurchasePoint(), TrackerPurchasePoints::MG_TwoEmojis_Hint_OOC);
}

TEST_F(TwoEmojisTest, AHintShowsNoLetterThatHeHasFoundHimself) {
  OpenWithCatfish();
  Do("solve");
  // Three hints for I, S and H take 360 and one for C takes 120, which leaves 20. The last three
  // letters, A, T and F, cost nothing because he had them right before.
  App::Player()->SetCredits(500);
  Type("CATF");
  for (int hint = 0; hint < 3; ++hint) Tap("Hint"), Wait(0.6);
  EXPECT_EQ(Cells(), "----ISH");
  EXPECT_EQ(Text("Hint"), "FREE");
  Type("T");  // he has changed his mind
  Tap("Hint"), Wait(0.6);
  EXPECT_EQ(Cells(), "C---ISH");
  for (int rest = 0; rest < 3; ++rest) Tap("Hint"), Wait(0.6);
  EXPECT_EQ(Session().currentPlayerLevel, 2);
  EXPECT_EQ(App::Player()->credits(), Decimal(20));
}

TEST_F(TwoEmojisTest, AWrongAnswerShowsTheRightOneAndCountsOnce) {
  OpenWithCatfish();
  Do("solve");
  Type("FISHCAT");
  // Taps on the tiles after the wrong answer must neither change what is shown nor count as
  // another failure.
  for (TwoEmojisItem* const tile : screen().letters) tile->OnClick();
  Wait(0.7);
  EXPECT_EQ(Text("Place0"), "C");
  ASSERT_TRUE(Until([] { return Sees("GiveUp"); }));
  Json facts;
  Session().OnInjectTracking(facts);
  EXPECT_EQ(facts["Total Continues Used"].Int(-1), 1);
}

TEST(TwoEmojisPlayed, ToACheckpointThatSurvivesAKill) {
  PlayToACheckpoint("TwoEmojis");
}
