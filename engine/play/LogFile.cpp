#include "engine/play/LogFile.h"

#include <cstdio>
#include <fcntl.h>
#include <unistd.h>

LogFile::LogFile(std::string path, long mostBytes) : path_(std::move(path)), mostBytes_(mostBytes) {
  Open();
  Log::AddListener(*this);
}

LogFile::~LogFile() {
  Log::RemoveListener(*this);
  if (opened()) close(file_);
}

void LogFile::Open() {
  file_ = open(path_.c_str(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, 0600);
}

// Unbuffered: the last lines before a crash are the ones that count.
void LogFile::OnLog(LogLevel level, const std::string& line) {
  const std::string whole = Log::Stamped(level, line);
  std::scoped_lock lock(mutex_);
  if (!opened() || write(file_, whole.data(), whole.size()) < 0) return;
  if (lseek(file_, 0, SEEK_CUR) < mostBytes_) return;
  close(file_);
  std::rename(path_.c_str(), (path_ + ".old").c_str());
  Open();
}
