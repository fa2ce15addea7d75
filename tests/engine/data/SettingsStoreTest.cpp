/*
 * Tests the settings store against real SQLite files: exact values, fallbacks, flushing, and
 * recovery from full disks, foreign files, damage and sudden kills. Most tests write in an inner
 * scope and then open a second store on the same path, because closing the first one saves what is
 * pending and lets go of the file. A store made without a path serves the tests that need no disk.
 * The fixture gives every test an empty place and deletes it afterwards.
 */
#include "engine/data/Log.h"
#include "engine/data/SettingsStore.h"

#include <chrono>
#include <cmath>
#include <csignal>
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <limits>
#include <random>
#include <sqlite3.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace fs = std::filesystem;
using testing::ElementsAre;

class SettingsStoreTest : public testing::Test {
 protected:
  SettingsStoreTest() {
    folder_ = fs::temp_directory_path() / ("settings-" + std::to_string(getpid()));
    fs::remove_all(folder_);
    // The folder "below" is not created here, so the store has to make it when it opens.
    path_ = folder_ / "below" / "settings.db";
  }
  ~SettingsStoreTest() override { fs::remove_all(folder_); }

  int FilesBesides(const std::string& name) const {
    int count = 0;
    for (const auto& entry : fs::directory_iterator(folder_ / "below")) {
      count += entry.path().filename() != name;
    }
    return count;
  }

  fs::path folder_;
  std::string path_;
};

TEST_F(SettingsStoreTest, KeepsEveryValueExactly) {
  // The length of 4 keeps the leading zero byte, which would otherwise end the text at once.
  const std::string binary("\0\xff'\"", 4);
  {
    SettingsStore store(path_);
    store.SetInt("smallest", std::numeric_limits<int64_t>::min());
    store.SetFraction("third", 1.0 / 3);
    store.SetFraction("whole", 2);
    store.SetFraction("none", NAN);
    store.SetFraction("endless", -INFINITY);
    store.SetText("digits", "0012");
    store.SetText("empty", "");
    store.SetText(binary, binary);
    store.SetText("removed", "x");
    // Flushing first means that the removal has to undo a value already handed over for saving.
    store.Flush();
    store.Remove("removed");
  }
  const SettingsStore store(path_);
  EXPECT_EQ(store.GetInt("smallest"), std::numeric_limits<int64_t>::min());
  EXPECT_EQ(store.GetFraction("third"), 1.0 / 3);
  EXPECT_EQ(store.GetFraction("whole"), 2);
  EXPECT_TRUE(std::isnan(store.GetFraction("none")));
  EXPECT_EQ(store.GetFraction("endless"), -INFINITY);
  EXPECT_EQ(store.GetText("digits"), "0012");
  EXPECT_EQ(store.GetText("empty", "x"), "");
  EXPECT_EQ(store.GetText(binary), binary);
  EXPECT_FALSE(store.Has("removed"));
}

TEST_F(SettingsStoreTest, WhatFollowsFromAChangeGoesToDiskWithIt) {
  {
    SettingsStore store(path_);
    // The hook runs as part of a flush, and what it sets is saved by that same flush. With 5 as
    // the last number, 6 is stored.
    store.beforeFlush = [&store] { store.SetInt("next", store.GetInt("number") + 1); };
    for (const int number : {1, 5}) {
      store.SetInt("number", number);
      store.Flush();
    }
  }
  EXPECT_EQ(SettingsStore(path_).GetInt("next"), 6);
}

TEST_F(SettingsStoreTest, GivesTheFallbackForAbsentKeysAndOtherKinds) {
  SettingsStore store;
  store.SetInt("coins", 5);
  store.SetText("name", "7");
  EXPECT_EQ(store.GetInt("coins", 1), 5);
  EXPECT_EQ(store.GetText("coins", "none"), "none");
  // Kinds are not converted: a whole number asked for as a fraction gives the fallback.
  EXPECT_EQ(store.GetFraction("coins", 0.5), 0.5);
  EXPECT_EQ(store.GetInt("name", 1), 1);
  EXPECT_EQ(store.GetInt("absent", 3), 3);
  EXPECT_FALSE(store.Has("absent"));

  store.SetText("coins", "many");
  EXPECT_EQ(store.GetInt("coins", 1), 1);
  EXPECT_EQ(store.GetText("coins"), "many");
  EXPECT_THAT(store.Keys(), ElementsAre("coins", "name"));
  store.Clear();
  EXPECT_THAT(store.Keys(), ElementsAre());
}

