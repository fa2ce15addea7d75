// Prints the levels as a player gets them, one after another, for a look at how they feel:
//
//   words_tests --gtest_also_run_disabled_tests --gtest_filter='*LevelCurve*/Lexomire_en'
//
// A line for each level: its number, wheel, number of answers, the answers. Those that are no
// common words are in small letters.

#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/play/Content.h"
#include "tests/words/levels/WordGame.h"
#include "words/levels/GameLevel.h"
#include "words/levels/LXQChapterManager.h"
#include "words/levels/LXZDataParser.h"
#include "words/levels/PlayingLevel.h"

#include <cstdio>

// The levels from first to last, both included. The fields are filled by position below, so their
// order matters.
struct Run {
  WordGames::GameNames game;
  const char* language;
  int last;
  int first = 1;
  bool challenging = false;
};

class LevelCurveTest : public WordGame, public testing::WithParamInterface<Run> {};

// The prefix keeps it out of a normal run; it checks nothing and only prints.
TEST_P(LevelCurveTest, DISABLED_Print) {
  const LogCapture quiet;
  language = GetParam().language;
  App::SetGame(GetParam().game);
  Content::Open();
  // A fixed seed gives the same levels on each run, so two lists can be compared.
  Random().Seed(1);
  LevelHooks::Get().playsChallengingLevels.answer = [] { return GetParam().challenging; };
  for (int number = GetParam().first; number <= GetParam().last; ++number) {
    App::Player()->SetLevel(number);
    const auto level = PlayingLevel::GetLevelForPlayerLevel(true);
    GameLevel::Words answers = GameLevel::GetWords(level->answers);
    // Counts letters, not bytes, as accented ones take more than one. Words of one length stay in
    // the order of the level.
    std::stable_sort(answers.begin(), answers.end(),
                     [](const auto& a, const auto& b) { return LetterCount(a) < LetterCount(b); });
    const WordsByLength& common = LXZDataParser::Instance()->lists().CommonWordsByLength;
    for (std::string& answer : answers) {
      // The lists are kept by length, and a length without common words may have no entry, so
      // end() is tested before the list is used.
      const auto words = common.find(static_cast<int>(LetterCount(answer)));
      if (words == common.end() || !std::count(words->second.begin(), words->second.end(), answer))
        answer = ToLower(answer);
    }
    std::printf("%d %s %zu %s\n", number, level->baseWord().c_str(), answers.size(),
                Join(answers, " ").c_str());
    // Each level is finished as in play, so that its words are remembered as played and count in
    // the next choice.
    PlayingLevel::CompleteLevel(GameplayMode::NormalProgression);
    App::Player()->SetLevel(number + 1);
    LXQChapterManager::Instance()->LevelWasCompleted();
  }
}

using enum WordGames::GameNames;
INSTANTIATE_TEST_SUITE_P(, LevelCurveTest,
                         testing::Values(Run{Lexomire, "en", 1000},
                                         Run{Lexomire, "en", 300, 106, true},
                                         Run{Lexomire, "es", 300}, Run{Lexomire, "fr", 300},
                                         Run{Lexomire, "de", 300}, Run{Pocketril, "en", 300}),
                         [](const auto& test) {
                           const Run& run = test.param;
                           // Test names must differ, and two runs are for Lexomire in en; only the
                           // suffix tells them apart.
                           return Concat(NameOf(run.game), "_", run.language,
                                         run.challenging ? "_challenging" : "");
                         });
