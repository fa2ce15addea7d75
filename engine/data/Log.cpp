#include "engine/data/Log.h"

#include "engine/data/Clock.h"

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <mutex>
#include <shared_mutex>

namespace {

std::atomic<LogLevel> lowestLevel{LogLevel::Info}, lowestPrinted{LogLevel::Info};
std::atomic<int> captures{0};
thread_local bool insideListener = false;

struct Listeners {
  // Shared while lines are delivered, so that threads which log do not wait for each other.
  std::shared_mutex mutex;
  // Taken before `mutex`. A listener that comes or goes holds it while it waits, so that threads
  // which log without a pause cannot keep it waiting.
  std::mutex turn;
  std::vector<LogListener*> all;
};

Listeners& TheListeners() {
  static auto* listeners = new Listeners;  // lives on for what logs while the program ends
  return *listeners;
}

void Print(LogLevel level, const std::string& line) {
  if (level < lowestPrinted) return;
  const std::string whole = Log::Stamped(level, line);
  std::fwrite(whole.data(), 1, whole.size(), stderr);
}

}  // namespace

void Log::SetLevel(LogLevel lowest) {
  lowestLevel = lowest;
}

bool Log::IsOn(LogLevel level) {
  return level >= lowestLevel;
}

void Log::SetPrintedLevel(LogLevel lowest) {
  lowestPrinted = lowest;
}

std::string Log::Stamped(LogLevel level, const std::string& line) {
  const char* kind = level == LogLevel::Error     ? "ERROR "
                     : level == LogLevel::Warning ? "warning "
                                                  : "";
  return Concat(Clock::utcNow().Format("yyyy-MM-dd HH:mm:ss.fff "), kind, line, "\n");
}

void Log::AddListener(LogListener& listener) {
  Listeners& listeners = TheListeners();
  std::scoped_lock turn(listeners.turn);
  std::scoped_lock lock(listeners.mutex);
  listeners.all.push_back(&listener);
}

void Log::RemoveListener(LogListener& listener) {
  Listeners& listeners = TheListeners();
  std::scoped_lock turn(listeners.turn);
  std::scoped_lock lock(listeners.mutex);
  std::erase(listeners.all, &listener);
}

void Log::Write(LogLevel level, const std::string& line) {
  if (captures == 0) Print(level, line);
  if (insideListener) return;

  insideListener = true;
  Listeners& listeners = TheListeners();
  std::unique_lock turn(listeners.turn);
  std::shared_lock lock(listeners.mutex);
  turn.unlock();
  for (LogListener* listener : listeners.all) {
    try {
      listener->OnLog(level, line);
    } catch (...) {
      Print(LogLevel::Error, "A log listener failed");
    }
  }
  insideListener = false;
}

namespace {
std::mutex captureMutex;  // for the lines of all captures
}

LogCapture::LogCapture() {
  ++captures;
  Log::AddListener(*this);
}

LogCapture::~LogCapture() {
  Log::RemoveListener(*this);
  --captures;
}

std::vector<std::string> LogCapture::lines(LogLevel lowest) const {
  std::scoped_lock lock(captureMutex);
  std::vector<std::string> found;
  for (const Line& line : lines_) {
    if (line.level >= lowest) found.push_back(line.text);
  }
  return found;
}

bool LogCapture::Has(std::string_view part) const {
  const std::vector<std::string> all = lines();
  return std::any_of(all.begin(), all.end(),
                     [&](const std::string& line) { return Contains(line, part); });
}

void LogCapture::OnLog(LogLevel level, const std::string& line) {
  std::scoped_lock lock(captureMutex);
  lines_.push_back({level, line});
}
