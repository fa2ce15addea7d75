#include "app/player/Prefs.h"
#include "engine/data/Log.h"
#include "tests/words/FakePacks.h"
#include "tests/words/levels/WordGame.h"
#include "words/levels/GameLevel.h"
#include "words/levels/PlayingLevel.h"

using enum GameplayMode;

class PlayingLevelTest : public WordGame {
 protected:
  void SetUp() override {
    Write("RWDBase/3", R"(["TON","NOT","ONE","TEN","NET","ELM","LIE"])");
    Write("RWDBase/4", R"(["NOTE","TONE","BANK","LAMP","LIME","WIND"])");
    Write("Levels/android/en/Defined_Levels", R"(["NOTE"])");
    Kill();
  }
  static std::shared_ptr<GameLevel> Level(const char* answers) {
    const auto level = std::make_shared<GameLevel>();
    level->word = "N|O|T|E";
    level->answers = answers;
    return level;
  }

  const FakePacks packs_;
};

TEST_F(PlayingLevelTest, ALevelStaysUntilItIsDone) {
  const auto level = PlayingLevel::GetLevelForPlayerLevel(true);
  EXPECT_EQ(level->baseWord(), "NOTE");
  EXPECT_EQ(level->playerLevel, 1);
  level->levelProgress = {level->answers, "101"};
  PlayingLevel::Save();
  const std::string stored = level->ToJSON();

  Kill();
  const auto again = PlayingLevel::GetLevelForPlayerLevel(true);
  EXPECT_EQ(again->ToJSON(), stored);
  EXPECT_EQ(PlayingLevel::GetLevelForPlayerLevel(true), again);

  PlayingLevel::CompleteLevel(NormalProgression);
  EXPECT_NE(PlayingLevel::GetLevelForPlayerLevel(true), again);  // the same player level anew
  App::Player()->SetLevel(2);
  const auto next = PlayingLevel::GetLevelForPlayerLevel(true);
  EXPECT_EQ(next->playerLevel, 2);
  EXPECT_NE(next->baseWord(), "NOTE");
}

TEST_F(PlayingLevelTest, AnotherLanguageBringsAnotherLevel) {
  const auto english = PlayingLevel::GetLevelForPlayerLevel(true);
  Speak("es");
  PlayingLevel::Save();  // does not make it a Spanish one
  EXPECT_NE(PlayingLevel::GetLevelForPlayerLevel(true), english);
}

TEST_F(PlayingLevelTest, ALevelWaitsWhileOthersArePlayedInAnotherLanguage) {
  App::Player()->SetLevel(7);
  const auto english = PlayingLevel::GetLevelForPlayerLevel(true);
  english->levelProgress = {english->answers, "0100"};
  PlayingLevel::Save();
  const std::string answers = english->answers;
  Prefs::SetExtraWords(0, Prefs::currentChapter(), Prefs::currentLevel(), {"TONE"});

  Speak("es");
  EXPECT_FALSE(PlayingLevel::GetLevelForPlayerLevel(true)->HasProgress());
  PlayingLevel::CompleteLevel(NormalProgression);
  App::Player()->SetLevel(8);

  Kill();
  Speak("en");
  const auto again = PlayingLevel::GetLevelForPlayerLevel(true);
  EXPECT_EQ(again->answers, answers);
  EXPECT_TRUE(again->HasProgress());
  EXPECT_EQ(again->playerLevel, 8) << "it counts as the level that he has reached";
  EXPECT_EQ(Prefs::GetExtraWords(0, Prefs::currentChapter(), Prefs::currentLevel()),
            Prefs::Words{"TONE"});
  App::Player()->SetLevel(30);  // by the server
  EXPECT_NE(PlayingLevel::GetLevelForPlayerLevel(true), again);
}

TEST_F(PlayingLevelTest, EachModeAndPackKeepsItsOwn) {
  PlayingLevel::SetLevel(NormalProgression, Level("NOTE"));
  PlayingLevel::SetLevel(DailyChallenges, Level("TONE"));
  PlayingLevel::SetLevel(CategoryPacks, Level("TEN"), 1);
  PlayingLevel::SetLevel(CategoryPacks, Level("NET"), 2);
  PlayingLevel::CompleteLevel(CategoryPacks, 2);
  PlayingLevel::SetLevel(CategoryPacks, Level("ONE"));
  EXPECT_TRUE(Logged("No id specified"));

  Kill();
  EXPECT_EQ(PlayingLevel::GetLevel(NormalProgression)->answers, "NOTE");
  EXPECT_EQ(PlayingLevel::GetCurrentDailyChallengeLevel()->answers, "TONE");
  EXPECT_FALSE(PlayingLevel::GetMissedDailyChallengeLevel());
  EXPECT_FALSE(PlayingLevel::GetLevel(CategoryPacks, 1)->completed);
  EXPECT_TRUE(PlayingLevel::GetLevel(CategoryPacks, 2)->completed);
  EXPECT_FALSE(PlayingLevel::GetLevel(CategoryPacks, 3));
}

TEST_F(PlayingLevelTest, ABrokenLevelTakesNoOtherWithIt) {
  PlayingLevel::SetLevel(MissedDailyChallenges, Level("TONE"));
  PlayingLevel::SetLevel(CategoryPacks, Level("TEN"), 1);
  const std::string good = Prefs::GetString("PP_currPL");
  Prefs::SetString("PP_currPL", Replace(good, "{\"Missed",
                                        R"({"NormalProgression":"{\"word\":7","Unknown":"{}",)"
                                        R"("DailyChallenges":null,"Missed)"));
  Kill();
  EXPECT_FALSE(PlayingLevel::GetLevel(NormalProgression));
  EXPECT_TRUE(Logged("cannot be read"));
  EXPECT_TRUE(PlayingLevel::GetLevel(MissedDailyChallenges));
  EXPECT_TRUE(PlayingLevel::GetLevel(CategoryPacks, 1));
}

TEST_F(PlayingLevelTest, LevelsOfPacks) {
  const auto first = PlayingLevel::GetCategoryLevel();
  EXPECT_EQ(first->baseWord(), "NOTE");
  EXPECT_EQ(PlayingLevel::GetCategoryLevel(2)->baseWord(), "STONE");
  PlayingLevel::CompleteLevel(CategoryPacks, 1);
  EXPECT_EQ(PlayingLevel::GetCategoryLevel(1), first);
  packs_.done = 4;
  EXPECT_EQ(PlayingLevel::GetCurrentPlayerLevelNumber(CategoryPacks), 4);
  const auto next = PlayingLevel::GetCategoryLevel(1);
  EXPECT_NE(next, first);
  EXPECT_EQ(next->playerLevel, 4);

  EXPECT_FALSE(PlayingLevel::GetCategoryLevel(3));  // no word left
  packs_.pack = -1;
  EXPECT_FALSE(PlayingLevel::GetCategoryLevel());
  EXPECT_EQ(PlayingLevel::GetCurrentPlayerLevelNumber(CategoryPacks), 0);
  EXPECT_EQ(PlayingLevel::GetCurrentPlayerLevelNumber(), 1);
}
