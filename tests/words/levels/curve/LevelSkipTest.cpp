#include "app/player/Prefs.h"
#include "engine/data/Clock.h"
#include "tests/words/levels/WordGame.h"
#include "words/levels/GameLevel.h"
#include "words/levels/WordLevelEcon.h"
#include "words/levels/curve/LevelSkip.h"

#include <gmock/gmock.h>

class LevelSkipTest : public WordGame {
 protected:
  void SetUp() override {
    // Twenty levels; each takes as many seconds as its number, but the tenth and the twelfth.
    Json levels = Json::EmptyArray();
    for (int number = 1; number <= 20; ++number) {
      const std::string letter(1, static_cast<char>('A' + number));
      levels.Add(Json()
                     .Set("l", "C|A|" + letter)
                     .Set("r", "CA" + letter)
                     .Set("e", "")
                     .Set("n", ToText(number))
                     .Set("c_t", number == 10 || number == 12 ? 2 : 100 + number));
    }
    Write("Levels/android/en_E/Flattened_Levels", Json().Set("levels", levels).Write());
    newGenerator = false;
    Kill();
    WordLevelEcon::Get().levelSkipEnabled = true;
  }
  static void Play(LevelSkip& skip, double seconds, float average = 45.5f) {
    skip.LevelStarts();
    Clock::Advance(TimeSpan::FromSeconds(seconds));
    skip.LevelCompleted(average);
  }
  static int Choose(LevelSkip& skip, int playerLevel) {
    const auto level = skip.Choose(playerLevel, true);
    return level ? level->levelIndex : 0;
  }
};

TEST_F(LevelSkipTest, KnowsAFastFinish) {
  LevelSkip skip;
  Play(skip, 30);
  EXPECT_TRUE(skip.levelCompletedInLessThanAverage());
  Play(skip, 50);
  EXPECT_FALSE(skip.levelCompletedInLessThanAverage());
  Play(skip, 0, 0);
  EXPECT_FALSE(skip.levelCompletedInLessThanAverage());
  Play(skip, 40 * 24 * 3600.f);
  EXPECT_FALSE(skip.levelCompletedInLessThanAverage());
  skip.LevelStarts();
  Clock::SetDeviceNow(Clock::utcNow() - TimeSpan::FromSeconds(3600));  // no use to the player
  Clock::Advance(TimeSpan::FromSeconds(50));
  skip.LevelCompleted(45.5f);
  EXPECT_FALSE(skip.levelCompletedInLessThanAverage());
}

TEST_F(LevelSkipTest, FastPlayersPassTheEasiestLevels) {
  LevelSkip skip;
  EXPECT_EQ(Choose(skip, 5), 0);
  EXPECT_EQ(Choose(skip, 300), 0);
  EXPECT_EQ(Choose(skip, 6), 6);
  EXPECT_EQ(Choose(skip, 6), 6);  // until it is done
  for (const int next : {7, 8}) {
    Play(skip, 30);
    EXPECT_EQ(Choose(skip, next), next);
  }
  ASSERT_EQ(skip.LevelsToSkip().size(), 2u);
  EXPECT_EQ(skip.LevelsToSkip()[0].ToDebugString(),
            "12: C|A|M\t\t2.00sec\t\tSkip Trigger: 30.00sec");
  EXPECT_EQ(skip.LevelsToSkip()[1].index, 10);  // of two equally easy ones the first
  EXPECT_EQ(App::Player()->levelsRemoved, 2);

  Play(skip, 100);
  EXPECT_EQ(Choose(skip, 9), 9);
  Play(skip, 100);

  Kill();
  WordLevelEcon::Get().levelSkipEnabled = true;
  LevelSkip later;
  EXPECT_EQ(Choose(later, 10), 11);
  Play(later, 100);
  EXPECT_EQ(Choose(later, 11), 13);
  EXPECT_EQ(later.CurrentLevelSkipStatus().Write(), R"({"index":12,"status":"started"})");
}

TEST_F(LevelSkipTest, WhoJumpsAheadMeetsHarderLevels) {
  LevelSkip skip;
  EXPECT_EQ(Choose(skip, 6), 6);
  Play(skip, 100);
  EXPECT_EQ(Choose(skip, 14), 14);
  Kill();
  WordLevelEcon::Get().levelSkipEnabled = true;
  LevelSkip later;
  EXPECT_EQ(Choose(later, 14), 14);
  EXPECT_EQ(Choose(later, 17), 17) << "the progress of another device";

  Prefs::DeleteKey(LevelSkip::PP_SKIP_PLAYER_LEVEL);
  Prefs::SetString(LevelSkip::PP_SKIP_CURRENT_LEVEL_INFO, R"({"index":6,"status":"completed"})");
  LevelSkip leftBehind;
  EXPECT_EQ(Choose(leftBehind, 15), 15);
}

TEST_F(LevelSkipTest, LeavesTheOwnLevelsWhenItCannotHelp) {
  Prefs::SetString(LevelSkip::PP_INVALID_LEVELS, R"([7,"{}","{\"word\":\"C|A|T\",\"index\":19}"])");
  Prefs::SetString(LevelSkip::PP_SKIP_CURRENT_LEVEL_INFO, R"({"index":19,"status":"completed"})");
  LevelSkip skip;
  EXPECT_EQ(skip.LevelsToSkip().size(), 1u);
  EXPECT_EQ(Choose(skip, 25), 0);  // past the end
  EXPECT_THAT(skip.debugFetchFromLevelSkipStatus(),
              testing::HasSubstr("fetch from Level Skip? True"));
  newGenerator = true;
  EXPECT_EQ(Choose(skip, 6), 0);
  newGenerator = false;
  Speak("de");
  EXPECT_EQ(Choose(skip, 6), 0);
}
