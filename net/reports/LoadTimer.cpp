#include "net/reports/LoadTimer.h"

#include "common/AmountText.h"
#include "engine/data/Clock.h"
#include "engine/data/Decimal.h"
#include "engine/scene/World.h"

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
  if (timer == timers_.end()) return loadTimes_.push_back("error, -1000.0000ms");
  const double ms = (Clock::realSeconds() - timer->second.startTime) * 1000;
  loadTimes_.push_back(Concat(title, ", ", PlainAmountText(Decimal(ms), "0.0000"), "ms"));
  timers_.erase(timer);
}

void LoadTimer::StopThoseOfTheLoad() {
  const auto running = timers_;
  for (const auto& [title, timer] : running)
    if (timer.stopOnLevelLoaded) StopTimer(title);
}

std::string LoadTimer::GetLoadTimeInfo() const {
  std::string info;
  for (const std::string& line : loadTimes_) info += line + "\n";
  return info;
}
