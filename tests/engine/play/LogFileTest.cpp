/*
 * Checks that a log file takes messages the screen does not show, carries on with the text of an
 * earlier run, and moves that text to a .old file when it grows too large.
 */
#include "engine/data/Files.h"
#include "engine/play/LogFile.h"

#include <cstdio>
#include <filesystem>
#include <gtest/gtest.h>
#include <unistd.h>

TEST(LogFile, KeepsWhatIsNotPrintedAndStaysSmall) {
  const std::string path = Concat(testing::TempDir(), "log-", getpid(), ".txt");
  const auto text = [](const std::string& file) { return Files::Read(file).value_or(""); };
  Log::SetPrintedLevel(LogLevel::Error);
  // Keeps the real stderr, so that it can be put back after the redirection.
  const int screen = dup(STDERR_FILENO);
  ASSERT_TRUE(std::freopen((path + ".printed").c_str(), "w", stderr));
  for (const char* run : {"first run", "second run"}) {
    const LogFile file(path, 300);
    Log::Warning(run);
  }
  EXPECT_TRUE(Contains(text(path), "warning first run\n") && Contains(text(path), "second run"));
  {
    const LogFile file(path, 300);
    // These dots reach the limit of 300 alone, so the error after them lands in a fresh file.
    Log::Info(std::string(300, '.'));
    Log::Error("no display");
  }
  std::fflush(stderr);
  dup2(screen, STDERR_FILENO);
  close(screen);
  const std::string printed = text(path + ".printed");
  Log::SetPrintedLevel(LogLevel::Info);
  // A first line break at the very end proves there is one line only.
  for (const std::string& told : {printed, text(path)}) {
    EXPECT_TRUE(told.ends_with("ERROR no display\n")) << told;
    EXPECT_EQ(told.find('\n'), told.size() - 1) << told;
  }
  EXPECT_TRUE(Contains(text(path + ".old"), "first run"));
  for (const char* end : {"", ".old", ".printed"}) std::filesystem::remove(path + end);
}
