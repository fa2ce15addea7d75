// How levels feel to a player who gets them one after another. With a name in LEVELS the test
// prints that run, for people to read; words that are not common stand in small letters:
//
//   LEVELS=Lexomire_en words_tests --gtest_filter='*LevelCurve*'

#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "tests/words/levels/WordGame.h"
#include "words/levels/GameLevel.h"
#include "words/levels/LXQChapterManager.h"
#include "words/levels/LXZDataParser.h"
#include "words/levels/PlayingLevel.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>

struct Journey {
  WordGames::GameNames game;
  const char* language;
  int last;
  int first = 1;
  bool challenging = false;
};

static std::string NameOf(const Journey& run) {
  return Concat(NameOf(run.game), "_", run.language, run.challenging ? "_challenging" : "");
}

// What the test runner shows beside the name of a test.
static void PrintTo(const Journey& journey, std::ostream* out) {
  *out << NameOf(journey);
}

class LevelCurveTest : public WordGame, public testing::WithParamInterface<Journey> {
 protected:
  LevelCurveTest() : WordGame(GetParam().game) {}

  // The level as its player gets it, who then finishes it.
  static std::shared_ptr<GameLevel> Next(int number) {
    App::Player()->SetLevel(number);
    const auto level = PlayingLevel::GetLevelForPlayerLevel(true);
    PlayingLevel::CompleteLevel(GameplayMode::NormalProgression);
    App::Player()->SetLevel(number + 1);
    LXQChapterManager::Instance()->LevelWasCompleted();
    return level;
  }
  static bool IsCommon(const std::string& word) {
    const WordsByLength& common = LXZDataParser::Instance()->lists().CommonWordsByLength;
    const auto words = common.find(static_cast<int>(LetterCount(word)));
    return words != common.end() && std::count(words->second.begin(), words->second.end(), word);
  }
};

TEST_P(LevelCurveTest, RisesAndKeepsToCommonWords) {
  const Journey& run = GetParam();
  const char* const printed = std::getenv("LEVELS");
  const LogCapture quiet;
  Speak(run.language);
  Random().Seed(1);
  if (run.challenging) ChooseHardLevels();

  constexpr int kStretch = 50;
  double letters = 0, answers = 0, common = 0, before = 0;
  for (int number = run.first; number <= run.last; ++number) {
    const auto level = Next(number);
    GameLevel::Words words = GameLevel::GetWords(level->answers);
    const size_t wheel = LetterCount(level->baseWord());
    EXPECT_GE(wheel, run.challenging ? 6u : 3u) << number << ' ' << level->baseWord();
    letters += static_cast<double>(wheel);
    answers += static_cast<double>(words.size());
    for (std::string& word : words) IsCommon(word) ? void(++common) : void(word = ToLower(word));
    if (printed && printed == NameOf(run))
      std::printf("%d %s %s\n", number, level->baseWord().c_str(), Join(words, " ").c_str());

    if ((number - run.first + 1) % kStretch != 0) continue;
    SCOPED_TRACE(Concat("up to level ", number));
    EXPECT_GE(letters / kStretch, before - 0.5) << "the wheels grow, with room to breathe";
    if (run.challenging)
      EXPECT_LT(common / answers, 0.7) << "rare words are asked for first";
    else
      EXPECT_GE(common / answers, 0.8);
    before = letters / kStretch;
    letters = answers = common = 0;
  }
}

using enum WordGames::GameNames;
INSTANTIATE_TEST_SUITE_P(, LevelCurveTest,
                         testing::Values(Journey{Lexomire, "en", 1000},
                                         Journey{Lexomire, "en", 300, 106, true},
                                         Journey{Lexomire, "es", 300}, Journey{Lexomire, "fr", 300},
                                         Journey{Lexomire, "de", 300},
                                         Journey{Pocketril, "en", 300}),
                         [](const auto& test) { return NameOf(test.param); });
