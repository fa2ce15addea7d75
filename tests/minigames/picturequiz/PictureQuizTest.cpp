/*
 * Plays the picture quiz with taps, test commands and direct calls to its controllers, and checks
 * words, coins, shown texts and stored files. The fixture's helpers go through the quiz's
 * singletons, so they are for use after Play. LevelComes must hold before a test reads the word or
 * the keys, and PastTheGuide solves the guided first level for tests that need hints. The parser
 * test needs no running game.
 */
#include "engine/data/Files.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/picturequiz/ImageQuizDataManager.h"
#include "minigames/picturequiz/ImageQuizDisplayWord.h"
#include "minigames/picturequiz/ImageQuizLetterButtons.h"
#include "minigames/picturequiz/ImageQuizMinigameManager.h"
#include "minigames/picturequiz/ImageQuizUIController.h"
#include "net/downloads/ImageRequest.h"
#include "tests/minigames/frame/PlayedMinigame.h"
#include "tests/minigames/frame/SpellingTest.h"

#include <set>

using namespace KVQ::Minigames::ImageQuiz;

TEST(PictureQuizListTest, TakesLinesOfThreeFieldsThatBeginWithAWord) {
  const std::vector<QuizLevelData> levels = ImageQuizDataParser::Parse(
      "word,address,notes\nfox, \"a,b\",\r\nowl,x\ncat,x,y,z\n../up,x,y\n\"Bee\",x,y");
  // Fox and Bee remain. The header, owl with two fields, cat with four and ../up drop out, while a
  // quoted comma and an empty third field are accepted.
  ASSERT_EQ(levels.size(), 2u);
  EXPECT_EQ(levels[0].imageUrl, "a,b");
  EXPECT_EQ(levels[1].word, "Bee");
}

class PictureQuizTest : public MinigameTest {
 protected:
  static ImageQuizUIController& Ui() { return *ImageQuizUIController::Instance(); }
  static ImageQuizDisplayWord& Answer() { return *Ui().wordInputDisplay; }
  static ImageQuizDataManager& Levels() { return *ImageQuizDataManager::Instance(); }
  static std::string Word() { return ImageQuizMinigameManager::GetCurrentQuizLevel().word; }

  bool LevelComes() {
    return Until([] { return Ui().IsGameInputAllowed && Levels().QuizLevels().size() == 5; });
  }
  void PastTheGuide() {
    Play("ImageQuiz");
    Do("solve");
    ASSERT_TRUE(LevelComes());
    Wait(0.5);
  }
  // The default 0 rules out no letter. The result is null once all other keys are used, and
  // callers use it unchecked.
  static ImageQuizLetterButton* FreeKey(char butNot = 0) {
    for (ImageQuizLetterButton* const key : Ui().letterButtonGrid->LetterButtons())
      if (!key->IsUsed && key->Letter() != butNot) return key;
    return nullptr;
  }
};

TEST_F(PictureQuizTest, TheGuideThenFreshWordsUpToACheckpoint) {
  Play("ImageQuiz");
  ASSERT_TRUE(LevelComes());
  EXPECT_TRUE(Sees("Caption"));
  EXPECT_FALSE(Sees("Hint"));
  std::set<std::string> words;
  for (int level = 0; level < 5; ++level) {
    ASSERT_TRUE(LevelComes());
    words.insert(Word());
    Do("solve");
  }
  Tap("Continue");
  ASSERT_TRUE(LevelComes());
  EXPECT_EQ(words.size(), 5u);
  EXPECT_EQ(Text("TopBar/Level"), "LVL 6");
  EXPECT_FALSE(Sees("Caption"));

  // The count of used words must come from elsewhere than this stored file, since it is still five
  // after the restart.
  Files::Remove(ImageRequest::StoragePath() + "/image_quiz_data");
  Restart();
  Play("ImageQuiz");
  ASSERT_TRUE(LevelComes());
  EXPECT_EQ(Text("TopBar/Level"), "LVL 6");
  EXPECT_EQ(Levels().GetUserQuizData().usedLevels.size(), 5u);
}

TEST_F(PictureQuizTest, WhileLettersGoBackNoKeyIsLostAndNoHintPaid) {
  PastTheGuide();
  App::Player()->SetCredits(240);
  Tap(FreeKey()->name());
  Tap(FreeKey()->name());
  Wait(0.5);
  // The erased letter is still on its way back when the key and the hint are tried, so neither may
  // take effect. Of 240 coins 120 remain below, the price of the one later hint.
  Answer().EraseLetter(1);
  ImageQuizLetterButton* const key = FreeKey();
  key->OnClick();
  Ui().OnHintButtonClicked();
  EXPECT_FALSE(key->IsUsed);
  EXPECT_EQ(Answer().FilledLettersCount(), 1);

  Wait(0.5);
  Tap("Hint");
  Wait(1);
  EXPECT_EQ(Text("TopBar/Coins"), "120");
  EXPECT_EQ(Answer().FilledLettersCount(), 1);
  Do("solve");
  EXPECT_EQ(Session().currentPlayerLevel, 2);
}

TEST_F(PictureQuizTest, AHintShowsNoLetterThatHeHasFoundHimself) {
  PastTheGuide();
  const std::string word = Word();
  // With all but the last letter typed, the hint must pick that last one. The typed letters leave
  // the answer, and the next hint is free.
  for (const char letter : word.substr(0, word.size() - 1))
    Ui().letterButtonGrid->GetButton(letter, true)->OnClick();
  Wait(0.5);
  EXPECT_TRUE(Answer().GiveLetterHint());
  EXPECT_EQ(Answer().GetCurrentInput(), word.substr(word.size() - 1));
  Wait(0.1);
  EXPECT_EQ(Text("Hint"), "FREE");
}

TEST_F(PictureQuizTest, AWrongWordIsPutRightAndAContinueBringsAnother) {
  PastTheGuide();
  App::Player()->SetCredits(25);
  const std::string word = Word();
  // A wrong first letter makes the whole word wrong, whatever keys fill the rest.
  Tap(FreeKey(word[0])->name());
  while (Answer().TakesLetters()) Tap(FreeKey()->name());
  Tap("Pause");
  Wait(4);
  EXPECT_FALSE(Sees("UseCoins"));
  Tap("Resume");
  EXPECT_EQ(Answer().object()->GetBelow<Label>()->text(), word.substr(0, 1));
  Tap("UseCoins");
  ASSERT_TRUE(LevelComes());
  EXPECT_NE(Word(), word);
}

TEST_F(PictureQuizTest, OfflineItPlaysThePicturesThatAreHereAndThenSaysSo) {
  Play("ImageQuiz");
  ASSERT_TRUE(LevelComes());
  // One of the five pictures is spoilt, so four solves use up the others and the next level cannot
  // load. The spoilt file is deleted on the way.
  const std::string broken = ImageQuizDataManager::LocalImageStoragePath() + "/" + ToLower(Word());
  Files::Write(broken, "no picture");
  Do("offline on");
  Session().HandleGameRestart();
  for (int level = 0; level < 4; ++level) Do("solve");
  ASSERT_TRUE(Until([] { return Sees("\"Failed to load new level.\""); }));
  EXPECT_FALSE(Files::Exists(broken));
  Logged("picture");
  Tap("\"HOME\"");
  EXPECT_TRUE(ListComes());
}

TEST(PictureQuizPlayed, ToACheckpointThatSurvivesAKill) {
  PlayToACheckpoint("ImageQuiz", "Place0");
}
