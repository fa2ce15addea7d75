/*
 * Exercises the file helpers on a real folder below the test temp directory: round trips of
 * arbitrary bytes, failures that are reported and logged, reads that race a writer, and the check
 * on names from outside. The fixture builds the folder before each test and removes it afterwards,
 * so a test starts with nothing but the subfolder `a` in it.
 */
#include "engine/data/Files.h"
#include "engine/data/Log.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <thread>
#include <unistd.h>

class FilesTest : public testing::Test {
 protected:
  FilesTest() { EXPECT_TRUE(Files::MakeFolder(folder_ + "/a/b")); }
  ~FilesTest() override { std::filesystem::remove_all(folder_); }

  // The process id keeps test processes that run at the same time out of each other's folder.
  const std::string folder_ = Concat(testing::TempDir(), "files_test_", getpid());
};

TEST_F(FilesTest, KeepWhatIsWritten) {
  // The explicit length of 5 carries the bytes beyond the embedded zero, where a plain literal
  // would end after "a".
  const std::string path = folder_ + "/é.dat", bytes("a\0\r\n\xff", 5);
  EXPECT_FALSE(Files::Exists(path));
  EXPECT_EQ(Files::Read(path), std::nullopt);
  // The longer text goes first, so that a write which failed to cut the file would leave a tail.
  EXPECT_TRUE(Files::Write(path, "an older and longer text"));
  EXPECT_TRUE(Files::Write(path, bytes));
  EXPECT_TRUE(Files::Append(path, "more"));
  EXPECT_EQ(Files::Read(path), bytes + "more");
  EXPECT_EQ(Files::List(folder_), (std::vector<std::string>{"a/", "é.dat"}));
  EXPECT_TRUE(Files::Remove(path));
  EXPECT_TRUE(Files::Remove(path));
  EXPECT_FALSE(Files::Exists(path));
}

TEST_F(FilesTest, ReportWhatFails) {
  LogCapture log;
  EXPECT_TRUE(Files::Write(folder_ + "/file", "x"));
  EXPECT_FALSE(Files::Write(folder_ + "/missing/file", "x"));
  EXPECT_FALSE(Files::Write(folder_ + "/a", "x"));  // a folder
  EXPECT_FALSE(Files::Append(folder_ + "/a", "x"));
  EXPECT_FALSE(Files::MakeFolder(folder_ + "/file/b"));
  EXPECT_FALSE(Files::Remove(folder_ + "/a"));  // not empty
  EXPECT_EQ(Files::Read(folder_ + "/a"), std::nullopt);
  // One error for each refused call above: two writes, the append, the folder, the removal and the
  // read.
  EXPECT_EQ(log.lines(LogLevel::Error).size(), 6u);
  EXPECT_EQ(Files::List(folder_), (std::vector<std::string>{"a/", "file"}));  // nothing left over
  EXPECT_TRUE(Files::List(folder_ + "/missing").empty());
}

TEST_F(FilesTest, ReadersSeeOneVersionOrTheOther) {
  // Different digits and lengths make a mixed or cut-off read unequal to both versions.
  const std::string path = folder_ + "/state", first(100'000, '1'), second(50'000, '2');
  ASSERT_TRUE(Files::Write(path, first));
  std::thread writer([&] {
    for (int i = 0; i < 50; ++i) Files::Write(path, i % 2 ? first : second);
  });
  for (int i = 0; i < 500; ++i) {
    const auto bytes = Files::Read(path);
    EXPECT_TRUE(bytes == first || bytes == second);
  }
  writer.join();
}

TEST_F(FilesTest, NamesFromOutsideStayInside) {
  EXPECT_EQ(Files::Inside("save", "club 5.png"), "save/club 5.png");
  EXPECT_EQ(Files::Inside("save", "..."), "save/...");
  for (const std::string_view name :
       {std::string_view(""), std::string_view("."), std::string_view(".."),
        std::string_view("../x"), std::string_view("/etc/passwd"), std::string_view("a\\b"),
        std::string_view("c:x"), std::string_view("a\0b", 3)}) {
    EXPECT_EQ(Files::Inside("save", name), std::nullopt) << name;
  }
}
