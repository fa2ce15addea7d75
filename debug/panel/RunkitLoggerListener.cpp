/*
 * Listens to the program's log on test devices and keeps a short history of error lines in a
 * bounded queue. Registration creates the listener once per world; without one, the entries are
 * simply empty. Writing and reading share one mutex, since both can happen on different threads.
 */
#include "debug/panel/RunkitLoggerListener.h"

#include "app/App.h"
#include "app/support/CompanyDevices.h"
#include "engine/data/Log.h"
#include "engine/scene/World.h"

#include <deque>
#include <mutex>

namespace {
class LastErrors final : public LogListener {
 public:
  // Signs off before the members go, so the log is not left with a pointer to a dead listener.
  ~LastErrors() { Log::RemoveListener(*this); }
  void OnLog(LogLevel level, const std::string& line) override {
    if (level != LogLevel::Error) return;
    const std::lock_guard lock(mutex_);
    // Only a repeat of the newest line is dropped: A, A, B, A is kept as A, B, A. One error that
    // comes every frame thus cannot push out the others.
    if (!lines_.empty() && lines_.back() == line) return;
    if (lines_.size() == RunkitLoggerListener::MAX_LOGS) lines_.pop_front();
    lines_.push_back(line);
  }
  // Hands out a copy, so the caller can read it without the lock.
  std::vector<std::string> lines() {
    const std::lock_guard lock(mutex_);
    return {lines_.begin(), lines_.end()};
  }

 private:
  std::mutex mutex_;
  std::deque<std::string> lines_;
};
}  // namespace

static std::unique_ptr<LastErrors>& lastErrors = PerWorld();  // on test devices only
static const Step loggerListens(kAllGames, App::Modules(), 0,
                                [](App&) { RunkitLoggerListener::RegisterForLogs(); });

void RunkitLoggerListener::RegisterForLogs() {
  if (lastErrors || !CompanyDevices::CompanyDevice()) return;
  lastErrors = std::make_unique<LastErrors>();
  Log::AddListener(*lastErrors);
}

std::vector<std::string> RunkitLoggerListener::entries() {
  return lastErrors ? lastErrors->lines() : std::vector<std::string>();
}