TEST_F(SettingsStoreTest, ReadsTextsAsJson) {
  SettingsStore store;
  EXPECT_TRUE(store.GetJson("ids").IsNull());
  for (const char* text : {"[1,2]", "[3]", "{\"a\":1}"}) {
    store.SetText("ids", text);
    // Asking twice checks that the answer stays the same, and the next text that it does not
    // outlive a change.
    for (int again = 0; again < 2; ++again) EXPECT_EQ(store.GetJson("ids").Write(), text);
  }
  store.GetJson("ids").Set("a", 2);
  EXPECT_EQ(store.GetJson("ids")["a"].Int(), 1) << "a copy";
  store.SetText("ids", "{");
  EXPECT_TRUE(store.GetJson("ids").IsNull());
  store.SetText("ids", "[3]");
  // Read once before the removal, so that a remembered result would be noticed.
  store.GetJson("ids");
  store.Remove("ids");
  EXPECT_TRUE(store.GetJson("ids").IsNull());
}

TEST_F(SettingsStoreTest, ClearReachesTheDisk) {
  {
    SettingsStore store(path_);
    store.SetInt("old", 1);
    EXPECT_TRUE(store.FlushNow());
    // One key is on disk and one only in memory when Clear comes; both must go, while the key set
    // after it stays.
    store.SetInt("unflushed", 1);
    store.Clear();
    store.SetInt("new", 1);
  }
  EXPECT_THAT(SettingsStore(path_).Keys(), ElementsAre("new"));
}

TEST_F(SettingsStoreTest, TriesAgainWhatAFullDiskRefused) {
  const LogCapture log;
  {
    SettingsStore store(path_);
    rlimit room;
    getrlimit(RLIMIT_FSIZE, &room);
    // No file may grow beyond one byte, so writes fail much as on a full disk. The hard limit
    // stays as it was, or the soft one could not be raised again.
    const rlimit none{1, room.rlim_max};
    // The system's default answer to this signal ends the process; ignored, the write merely
    // fails.
    const auto before = std::signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &none);
    store.SetInt("coins", 5);
    EXPECT_FALSE(store.FlushNow());
    setrlimit(RLIMIT_FSIZE, &room);
    std::signal(SIGXFSZ, before);

    store.SetInt("stars", 1);
    EXPECT_TRUE(store.FlushNow());
  }
  EXPECT_TRUE(log.Has("could not be saved"));
  // "coins" was refused the first time and must have been saved along with "stars".
  EXPECT_THAT(SettingsStore(path_).Keys(), ElementsAre("coins", "stars"));
}

TEST_F(SettingsStoreTest, SetsOtherFilesAsideUnchanged) {
  const LogCapture log;
  // An ofstream creates no folders, and no store has run yet to do so.
  fs::create_directories(fs::path(path_).parent_path());
  std::ofstream(path_) << "This is a letter, not a settings file, and long enough to be one.";
  {
    SettingsStore store(path_);
    EXPECT_TRUE(store.remembers());
    store.SetInt("a", 1);
  }
  EXPECT_EQ(SettingsStore(path_).GetInt("a"), 1);
  std::ifstream letter(path_ + ".broken-1");
  std::string word;
  letter >> word;
  EXPECT_EQ(word, "This");

  // Somebody else's database is one, too.
  fs::remove(path_);
  sqlite3* db = nullptr;
  sqlite3_open(path_.c_str(), &db);
  // The table has the expected name but other columns, so the name alone must not be enough. The
  // number goes up to 2 because the letter still holds 1.
  sqlite3_exec(db, "CREATE TABLE settings (other)", nullptr, nullptr, nullptr);
  sqlite3_close(db);
  EXPECT_TRUE(SettingsStore(path_).Keys().empty());
  EXPECT_TRUE(fs::exists(path_ + ".broken-2"));
}

