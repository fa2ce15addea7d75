#pragma once
// Reads lines from a file or standard input as they come, without ever waiting for the rest of one.

#include <optional>
#include <string>

class Lines {
 public:
  explicit Lines(const std::string& file);  // "-": standard input
  ~Lines();
  Lines(const Lines&) = delete;
  Lines& operator=(const Lines&) = delete;

  bool open() const;  // a folder can be opened, but has no lines
  // The next line, if it is there within so many seconds.
  std::optional<std::string> Next(double patience = 0);
  bool ended() const { return ended_ && text_.empty(); }

 private:
  int file_;
  std::string text_;  // read, but not given out yet
  bool ended_ = false;
};
