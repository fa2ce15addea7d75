/*
 * Follows a player level to the wheel it gets: first from a short list of predefined levels, then
 * from generated ones, with harder levels and events able to step in. The word files are written
 * before the first choice that needs them. Kill() starts the game afresh, so what is checked after
 * it has come through what was saved.
 */
#include "tests/words/levels/WordGame.h"
#include "words/levels/GameLevel.h"
#include "words/levels/LXQChapterManager.h"
#include "words/levels/LevelHooks.h"
#include "words/levels/PlayingLevel.h"
#include "words/levels/curve/PlayerVars.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

class LXQChapterManagerTest : public WordGame {
 protected:
  void SetUp() override {
    Write("RWDBase/3", R"(["ACT","CAT","TON"])");
    Write("RWDBase/4", R"(["BANK","LAMP","LIME","WIND","ROAD"])");
    Write("RWDBase/5", R"(["STONE","NOTES","LEMON","MELON","CHAIR","PLANT"])");
    Write("Levels/android/en/Defined_Levels", R"(["ACT","BANK","LAMP","LIME","WIND","STONE"])");
    Kill();
  }
  static std::shared_ptr<GameLevel> Choose(int level) {
    // The choice is made for the player's own level, so that has to be set first.
    App::Player()->SetLevel(level);
    return LXQChapterManager::Instance()->GetGameLevelForPlayerLevelFromChapter(-1, true);
  }
};

TEST_F(LXQChapterManagerTest, PredefinedLevelsThenGeneratedOnes) {
  const auto fifth = Choose(5);
  EXPECT_EQ(fifth->baseWord(), "WIND");
  // The first chapter has four levels, so level 5 is 5 - 4 = 1.
  EXPECT_EQ(fifth->levelName(), "1");  // of the second chapter
  fifth->completed = true;
  EXPECT_FALSE(Choose(5)->completed);  // a record of its own
  EXPECT_EQ(LXQChapterManager::GetGameLevel(5)->levelName(), "5");

  EXPECT_EQ(LXQChapterManager::MaxPredefinedLevels(), 6);
  EXPECT_FALSE(LXQChapterManager::FinishedContent(6));
  EXPECT_TRUE(LXQChapterManager::FinishedContent(7));
  const auto seventh = Choose(7);
  EXPECT_EQ(seventh->levelName(), "7");
  // The fixture has no base words longer than five letters.
  EXPECT_EQ(seventh->baseWord().size(), 5u);
}

TEST_F(LXQChapterManagerTest, WithoutAnyPredefinedLevel) {
  Write("Levels/android/en/Defined_Levels", "[]");
  EXPECT_EQ(Choose(1)->levelName(), "1");
}

TEST_F(LXQChapterManagerTest, AHarderSettingAndAnEventComeFirst) {
  ChooseHardLevels();
  EXPECT_TRUE(Choose(2)->isChallengingLevel);
  EXPECT_EQ(Choose(2)->levelName(), "2");  // not its base word, which is an answer
  LevelHooks::Get().levelOfEvent.answer = [](const GameLevel& chosen) {
    const auto level = std::make_shared<GameLevel>();
    level->word = "T|O|N";
    // The event gives answers only for a challenging level, so TON proves that the harder level
    // was chosen before the event was asked.
    if (chosen.isChallengingLevel) level->answers = "TON";
    return level;
  };
  EXPECT_EQ(Choose(2)->answers, "TON");
}

TEST_F(LXQChapterManagerTest, RemembersPlayedWordsOfFullLength) {
  LevelHooks::Get().levelOfEvent.answer = [](const GameLevel&) {
    const auto level = std::make_shared<GameLevel>();
    level->word = "C|A|T|S";
    level->answers = "CAT|*CATS|SCAT";
    level->extraWords = "ACTS|SCAT";
    return level;
  };
  Choose(1);
  Choose(1);
  LXQChapterManager::Instance()->LevelWasCompleted();
  Kill();
  // CAT is shorter than the base word and drops out, the star of CATS goes, and SCAT from both
  // lists is kept once.
  EXPECT_THAT(PlayerVars::Get().playedWords(), ElementsAre("CATS", "SCAT", "ACTS"));
}

TEST_F(LXQChapterManagerTest, AWheelThatAnotherModeHadDoesNotComeAgain) {
  const auto daily = std::make_shared<GameLevel>();
  daily->word = "W|I|N|D";
  daily->answers = "WIN|WIND";
  PlayingLevel::SetLevel(GameplayMode::DailyChallenges, daily);
  Kill();
  EXPECT_EQ(Choose(4)->baseWord(), "LIME");
  // WIND would be next, but the daily challenge had it. ROAD is the one four-letter word that no
  // predefined level uses.
  EXPECT_EQ(Choose(5)->baseWord(), "ROAD");
}

TEST_F(LXQChapterManagerTest, BaseWordsGrowWithinAChapter) {
  PlayerVars& vars = PlayerVars::Get();
  EXPECT_EQ(vars.WordLength(1), 6);
  EXPECT_EQ(vars.WordLength(11), 7);
  EXPECT_EQ(vars.WordLength(99), 7);
  App::Player()->SetLevel(7);
  LXQChapterManager::Instance()->LevelWasCompleted();  // in another order from now on
  // A copy, to compare with after Kill(). The new order still has ten sixes and must survive the
  // restart.
  const auto lengths = vars.plv_chapterWordLengths;
  EXPECT_EQ(std::count(lengths.begin(), lengths.end(), 6), 10);
  Kill();
  EXPECT_EQ(PlayerVars::Get().plv_chapterWordLengths, lengths);
}
