// Plays thousands of player levels in a row with the real words, as a player would who never
// stops, while the game is killed again and again.
#include "app/player/CKeystash.h"
#include "engine/data/Log.h"
#include "engine/play/Content.h"
#include "engine/play/Settings.h"
#include "tests/words/levels/WordGame.h"
#include "words/levels/GameLevel.h"
#include "words/levels/LXQChapterManager.h"
#include "words/levels/PlayingLevel.h"
#include "words/levels/WordsByLength.h"

#include <chrono>
#include <csignal>
#include <set>
#include <sys/wait.h>

class LevelRunTest : public WordGame {
 protected:
  void SetUp() override {
    WordGame::SetUp();
    std::filesystem::create_directories(folder_);
    const LogCapture noPicturesNeeded;
    Content::Open();
  }
};

TEST_F(LevelRunTest, Time) {
  Settings::Open(folder_ + "/settings.db");
  auto start = std::chrono::steady_clock::now();
  auto ms = [&] {
    auto now = std::chrono::steady_clock::now();
    double r = std::chrono::duration<double, std::milli>(now - start).count();
    start = now;
    return r;
  };
  LXQChapterManager::MaxPredefinedLevels();
  printf("load %.1f max %d\n", ms(), LXQChapterManager::MaxPredefinedLevels());
  double most = 0, sum = 0, done = 0, frames = 0, mostDone = 0;
  for (int level = 1; level <= 2000; ++level) {
    ms();
    const auto playing = PlayingLevel::GetLevelForPlayerLevel(true);
    const double t = ms();
    most = std::max(most, t), sum += t;
    if (level % 200 == 0 || level == 561 || level == 562)
      printf("%d %.2f %s\n", level, t, playing->ToString().c_str());
    PlayingLevel::CompleteLevel(GameplayMode::NormalProgression);
    App::Player()->SetLevel(level + 1);
    LXQChapterManager::Instance()->LevelWasCompleted();
    const double d = ms();
    done += d;
    mostDone = std::max(mostDone, d);
    World::Frame(1 / 60.0);
    frames += ms();
  }
  printf("most %.2f mean %.2f done %.2f most %.2f frame %.2f\n", most, sum / 2000, done / 2000, mostDone, frames / 2000);
}
