#pragma once
// An empty folder for one test, gone with all in it when the test is over.

#include <string>
#include <string_view>

class TestFolder {
 public:
  TestFolder();
  ~TestFolder();
  TestFolder(const TestFolder&) = delete;

  const std::string& path() const { return path_; }
  std::string operator/(std::string_view below) const;
  void Write(std::string_view file, std::string_view text) const;  // makes the folders on its way

 private:
  std::string path_;
};

// Where the build has put a program, such as "server/game-server".
std::string BuiltProgram(std::string_view name);
