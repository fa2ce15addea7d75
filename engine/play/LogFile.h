#pragma once
// Keeps every line of the log in a file while it lives, so that a player can send it to us. Runs
// add to the same file; when it has grown large it becomes FILE.old and a new one begins.

#include "engine/data/Log.h"

#include <mutex>
#include <string>

class LogFile final : private LogListener {
 public:
  explicit LogFile(std::string path, long mostBytes = 2 << 20);
  ~LogFile();
  LogFile(const LogFile&) = delete;
  LogFile& operator=(const LogFile&) = delete;

  bool opened() const { return file_ >= 0; }

 private:
  void Open();
  void OnLog(LogLevel level, const std::string& line) override;

  const std::string path_;
  const long mostBytes_;
  std::mutex mutex_;
  int file_ = -1;
};