TEST_F(SettingsStoreTest, StartsAfreshWhenTheFileIsDamaged) {
  const LogCapture log;
  {
    SettingsStore store(path_);
    // 2000 texts of 50 bytes make over 100,000 bytes, so the 20,000 written from 8192 on fall
    // inside the file.
    for (int i = 0; i < 2000; ++i) store.SetText("key" + std::to_string(i), std::string(50, 'x'));
  }
  // Opening for both reading and writing keeps the contents, where writing alone would empty the
  // file.
  std::fstream file(path_, std::ios::in | std::ios::out | std::ios::binary);
  file.seekp(8192);
  file << std::string(20'000, '\x55');
  file.close();
  SettingsStore store(path_);
  EXPECT_TRUE(store.Keys().empty());
  EXPECT_TRUE(log.Has("starting afresh"));
  store.SetInt("a", 1);
  EXPECT_TRUE(store.FlushNow());
  EXPECT_TRUE(fs::exists(path_ + ".broken-1"));
}

TEST_F(SettingsStoreTest, ASecondGameCannotSpoilTheFirst) {
  const LogCapture log;
  // Stays open during the whole test, which is what turns the second store away.
  SettingsStore first(path_);
  first.SetInt("coins", 1);
  SettingsStore second(path_);
  second.SetInt("coins", 2);
  EXPECT_FALSE(second.remembers());
  EXPECT_FALSE(second.FlushNow());
  EXPECT_TRUE(first.FlushNow());
  EXPECT_EQ(FilesBesides("settings.db"), 1) << "only the log of the first";
}

// The child counts up in many keys of all kinds and flushes after each round. It tells the parent
// which rounds are surely on disk, until it is killed.
static void WriteForEver(const std::string& path, int report) {
  SettingsStore store(path);
  // Goes on from the stored round, so the numbers keep rising over all the kills.
  for (int64_t round = store.GetInt("round") + 1;; ++round) {
    store.SetInt("round", round);
    for (int i = 0; i < 20; ++i) {
      const std::string key = std::to_string(i);
      store.SetText("text" + key, std::string(200, ' ') + std::to_string(round));
      store.SetFraction("half" + key, double(round) / 2);
    }
    // Odd rounds hold a key that even ones do not.
    if (round % 2)
      store.SetInt("odd", round);
    else
      store.Remove("odd");
    // Only every eighth round waits for the disk and is reported; the seven between may or may not
    // have arrived when the kill comes.
    if (round % 8) {
      store.Flush();
    } else if (store.FlushNow()) {
      if (write(report, &round, sizeof round) < 0) _exit(1);
    }
  }
}

TEST_F(SettingsStoreTest, AKillAtAnyMomentLeavesAFinishedFlush) {
  std::mt19937 random(5);
  int64_t last = 0;
  for (int time = 0; time < 200; ++time) {
    int ends[2];
    ASSERT_EQ(pipe(ends), 0);
    const pid_t child = fork();
    if (child == 0) {
      WriteForEver(path_, ends[1]);
      // The child must not return into the test runner it inherited from the fork.
      _exit(1);
    }
    // While the parent held this end open, the reading loop below would never see the end of the
    // pipe.
    close(ends[1]);
    // Half of them while it opens the file, half when it surely writes.
    if (time % 2) {
      // Blocks until the first report, so at least one round is on disk before the kill.
      ASSERT_EQ(read(ends[0], &last, sizeof last), ssize_t(sizeof last));
    }
    std::this_thread::sleep_for(std::chrono::microseconds(random() % 10'000));
    kill(child, SIGKILL);
    // The child must be gone before the store below opens the same file.
    waitpid(child, nullptr, 0);
    for (int64_t round; read(ends[0], &round, sizeof round) == sizeof round;) last = round;
    close(ends[0]);

    SettingsStore store(path_);
    ASSERT_TRUE(store.remembers());
    const int64_t round = store.GetInt("round");
    // The stored round may be ahead of the last report, since later flushes may have arrived, but
    // never behind it.
    ASSERT_GE(round, last);
    last = round;
    // Nothing was saved before the kill, so there are no keys to compare.
    if (round == 0) continue;
    for (int i = 0; i < 20; ++i) {
      const std::string key = std::to_string(i);
      ASSERT_EQ(store.GetText("text" + key), std::string(200, ' ') + std::to_string(round));
      ASSERT_EQ(store.GetFraction("half" + key), double(round) / 2);
    }
    ASSERT_EQ(store.GetInt("odd"), round % 2 ? round : 0);
  }
  // After a proper close, no side file remains next to the database.
  EXPECT_EQ(FilesBesides("settings.db"), 0);
}
