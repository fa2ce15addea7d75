// Runs the tests of one module. Many such programs run at the same time, so each has a folder of its
// own for whatever its tests put into the system's temporary one.

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

int main(int argc, char** argv) {
  std::string folder = (std::filesystem::temp_directory_path() / "tests-XXXXXX").string();
  if (!mkdtemp(folder.data())) return 1;
  setenv("TMPDIR", folder.c_str(), 1);
  setenv("TEST_TMPDIR", folder.c_str(), 1);

  testing::InitGoogleTest(&argc, argv);
  const int result = RUN_ALL_TESTS();
  std::filesystem::remove_all(folder);
  return result;
}
