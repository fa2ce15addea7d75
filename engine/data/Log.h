#pragma once
// The log of the whole program: time-stamped lines on standard error, from any thread. The game
// adds a listener that forwards errors to the server; tests look at lines with a LogCapture.

#include "engine/data/Text.h"

#include <string>
#include <vector>

enum class LogLevel { Info, Warning, Error, Silent };

// May be called from any thread, also from several at once. What it logs itself is printed but
// comes to no listener, so a listener that fails cannot go round in circles.
class LogListener {
 public:
  virtual void OnLog(LogLevel level, const std::string& line) = 0;

 protected:
  ~LogListener() = default;
};

class Log {
 public:
  // Log::Warning("Level ", number, " has no words"): anything ToText can write.
  static void Info(const auto&... parts) {
    if (IsOn(LogLevel::Info)) Write(LogLevel::Info, Concat(parts...));
  }
  static void Warning(const auto&... parts) {
    if (IsOn(LogLevel::Warning)) Write(LogLevel::Warning, Concat(parts...));
  }
  static void Error(const auto&... parts) {
    if (IsOn(LogLevel::Error)) Write(LogLevel::Error, Concat(parts...));
  }

  // Lines below this level are dropped. Info at first.
  static void SetLevel(LogLevel lowest);
  static bool IsOn(LogLevel level);
  // Lines below this level come only to listeners, not to standard error. Info at first.
  static void SetPrintedLevel(LogLevel lowest);
  // A line as it is printed: with the time, its kind and a line break.
  static std::string Stamped(LogLevel level, const std::string& line);

  // Remove returns when no thread is inside the listener any more. Neither may be called from
  // inside a listener.
  static void AddListener(LogListener& listener);
  static void RemoveListener(LogListener& listener);

 private:
  static void Write(LogLevel level, const std::string& line);
};

// For tests: keeps what is logged while it lives, instead of printing it.
class LogCapture final : public LogListener {
 public:
  LogCapture();
  ~LogCapture();
  LogCapture(const LogCapture&) = delete;
  LogCapture& operator=(const LogCapture&) = delete;

  std::vector<std::string> lines(LogLevel lowest = LogLevel::Info) const;
  bool Has(std::string_view part) const;  // in any line
  void OnLog(LogLevel level, const std::string& line) override;

 private:
  struct Line {
    LogLevel level;
    std::string text;
  };
  std::vector<Line> lines_;
};
