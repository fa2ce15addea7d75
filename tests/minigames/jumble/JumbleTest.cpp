/*
 * Plays the word jumble by its tiles, slots and hints, and goes through its shipped categories.
 * Play has to come first, as the helpers read the running controller. Lay then puts a single known
 * word in place of the data, so that a test can tell which letters to expect.
 */
#include "app/econ/CurrencyController.h"
#include "minigames/jumble/WordJumbleGameplayController.h"
#include "minigames/jumble/WordJumbleLevel.h"
#include "tests/minigames/frame/PlayedMinigame.h"
#include "tests/minigames/frame/SpellingTest.h"

using namespace KVQ::Minigames::WordJumble;

class JumbleTest : public MinigameTest {
 protected:
  static WordJumbleGameplayController& Jumble() {
    return *WordJumbleGameplayController::Instance();
  }
  static WordJumbleWordArea& Word(int index) { return *Jumble().wordAreas[index]; }
  // Empty slots are left out, so the result does not tell where a gap is.
  static std::string Entered(int index) {
    std::string entered;
    for (const WordJumbleAnswerLetter* const slot : Word(index).answerLetters)
      if (slot->IsLetterSet()) entered += slot->character();
    return entered;
  }
  // Words are kept under their length, so TOOT is stored under 4. A level has more than one word,
  // and with a single one in the data it comes up again as the second.
  void Lay(const std::string& word) {
    WordJumbleDataParser& data = *WordJumbleDataParser::Instance();
    data.availableData = Json().Set("Test", Json().Set(ToText(word.size()), word));
    data.availableKeys = {"Test"};
    data.usedKeys.clear();
    Jumble().StartGame();
    Wait(0.2);
  }
};

TEST_F(JumbleTest, TheHandLeadsAndLettersAreTakenBackUnlessHintedOrRight) {
  Play("WordJumble");
  Lay("TOOT");
  // In the first level a tile can count as used before any tap, a letter once entered stays, and
  // no hint is offered.
  EXPECT_TRUE(Word(0).inputLetters[1]->used());
  Tap("Word0/Letters/Tile0");
  Tap("Word0/Answer/Slot0");
  EXPECT_EQ(Entered(0), "T");
  EXPECT_FALSE(Sees("Hint"));
  Do("solve");
  EXPECT_EQ(Text("TopBar/Level"), "LVL 2");

  for (const char* tile : {"Tile1", "Tile0", "Tile2", "Tile3"}) Tap(Concat("Word0/Letters/", tile));
  EXPECT_EQ(Entered(0), "OTOT");
  EXPECT_FALSE(Word(0).IsCompleted);
  Wait(0.5);
  Tap("Word0/Answer/Slot2");
  // A tap on a slot takes back its letter and those after it: slots 2 and 3 are emptied and OT is
  // left.
  EXPECT_EQ(Entered(0), "OT");
  Word(0).Hint();
  // Everything from the first slot on goes back except the letter that the hint has set.
  Tap("Word0/Answer/Slot0");
  EXPECT_EQ(Entered(0).size(), 1u);
  Do("solve 1");
  Tap("Word0/Answer/Slot0");
  EXPECT_EQ(Entered(0), "TOOT");

  App::Player()->SetCredits(500);
  // Four hints at 120 take 500 coins down to 20 and fill the second word, which wins the level.
  // The next hint cannot be paid, so the store opens and no letter is entered.
  for (int i = 0; i < 4; ++i) Tap("Hint"), Wait(0.6);
  EXPECT_EQ(Entered(1), "TOOT");
  EXPECT_EQ(CurrencyController::GetBalance(), Decimal(20));
  ASSERT_TRUE(Until([] { return Session().currentPlayerLevel == 2; }));
  Tap("Hint");
  Tap("CloseStore");
  EXPECT_EQ(Entered(0) + Entered(1), "");
}

TEST_F(JumbleTest, AHintShowsNoLetterThatHeHasFoundHimself) {
  Play("WordJumble");
  Do("solve");
  Lay("STONE");
  for (const char letter : std::string("STON"))
    for (const WordJumbleLetterTile* const tile : Word(0).inputLetters)
      if (tile->character == letter) Tap(Concat("Word0/Letters/", tile->name()));
  EXPECT_EQ(Entered(0), "STON");
  // Six hints are all there is to show: the missing E and the five letters of the second word. His
  // own STON leaves the slots, and the E stays.
  for (int hints = 0; hints < 6; ++hints) Jumble().Hint();
  EXPECT_EQ(Entered(0), "E");
  EXPECT_EQ(Entered(1), "STONE");
  Wait(0.1);
  EXPECT_EQ(Text("Hint"), "FREE");
}

TEST_F(JumbleTest, CategoriesRestAndEveryLevelHasWords) {
  Play("WordJumble");
  WordJumbleDataParser& data = *WordJumbleDataParser::Instance();
  std::map<std::string, int> last;
  for (int number = 0; number < 700; ++number) {
    const WordJumbleLevel level = data.getLevel(number);
    ASSERT_GE(level.levelWords.size(), 2u) << number;
    const std::set words(level.levelWords.begin(), level.levelWords.end());
    ASSERT_EQ(words.size(), level.levelWords.size()) << level.category;
    if (last.contains(level.category)) {
      // A category seen at level 10 may return at 61 at the earliest.
      ASSERT_GT(number - last[level.category], 50);
    }
    last[level.category] = number;
  }
  // The first spell each other, the last something ugly.
  for (const char* const word : {"LEMON", "MELON"})
    EXPECT_FALSE(Contains(data.availableData["Fruits"].Write(), word)) << word;
  EXPECT_TRUE(Contains(data.availableData["Fruits"].Write(), "APPLE"));
  EXPECT_FALSE(Contains(data.availableData.Write(), "GINGER"));
}

TEST_F(JumbleTest, AContinueDealsAgainAndACheckpointOutlastsAKill) {
  Play("WordJumble");
  const std::string category = Text("Sign/Text");
  App::Player()->SetCredits(25);
  Jumble().HandleFailed();
  Tap("UseCoins");
  ASSERT_TRUE(Until([] { return Jumble().IsPlaying(); }));
  EXPECT_NE(Text("Sign/Text"), category);
  Wait(1);
  // Read before any win, so the level of the checkpoint is also the number of wins that lead to
  // it.
  const int checkpoint = Session().GetNextCheckpointLevel();
  for (int i = 0; i < checkpoint; ++i) Do("solve");
  Restart();
  Play("WordJumble");
  EXPECT_EQ(Session().currentPlayerLevel, checkpoint);
}

TEST(JumblePlayed, ToACheckpointThroughAKillAndHome) {
  PlayToACheckpoint("WordJumble", "Word0");
}
