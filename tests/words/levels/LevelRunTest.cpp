// Plays player levels in a row with the words of the real game, while the game is killed again and
// again.

#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/play/Settings.h"
#include "engine/sound/Sounds.h"
#include "tests/words/levels/WordGame.h"
#include "words/levels/GameLevel.h"
#include "words/levels/LXQChapterManager.h"
#include "words/levels/PlayingLevel.h"
#include "words/levels/WordsByLength.h"

#include <csignal>
#include <fstream>
#include <map>
#include <set>
#include <sys/wait.h>

// How many random numbers were drawn since then: one for each word that was found for a level. More
// tries take more of them, so they tell how long it took to make, on every machine alike.
static int DrawnSince(StableRandom then) {
  const uint64_t next = StableRandom(Random()).Next();
  int drawn = 0;
  while (then.Next() != next) ++drawn;
  return drawn;
}

class LevelRunTest : public WordGame {
 protected:
  // Each run is a fork of this process, in which the threads of save and sound would be missing.
  LevelRunTest() : WordGame(GameId::Lexomire) {
    World::Reset();
    Sounds::Close();
  }

  // Starts the game, plays about 30 levels and dies in the middle of one. Each level that was
  // chosen becomes a line of the report.
  [[noreturn]] void PlayUntilKilled(int run) {
    App::SetGame(GameId::Lexomire);
    Settings::Open(folder_ / "settings.db");
    Random().Seed(static_cast<uint64_t>(run));
    LXQChapterManager::MaxPredefinedLevels();  // loads the words
    std::ofstream report(folder_ / "report", std::ios::app);
    const int last = App::Player()->level() + 30;
    while (true) {
      const int number = App::Player()->level();
      const StableRandom before = Random();
      const auto level = PlayingLevel::GetLevelForPlayerLevel(true);
      report << number << ' ' << DrawnSince(before) << ' ' << level->word << ' ' << level->answers
             << std::endl;
      if (number == last) break;

      World::Frame(0.02);
      PlayingLevel::CompleteLevel(GameplayMode::NormalProgression);
      App::Player()->SetLevel(number + 1);
      LXQChapterManager::Instance()->LevelWasCompleted();
      World::Frame(0.02);
    }
    raise(SIGKILL);
    std::abort();
  }

  static constexpr int kManyTries = 500;  // one draws about 35 numbers, and 85 at most

  void Play(int lastLevel) {
    int reached = 0;
    std::map<int, std::string> wheels;  // by level, their letters in order
    for (int run = 0; reached < lastLevel; ++run) {
      ASSERT_LT(run, lastLevel / 10) << "no way forward at level " << reached;
      std::filesystem::remove(folder_ / "report");
      const pid_t child = fork();
      if (child == 0) PlayUntilKilled(run);
      int status = 0;
      ASSERT_EQ(waitpid(child, &status, 0), child);
      ASSERT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL) << status;

      std::ifstream report(folder_ / "report");
      int number, drawn;
      std::string wheel, answers;
      while (report >> number >> drawn >> wheel >> answers) {
        SCOPED_TRACE(Concat(number, " ", wheel, " ", answers));
        EXPECT_LT(drawn, kManyTries) << "it took too long to make";
        // A kill may bring back the level before.
        reached = number;
        std::string& letters = wheels[number] = wheel;
        std::sort(letters.begin(), letters.end());
        EXPECT_NE(letters, wheels[number - 1]);

        const GameLevel::Words words = GameLevel::GetWords(answers);
        const std::set<std::string> different(words.begin(), words.end());
        EXPECT_EQ(different.size(), words.size());
        EXPECT_TRUE(different.contains(Replace(wheel, "|", "")));
        EXPECT_GE(words.size(), number == 1 ? 2u : 3u);
        for (const std::string& answer : words) EXPECT_TRUE(LetterSupply(wheel).CanSpell(answer));
      }
    }
  }
};

// Past the end of the predefined levels, and past all levels at which new words open.
TEST_F(LevelRunTest, TwoThousandLevels) {
  Play(2000);
}
