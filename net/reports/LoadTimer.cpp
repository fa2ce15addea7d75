/*
 * Runs named stopwatches on the real-time clock and turns each one that ends into a line of text,
 * whether it is stopped by title or along with a scene load.
 */
#include "net/reports/LoadTimer.h"

#include "common/AmountText.h"
#include "engine/data/Clock.h"
#include "engine/data/Decimal.h"

void LoadTimer::OnCreated() {
  object()->Survive();
  // The first frame of the new scene belongs to its load.
  Scenes::loaded.Add(this, [this](Scene*, LoadKind) {
    After(0, "loaded", {this, &LoadTimer::StopThoseOfTheLoad});
  });
}

void LoadTimer::StartTimer(std::string_view title, bool stopOnLevelWasLoaded) {
  timers_.try_emplace(std::string(title), Clock::realSeconds(), stopOnLevelWasLoaded);
}

void LoadTimer::StopTimer(std::string_view title) {
  const auto timer = timers_.find(title);
  if (timer == timers_.end()) {
    loadTimes_ += "error, -1000.0000ms\n";
    return;
  }
  // Seconds become milliseconds: a start at 10.0 and a stop at 10.0125 give "12.5000ms".
  const double ms = (Clock::realSeconds() - timer->second.startTime) * 1000;
  loadTimes_ += Concat(title, ", ", PlainAmountText(Decimal(ms), "0.0000"), "ms\n");
  timers_.erase(timer);
}

void LoadTimer::StopThoseOfTheLoad() {
  // Walks a copy, because StopTimer erases from timers_ and would invalidate the iterator of this
  // loop.
  const auto running = timers_;
  for (const auto& [title, timer] : running)
    if (timer.stopOnLevelLoaded) StopTimer(title);
}
