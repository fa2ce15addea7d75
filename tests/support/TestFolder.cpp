/*
 * Makes a folder of unique name in the system's temporary directory, writes into it and removes it
 * at the end.
 */
#include "tests/support/TestFolder.h"

#include "engine/data/Text.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <stdexcept>

TestFolder::TestFolder() : path_(std::filesystem::temp_directory_path() / "test-XXXXXX") {
  // mkdtemp puts the name it chose over the X's in path_ itself, which then holds the real path.
  if (!mkdtemp(path_.data())) throw std::runtime_error("No folder " + path_);
}

TestFolder::~TestFolder() {
  // With an error code, a failed removal does not throw out of the destructor.
  std::error_code ignored;
  std::filesystem::remove_all(path_, ignored);
}

std::string TestFolder::operator/(std::string_view below) const {
  return Concat(path_, "/", below);
}

void TestFolder::Write(std::string_view file, std::string_view text) const {
  const std::filesystem::path whole = *this / file;
  std::filesystem::create_directories(whole.parent_path());
  std::ofstream(whole, std::ios::binary) << text;
}

// Starts from the running test's own executable, so the working directory does not matter.
std::string BuiltProgram(std::string_view name) {
  return std::filesystem::read_symlink("/proc/self/exe").parent_path() / name;
}
