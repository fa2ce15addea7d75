#include "engine/play/Lines.h"

#include <fcntl.h>
#include <poll.h>
#include <unistd.h>

Lines::Lines(const std::string& file)
    : file_(file == "-" ? dup(STDIN_FILENO) : ::open(file.c_str(), O_RDONLY | O_CLOEXEC)) {}

Lines::~Lines() {
  if (file_ >= 0) close(file_);
}

bool Lines::open() const {
  return read(file_, nullptr, 0) == 0;
}

std::optional<std::string> Lines::Next(double patience) {
  while (true) {
    const size_t end = text_.find('\n');
    if (end != text_.npos || (ended_ && !text_.empty())) {
      std::string line = text_.substr(0, end);
      text_.erase(0, end == text_.npos ? end : end + 1);
      return line;
    }
    pollfd wait{file_, POLLIN, 0};
    if (ended_ || poll(&wait, 1, static_cast<int>(patience * 1000)) <= 0) return std::nullopt;
    char part[4096];
    const ssize_t size = read(file_, part, sizeof(part));
    if (size > 0) text_.append(part, static_cast<size_t>(size));
    ended_ = size <= 0;
  }
}
