// Runs the tests of one module. Many such programs run at the same time, so each has a folder of
// its own for whatever its tests put into the system's temporary one. That of a run which crashed
// or was killed stays for a day, to be looked at.

#include <chrono>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <gtest/gtest.h>

// Tests that pass say nothing, so a crash has to name its own.
[[maybe_unused]] static void NameTheTest(int signal) {
  if (const auto* test = testing::UnitTest::GetInstance()->current_test_info())
    std::fprintf(stderr, "Signal %d in %s.%s\n", signal, test->test_suite_name(), test->name());
  std::signal(signal, SIG_DFL);
  std::raise(signal);
}

// An ASSERT in a helper would only leave the helper, and the test go on without what it waited for.
struct EndAtFailedAssert : testing::EmptyTestEventListener {
  void OnTestPartResult(const testing::TestPartResult& result) override {
    if (result.fatally_failed()) throw testing::AssertionException(result);
  }
};

namespace fs = std::filesystem;

static void RemoveLeftFolders() {
  std::error_code ignored;  // others may be at it, too
  for (const auto& entry : fs::directory_iterator(fs::temp_directory_path(), ignored)) {
    const auto age = fs::file_time_type::clock::now() - entry.last_write_time(ignored);
    if (entry.path().filename().string().starts_with("tests-") && age > std::chrono::hours(24))
      fs::remove_all(entry, ignored);
  }
}

int main(int argc, char** argv) {
  testing::InitGoogleTest(&argc, argv);
  if (GTEST_FLAG_GET(list_tests)) return RUN_ALL_TESTS();  // whoever reads it may stop it halfway
  RemoveLeftFolders();
  std::string folder = (fs::temp_directory_path() / "tests-XXXXXX").string();
  if (!mkdtemp(folder.data())) return 1;
  setenv("TMPDIR", folder.c_str(), 1);
  setenv("TEST_TMPDIR", folder.c_str(), 1);
  // The game takes its language from these, and whether it must ask for consent.
  setenv("LANG", "C", 1);
  unsetenv("LANGUAGE");

#ifndef SANITIZE  // the sanitizer tells more
  for (int signal : {SIGSEGV, SIGABRT, SIGFPE, SIGILL}) std::signal(signal, NameTheTest);
#endif
  // Last, after what prints the failure.
  testing::UnitTest::GetInstance()->listeners().Append(new EndAtFailedAssert);
  const int result = RUN_ALL_TESTS();
  fs::remove_all(folder);
  std::fflush(nullptr);
  std::_Exit(result);  // without waiting for music that is still being decoded
}
