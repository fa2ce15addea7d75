/*
 * Checks what reaches log listeners: the level filter, how arguments are joined to a line, a
 * listener that logs and throws, and listeners that come and go while other threads log. The level
 * and the listeners are shared by the whole process, so each test undoes what it changes.
 */
#include "engine/data/Log.h"

#include <atomic>
#include <gtest/gtest.h>
#include <stdexcept>
#include <thread>

TEST(LogTest, CapturesFromALevelUp) {
  LogCapture log;
  Log::Info("level ", 5, ' ', 0.5, " ", true);
  Log::Error("broken");
  EXPECT_EQ(log.lines(), (std::vector<std::string>{"level 5 0.5 True", "broken"}));
  EXPECT_EQ(log.lines(LogLevel::Warning), std::vector<std::string>{"broken"});
  EXPECT_TRUE(log.Has("roke"));

  Log::SetLevel(LogLevel::Error);
  Log::Warning("dropped");
  Log::SetLevel(LogLevel::Info);
  EXPECT_FALSE(log.Has("dropped"));
}

TEST(LogTest, AListenerThatFailsDoesNotGoRoundInCircles) {
  struct Failing : LogListener {
    int calls = 0;
    void OnLog(LogLevel, const std::string&) override {
      ++calls;
      Log::Error("cannot send");
      throw std::runtime_error("offline");
    }
  } failing;
  LogCapture log;
  Log::AddListener(failing);
  Log::Error("first");
  Log::Error("second");
  Log::RemoveListener(failing);
  Log::Error("third");
  // The listener's own error reaches neither itself nor the capture: two calls, and three lines in
  // all.
  EXPECT_EQ(failing.calls, 2);
  EXPECT_EQ(log.lines().size(), 3u);
}

TEST(LogTest, ListenersComeAndGoWhileOthersLog) {
  LogCapture quiet;
  std::atomic<bool> done{false};
  std::vector<std::thread> threads;
  for (int i = 0; i < 3; ++i) {
    threads.emplace_back([&] {
      while (!done) Log::Info("busy");
    });
  }
  for (int i = 0; i < 200; ++i) {
    LogCapture log;
    Log::Info("mine ", i);
    EXPECT_TRUE(log.Has(Concat("mine ", i)));
  }
  // The threads loop until they see this, so it has to come before the joins.
  done = true;
  for (std::thread& thread : threads) thread.join();
}
