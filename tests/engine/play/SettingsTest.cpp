#include "engine/data/Files.h"
#include "engine/data/Text.h"
#include "engine/play/Settings.h"
#include "engine/scene/World.h"

#include <csignal>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

// What a frame has written outlives a crash in a later one.
TEST(SettingsTest, AreOnDiskAfterTheFrame) {
  const std::string file = Concat(testing::TempDir(), "settings-test-", getpid());
  World::Reset();
  const pid_t game = fork();
  if (game == 0) {
    Settings::Open(file);
    Settings::store().SetInt("coins", 120);
    World::Frame(1.0 / 60);
    if (Settings::store().changed()) _exit(1);
    Settings::FlushNow();  // nothing new, so it only waits until the disk has the frame's
    Settings::store().SetInt("coins", 5);
    kill(getpid(), SIGKILL);
  }
  waitpid(game, nullptr, 0);
  Settings::Open(file);
  EXPECT_EQ(Settings::store().GetInt("coins"), 120);

  World::Reset();
  EXPECT_FALSE(Settings::store().Has("coins"));  // a fresh world remembers nothing
  Files::Remove(file);
}
